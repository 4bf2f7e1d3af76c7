using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// What it deals and what it takes.
public sealed partial class PZCombatUnit
{
    /// <summary>Below this share of its health the numbers blink, and it sweats and pants.</summary>
    const float BLEED_CONT_THRESH = 0.3f;

    /// <summary>Health runs down over as many frames as it loses points, but never longer than a second.</summary>
    const int MostSteps = 60;

    /// <summary>A hit is still being counted, or it is falling over.</summary>
    public bool takingDamage { get; private set; }

    /// <summary>The number that pops up over it.</summary>
    public PZZindleDamageLabel? PZDamage;

    static PZCombatManager battle => PZCombatManager.instance!;

    /// <summary>What a move deals.</summary>
    /// <param name="gems">The broken gems of each colour.</param>
    public void DealDamage(int[] gems, out int damage, out Element element)
    {
        damage = 0;
        for (var i = 0; i < gems.Length; i++) damage += (int)(monster!.attackDamages[i] * gems[i]);
        damage = (int)(damageMultiplier * damage);
        element = monster!.monster.MonsterElement;
    }

    /// <summary>A hit as it arrives, with what the two elements make of it.</summary>
    public int CalculateDamage(int damage, Element element) =>
        (int)(TQUtil.GetTypeDamageMultiplier(monster!.monster.MonsterElement, element) * damage);

    /// <summary>The hit of an attack, until it has been counted and, if need be, the fighter has fallen.</summary>
    /// <param name="isPlayer">Whether the player's Zindle is the one that is hit.</param>
    public IEnumerator<Wait> TakeDamage(int damage, Element element, bool isPlayer)
    {
        if (!alive) yield break;
        var arriving = CalculateDamage(damage, element);
        if (arriving != damage && !TQTutorialManager.IsOn) battle.EffectiveAttack(arriving < damage, isPlayer);
        yield return Wait.For(TakeDamage(arriving, canDie: true, isPlayer, isShield: false));
    }

    /// <param name="canDie">Otherwise it stays where it is at no health, and whoever called sees to its end.</param>
    public IEnumerator<Wait> TakeDamage(int damage, bool canDie, bool isPlayer, bool isShield)
    {
        // Hits follow one another, and nobody dies twice.
        yield return Wait.Until(() => !takingDamage);
        if (!alive || monster is null) yield break;
        takingDamage = true;
        try
        {
            // What skills made of it is counted on the label, so it begins as if there were none.
            damage = (int)MathF.Round(damage / (isEnemy ? battle.activePlayer : battle.activeEnemy).damageMultiplier);
            var changed = PZSkillManagerNew.Instance?.ModifyDamage(damage, isPlayer) ?? damage;
            var force = HitForce.Of(changed, monster.maxHP);
            PZDamage?.Force = force;
            if (changed != damage && PZDamage is not null) yield return PZDamage.DoRunLabel(damage, changed, fontChange: true);
            else PZDamage?.RunDamageLabel(changed);
            if (isPlayer) battle.battleStats.damageTaken += Math.Min(changed, health);
            var before = health;
            monster.currHP = Math.Max(before - changed, 0);
            alive = health > 0;
            plate?.Hurt(force);
            CheckBleed();
            battle.SendUpdatePlayerHealthRequest();
            if (!canDie)
            {
                plate?.Show(health, monster.maxHP);
                yield break;
            }
            yield return Wait.For(LerpHealth(before, health, monster.maxHP));
            if (!alive) yield return Wait.For(Die(callOnDeath: true));
        }
        finally { takingDamage = false; }
    }

    public IEnumerator<Wait> LerpHealth(int hpBefore, int hpAfter, int maxHP)
    {
        var steps = Math.Min(hpBefore - hpAfter, MostSteps);
        for (var step = 1; step <= steps; step++)
        {
            TQSoundManager.instance?.PlayOneShot(TQSoundManager.damageClick);
            plate?.Show((int)float.Lerp(hpBefore, hpAfter, (float)step / steps), maxHP);
            yield return Wait.Frame;
        }
        plate?.Show(hpAfter, maxHP);
    }

    public void CheckBleed()
    {
        if (monster is null) return;
        var isWeak = (float)health / monster.maxHP is > 0 and < BLEED_CONT_THRESH;
        plate?.Blinks = isWeak;
        unit!.IsTired = isWeak;
        sweat?.Source = isWeak ? Effects.Sweat : null;
    }

    /// <param name="callOnDeath">Whether the battle hears of it.</param>
    public IEnumerator<Wait> Die(bool callOnDeath)
    {
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.characterDie);
        alive = false;
        SkillAuras.On(this).HideAll();
        if (callOnDeath && isEnemy && monster?.taskMonster is { } record && PZCrate.IsLeftBy(record)) battle.View.DropCrate(record, this);
        yield return Wait.For(battle.View.Fall(this));
        alpha = 0;
        if (callOnDeath) OnDeath?.Invoke();
    }

    // Healing

    public void IncreaseCurrentHP(int amount)
    {
        // Who is falling stays down.
        if (monster is null || !alive) return;
        var before = health;
        health = Math.Min(before + amount, monster.maxHP);
        PZDamage?.RunGainLabel(health - before);
        CheckBleed();
        SendGainHealthRequest();
    }

    /// <summary>Only the player's own Zindles are known to the server.</summary>
    public void SendGainHealthRequest()
    {
        if (monster?.userMonster is null) return;
        UWSNetworkManager.Instance.SendRequest(
            new UpdateMonsterHealthRequestProto { Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, Umchp = { monster.GetCurrentHealthProto() } },
            EventProtocolRequest.CUpdateMonsterHealthEvent, DealWithHPUpdateResponse);
    }

    void DealWithHPUpdateResponse(string tag)
    {
        var status = UWSNetworkManager.Instance.GetResponse<UpdateMonsterHealthResponseProto>(tag)?.Status;
        if (status == ResponseStatus.Success) battle.CheckBleed(this);
        else TQUtil.LogError($"UPDATE HEALTH PROBLEM : {status}");
    }
}
