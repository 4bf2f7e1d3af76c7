/*
 * Taps through a small scene while TQTutorialManager points at something, may be skipped, or holds
 * input back, and checks which taps get through. The constructor builds the scene: "Buy" lies
 * inside "Card", "Other" stands apart, and these buttons write their names into the tapped list
 * that the tests read. xUnit creates a new instance for each test case, so the list starts empty,
 * while the managers are reached through static instances.
 */
using System.Numerics;
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

/// <summary>What can be tapped while the player is being shown something.</summary>
public class GateTests : GameTest
{
    static readonly Vector2 Ground = new(80, 330);

    readonly List<string> tapped = [];

    public GateTests()
    {
        _ = UiRoot.Instance;
        Show(SampleTown.Make());
        TQWhiteboard.currSceneType = SceneType.CITY;
        UiRoot.Instance.PopupLayer.Children.Add(new Sprite("itemsquare") { Name = "Card", Place = new(-450, 250), Children = { Named("Buy", new()) } }.Node);
        UiRoot.Instance.PopupLayer.Children.Add(Named("Other", new(450, 250)).Node);
        Robot.Frames(2);
    }

    static TQTutorialManager Tutorial => TQTutorialManager.instance!;
    static TQBuildingManager Town => TQBuildingManager.instance!;

    Button Named(string name, Vector2 place) => new("closebutton") { Name = name, Place = place, OnClick = () => tapped.Add(name) };

    static void TapBuilding(int structId)
    {
        var place = TQGridManager.instance!.cityCamera!.ToScreen(SampleTown.Find(structId).trans.WorldPosition);
        // Y is mirrored because the camera and Robot count it from opposite edges: on a screen 768
        // high, 200 becomes 568.
        Robot.Tap(place with { Y = Screen.Height - place.Y });
    }

    [Fact]
    public void Only_what_is_pointed_at_can_be_tapped_with_all_that_lies_in_it()
    {
        Tutorial.currUi = Robot.Wait("Card");
        var wait = Tutorial.Guide(Tutorial.WaitForClick());
        Robot.Tap("Other");
        TapBuilding(401);
        // Neither the button outside the card nor the building behind it may react, and the wait
        // must not take those taps for the awaited click.
        Assert.Equal((0, null, false), (tapped.Count, Town.selectedBuilding, wait.Done));
        Robot.Tap("Buy");
        Assert.Equal(("Buy", true), (tapped.Single(), wait.Done));

        Tutorial.currUi = SampleTown.Find(401).Node;
        wait = Tutorial.Guide(Tutorial.WaitForClick());
        Robot.Tap(Ground);
        Assert.False(wait.Done);
        TapBuilding(401);
        Assert.Equal((SampleTown.Find(401), true), (Town.selectedBuilding, wait.Done));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_step_that_one_may_do_without_ends_with_a_tap_elsewhere(bool inTown)
    {
        var skipped = 0;
        (Tutorial.inTutorial, Tutorial.currUi, Tutorial.enableSkipOnOuterTap, Tutorial.OnTutorialSkipByUser) = (true, Robot.Wait("Card"), true, () => skipped++);
        if (inTown) Robot.Tap(Ground);
        else Robot.Tap("Other");
        Assert.Equal((1, false, false), (skipped, Tutorial.UiBlock, TQTutorialManager.IsOn));
        // The skipping tap is not swallowed: "Other" still gets its click, while the bare ground
        // has no button to report one.
        Assert.Equal(inTown ? [] : ["Other"], tapped);
    }

    [Fact]
    public void A_lost_connection_ends_whatever_the_player_is_shown()
    {
        var isGivenBack = false;
        Tutorial.Guide(Steps());
        Tutorial.disableInput = true;
        Robot.Tap("Other");
        Assert.Empty(tapped);

        // A popup opened during the block must still be answerable, so "Yes" gets through where
        // "Other" did not.
        TQPopupManager.CreatePopup("Really?", ["Yes"], ["greenmenuoption"], [() => tapped.Add("Yes")]);
        Robot.Tap("Yes");
        Assert.Equal(["Yes"], tapped);
        TQActionManager.Popup.CloseAllPopups!();

        Tutorial.StopGuides();
        Assert.True(isGivenBack);
        // disableInput was set by hand above and is not reset here, so the tap on "Other" shows
        // that StopGuides lifts the block too.
        Robot.Run(0.5f);
        Robot.Tap("Other");
        Assert.Equal(["Yes", "Other"], tapped);

        IEnumerator<Wait> Steps()
        {
            try
            {
                Tutorial.currUi = Tutorial.Node;
                // The condition stays false, so the finally block can only run when the guide is
                // stopped and its iterator disposed.
                yield return Wait.Until(() => false);
            }
            finally { isGivenBack = true; }
        }
    }
}
