namespace Brindlecove;

// Skills belong to a Zindle: when it leaves the field, they wait with it, and go on with the turns they had.
public abstract partial class PZSkillController
{
    /// <summary>An enemy's skill that clings to the Zindle it was used on.</summary>
    protected virtual bool ClingsToVictim => false;

    /// <summary>The Zindle of the player that it goes and comes with.</summary>
    string Companion => IsEnemys ? opponentUUid : ownerUUid;

    bool WaitsWithZindle => !IsEnemys || ClingsToVictim;

    bool HasFallen => !IsEnemys && cachedCombatManager?.playerGoonies.Find(zindle => zindle.monsterUUID == ownerUUid) is { currHP: < 1 };

    /// <summary>Has the manager tell it of the battle's points: an enemy's own skill of all, others only while their Zindle fights.</summary>
    protected void Register()
    {
        if (!IsEnemys) Manager?.AddToPlayerBuffs(ownerUUid, this);
        else if (ClingsToVictim) Manager?.AddToPlayerNerfs(opponentUUid, this);
        else Manager?.AddSkillToEnemy(this);
    }

    protected void Unregister()
    {
        if (!IsEnemys) Manager?.RemoveFromBuffsDict(ownerUUid);
        else if (ClingsToVictim) Manager?.RemoveFromNerfsDict(opponentUUid);
        else Manager?.RemoveFromEnemySkills(this);
        // Nothing of it waits with a Zindle any more.
        Manager?.RemoveFromRemainingTurns(Companion, this);
    }

    /// <summary>Its Zindle leaves the field.</summary>
    protected virtual void Rest()
    {
        if (isActive) Manager?.UpdateRemainingTurns(Companion, EffectDuration, this);
        isActive = false;
        HideSkillFX(Wearer);
        LockMeter(false);
    }

    /// <summary>Its Zindle is back.</summary>
    public virtual void Resume(int turns)
    {
        EffectDuration = turns;
        isActive = true;
        RestoreVisual();
    }
}
