using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;
using Mode = Brindlecove.TQTaskButton.Mode;

namespace Brindlecove;

/// <summary>Explains pieces when the first one is won: at the result of the battle, and then in town where they are kept.</summary>
public sealed class TQPuzzlePieceTutorial : TutorialKit
{
    const string PIECE_TUT_KEY = "Piece_Tut";

    /// <summary>Whoever has more of them begun knows already.</summary>
    const int MostBegun = 2;

    const float RoomForWords = 120;

    protected override void Listen() => Hear(ref TQActionManager.Puzzle.OnPieceCollected, TutorialCheck);

    public void TutorialCheck()
    {
        if (!CanTeach || Preferences.GetInt(TQTutorialSave.KeyOf(PIECE_TUT_KEY)) != 0 || TQWhiteboard.currSceneType != SceneType.PUZZLE || TQBuildingManager.teamCenter is null) return;
        if (TQMonsterManager.instance!.userMonsters.Count(static zindle => !zindle.isComplete) > MostBegun) return;
        Preferences.Set(TQTutorialSave.KeyOf(PIECE_TUT_KEY), 1);
        Teach(DoPuzzlePieceTutorial(), inTown: false);
    }

    static IEnumerator<Wait> DoPuzzlePieceTutorial()
    {
        // The prizes come in one after the other.
        yield return Wait.Seconds(2.5f);
        yield return Wait.For(GuideSays("You just won a Hero piece. Let's see how many you need to get a full Hero"));
        yield return Wait.For(DoUIStep(PZCombatManager.instance!.winLosePopup!.DoneButton, Direction.WEST));
        yield return Wait.For(DoCityPieceTutorial());
    }

    static IEnumerator<Wait> DoCityPieceTutorial()
    {
        toggleUI(false);
        yield return Wait.For(TownInSight());
        yield return Wait.For(PickBuilding(TQBuildingManager.teamCenter!));
        yield return Wait.For(TapAction(Mode.TEAM));
        yield return Wait.For(WaitFor(static () => TQTeamScreen.instance is { IsRunning: true }));
        yield return Wait.Seconds(0.4f);
        yield return Wait.For(GuideSays("Scroll to the bottom to see all your Hero pieces"));
        if (TQTeamScreen.instance?.Grid is not { } list) yield break;
        // Those in pieces stand last; the words leave them in sight.
        list.ScrollToEnd();
        list.scrollView.MoveBy(new(0, RoomForWords));
        yield return Wait.For(GuideSays("Collect all pieces to complete your Hero"));
        list.scrollView.RestrictWithinBounds(instant: false);
    }
}
