/*
 * Holds one list of lasting skill effects for both sides and passes it whole to the turn display
 * after each change. The show and the hide event both end in Merge, which updates or adds an
 * entry; a fighter's death removes entries through Drop. During the tutorial the list is neither
 * changed by events nor shown.
 */
using Engine;

namespace Brindlecove;

/// <summary>Keeps the effects that last, and hands them to the cards of the coming turns.</summary>
public sealed class PZSkillVisualManager : Component
{
    public static PZSkillVisualManager? Instance;

    public readonly List<PZSkillIconData> iconsData = [];
    public PZCombatUnit? playerUnit, enemyUnit;

    protected override void OnCreate() => Instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Skill.OnSkillShowIconEffect, Merge);
        Hear(ref TQActionManager.Skill.OnSkillHideIconEffect, Merge);
        // A unit that is still null at this point is not listened to, so both must be set
        // beforehand for their deaths to count.
        if (playerUnit is not null) Hear(ref playerUnit.OnDeath, OnPlayerDeath);
        if (enemyUnit is not null) Hear(ref enemyUnit.OnDeath, OnEnemyDeath);
    }

    public void ResetEverything() => iconsData.Clear();

    /// <summary>Shows the effects on cards that are new.</summary>
    public void Refresh()
    {
        if (!TQTutorialManager.IsOn) PZTurnDisplay.instance?.UpdateTurnDisplayIconData(iconsData);
    }

    // An effect without turns left is shown on no card.
    void Merge(PZSkillIconData effect)
    {
        if (TQTutorialManager.IsOn) return;
        // Side, icon and uuid together make an effect the same. Its turns are replaced, not added:
        // 3 known and 2 reported leave 2.
        if (iconsData.Find(known => known.iconsOn == effect.iconsOn && known.iconName == effect.iconName && known.uuid == effect.uuid) is { } same)
            same.turns = effect.turns;
        else iconsData.Add(effect);
        Refresh();
    }

    void OnPlayerDeath()
    {
        // Only the fallen Zindle's effects go; the player's others keep theirs.
        if (playerUnit?.monster?.monsterUUID is { Length: > 0 } fallen) Drop(effect => effect.iconsOn == TurnIconOwner.PLAYER && effect.uuid == fallen);
    }

    void OnEnemyDeath() => Drop(effect => effect.iconsOn == TurnIconOwner.ENEMY);

    void Drop(Predicate<PZSkillIconData> which)
    {
        if (TQTutorialManager.IsOn) return;
        iconsData.RemoveAll(which);
        Refresh();
    }
}
