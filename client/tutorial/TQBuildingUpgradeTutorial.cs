/*
 * Guides the player through upgrading the Town Hall from level 1. On return to the city it starts
 * by itself if the mission named in the constants is the loaded one and has been won.
 * TQAdditionalTutorial reaches the same routine through InitUpgradeTutorial, with CanUpgrade as
 * the shared test. The routine follows the hall's upgrade.isComplete: true before the purchase,
 * false while building, and true again at the end.
 */
using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;
using Mode = Brindlecove.TQTaskButton.Mode;

namespace Brindlecove;

/// <summary>Leads through the first upgrade of the Town Hall, when the player is back from the mission that the server names.</summary>
public sealed class TQBuildingUpgradeTutorial : TutorialKit
{
    protected override void Listen() => Hear(ref TQActionManager.Scene.OnCity, OnTutorialCheck);

    public void OnTutorialCheck()
    {
        if (isUpgradeTutorialAvailable()) InitUpgradeTutorial();
    }

    public static bool isUpgradeTutorialAvailable()
    {
        var mission = TQWhiteboard.constants?.TaskIdForUpgradeTutorial;
        // If no mission is named and no dungeon is loaded, null equals null here, but the search
        // in the completed list then finds nothing and the answer is still false.
        return TQWhiteboard.loadedDungeon?.TaskId == mission && TQWhiteboard.UserTasksCompletedList.Exists(done => done.TaskId == mission) && CanUpgrade;
    }

    /// <summary>It can be paid, and somebody is there to build it.</summary>
    internal static bool CanUpgrade => CanTeach && TQBuildingManager.townHall is { upgrade.isComplete: true, combinedProto: { structInfo.Level: 1, successor: { } next } }
        && next.incompletePrereqList.Count == 0 && Town.isBuilderAvailable && TQResourceManager.instance!.CanSpend(next.structInfo.BuildResourceType, next.structInfo.BuildCost);

    /// <summary>
    /// Asks nothing itself. The caller must have seen CanUpgrade hold, because the routine takes
    /// the Town Hall and its data for granted.
    /// </summary>
    public static void InitUpgradeTutorial(Action? then = null) => Teach(DoUpgradeTutorial(), CURRENT_TUTORIAL.BUILDING, then: then);

    static IEnumerator<Wait> DoUpgradeTutorial()
    {
        var hall = TQBuildingManager.townHall!;
        TQTownCamera.instance!.DoCenterOnGroundPos(hall.trans.WorldPosition, TutorialValues.cameraSize, 0.2f);
        yield return Wait.For(GuideSays($"Hey {TextLayout.Escape(TQWhiteboard.localMup!.Name)}! Looks like you've got a nice stockpile of resources! Let's upgrade your {hall.combinedProto!.structInfo.Name}!"));
        yield return Wait.For(PickBuilding(hall));
        yield return Wait.For(TapAction(Mode.UPGRADE));
        yield return Wait.For(DoUIStep(TQBuildingUpgradePopup.instance!.taskInfoScreen.bottomTab.buyButton.Node, Direction.WEST));
        // A purchase shows itself by isComplete turning false. If it is still true after the wait,
        // nothing has begun.
        yield return Wait.For(WaitFor(() => !hall.upgrade.isComplete));
        // The server has refused, and the player has been told.
        if (hall.upgrade.isComplete) yield break;

        // The upgrade may end before the finish button ever appears, so either one ends the wait.
        yield return Wait.For(WaitFor(() => ActionFor(Mode.FINISH) is not null || hall.upgrade.isComplete));
        // PointAt does not wait for the tap, since the player may also let the time run out. That
        // is why the arrow is taken away by hand once the building is done.
        if (ActionFor(Mode.FINISH) is { } finish) PointAt(finish.gameObj, SideOf(finish));
        yield return Wait.Until(() => hall.upgrade.isComplete);
        Forbid();
        TQTutorialArrow.instance.Deactivate();
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        Town.FullDeselect();
        // It is unveiled first.
        yield return Wait.Seconds(1.5f);
        yield return Wait.For(GuideSays("Keep on upgrading your buildings to get better, harder, faster, and stronger!"));
        TQActionManager.UI.OnStrengthRecalculate?.Invoke();
        Complete("upgradeBuilding_onboarding");
    }
}
