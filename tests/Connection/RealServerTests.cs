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
        Game.Quit();
        await server.DisposeAsync();
        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_start_that_breaks_off_after_the_server_made_the_player_finds_them_again()
    {
        server.Faults.Disconnect(EventProtocolRequest.CStartupEvent);
        GameStart.Begin(Task.FromResult(server.Address));
        Robot.Tap("Reconnect");
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false }, "the town");
        Assert.NotEmpty(TQBuildingManager.UserStructsList);
        var player = TQWhiteboard.localUser!.UserUuid;

        ZIVLoader.instance!.LogoutAndReload();
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false }, "the town again");
        Assert.Equal(player, TQWhiteboard.localUser.UserUuid);
    }
}
