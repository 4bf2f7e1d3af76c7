/*
 * Leads the player to a squad goal by pointing an arrow at one thing after another.
 * ShowTutorialArrowFor picks a route by the goal's type and hands it to Lead, which sets the
 * shared tutorial state and pauses notifications around it. The routes are built from DoUIStep and
 * WaitForTap, which point, set currUi, wait for the tap and take the arrow away again. A step
 * whose target is null ends at once, and the route that called it simply goes on.
 */
using Com.Sorvik.Proto;
using Engine;
using AchievementType = Com.Sorvik.Proto.AchievementProto.Types.AchievementType;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// Shows the way to a squad goal with the arrow. A tap beside what it points at ends it.
public sealed partial class TQAchievementManager
{
    /// <summary>
    /// The structId that DoShopTutorial looks for among the cards of the building menu.
    /// </summary>
    const int SquadHouse = 1100;

    Routine? guide;

    static TQTutorialManager Tutorial => TQTutorialManager.instance!;

    public void ShowTutorialArrowFor(AchievementProto goal)
    {
        // These iterators run nothing until Lead waits for them, but their arguments are worked
        // out here: AnySquadHouse is looked up now, teamCenter only when its route has begun.
        var way = goal.AchievementType switch
        {
            AchievementType.UpgradeBuilding => DoShopTutorial(SquadHouse),
            AchievementType.JoinClan => DoBuildingTutorial(AnySquadHouse, TQTaskButton.Mode.SQUAD),
            AchievementType.RequestZindle => DoRequestZindleTutorial(),
            _ => null,
        };
        // A type without a route starts nothing and leaves guide as it was.
        if (way is not null) guide = Tutorial.Guide(Lead(way));
    }

    /// <summary>The player has tapped elsewhere.</summary>
    public void OnTutorialSkip()
    {
        guide?.Stop();
        TQBuildingManager.instance?.FullDeselect();
    }

    // However it ends, nothing stays held back.
    IEnumerator<Wait> Lead(IEnumerator<Wait> way)
    {
        var notices = TQHudNotificationManager.Instance;
        Tutorial.inTutorial = Tutorial.enableSkipOnOuterTap = true;
        Tutorial.OnTutorialSkipByUser = OnTutorialSkip;
        notices.PauseNotifications();
        try
        {
            yield return Wait.For(way);
        }
        finally
        {
            // WaitForTap clears this only after a tap, so a route that ends earlier needs it done
            // here.
            Tutorial.currUi = null;
            Tutorial.OnTutorialSkipByUser = null;
            Tutorial.inTutorial = Tutorial.enableSkipOnOuterTap = false;
            notices.ResumeNotifications();
        }
    }

    IEnumerator<Wait> DoShopTutorial(int structId)
    {
        yield return Wait.For(DoUIStep(TQShopShortCutButton.ToBuildings?.Node, Direction.NORTH));
        yield return 0.5f;
        // Without the menu or a card for this structId the route ends here, and Lead tidies up as
        // usual.
        if (TQBuildingMenu.instance?.cards.Find(card => card.building!.structId == structId) is not { } card) yield break;
        // The first ones are seen anyway.
        if (TQBuildingMenu.instance.cards.IndexOf(card) > 1) TQBuildingMenu.instance.CenterOnCard(card.Node);
        yield return Wait.For(DoUIStep(card.Node, Direction.EAST, TQTutorialArrow.OnCard));
    }

    /// <summary>To a building, and to what can be done there.</summary>
    IEnumerator<Wait> DoBuildingTutorial(TQBuilding? building, TQTaskButton.Mode what)
    {
        if (building is null) yield break;
        yield return 0.5f;
        TQBuildingManager.PointAt(building);
        yield return Wait.For(WaitForTap(building.Node));
        // The buttons of what was picked before leave first.
        yield return 0.5f;
        // The button is searched for only now, because the task bar's buttons depend on the
        // building just tapped.
        yield return Wait.For(DoUIStep(TQTaskBar.instance!.taskButtons.Find(button => button.currMode == what)?.Node, Direction.NORTH));
    }

    IEnumerator<Wait> DoRequestZindleTutorial()
    {
        yield return Wait.For(DoBuildingTutorial(TQBuildingManager.teamCenter, TQTaskButton.Mode.TEAM));
        yield return 0.5f;
        // The player may have tapped a building and still not have this screen open, or have it
        // without the section; then there is nothing to point at.
        if (TQTeamScreen.instance is { IsRunning: true, showsClanDonateZindleSection: true } screen) yield return Wait.For(DoUIStep(screen.RequestButton, Direction.NORTH));
    }

    /// <summary>Points at something until it is tapped.</summary>
    static IEnumerator<Wait> DoUIStep(Node? target, Direction side, float onIt = 0)
    {
        if (target is null) yield break;
        TQTutorialArrow.instance.PointAt(target, side, onIt);
        yield return Wait.For(WaitForTap(target));
    }

    static IEnumerator<Wait> WaitForTap(Node target)
    {
        // Set before the wait begins, so that WaitForClick runs with this target in place.
        Tutorial.currUi = target;
        yield return Wait.For(Tutorial.WaitForClick());
        Tutorial.currUi = null;
        TQTutorialArrow.instance.Deactivate();
    }
}
