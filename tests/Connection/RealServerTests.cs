/*
 * Runs the game against a GameServer started for each test, with its data in a temporary folder.
 * InitializeAsync starts the server before the test body, and DisposeAsync stops the game, then
 * the server, and deletes the folder last. The tests break the connection or restart the server
 * with other content, and check that the game returns to the right town and data.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Connection;

/// <summary>The game with the server that it ships with.</summary>
public class RealServerTests : GameTest, IAsyncLifetime
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("brindlecove-server-");
    GameServer server = null!;

    public async Task InitializeAsync()
    {
        server = await GameServer.Start(new() { DataFolder = folder.FullName });
        Robot.HasServer = true;
    }

    public async Task DisposeAsync()
    {
        Robot.HasServer = false;
        // The game goes first so that it does not see its server vanish, and the server must be
        // down before its data folder is deleted.
        Game.Quit();
        await server.DisposeAsync();
        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_start_that_breaks_off_after_the_server_made_the_player_finds_them_again()
    {
        // The fault is set before the game begins, so that it hits the first start-up request.
        server.Faults.Disconnect(EventProtocolRequest.CStartupEvent);
        GameStart.Begin(Task.FromResult(server.Address));
        Robot.Tap("Reconnect");
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false }, "the town");
        Assert.NotEmpty(TQBuildingManager.UserStructsList);
        var player = TQWhiteboard.localUser!.UserUuid;

        ZIVLoader.instance!.LogoutAndReload();
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false }, "the town again");
        // The same id after a logout and a reload shows that the server found the player again and
        // did not make another.
        Assert.Equal(player, TQWhiteboard.localUser.UserUuid);
    }

    [Fact]
    public void The_way_back_lies_over_whatever_a_last_tap_has_opened()
    {
        GameStart.Begin(Task.FromResult(server.Address));
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false }, "the town");
        server.Disconnect();
        Robot.Wait("Reconnect");
        ShopPage.OpenAt(TQTriggerShopPopupButton.Button.FUNDS);
        Robot.Tap("Reconnect");
        // The town counted as loaded before the tap too, so the loader is asked as well, to tell
        // the new start from the old town.
        Robot.Wait(() => ZIVLoader.instance is { is_Loading: false } && TQSceneManager.instance is { loadingState: false }, "the town again");
        Assert.False(Robot.Sees("Shop"));
    }

    [Fact]
    public async Task A_game_that_has_old_data_hears_of_new_ones()
    {
        var content = folder.CreateSubdirectory("changed").FullName;
        foreach (var file in Directory.EnumerateFiles(ServerOptions.ShippedContent)) File.Copy(file, Path.Combine(content, Path.GetFileName(file)));
        // The first start reads the shipped price of 600. The second must show the changed 601 and
        // not the price known from before, and the third, with nothing changed since, must still
        // show 601.
        Assert.Equal(600, await PriceOfTownHall(""));
        Assert.Equal(601, await PriceOfTownHall("\"buildCost\": 601"));
        Assert.Equal(601, await PriceOfTownHall("")); // kept

        async Task<int> PriceOfTownHall(string changed)
        {
            // The old server has to stop first, because the new one works in the same data folder.
            await server.DisposeAsync();
            var file = Path.Combine(content, "allTownHalls.json");
            // The text must match the file exactly, blank included; otherwise nothing is replaced
            // and the price stays at 600.
            if (changed.Length > 0) File.WriteAllText(file, File.ReadAllText(file).Replace("\"buildCost\": 600", changed));
            server = await GameServer.Start(new() { DataFolder = folder.FullName, ContentFolder = content });
            GameStart.Begin(Task.FromResult(server.Address));
            Robot.Wait(() => ZIVLoader.instance is { is_Loading: false } && TQSceneManager.instance is { loadingState: false }, "the town");
            var price = TQDataManager.instance.Get<TQFullBuildingProto>(501)!.structInfo.BuildCost;
            Game.Quit();
            Game.Reset();
            GameState.Reset();
            return price;
        }
    }
}
