/*
 * These tests cover how a game gets in: who a connection turns out to be, what it is told at the
 * start and what is kept for the next time. Most change Options on the running server, connect a
 * RawGame, start it and compare the reply with the content or with an earlier start. Connecting
 * and starting are separate steps, so a test can decide the order in which rival connections
 * arrive. Where the stored player matters, the test reaches into it with Server.Do or restarts the
 * server. One test runs a second server of its own, open to other machines.
 */
using System.Net;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;
using StartupStatus = Com.Sorvik.Proto.StartupResponseProto.Types.StartupStatus;
using UpdateStatus = Com.Sorvik.Proto.StartupResponseProto.Types.UpdateStatus;

namespace Brindlecove.Tests.Server;

public class StartupTests : ServerTest
{
    [Fact]
    public async Task New_players_are_ready_to_play_and_find_everything_again()
    {
        var game = await Connect();
        // With no tutorial, the first start alone makes the player, so the status is UserInDb at
        // once.
        var first = await game.Start();
        Assert.Equal((StartupStatus.UserInDb, UpdateStatus.NoUpdate), (first.StartupStatus, first.UpdateStatus));
        Assert.Contains(first.Sender.Name, Content.Own.NewPlayer.Names);
        Assert.Equal(2, first.UsersMonsters.Count);
        Assert.Equal(Content.Own.NewPlayer.Buildings.Count, game.Town.OwnerNormStructs.Count);
        Assert.NotEmpty(game.Town.Obstacles);
        Assert.Equal(Content.Data, first.StaticDataStuffProto);
        // The first game is closed before the restart, so the second start has to rely on what was
        // stored.
        await game.DisposeAsync();
        await Restart();

        var again = await Connect(game.Device);
        // A game that names the hash of the data it already has is spared the large data, hence
        // the null below. Without a hash the whole of it is sent, as in the first start.
        var second = await again.Start(new() { StaticDataHash = Content.DataHash });
        Assert.Null(second.StaticDataStuffProto);
        Assert.Equal(first.Sender.UserUuid, second.Sender.UserUuid);
        Assert.Equal(first.UsersMonsters, second.UsersMonsters);
        Assert.Equal(game.Town, again.Town);
        // A game on another device must get a player of its own and not the one just found again.
        Assert.NotEqual(first.Sender.UserUuid, (await Play()).User.UserUuid);
    }

    [Fact]
    public async Task Some_may_not_play()
    {
        var game = await Play();
        // The ban is set after the player has already played: it counts at the next start, without
        // a restart of the server.
        Options.Banned = new HashSet<string> { game.User.UserUuid };
        Assert.Equal(StartupStatus.BannedFromGame, (await game.Start()).StartupStatus);
        Options.IsInMaintenance = true;
        Assert.Equal(StartupStatus.ServerInMaintenance, (await (await Connect()).Start()).StartupStatus);
    }

    /// <summary>
    /// The game calls itself 5.1.0 in every row. Below the newest version it is only advised to
    /// update; below the oldest, as 5.1.0 is below 5.1.1, it must.
    /// </summary>
    [Theory]
    [InlineData("5.1.0", "5.1.0", UpdateStatus.NoUpdate)]
    [InlineData("5.1.0", "5.2.0", UpdateStatus.MinorUpdate)]
    [InlineData("5.1.1", "5.2.0", UpdateStatus.MajorUpdate)]
    public async Task Old_games_are_told_to_update(string oldest, string newest, UpdateStatus status)
    {
        (Options.OldestGame, Options.NewestGame, Options.StoreUrl) = (new(oldest), new(newest), "https://example.com/game");
        var reply = await (await Connect()).Start(new() { VersionNumberProto = new() { SuperNum = 5, MajorNum = 1 } });
        Assert.Equal((status, "https://example.com/game"), (reply.UpdateStatus, reply.AppStoreURL));
    }

