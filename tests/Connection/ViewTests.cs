/*
 * Tests the change between town and battle, and the loading of scenes, by running frames and
 * looking at which views are live. The Scene events start a change, and the robot lets time pass
 * so that it can be examined before, during and after.
 */
using Brindlecove.App;
using Engine;
using Scene = Brindlecove.TQActionManager.Scene;

namespace Brindlecove.Tests.Connection;

public class ViewTests : PeerTest
{
    [Theory]
    [InlineData(2f)]
    [InlineData(0.5f)] // turns back half way
    public void The_game_fades_into_a_battle_and_back(float seconds)
    {
        StartInTown();
        var scene = Scenes.Find(TQSceneManager.TownSceneName)!;
        var (town, battle) = (scene.Find("Town")!, scene.Children.Single(view => view.Name == "Battle"));
        Scene.OnPuzzle?.Invoke();
        Robot.Frames(3);
        // Before the clouds are there it would lie across the town.
        Assert.Equal((true, 0f), (battle.IsLive, battle.Get<Panel>()!.Alpha));
        Robot.Run(seconds);
        // After half a second the town is still live beside the battle; after two it is gone.
        Assert.Equal((seconds < 1, true), (town.IsLive, battle.IsLive));
        Scene.OnCity?.Invoke();
        Robot.Run(2);
        Assert.Equal((true, false, 1f), (town.IsLive, battle.IsLive, Time.Scale));
    }

    [Fact]
    public void Nobody_opens_anything_in_a_town_that_is_on_its_way_out()
    {
        StartInTown();
        // The button is looked up while the town is still open, so the tap can be tried once the
        // fade has begun.
        var goals = Robot.Reach("Goals");
        Scene.OnPuzzle?.Invoke();
        Robot.Tap(goals);
        Robot.Run(2);
        Assert.Equal(0, TQPopupManager.instance.topLayer);
    }

    [Fact]
    public void A_scene_that_is_still_being_built_does_not_come_into_a_new_game()
    {
        Scenes.Define("Old", () => new Node("Old"));
        Scenes.Define("New", () => new Node("New"));
        Scenes.Add("Old");
        Scenes.Replace("New");
        Robot.Wait(() => Scenes.Loaded.Count > 0, "the new scene");
        // Gives the scene asked for first time to turn up late, which it must not.
        Robot.Run(0.5f);
        Assert.Equal("New", Assert.Single(Scenes.Loaded).Name);
    }
}
