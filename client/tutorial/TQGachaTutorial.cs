/*
 * Leads through one free grab at the basic machine and then shows the ultimate one. A return to
 * the city starts it if the rigged pack flag is not set, a battle has been fought and a ticket is
 * there. The routine sets that flag first, spins, puts a Zindle into a free team slot and reports
 * each stage on the way. Afterwards GoOnLater waits until the popups are closed and rechecks for
 * the next lesson.
 */
using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;
using BoosterPackType = Com.Sorvik.Proto.BoosterPackProto.Types.BoosterPackType;

namespace Brindlecove;

/// <summary>Shows the claw machines with one go that costs nothing, when the player is back from the first mission.</summary>
public sealed class TQGachaTutorial : TutorialKit
{
    /// <summary>
    /// An item id and a task id; the first is only used to count the tickets held.
    /// </summary>
    const int Ticket = 21, FirstMission = 2;

    protected override void Listen() => Hear(ref TQActionManager.Scene.OnCity, CheckForTutorial);

    public void CheckForTutorial()
    {
        if (TQWhiteboard.localUser is not { IsBoughtRiggedBoosterPack: false } || !CanTeach) return;
        // Mission 2 need not be won: having it loaded is enough, and so is any completed mission.
        var hasFought = TQWhiteboard.loadedDungeon is { TaskId: FirstMission } || TQWhiteboard.UserTasksCompletedList.Count > 0;
        // Without an item manager the count is null, and null is not greater than 0, so nothing
        // starts.
        if (hasFought && TQItemManager.instance?.GetUsableCount(Ticket) > 0) Teach(DoGachaTutorial(), then: GoOnLater);
    }

    IEnumerator<Wait> DoGachaTutorial()
    {
        // Set before the first step, so that another return to town does not begin the lesson
        // again even if it broke off. TQAdditionalTutorial waits for the same flag before it sends
        // the player to mission 4.
        TQWhiteboard.localUser!.IsBoughtRiggedBoosterPack = true;
        Ui.hatchButton.Active = true;
        yield return Wait.For(Say(rightDialogue, Fleecewell, "Add more Heroes to your roster by spinning the wheel. Find it here.", "P2TutBig", wait: false));
        Report("Gacha_Start");
        yield return Wait.For(DoUIStep(Ui.hatchButton, Direction.EAST));
        rightDialogue.DoPushOut();

        Report("Gacha_Shop");
        var cards = new List<GrabCard>();
        ShopPage.Of(SceneType.CITY).Node.GetAllBelow(cards);
        // The machine is found by its type, not by its place in the shop. Without one the lesson
        // ends, though the flag stays set.
        if (cards.Find(static card => card.Machine.Type == BoosterPackType.Basic) is not { } basic) yield break;
        yield return Wait.Seconds(0.3f);
        yield return Wait.For(DoUIStep(basic.Node, Direction.WEST, OnCard));

        Report("Gacha_BasicOpen");
        var claw = TQGachaScreen.Instance;
        yield return Wait.For(GuideSays($"A Basic Grab normally costs {basic.Machine.GachaCreditsPrice} Grab Tokens but you can have this one for free."));
        yield return Wait.For(DoUIStep(claw.SpinButton, Direction.WEST));
        Report("Gacha_SpinZindle");
        // Once input is given back the spin is settled, and only then does the reveal popup tell a
        // win from a refusal.
        yield return Wait.Until(static () => !Driver.disableInput);
        // The server has refused, and the player has been told.
        if (!claw.reveal.selfPopup.IsRunning) yield break;

        yield return Wait.Seconds(1);
        yield return Wait.For(GuideSays("You just won your first Hero via the spin. Keep spinning to keep winning.", wait: false));
        yield return Wait.For(DoUIStep(claw.reveal.CloseButton, Direction.WEST));
        Report("Gacha_CloseReveal");
        // Waits until the guide has left, so that the team is filled and the next line begins with
        // the corner empty.
        yield return leftDialogue.RunPushOut();
        FillTeam();

        yield return Wait.For(GuideSays("To get higher quality Heroes you can do the ultimate grab.", wait: false));
        yield return Wait.For(DoUIStep(claw.UltimateTab, Direction.SOUTH));
        yield return leftDialogue.RunPushOut();
        Report("Gacha_UltimateOpen");
        Complete("gacha_onboarding");
    }

    /// <summary>
    /// Adds one Zindle at most, and none to a full team. With one free slot and two Zindles
    /// outside, the second is tried only if AddToTeam turns the first down.
    /// </summary>
    static void FillTeam()
    {
        var roster = TQMonsterManager.instance!;
        if (!Array.Exists(roster.userTeam, static member => member is not { monster.MonsterId: > 0 })) return;
        foreach (var zindle in roster.userMonsters)
            if (zindle is { teamSlot: 0, isAvailable: true } && roster.AddToTeam(zindle)) return;
    }

    // The player may look around in the shop first.
    static void GoOnLater()
    {
        // Runs as a routine of its own, because the lesson is over by now and the wait for the
        // last popup may take any length of time.
        Driver.Run(Steps());

        static IEnumerator<Wait> Steps()
        {
            yield return Wait.Until(static () => TQPopupManager.instance.topLayer == 0);
            Recheck();
        }
    }

    /// <summary>
    /// Without a manager the step goes unreported and the lesson carries on.
    /// </summary>
    static void Report(string step) => TQSolvaneManager.instance?.RecordFTUEStepCompleteEvent(step);
}
