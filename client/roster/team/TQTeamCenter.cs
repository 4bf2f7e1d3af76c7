/*
 * Keeps two displays of the team building in step with the roster: a bubble whose sprite name ends
 * in the number of members ready to fight, and a fill sprite whose name ends in the number still
 * standing. Listen routes the roster, healing, evolution, enhancing and mini job events to
 * OnTeamChange, which refreshes the bubble at once and the fill through a coroutine one second
 * later. OnEnable draws the fill without that delay.
 */
using Engine;

namespace Brindlecove;

/// <summary>The Team Center tells how many of the team are ready, and shows how many of its places have somebody left standing.</summary>
public sealed class TQTeamCenter : TQBuildingFrame
{
    const float UpdateAfter = 1;

    public override void CheckTag()
    {
        bubbleIcon.Node.Active = false;
        // Being available is asked for here but not in ShowPlaces, so a busy member with health
        // left counts for the fill only: one ready and two busy give teambubble1 beside
        // teamcenterfill3.
        if (Precheck()) ShowBubble($"teambubble{Team.Count(static zindle => zindle is { monsterUUID.Length: > 0, currHP: > 0, isAvailable: true })}");
    }

    public void OnTeamChange()
    {
        Run(UpdateTeamSlotIcons());
        CheckTag();
    }

    public IEnumerator<Wait> UpdateTeamSlotIcons()
    {
        yield return Wait.Seconds(UpdateAfter);
        ShowPlaces();
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Scene.OnCity, OnTeamChange);
        Hear(ref TQActionManager.Goon.OnTeamChanged, OnTeamChange);
        Hear(ref TQActionManager.Goon.OnHealQueueChanged, OnTeamChange);
        Hear(ref TQActionManager.Goon.OnEvolutionStart, OnTeamChange);
        Hear(ref TQActionManager.Goon.OnEvolutionComplete, OnTeamChange);
        Hear(ref TQActionManager.Goon.OnStartEnhance, OnTeamChange);
        Hear(ref TQActionManager.Goon.OnEnhanceComplete, OnTeamChange);
        Hear(ref TQActionManager.Goon.OnEnhanceCollected, OnTeamChange);
        Hear(ref TQActionManager.MiniJob.OnMiniJobBeginResponse, OnTeamChange);
        Hear(ref TQActionManager.MiniJob.OnMiniJobComplete, OnTeamChange);
    }

    protected override void OnEnable()
    {
        CheckSoon();
        ShowPlaces();
    }

    void OnTeamChange(PZMonster zindle) => OnTeamChange();

    // One that is only being built has no places yet.
    void ShowPlaces() => building.filling.SpriteName = building.staticStructForCurrentConstructionLevel is null ? ""
        : $"teamcenterfill{Team.Count(static zindle => zindle is { monster.MonsterId: > 0, currHP: > 0 })}";

    static IEnumerable<PZMonster?> Team => TQMonsterManager.instance?.userTeam ?? [];
}
