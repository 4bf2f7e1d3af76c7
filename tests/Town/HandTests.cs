/*
 * Feeds touches into a sample town and checks how dragging, selecting and pinching share the
 * fingers, how signs over roofs behave, and which lent Zindle walks about. The constructor sets up
 * the interface and the town and marks the scene as the city. Most gestures go through Finger one
 * phase at a time, and the results are read from the building manager, the camera and the grid.
 */
using System.Numerics;
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

public class HandTests : GameTest
{
    public HandTests()
    {
        _ = UiRoot.Instance;
        Show(SampleTown.Make());
        TQWhiteboard.currSceneType = SceneType.CITY;
    }

    static TQBuildingManager Town => TQBuildingManager.instance!;
    static Camera Camera => TQGridManager.instance!.cityCamera!;

    /// <summary>
    /// Runs one frame after the touch, so each phase is handled before the next is fed. Places are
    /// in the camera's own screen coordinates and need no turning of Y, unlike those for Robot's
    /// taps.
    /// </summary>
    static void Finger(int id, TouchPhase phase, Vector2 place)
    {
        Input.FeedTouch(id, phase, place);
        Robot.Frames(1);
    }

    [Fact]
    public void A_second_finger_ends_the_drag_of_a_building_and_the_first_takes_it_up_where_it_is()
    {
        var building = SampleTown.Find(401);
        Town.SetSelectedBuilding(building);
        var released = 0;
        TQActionManager.Town.OnBuildingDragEnd += () => released++;
        var (start, twoCells) = (Camera.ToScreen(building.trans.WorldPosition), new Vector2(44, 22));
        Finger(0, TouchPhase.Began, start);
        Finger(0, TouchPhase.Moved, start + twoCells);
        Finger(0, TouchPhase.Moved, start + twoCells * 3);
        var there = building.trans.Position;
        Finger(1, TouchPhase.Began, start + new Vector2(-200, 0));
        // The second finger ends the drag at once, although the first is still down.
        Assert.Equal(1, released);
        Finger(1, TouchPhase.Ended, start + new Vector2(-200, 0));
        Finger(0, TouchPhase.Moved, start + twoCells * 4);
        // Repeating the same place adds no distance. The building must end two cells from where it
        // was let go, 2 * 0.970385 = 1.94, which is the range checked below.
        Finger(0, TouchPhase.Moved, start + twoCells * 4);
        Assert.InRange(Vector3.Distance(there, building.trans.Position), 1.9f, 2f);
        Finger(0, TouchPhase.Ended, start + twoCells * 4);
        Assert.Equal(2, released);
    }

    [Fact]
    public void A_slow_tap_on_the_ground_ends_the_selection_but_the_end_of_a_pinch_does_not()
    {
        Town.SetSelectedBuilding(SampleTown.Find(401));
        var ground = new Vector2(80, 330);
        Robot.Pinch(ground, 1.1f);
        Assert.NotNull(Town.selectedBuilding);
        // Even 0.4 seconds on empty ground still count as a tap and clear the selection, while the
        // pinch at the same place did not.
        Robot.Hold(ground, 0.4f);
        Assert.Null(Town.selectedBuilding);
    }

    [Fact]
    public void A_sign_over_a_roof_belongs_to_its_own_building_also_before_the_house_behind()
    {
        var (building, behind) = (SampleTown.Find(502), SampleTown.Find(401));
        building.bubbleIcon.SpriteName = "fullbubble";
        building.bubbleIcon.Node.Active = true;
        // Stands the other house four cells further along both axes, where its picture lies behind
        // the sign.
        behind.StandAt(building.currPos.x + 4, building.currPos.z + 4);
        Robot.Frames(2);
        var sign = Camera.ToScreen(building.bubbleIcon.Node.WorldPosition) + new Vector2(0, 20);
        Finger(0, TouchPhase.Began, sign);
        Finger(0, TouchPhase.Ended, sign);
        Assert.Equal(building, Town.selectedBuilding);
    }

    [Fact]
    public void Signs_over_neighbouring_roofs_make_room_for_each_other()
    {
        var (one, beside, apart) = (SampleTown.Find(701), SampleTown.Find(2), SampleTown.Find(3));
        Town.Deselect();
        foreach (var building in (TQBuilding[])[one, beside, apart]) building.ShowIcon(TQBuilding.LOCK_SPRITE_NAME);
        // One unit apart the two signs would overlap; twelve units away the third has nothing to
        // avoid.
        beside.trans.Position = one.trans.Position + new Vector3(1, 0, 0);
        apart.trans.Position = one.trans.Position + new Vector3(12, 0, 0);
        Robot.Run(1);
        Assert.InRange(one.SignRoom, 0.59f, 0.8f);
        // Neighbours shrink alike, while the sign that stands apart keeps its full size of 1.
        Assert.Equal(one.SignRoom, beside.SignRoom, 0.01f);
        Assert.Equal(1, apart.SignRoom, 0.01f);
    }

    [Fact]
    public void The_ground_between_two_fingers_goes_with_them()
    {
        TQTownCamera.instance!.SlideToPos(Vector3.Zero, 5, 0);
        var (left, right, way) = (new Vector2(400, 300), new Vector2(600, 300), new Vector2(0, 6));
        var before = TQGridManager.instance!.ScreenToGround((left + right) / 2);
        Finger(0, TouchPhase.Began, left);
        Finger(1, TouchPhase.Began, right);
        for (var i = 1; i <= 30; i++)
        {
            // Fed without a frame of its own, so both fingers move within the same frame. With
            // Finger here the camera would see one finger move alone and take it for a change of
            // distance.
            Input.FeedTouch(0, TouchPhase.Moved, left + way * i);
            Finger(1, TouchPhase.Moved, right + way * i);
        }
        // Thirty steps of 6 pixels carry the middle between the fingers 180 pixels, and the same
        // ground should still lie there.
        var after = TQGridManager.instance.ScreenToGround((left + right) / 2 + way * 30);
        Assert.InRange(Vector3.Distance(before, after), 0, 0.6f);
    }

    [Fact]
    public void The_Zindle_lent_by_a_squad_mate_strolls_with_the_team()
    {
        // The id differs in case from the solicitor "me" below, so the match has to ignore case.
        // The donation to "other" must be left out.
        TQWhiteboard.localMup = new MinimumUserProto { UserUuid = "ME" };
        var lent = new UserMonsterSnapshotProto { MonsterForUserUuid = "lent", MonsterId = 1, CurrentLvl = 1 };
        TQClanManager.instance!.teamDonations.Add(new() { Solicitor = new() { UserUuid = "other" }, Donations = { new UserMonsterSnapshotProto { MonsterForUserUuid = "theirs", MonsterId = 1 } } });
        TQClanManager.instance.teamDonations.Add(new() { Solicitor = new() { UserUuid = "me" }, Donations = { lent } });
        Town.BuildPlayerCity(new LoadPlayerCityResponseProto());
        Assert.Equal("lent", Assert.Single(Town.playerUnits).Key);
    }
}
