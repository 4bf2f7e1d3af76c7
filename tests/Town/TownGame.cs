using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>The game in the town of a new player, with the server that it ships with and a clock that can be moved.</summary>
public abstract class TownGame : GameTest, IAsyncLifetime
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("brindlecove-server-");
    readonly ServerClock clock = new();

    protected GameServer Server { get; private set; } = null!;

    /// <summary>Whether calendar, finished quests and the like come up by themselves.</summary>
    protected virtual bool HasNotices => false;

    /// <summary>New players go through the first run, and the test begins at its very beginning.</summary>
    protected virtual bool HasStory => false;

    protected static TQBuildingManager Town => TQBuildingManager.instance!;
    protected static int Cash => TQResourceManager.resources[ResourceType.Cash];
    protected static int Oil => TQResourceManager.resources[ResourceType.Oil];
    protected static int Gems => TQResourceManager.resources[ResourceType.Gems];

    public async Task InitializeAsync()
    {
        Server = await GameServer.Start(new() { DataFolder = folder.FullName, Clock = clock, HasTutorial = HasStory });
        Robot.HasServer = true;
        TutorialKit.HasLessons = HasStory;
        if (!HasNotices) TQHudNotificationManager.Instance.PauseNotifications();
        GameStart.Begin(Task.FromResult(Server.Address));
        if (!HasStory) WaitForTown();
    }

    public async Task DisposeAsync()
    {
        Robot.HasServer = false;
        Game.Quit();
        await Server.DisposeAsync();
        folder.Delete(recursive: true);
    }

    /// <summary>Leaves the game and comes back.</summary>
    protected static void Restart()
    {
        ZIVLoader.instance!.LogoutAndReload();
        WaitForTown();
    }

    /// <summary>Closes the game, as its window does, and starts it again.</summary>
    protected void Reopen()
    {
        StartAgain();
        WaitForTown();
    }

    protected void StartAgain()
    {
        Game.Quit();
        Game.Reset();
        GameState.Reset();
        if (!HasNotices) TQHudNotificationManager.Instance.PauseNotifications();
        GameStart.Begin(Task.FromResult(Server.Address));
    }

    /// <summary>The notices of each start end with an offer of the store.</summary>
    protected static void PassOffer()
    {
        Robot.Wait("Special Offer");
        Robot.Run(0.5f);
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("Special Offer");
    }

    /// <summary>Until the server has answered all that the game has said so far.</summary>
    protected static void AwaitAnswers()
    {
        var tag = UWSNetworkManager.Instance.SendRequest(new RemoveUserItemUsedRequestProto { Sender = TQWhiteboard.localMup }, EventProtocolRequest.CRemoveUserItemUsedEvent);
        Robot.Wait(() => UWSNetworkManager.responseDict.Has(tag), "the answers");
        Robot.Frames(2);
    }

    protected void Pass(TimeSpan time)
    {
        clock.Move(time);
        TQDate.delta += (long)time.TotalSeconds;
    }

    /// <summary>Goes from the town in search of a player to attack.</summary>
    protected static void FindMatch()
    {
        Robot.Tap("Battle");
        Robot.Wait("LEVEL 1");
        Robot.Run(1);
        Robot.Tap("Players");
        Robot.Tap("Find a Match");
    }

    /// <summary>Fights until something is on the screen; each move breaks so many gems of each colour.</summary>
    protected static void Fight(string until, int gems = 20)
    {
        var battle = PZCombatManager.instance!;
        while (!Robot.Sees(until))
        {
            Robot.Wait(() => Robot.Sees(until) || PZPuzzleManager.instance!.swapLock == 0 && battle is { activePlayer.alive: true, activeEnemy.alive: true }
                && PZCombatScheduler.instance!.GetCurrentMove() == CombatTurn.PLAYER,
                "the player's turn");
            if (Robot.Sees(until)) break;
            TQActionManager.Puzzle.OnGemMatch?.Invoke();
            battle.OnBreakGems([gems, gems, gems, gems, gems, gems], 1);
            Robot.Run(0.1f);
        }
    }

    protected static TQBuilding Find(string name) => Town.buildings.Values.First(building => building.combinedProto!.structInfo.Name == name);

    protected static TQFullBuildingProto Level(int structId) => TQDataManager.instance.Get<TQFullBuildingProto>(structId)!;

    protected static void WaitForTown()
    {
        AwaitLoading();
        Robot.WaitUntilGone("LoadingScreen");
    }

    /// <summary>Until everything is there; the loading screen may still be fading away.</summary>
    protected static void AwaitLoading() =>
        Robot.Wait(() => ZIVLoader.instance is { is_Loading: false, is_Reloading: false } && TQSceneManager.instance is { loadingState: false }, "the town");
}
