using Com.Sorvik.Proto;
using StartupStatus = Com.Sorvik.Proto.StartupResponseProto.Types.StartupStatus;
using UpdateStatus = Com.Sorvik.Proto.StartupResponseProto.Types.UpdateStatus;

namespace Brindlecove.Tests.Server;

public class StartupTests : ServerTest
{
    [Fact]
    public async Task New_players_are_ready_to_play_and_find_everything_again()
    {
        var game = await Connect();
        var first = await game.Start();
        Assert.Equal(StartupStatus.UserInDb, first.StartupStatus);
        Assert.NotEmpty(first.Sender.Name);
        Assert.Equal(2, first.UsersMonsters.Count);
        Assert.Contains(game.Town.OwnerNormStructs, building => building.StructId == 500);
        Assert.NotEmpty(game.Town.Obstacles);
        Assert.NotEmpty(first.StaticDataStuffProto.AllMonsters);
        Assert.True(first.StartupConstants.MaxNameLength > 0);
        await game.DisposeAsync();
        await Restart();

        var again = await Connect(game.Device);
        var second = await again.Start();
        Assert.Equal(first.Sender.UserUuid, second.Sender.UserUuid);
        Assert.Equal(first.UsersMonsters, second.UsersMonsters);
        Assert.Equal(game.Town, again.Town);
        Assert.NotEqual(first.Sender.UserUuid, (await Play()).User.UserUuid);
    }
}
