/*
 * Shows the player once how a squad war works, using the real town and the real leaderboard. Two
 * events lead to the same check, which starts the guided steps only while a joined war and its
 * event are both running. The steps move the camera to a building, have the leaderboard opened
 * from there, and point out the buttons for earning points and for rewards. A popup may close or
 * the war may end during the waits in between, so the page on top is looked up afresh before one
 * of its buttons is used.
 */
using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;
using Mode = Brindlecove.TQTaskButton.Mode;

namespace Brindlecove;

/// <summary>Explains the squad war, once, as soon as the player's squad takes part in one.</summary>
public sealed class TQSquadWarTutorial : TutorialKit
{
    const string TUT_KEY = "SQUAD_TUT";

    /// <summary>An event that ends while it is explained would only confuse.</summary>
    const long LeastTime = 300_001;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Scene.OnCity, CheckIfSquadTutAvailable);
        Hear(ref TQActionManager.ClanEvent.ClanEventIsAvailable, CheckIfSquadTutAvailable);
    }

    /// <summary>
    /// A manager that is missing fails its pattern, so the check then does nothing and a later
    /// event may try again. The limit is inclusive: a TimeLeft of 300,001 starts the lesson,
    /// 300,000 does not.
    /// </summary>
    public void CheckIfSquadTutAvailable()
    {
        if (CanTeach && Preferences.GetInt(TQTutorialSave.KeyOf(TUT_KEY)) == 0 && TQWhiteboard.currSceneType == SceneType.CITY
            && TQClanEventManager.Instance?.currentTournament is { hasTournamentEnded: false, tournament.HasJoined: true }
            && TQMiniEventManager.instance is { HasEventEnded: false, TimeLeft: >= LeastTime } && TQMiniEventButton.instance is not null)
            Teach(DoSquadWarTutorial(), then: static () => Driver.Guide(Farewell()));
    }

    static IEnumerator<Wait> DoSquadWarTutorial()
    {
        // Saved before the first wait, so a lesson that is broken off midway is not given again.
        Preferences.Set(TQTutorialSave.KeyOf(TUT_KEY), 1);
        yield return Wait.For(GuideSays("Ready to beat other Squads with your friends? Let's get a Squad War started!"));
        var house = TQGridManager.instance!.Node.Parent!.GetBelow<TQStaticBuilding>()!;
        TQTownCamera.instance!.DoCenterOnGroundPos(house.Node.WorldPosition, 0.2f);
        Driver.currUi = house.Node;
        TQTutorialArrow.instance.PointAtRoof(house.Node, house.Height);
        // This button is always there, the next one only as long as there is a war.
        yield return Wait.Until(static () => ActionFor(Mode.LEADERBOARD) is not null);
        yield return Wait.For(TapAction(Mode.CLAN_LEADERBOARD));
        yield return Wait.For(WaitFor(static () => Leaderboard is not null));
        // The war may have ended meanwhile.
        if (Leaderboard is null) yield break;
        Town.FullDeselect();
        yield return Wait.For(GuideSays("You win the Squad War by having your squad earn the most points in the competition."));
        // Whoever has read for long may have missed the end of the event.
        if (Leaderboard is { } war && TQMiniEventManager.instance is { HasEventEnded: false }) yield return Wait.For(DoUIStep(war.EarnPointsButton.Node, Direction.WEST));
        yield return Wait.For(GuideSays("If there is a new event or you forget what earns event points, you can click \"Earn Points\" to see how to earn them."));
        if (TQPopupManager.instance.top?.Node.Get<TQMiniEventPopup>() is { } points) yield return Wait.For(DoUIStep(points.EarnPointsButton, Direction.SOUTH));
        yield return Wait.For(GuideSays("Remember if you earn 0 points for the entire Squad War, not only will your squad be mad, but you won't earn any rewards either. Make sure you pull your weight!"));
        yield return Wait.For(CloseTopPage());
        // The page on top has just been closed, so the leaderboard is opened anew; the rewards
        // step below needs it there to find its button.
        TQClanEventLeaderboardPopup.ShowLeaderboard();
        yield return Wait.For(GuideSays("Click on the View Rewards button to see what the top ranked Squads will win."));
        if (Leaderboard is { } again) yield return Wait.For(DoUIStep(again.ViewRewardsButton.Node, Direction.EAST));
        yield return Wait.For(GuideSays("At the end of the Squad War, Squads will be ranked based on the points they earned. The #1 Squad will get an Epic Hero! That's insane!"));
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }

    /// <summary>
    /// Looks only at the topmost popup: null when none is open, and also when another one covers
    /// the leaderboard.
    /// </summary>
    static TQClanEventLeaderboardPopup? Leaderboard => TQPopupManager.instance.top?.Node.Get<TQClanEventLeaderboardPopup>();

    /// <summary>The calendar comes once the player has seen enough of the war.</summary>
    static IEnumerator<Wait> Farewell()
    {
        TQActionManager.UI.OnStrengthRecalculate?.Invoke();
        // The daily login is checked only when no popup layer is left, so that it does not compete
        // with pages the player still has open.
        yield return Wait.Until(static () => TQPopupManager.instance.topLayer == 0);
        TQActionManager.Tutorial.RecheckDailyLogin?.Invoke();
    }
}
