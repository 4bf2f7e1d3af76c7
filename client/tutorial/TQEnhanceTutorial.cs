/*
 * Teaches enhancing: one Zindle from the team is fed another from outside it, the result is
 * collected, and the player is sent to battle with a healed team. It listens to no event;
 * OnTutorialCheck has to be called, and returns whether the lesson has started. Both Zindles are
 * chosen there and handed to the routine, which follows the progress through the state of the
 * enhancement manager. Complete is reached only at the very end, so a lesson that breaks off
 * earlier is not reported as done.
 */
using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;
using Mode = Brindlecove.TQTaskButton.Mode;

namespace Brindlecove;

/// <summary>Feeds one Zindle to another, right after the laboratory has been mended. A scientist explains it.</summary>
public sealed class TQEnhanceTutorial : TutorialKit
{
    public static TQEnhanceTutorial? Instance { get; private set; }

    static TQMonsterManager Roster => TQMonsterManager.instance!;
    static TQEnhancementManager Feeding => TQEnhancementManager.instance!;

    /// <summary>
    /// The constants must be loaded by now. If the data has no monster with this id, Fleecewell
    /// speaks instead.
    /// </summary>
    static MonsterProto Scientist => TQDataManager.instance.Get<MonsterProto>(TQWhiteboard.constants!.MiniTuts.EnhanceGuideMonsterId) ?? Fleecewell;

    protected override void OnCreate() => Instance = this;

    /// <summary>Begins if there is somebody to feed, and somebody to feed him with; tells whether it has.</summary>
    public bool OnTutorialCheck()
    {
        // The order matters: the feeder is looked for only once there is somebody to feed, and the
        // oil is counted for that one. An enhancement that is running or just starting rules the
        // lesson out.
        if (!CanTeach || TQBuildingManager.enhanceLabs.Count == 0 || Feeding.hasEnhancement || Feeding.isStarting || Weakling is not { } fed || FeederFor(fed) is not { } feeder
            || !TQResourceManager.instance!.CanSpend(ResourceType.Oil, fed.enhanceCost)) return false;
        Teach(DoEnhanceTutorial(fed, feeder), CURRENT_TUTORIAL.ENHANCE);
        return true;
    }

    /// <summary>The lowest level of those on the team who stand, and who eat so fast that it can be finished at once.</summary>
    static PZMonster? Weakling => Roster.userTeam.Where(static member => member is { monster.MonsterId: > 0, currHP: > 0, isAvailable: true } && member.level < member.monster.MaxLevel
        && TQMath.GemsForTime(TQMath.TimeToEnhanceMonster(member, null), true) == 0).MinBy(static member => member!.level);

    /// <summary>Who came last of those that are not on the team.</summary>
    static PZMonster? FeederFor(PZMonster fed) => Roster.userMonsters.FindLast(zindle => zindle != fed && zindle is { teamSlot: 0, isAvailable: true, restricted: false });

    static IEnumerator<Wait> DoEnhanceTutorial(PZMonster fed, PZMonster feeder)
    {
        // The name is read once, and the first laboratory is certain to exist because the check
        // has counted them.
        var (lab, name) = (TQBuildingManager.enhanceLabs[0], fed.monster.DisplayName);
        TQTownCamera.instance!.DoCenterOnGroundPos(lab.trans.WorldPosition, TutorialValues.cameraSize, 0.2f);
        yield return Wait.For(Explain(leftDialogue, "Greetings, simpleton! My laboratory is now open for business."));
        yield return Wait.For(PickBuilding(lab));
        yield return Wait.For(TapAction(Mode.ENHANCE));
        yield return Wait.For(Explain(leftDialogue, $"So which of your weaklings could use a few levels? How about {name}?"));
        // The card counts as tapped when the manager holds this very Zindle, not merely when the
        // screen changes.
        yield return Wait.For(TapCard(static () => TQPickEnhanceScreen.instance?.Grid, fed, () => Feeding.enhancementMonster == fed));
        yield return Wait.For(Explain(leftDialogue, $"Excellent! Now we need to sacrifice a Hero and fuse its Power into {name}."));
        yield return Wait.For(TapCard(static () => TQDoEnhanceScreen.instance?.Grid, feeder, () => Feeding.feeders.Contains(feeder)));
        // The step before can end without a feeder chosen, and then there is nothing to start.
        if (Feeding.feeders.Count == 0) yield break;

        var page = TQDoEnhanceScreen.instance!;
        yield return Wait.For(DoUIStep(page.DoEnhanceButton, Direction.WEST));
        yield return Wait.For(WaitFor(static () => Feeding.hasEnhancement));
        // Without a running enhancement, pointing at the finish button would lead nowhere.
        if (!Feeding.hasEnhancement) yield break;
        // One button asks the squad for help, and then finishes it.
        if (!Feeding.finished) yield return Wait.For(PointUntil(static () => Feeding.finished, page.FreeEnhanceButton, Direction.WEST));
        yield return Wait.For(WaitFor(() => page.CollectButton.IsLive));
        yield return Wait.For(DoUIStep(page.CollectButton, Direction.WEST));
        // The start has to be awaited before the end. The flag is also false before the animation
        // begins, so waiting for the end alone could pass at once.
        yield return Wait.For(WaitFor(() => page.collectAnimationStarted));
        // This wait has a limit of its own, and SkipAnimation then ends whatever is still playing
        // before the popups close.
        yield return Wait.For(WaitFor(() => !page.collectAnimationStarted, most: 8));
        page.SkipAnimation();
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        Town.FullDeselect();

        yield return Wait.For(Explain(rightDialogue, "Splendid! Now let's take your improved Hero out for a spin."));
        // Passes over empty slots, members who are being healed already, and those at full health.
        // One with 30 of 100 is set to 100 here and then reported, so requests go out only for
        // members who have changed.
        foreach (var member in Roster.userTeam)
        {
            if (member is not { monster.MonsterId: > 0, isHealing: false } || member.currHP == member.maxHP) continue;
            member.currHP = member.maxHP;
            member.SendUpdateHealthRequest();
        }
        yield return Wait.For(Explain(rightDialogue, "I've healed your Heroes for you -- off to battle you go now!", wait: false));
        // The button is made active before the arrow is sent to it.
        Ui.attackButton.Active = true;
        yield return Wait.For(DoUIStep(Ui.attackButton, Direction.EAST));
        Complete("enhance_onboarding");
    }

    static IEnumerator<Wait> Explain(TQDialogueUI bubble, string line, bool wait = true) => Say(bubble, Scientist, line, "Big", wait);
}
