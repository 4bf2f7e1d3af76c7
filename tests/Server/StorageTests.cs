/*
 * Checks that what the server keeps outlives restarts, an old database layout and damage. Each
 * check plays or writes through turns, restarts the server and reads back, either as a client that
 * connects again or in a new turn. Tampering is passed to Restart as an action, so the server that
 * comes up afterwards meets the changed files. A restart also leaves a copy, and the checks on
 * damage rename players after it, so the name that comes back shows whether the live data or the
 * copy was read.
 */
using Brindlecove.Server;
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
        // told carries more than these four lists, the Sender for one, so the lists go into a new
        // message before comparing. Protobuf messages are equal by value, order within a list
        // included.
        Assert.Equal(owned, new() { UsersMonsters = { told.UsersMonsters }, UserItems = { told.UserItems }, UserResearchs = { told.UserResearchs }, RedeemedQuestIds = { told.RedeemedQuestIds } });
    }

    [Fact]
    public async Task A_damaged_record_takes_back_only_its_player()
    {
        var (hurt, other) = (await Play(), await Play());
        await Restart(); // leaves a copy
        await Rename("later", hurt, other);
        // zeroblob keeps the length but wipes the content, here of one record of one player. That
        // player falls back to the copy and its old name, while the other keeps the name given
        // after the copy.
        await Restart(() => Change($"update records set bytes = zeroblob(length(bytes)) where type = 'Roster' and owner = '{hurt.User.UserUuid}'"));

        var again = await Connect(hurt.Device);
        Assert.Equal(hurt.User.Name, (await again.Start()).Sender.Name);
        Assert.Contains("You are back where you were on", (await again.Take<SendAdminMessageResponseProto>()).Message);
        Assert.Equal(2, (await again.Start()).UsersMonsters.Count);
        Assert.Equal("later", (await (await Connect(other.Device)).Start()).Sender.Name);
        Assert.Single(Troubles, trouble => trouble.StartsWith("Damaged records of"));
        Troubles.Clear();
    }

    [Theory]
    [InlineData(-1)] // nothing in it
    [InlineData(0)] // no database any more
    [InlineData(4096)] // a table that leads nowhere
    public async Task A_damaged_database_gives_way_to_its_copy(int place)
    {
        var game = await Play();
        await Restart();
        await Rename("later", game);
        await Restart(() =>
        {
            // A negative place empties the file. Offset 0 overwrites the header that an SQLite
            // database begins with.
            using var file = File.OpenWrite(Database);
            if (place < 0) file.SetLength(0);
            else
            {
                file.Position = place;
                file.Write(new byte[2048]);
            }
        });
        Assert.Equal(game.User.Name, (await (await Connect(game.Device)).Start()).Sender.Name);
        Assert.Single(Directory.EnumerateFiles(Options.DataFolder, "server.db-damaged-*"));
        Assert.Single(Troubles, trouble => trouble.Contains("is damaged"));
        Troubles.Clear();
    }

    [Fact]
    public async Task Lists_grow_and_keep_their_newest_entries()
    {
        // Three turns add 300 messages, of which the newest 200 stay: 1.0 to 1.99 are gone and 2.0
        // is the oldest left. Newest counts back from the latest, so index 1 is 3.98, and changing
        // that message inside a turn is enough to have it stored.
        for (var i = 1; i <= 3; i++) await Server.Do(turn =>
        {
            var squad = turn.Owner("squad", "a");
            for (var j = 0; j < 100; j++) squad.Add(new GroupChatMessageProto { Content = $"{i}.{j}" });
        });
        await Server.Do(turn => turn.Owner("squad", "a").Newest<GroupChatMessageProto>(2)[1].Content = "changed");
        await Restart();
        await Server.Do(turn =>
        {
            var kept = turn.Owner("squad", "a").Newest<GroupChatMessageProto>(1000);
            Assert.Equal((200, "3.99", "changed", "2.0"), (kept.Count, kept[0].Content, kept[1].Content, kept[^1].Content));
            Assert.Empty(turn.Owner("squad", "b").Newest<GroupChatMessageProto>(1000));
            Assert.Throws<Refusal>(() => turn.PlayerOf("nobody"));
        });
    }

    [Fact]
    public async Task Rankings_follow_the_players()
    {
        var ids = new List<string>();
        for (var i = 0; i < 5; i++) ids.Add((await Play()).User.UserUuid);
        await Server.Do(turn =>
        {
            for (var i = 0; i < 5; i++) turn.PlayerOf(ids[i]).User.TotalStrength = 1_000_000 + 100 * i;
        });
        await Server.Do(turn =>
        {
            Assert.Equal([ids[4], ids[3]], turn.Rankings.Best(Standing.ByStrength, 0, 2).Select(rank => rank.Id));
            // The strengths run from 1,000,000 to 1,000,400 in steps of 100. Around 1,000,150 the
            // 2 counts for each side: 200 and 100 come first, then 300 and 0, while 400 is left
            // out.
            Assert.Equal([ids[2], ids[1], ids[3], ids[0]], turn.Rankings.Near(Standing.ByStrength, "", 1_000_150, 2).Select(rank => rank.Id));
            Assert.Equal(3, turn.Rankings.Place(Standing.ByStrength, ids[2], 1_000_200));
        });
    }

    string Database => Path.Combine(Options.DataFolder, "server.db");

    Task Rename(string name, params RawGame[] games) => Server.Do(turn =>
    {
        foreach (var game in games) turn.PlayerOf(game.User.UserUuid).User.Name = name;
    });

    /// <summary>
    /// Without pooling, disposing the connection really closes the file, which the server has to
    /// open next.
    /// </summary>
    void Change(string sql)
    {
        using var database = new SqliteConnection($"Data Source={Database};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    void MakeFirst(StartupResponseProto owned)
    {
        // The pattern also takes whatever lies beside the database under the same name, so only
        // the old layout is there to be read.
        foreach (var file in Directory.EnumerateFiles(Options.DataFolder, "server.db*")) File.Delete(file);
        using var old = new SqliteConnection($"Data Source={Database};Pooling=False");
        old.Open();
        Run("create table records (owner text, type text, bytes blob not null, primary key (owner, type)) without rowid");
        Run("create table names (kind text, name text, owner text not null, primary key (kind, name)) without rowid");
        Run("insert into records values ('pim', 'FullUserProto', $1)", new FullUserProto { UserUuid = "pim", Name = "Pim" });
        Run("insert into records values ('pim', 'StartupResponseProto', $1)", owned);
        // The names row ties the device "here" to pim, which is how Connect("here") reaches this
        // player.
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