    [Fact]
    public async Task The_tutorial_makes_a_player_step_by_step()
    {
        Options.HasTutorial = true;
        var game = await Connect();
        var unknown = await game.Start();
        // With the tutorial on, starting makes no player. It only sends what the tutorial needs,
        // and the player comes with UserCreate.
        Assert.Equal(StartupStatus.UserNotInDb, unknown.StartupStatus);
        Assert.Equal(Content.Own.TutorialConstants, unknown.TutorialConstants);

        // The game asks for a million in cash and gets 1000, so the server decides what a new
        // player owns.
        var created = await game.Ask<UserCreateResponseProto>(CUserCreateEvent, new UserCreateRequestProto { Udid = game.Device, Name = "UNREGISTERED", Cash = 1_000_000 });
        Assert.Equal((ResponseStatus.Success, 1000), (created.Status, created.Sender.Cash));
        Assert.Equal(ResponseStatus.FailUserWithUdidAlreadyExists,
            (await game.Ask<UserCreateResponseProto>(CUserCreateEvent, new UserCreateRequestProto { Udid = game.Device })).Status);
        // The account exists now but has no chosen name, and that is what keeps the tutorial
        // unfinished.
        Assert.Equal(StartupStatus.TutorialNotFinished, (await game.Start()).StartupStatus);

        async Task<ResponseStatus> Name(string name) => (await game.Ask<SetUserNameResponseProto>(CSetUserNameEvent, new SetUserNameRequestProto
        {
            Sender = game.Sender, Username = name, StructsJustBuilt = { new TutorialStructProto { StructId = 1, Coordinate = new() { X = 4, Y = 9 } } },
        })).Status;
        Assert.Equal(ResponseStatus.FailTooLong, await Name(new('x', 16)));
        // Each string is paired with its status on both sides, so a failure shows which one was
        // let through.
        foreach (var blank in new[] { "   ", "\u200b\u2060\u00ad", "\u3164\u2800\u115f", "\ue000\ue001\ue002", "two\nlines" }) Assert.Equal((blank, ResponseStatus.FailNoContentSent), (blank, await Name(blank)));
        Assert.Equal(ResponseStatus.Success, await Name("Pim"));
        Assert.Equal(ResponseStatus.Success, await Name("Pim")); // the first answer may have been lost
        // Only the same name may be sent twice. A different one is refused, so this request can't
        // be used to rename a player.
        Assert.Equal(ResponseStatus.FailOther, await Name("Pom"));
        var done = await game.Start();
        Assert.Equal((StartupStatus.UserInDb, "Pim"), (done.StartupStatus, done.Sender.Name));
        // The building sent along with the name adds nothing to the town: the count stays that of
        // a new player, and building 1 merely stands where the tutorial put it.
        Assert.Equal(Content.Own.NewPlayer.Buildings.Count, game.Town.OwnerNormStructs.Count);
        Assert.Equal(new() { X = 4, Y = 9 }, game.Town.OwnerNormStructs.Single(building => building.StructId == 1).Coordinates);

        var other = await Connect();
        await other.Ask<UserCreateResponseProto>(CUserCreateEvent, new UserCreateRequestProto { Udid = other.Device });
        await other.Start();
        // Names are taken whatever their case, so "PIM" clashes with "Pim".
        Assert.Equal(ResponseStatus.FailNameTaken, (await other.Ask<SetUserNameResponseProto>(CSetUserNameEvent, new SetUserNameRequestProto { Sender = other.Sender, Username = "PIM" })).Status);
    }

    [Fact]
    public async Task Another_device_takes_over()
    {
        var first = await Connect();
        await first.Start(new() { FbId = "pim" });
        var second = await Connect();
        // The social account leads the second device to the first one's player, and the first is
        // logged out and may do nothing more.
        Assert.Equal(first.User.UserUuid, (await second.Start(new() { FbId = "pim" })).Sender.UserUuid);
        Assert.DoesNotContain((await first.Take<ForceLogoutResponseProto>()).Udid, (string[])[first.Device, second.Device]);
        Assert.Equal(ResponseStatus.FailNotAuthorized, (await first.Ask<LevelUpResponseProto>(CLevelUpEvent, new LevelUpRequestProto { Sender = first.Sender })).Status);

        // Who plays may ask whose social account that is, and stays who they are.
        var third = await Play();
        // Sent by hand and matched to its own answer through the returned value, because this
        // start only asks about somebody else.
        var asked = await third.Send(CStartupEvent, new StartupRequestProto { Udid = third.Device, FbId = "pim" });
        Assert.Equal(first.User.Name, (await third.Take<StartupResponseProto>(asked)).Sender.Name);
        asked = await third.Send(CStartupEvent, new StartupRequestProto { Udid = third.Device, FbId = "nobody" });
        Assert.Equal(StartupStatus.UserNotInDb, (await third.Take<StartupResponseProto>(asked)).StartupStatus);
        // FailNotComplete is the good answer here: the server still knows the player and only
        // finds the level not earned. Had the player been lost, it would be FailNotAuthorized, as
        // for the first game above.
        Assert.Equal(ResponseStatus.FailNotComplete, (await third.Ask<LevelUpResponseProto>(CLevelUpEvent, new LevelUpRequestProto { Sender = third.Sender, NextLevel = 2 })).Status);
    }

    [Fact]
    public async Task A_start_that_comes_late_takes_nobody_away()
    {
        // This connection is the older one but sends its start only after the other is already
        // playing on the same device.
        var late = await Connect("here");
        var game = await Play("here");
        await late.Send(CStartupEvent, new StartupRequestProto { Udid = "here" });
        await late.End();
        Assert.Equal(ResponseStatus.FailNotComplete, (await game.Ask<LevelUpResponseProto>(CLevelUpEvent, new LevelUpRequestProto { Sender = game.Sender, NextLevel = 2 })).Status);

        var newer = await Play("here");
        // The replaced game ends after the newer one has begun, so its end comes at a moment when
        // the player belongs to somebody else.
        await game.End();
        Assert.Equal(game.User.UserUuid, newer.User.UserUuid);
    }

