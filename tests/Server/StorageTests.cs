using Com.Sorvik.Proto;
using Google.Protobuf;
using Microsoft.Data.Sqlite;

namespace Brindlecove.Tests.Server;

public class StorageTests : ServerTest
{
    [Fact]
    public async Task Players_of_the_first_servers_find_everything_again()
    {
        var owned = new StartupResponseProto
        {
            UsersMonsters = { new FullUserMonsterProto { UserMonsterUuid = "pipper", MonsterId = 1 } },
            UserItems = { new UserItemProto { ItemId = 1, Quantity = 7 } },
            UserResearchs = { new UserResearchProto { UserResearchUuid = "faster", Complete = true } },
            RedeemedQuestIds = { 3, 4 },
        };
        await Restart(() => MakeFirst(owned));

        var told = await (await Connect("here")).Start();
        Assert.Equal("Pim", told.Sender.Name);
        Assert.Equal(owned, new() { UsersMonsters = { told.UsersMonsters }, UserItems = { told.UserItems }, UserResearchs = { told.UserResearchs }, RedeemedQuestIds = { told.RedeemedQuestIds } });
    }

    void MakeFirst(StartupResponseProto owned)
    {
        foreach (var file in Directory.EnumerateFiles(Options.DataFolder, "server.db*")) File.Delete(file);
        using var old = new SqliteConnection($"Data Source={Path.Combine(Options.DataFolder, "server.db")};Pooling=False");
        old.Open();
        Run("create table records (owner text, type text, bytes blob not null, primary key (owner, type)) without rowid");
        Run("create table names (kind text, name text, owner text not null, primary key (kind, name)) without rowid");
        Run("insert into records values ('pim', 'FullUserProto', $1)", new FullUserProto { UserUuid = "pim", Name = "Pim" });
        Run("insert into records values ('pim', 'StartupResponseProto', $1)", owned);
        Run("insert into names values ('device', 'here', 'pim'); pragma user_version = 1");

        void Run(string sql, IMessage? record = null)
        {
            using var command = old.CreateCommand();
            command.CommandText = sql;
            if (record is not null) command.Parameters.AddWithValue("$1", record.ToByteArray());
            command.ExecuteNonQuery();
        }
    }
}
