/*
 * Leads the player through hiring for one bonus slot with gems at the first residence in the list.
 * The CheckSlotTutorial event starts it, provided that CheckIfSlotAlreadyHired finds no reason
 * against it. The routine then goes from the building to the hire popup, picks its first open
 * entry, and closes the popup at the end.
 */
using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;
using Mode = Brindlecove.TQTaskButton.Mode;

namespace Brindlecove;

/// <summary>Shows how a residence gets more room, when there are more Zindles than places.</summary>
public sealed class TQBonusSlotTutorial : TutorialKit
{
    static TQBuilding? Residence => TQBuildingManager.residences.FirstOrDefault();

    /// <summary>Also where nobody can be hired now: whoever asks has other advice then.</summary>
    public static bool CheckIfSlotAlreadyHired() => !HasLessons || Residence is not { userStructProto: { } record, combinedProto: { } level } residence
        || record.FbInviteStructLvl >= level.baseLevel.structInfo.Level
        || TQResidenceManager.NextLevel(residence) is not { } next || !TQResourceManager.instance!.CanSpend(ResourceType.Gems, next.NumGemsRequired);

    protected override void Listen() => Hear(ref TQActionManager.Tutorial.CheckSlotTutorial, CheckForTutorial);

    public void CheckForTutorial()
    {
        // True stands for any reason not to teach, such as no residence or too few gems. A record
        // of 1 at a residence of level 2 passes the level test; a record of 2 does not.
        if (CanTeach && !CheckIfSlotAlreadyHired()) Teach(DoSlotTutorial());
    }

    static IEnumerator<Wait> DoSlotTutorial()
    {
        // The check before has proved that a residence exists.
        var residence = Residence!;
        TQTownCamera.instance!.DoCenterOnGroundPos(residence.trans.WorldPosition, 0.2f);
        yield return Wait.For(GuideSays("Every residence has bonus slots to fill up. Let's see how we can add some."));
        yield return Wait.For(PickBuilding(residence));
        yield return Wait.For(TapAction(Mode.HIRE));
        yield return Wait.For(WaitFor(static () => TQHirePopup.Shown is not null));
        if (TQHirePopup.Shown is not { FirstOpen: { } entry } popup) yield break;
        yield return Wait.For(DoUIStep(entry, Direction.EAST, onIt: 160));
        // The gem button is not pointed at before it can be used, which comes after the entry has
        // been picked.
        yield return Wait.For(WaitFor(() => popup.HireWithGemsButton.IsLive));
        yield return Wait.For(DoUIStep(popup.HireWithGemsButton, Direction.WEST));
        yield return Wait.For(GuideSays("You get more slots as your building gets upgraded."));
        popup.Back();
    }
}