    [Fact]
    public async Task Where_others_reach_the_server_a_social_account_proves_nothing()
    {
        // The server is declared first and so disposed last, after the games connected to it. Its
        // data lie in a folder of their own below that of the usual test server.
        await using var server = await GameServer.Start(new() { DataFolder = Path.Combine(Options.DataFolder, "public"), Host = IPAddress.Any });
        // An address that means every interface can't be called, so the loopback address takes its
        // place while the port stays.
        var address = new UriBuilder(server.Address) { Host = "127.0.0.1" }.Uri;
        await using var game = await RawGame.Connect(address);
        await game.Start(new() { FbId = "pim" });
        await using var thief = await RawGame.Connect(address);
        await thief.Start(new() { FbId = "pim" });
        // On a server open to others the same social account gives two different players. Only the
        // device leads back to the first.
        Assert.NotEqual(game.User.UserUuid, thief.User.UserUuid);
        await using var again = await RawGame.Play(address, game.Device);
        Assert.Equal(game.User.UserUuid, again.User.UserUuid);

        // Nor can a program be somebody new at each moment. Whoever is known comes in, or from elsewhere.
        await server.Do(static turn => { while (Accounts.MayCome(turn, "127.0.0.1")) { } });
        await server.Do(static turn => Assert.True(Accounts.MayCome(turn, "192.0.2.7")));
        await using var another = await RawGame.Connect(address);
        // The newcomer is put off while a known device from the same address still gets in.
        // Creating an account directly is no way round it either.
        Assert.Equal([StartupStatus.ServerInMaintenance, StartupStatus.UserInDb], [(await another.Start()).StartupStatus, (await again.Start()).StartupStatus]);
        Assert.Equal(ResponseStatus.FailOther, (await another.Ask<UserCreateResponseProto>(CUserCreateEvent, new UserCreateRequestProto { Udid = another.Device })).Status);
        // Nor does another account of the machine read what players write.
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(Path.Combine(Options.DataFolder, "public")));
    }

    [Fact]
    public async Task A_clock_that_was_set_back_stops_nothing()
    {
        var (game, minute) = (await Play(), 60_000L);
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(game.User.UserUuid);
            // Every stamp is set to the present, so once the clock goes back 30 days all of them
            // lie 30 days ahead. Left alone, such work wouldn't get on for a month.
            player.Roster.UsersMonsters[0].CombineStartTime = turn.Now;
            player.Care.Evolution = new() { StartTime = turn.Now };
            player.Care.Enhancements = new() { Feeders = { new UserEnhancementItemProto { ExpectedStartTimeMillis = turn.Now }, new UserEnhancementItemProto { ExpectedStartTimeMillis = turn.Now + 5 * minute } } };
            // The second one came when the clock had been set back already.
            player.Care.MonstersHealing.Add([new() { QueuedTimeMillis = turn.Now }, new() { QueuedTimeMillis = turn.Now - 30 * 24 * 60 * minute }]);
        });
        Options.Clock.Move(TimeSpan.FromDays(-30));
        var reply = await (await Connect(game.Device)).Start();
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(game.User.UserUuid);
            // The start must have pulled the stamps back to about the present: not in the future,
            // and not so far in the past that waiting time is given away.
            Assert.All(player.Town.OwnerNormStructs, building => Assert.InRange(turn.Now - building.LastRetrieved, 0, minute));
            Assert.InRange(turn.Now - player.Roster.UsersMonsters[0].CombineStartTime, 0, minute);
            Assert.InRange(turn.Now - player.Care.Evolution.StartTime, 0, minute);
            Assert.All(player.Care.MonstersHealing, patient => Assert.InRange(turn.Now - patient.QueuedTimeMillis, 0, minute));
            // The feeders move together and keep their distance of five minutes. The division cuts
            // to whole minutes, so one millisecond less than five minutes would already give 4.
            Assert.Equal([0, 5], player.Care.Enhancements.Feeders.Select(feeder => (feeder.ExpectedStartTimeMillis - reply.ServerTimeMillis) / minute));
            // A shield is meant to end in the future, so its end isn't pulled back to the present
            // like the start times.
            Assert.True(player.User.PvpLeagueInfo.ShieldEndTime > turn.Now + 30 * 24 * 60 * minute);
        });
    }

    [Fact]
    public async Task What_the_game_data_do_not_know_waits_until_they_do()
    {
        var game = await Play();
        // Adding 90,000 gives the building a number the game data lack, as if its entry had been
        // taken out.
        await Server.Do(turn => turn.PlayerOf(game.User.UserUuid).Town.OwnerNormStructs[0].StructId += 90_000);
        // The full list is the one the first game was sent, so the change on the server doesn't
        // touch it.
        var (without, all) = (await Play(game.Device), game.Town.OwnerNormStructs);
        Assert.Equal(all.Count - 1, without.Town.OwnerNormStructs.Count);
        // The building wasn't lost but moved to the storeroom. With its old number back, the next
        // start returns it to the town.
        await Server.Do(turn => turn.PlayerOf(game.User.UserUuid).Get<Storeroom>().Buildings[0].StructId -= 90_000);
        // Compared as sets, since the building may come back at another place in the list.
        Assert.Equal(all.ToHashSet(), (await Play(game.Device)).Town.OwnerNormStructs.ToHashSet());
    }
}
