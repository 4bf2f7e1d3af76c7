/*
 * Checks the two ways in which squad mates assist: taking time off a running job, and lending a
 * Zindle for defence. A help is asked for a job that exists, given by mates and ended with the job
 * or when its owner leaves; a wish is made, fulfilled by one mate and used up in a battle.
 * Requests go through Ask, Help, Wish, Lend and Use, while jobs that would be long to set up are
 * written straight into the server's state. News pushed to the others is read with Take, so the
 * tests also cover who is told of what.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.GameActionType;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Tests.Server;

/// <summary>Mates shorten what takes its time, and lend Zindles.</summary>
public class SquadHelpTests : SquadTest
{
    const int SmallZindle = 28, Vault = 200;

    /// <summary>
    /// MaxHelpers of 1000 is a claim of the client that the server must replace with its own
    /// number; the first test expects 5.
    /// </summary>
    static Task<SolicitClanHelpResponseProto> Ask(RawGame game, GameActionType type, string owner) => game.Ask<SolicitClanHelpResponseProto>(CSolicitClanHelpEvent,
        new SolicitClanHelpRequestProto { Sender = game.Sender, MaxHelpers = 1000, Notice = { new ClanHelpNoticeProto { HelpType = type, UserDataUuid = owner, StaticDataId = 7 } } });

    /// <summary>
    /// Returns the helps that were really given; unknown ids and repeated help are left out and not
    /// reported as an error.
    /// </summary>
    static async Task<IReadOnlyList<ClanHelpProto>> Help(RawGame game, params string[] ids) =>
        (await game.Ask<GiveClanHelpResponseProto>(CGiveClanHelpEvent, new GiveClanHelpRequestProto { Sender = game.Sender, ClanHelpUuids = { ids } })).ClanHelps;

    /// <summary>
    /// Asks for up to 1000 of power, though the server decides how much there is room for.
    /// </summary>
    static Task<SolicitTeamDonationResponseProto> Wish(RawGame game, int gems = 0, string text = "Please") =>
        game.Ask<SolicitTeamDonationResponseProto>(CSolicitTeamDonationEvent, new SolicitTeamDonationRequestProto { Sender = game.Sender, Msg = text, PowerLimit = 1000, GemsSpent = gems });

    static Task<FulfillTeamDonationSolicitationResponseProto> Lend(RawGame game, ClanMemberTeamDonationProto wish, string zindle) => game.Ask<FulfillTeamDonationSolicitationResponseProto>(
        CFulfillTeamDonationSolicitationEvent, new FulfillTeamDonationSolicitationRequestProto { Sender = game.Sender, Solicitation = wish, Fump = new() { UserMonsterUuid = zindle } });

    static async Task<VoidTeamDonationSolicitationResponseProto> Use(RawGame game, params ClanMemberTeamDonationProto[] wishes) =>
        await game.Ask<VoidTeamDonationSolicitationResponseProto>(CVoidTeamDonationSolicitationEvent, new VoidTeamDonationSolicitationRequestProto { Sender = game.Sender, Solicitations = { wishes } });

    /// <summary>
    /// Adds a building whose construction begins now, so that it has time left to shorten.
    /// </summary>
    Task Build(RawGame game, string id) => Server.Do(turn => turn.PlayerOf(game.Id).Town.OwnerNormStructs.Add(
        new FullUserStructureProto { UserStructUuid = id, UserUuid = game.Id, StructId = Vault + 2, PurchaseTime = turn.Now, Coordinates = new() }));

    /// <summary>
    /// Asks the server's own reckoning of the building. The pattern matches every time and serves
    /// only to name the town within an expression; the 0 is never returned.
    /// </summary>
    Task<long> Left(RawGame game, string id) => Look(turn => new Town(turn, turn.PlayerOf(game.Id)) is var town ? town.TimeLeft(town.Building(id)) : 0);

    [Fact]
    public async Task Each_mate_helps_once_and_the_server_reckons_with_it()
    {
        var (leader, mates, _) = await Together(2);
        await Build(leader, "vault");
        var before = await Left(leader, "vault");
        var asked = await Ask(leader, UpgradeStruct, "vault");
        var help = asked.HelpProto.Single();
        Assert.Equal((Success, 5, true), (asked.Status, help.MaxHelpers, help.Open)); // places by the house, whatever the game says
        // The mate is sent the very message the leader got as the answer.
        Assert.Equal(asked, await mates[0].Take<SolicitClanHelpResponseProto>());
        // Asking again for the same job returns the help already open instead of a second one.
        Assert.Equal(help, (await Ask(leader, UpgradeStruct, "vault")).HelpProto.Single());
        // The type and the id must together name a running job: "other" is no building, and
        // "vault" is one but no patient.
        Assert.Equal([FailDoesntExist, FailDoesntExist], [(await Ask(leader, UpgradeStruct, "other")).Status, (await Ask(leader, Heal, "vault")).Status]);

        // The three calls run in this order. The unknown "gone" does not spoil the request it
        // comes with, the same mate counts once, and the leader cannot help himself.
        var (first, again, own) = (await Help(mates[0], "gone", help.ClanHelpUuid), await Help(mates[0], help.ClanHelpUuid), await Help(leader, help.ClanHelpUuid));
        Assert.Equal((1, 0, 0), (first.Count, again.Count, own.Count));
        Assert.Equal([mates[0].Id], (await leader.Take<GiveClanHelpResponseProto>()).ClanHelps.Single().HelperUuids);
        await Help(mates[1], help.ClanHelpUuid);
        // Two mates take off 2 x 120,000 = 240,000 ms; the 5,000 more allow for the time that
        // passes during the test itself.
        Assert.InRange(before - await Left(leader, "vault"), 4 * 60_000, 4 * 60_000 + 5_000); // two minutes each
        Assert.Equal(2, (await leader.Start()).ClanData.ClanHelpings.Single().HelperUuids.Count);

        // Finishing the building with gems ends its help on the server's side, and the mate hears
        // of it without the leader asking for that.
        var finished = await leader.Ask<FinishNormStructWaittimeWithDiamondsResponseProto>(CFinishNormStructWaittimeWithDiamondsEvent,
            new FinishNormStructWaittimeWithDiamondsRequestProto { Sender = leader.Sender, UserStructUuid = "vault", GemCostToSpeedup = 50 });
        Assert.Equal(Success, finished.Status);
        Assert.Equal([help.ClanHelpUuid], (await mates[1].Take<EndClanHelpResponseProto>()).ClanHelpUuids);
        // The help is gone by now, yet ending it again succeeds and names it, so the client need
        // not know who was first.
        var ended = await leader.Ask<EndClanHelpResponseProto>(CEndClanHelpEvent, new EndClanHelpRequestProto { Sender = leader.Sender, ClanHelpUuids = { help.ClanHelpUuid } });
        Assert.Equal((Success, help.ClanHelpUuid), (ended.Status, ended.ClanHelpUuids.Single()));
    }

    [Fact]
    public async Task Two_friends_cannot_help_one_another_without_end()
    {
        var (leader, mates, _) = await Together(1);
        await Build(leader, "vault");
        var given = 0;
        // Runs all rounds in one turn through the server's own methods, without a request for each
        // step.
        await Server.Do(turn =>
        {
            var (player, mate) = (turn.PlayerOf(leader.Id), turn.PlayerOf(mates[0].Id));
            // As returns false once the asking is refused, and only that ends the loop; without a
            // limit in the server the test would not finish.
            while (turn.As(player, turn.Now, () => SquadHelp.Ask(turn, new() { Notice = { new ClanHelpNoticeProto { HelpType = UpgradeStruct, UserDataUuid = "vault" } } })))
            {
                // Read anew in each round, because the help of the round before has been ended and
                // the next has another id.
                var help = Squad.Of(turn, player)!.Data.ClanHelpings.Single().ClanHelpUuid;
                turn.As(mate, turn.Now, () => given += SquadHelp.Give(turn, new() { ClanHelpUuids = { help } }).ClanHelps.Count);
                turn.As(player, turn.Now, () => SquadHelp.End(turn, new() { ClanHelpUuids = { help } }));
            }
        });
        // One mate gives one help a round, so the server allowed 2000 rounds.
        Assert.Equal(2000, given);
        // A day later asking works again: the limit holds for a time and not for good.
        Options.Clock.Move(TimeSpan.FromDays(1));
        Assert.Equal(Success, (await Ask(leader, UpgradeStruct, "vault")).Status);
    }

    [Fact]
    public async Task All_seven_kinds_of_jobs_can_be_helped_and_nothing_else()
    {
        var (leader, mates, _) = await Together(1);
        await Build(leader, "vault");
        // Writes one running job of each kind with hardly more than the id by which it is asked
        // for and, for some, a start time.
        await Change(leader, player =>
        {
            player.Care.MonstersHealing.Add(new UserMonsterHealingProto { UserMonsterUuid = player.Roster.UsersMonsters[0].UserMonsterUuid, UserHospitalStructUuid = "vault", Priority = 1 });
            player.Care.Enhancements = new() { BaseMonster = new() { UserMonsterUuid = "fed" } };
            player.Care.Evolution = new() { UserMonsterUuids = { "evolving" } };
            player.MiniJobs.UserMiniJobProtos.Add(new UserMiniJobProto { UserMiniJobUuid = "job", TimeStarted = 1 });
            player.Research.UserResearchs.Add(new UserResearchProto { UserResearchUuid = "book" });
            player.BattleItems.BattleItemQueue.Add(new BattleItemQueueForUserProto { Priority = 3 });
            player.Town.Obstacles.Add(new UserObstacleProto { UserObstacleUuid = "rock", RemovalStartTime = 1 });
        });
        var patient = await Look(turn => turn.PlayerOf(leader.Id).Roster.UsersMonsters[0].UserMonsterUuid);
        // A battle item in the queue is named by its priority as text, hence "3"; the others go by
        // a uuid. The type stands on both sides of the assertion so that a failure tells which
        // kind it was.
        foreach (var (type, owner) in new[] { (UpgradeStruct, "vault"), (Heal, patient), (EnhanceTime, "fed"), (Evolve, "evolving"), (MiniJob, "job"), (PerformingResearch, "book"), (CreateBattleItem, "3") })
            Assert.Equal((type, Success), (type, (await Ask(leader, type, owner)).Status));
        // The rock is being removed, so it is the kind of job that is refused here and not a
        // missing one.
        Assert.Equal(FailOther, (await Ask(leader, RemoveObstacle, "rock")).Status);
        var all = (await leader.Start()).ClanData.ClanHelpings.Select(help => help.ClanHelpUuid).ToArray();
        Assert.Equal(7, (await Help(mates[0], all)).Count);
        // The patient was added with no queue time, so a value within ten seconds of now shows
        // that the help has moved it.
        Assert.InRange(await Look(turn => turn.Now - turn.PlayerOf(leader.Id).Care.MonstersHealing[0].QueuedTimeMillis), 0, 10_000); // until now it healed as before
    }

    [Fact]
    public async Task Help_goes_with_whoever_leaves()
    {
        var (leader, mates, _) = await Together(1);
        await Build(mates[0], "vault");
        var help = (await Ask(mates[0], UpgradeStruct, "vault")).HelpProto.Single();
        await Help(leader, help.ClanHelpUuid);
        var left = await Left(mates[0], "vault");
        await mates[0].Ask<LeaveClanResponseProto>(CLeaveClanEvent, new LeaveClanRequestProto { Sender = mates[0].Sender });
        // The leader's two minutes are taken back. The time left grows by a little less than that,
        // because the building went on meanwhile; up to a minute is allowed for it.
        Assert.InRange(await Left(mates[0], "vault"), left + 60_000, left + 120_000);
        Assert.Empty((await leader.Start()).ClanData.ClanHelpings);
        Assert.Equal(FailNotInClan, (await Ask(mates[0], UpgradeStruct, "vault")).Status);
    }

    [Fact]
    public async Task The_first_who_lends_a_Zindle_lends_it()
    {
        var (leader, mates, _) = await Together(2);
        foreach (var mate in mates)
            await Server.Do(turn =>
            {
                var player = turn.PlayerOf(mate.Id);
                foreach (var kind in (int[])[SmallZindle, SmallZindle]) new Rewards(turn, player).GrantWhole(kind);
                // Uuids made of the player and the place let the test name a Zindle without asking
                // for it. The two just granted are the last ones: the very last is locked, the one
                // before it stays free, and the first of all is hurt.
                foreach (var (place, zindle) in player.Roster.UsersMonsters.Index()) zindle.UserMonsterUuid = $"{mate.Id}-{place}";
                player.Roster.UsersMonsters[^1].IsRestrictd = true;
                player.Roster.UsersMonsters[0].CurrentHealth = 1;
            });
        // Taken from the first mate and used for the second too, as both have been given the same.
        var last = await Look(turn => turn.PlayerOf(mates[0].Id).Roster.UsersMonsters.Count) - 1;
        Assert.Equal(FailTooLong, (await Wish(leader, text: new('x', 201))).Status);
        var wish = (await Wish(leader)).Solicitation;
        // The power is the server's 20, not the 1000 in the request.
        Assert.Equal((20, "Please", leader.Id), (wish.PowerAvailability, wish.Msg, wish.Solicitor.UserUuid));
        // In order: a locked Zindle, a hurt one, one that belongs to the other mate, and the
        // leader trying to fulfil his own wish.
        Assert.Equal([FailMonsterRestricted, FailOther, FailMonsterNonexistent, FailDoesntExist],
            [(await Lend(mates[0], wish, $"{mates[0].Id}-{last}")).Status, (await Lend(mates[0], wish, $"{mates[0].Id}-0")).Status, (await Lend(mates[0], wish, $"{mates[1].Id}-2")).Status, (await Lend(leader, wish, "any")).Status]);

        var lent = await Lend(mates[0], wish, $"{mates[0].Id}-{last - 1}");
        Assert.Equal((Success, true, SmallZindle), (lent.Status, lent.Solicitation.IsFulfilled, lent.Solicitation.Donations.Single().MonsterId));
        Assert.Equal(lent, await leader.Take<FulfillTeamDonationSolicitationResponseProto>());
        Assert.Equal(FailAlreadyFulfilled, (await Lend(mates[1], wish, $"{mates[1].Id}-{last - 1}")).Status);
        // Lending costs the lender the Zindle's health, while the mate who came too late keeps his
        // unharmed.
        Assert.Equal((0, true), await Look(turn => (turn.PlayerOf(mates[0].Id).Roster.UsersMonsters[last - 1].CurrentHealth, turn.PlayerOf(mates[1].Id).Roster.UsersMonsters[last - 1].CurrentHealth > 0)));

        // While a lent Zindle waits, no new wish is possible, not even for gems.
        Assert.Equal(FailFulfilledRequestExists, (await Wish(leader, gems: 50)).Status);
        // Others are told only of the player's own.
        Assert.Equal([wish.DonationUuid, "another"], (await Use(leader, wish, new() { DonationUuid = "another" })).ClanTeamDonateUuid);
        // Using up the same wish a second time succeeds as well.
        Assert.Equal(Success, (await Use(leader, wish)).Status);
        Assert.Equal([wish.DonationUuid], (await mates[1].Take<VoidTeamDonationSolicitationResponseProto>()).ClanTeamDonateUuid);
        // The wish is used up, but it is too early for a new one without gems; 5 are too few to
        // shorten the wait and 30 are enough.
        Assert.Equal([FailNotComplete, FailInsufficientGems, Success], [(await Wish(leader)).Status, (await Wish(leader, gems: 5)).Status, (await Wish(leader, gems: 30)).Status]);
        // A free wish must be possible a second before 240 minutes are over, so the server may not
        // insist on the full time.
        Options.Clock.Move(TimeSpan.FromMinutes(240) - TimeSpan.FromSeconds(1));
        Assert.Equal(Success, (await Wish(leader)).Status);
    }

    [Fact]
    public async Task A_lent_Zindle_defends_once()
    {
        var (leader, mates, _) = await Together(1);
        // Takes one that fits the 20 of power a wish has room for; a dearer one could not be lent.
        var zindle = await Look(turn => turn.PlayerOf(mates[0].Id).Roster.UsersMonsters.First(zindle => turn.Skills(zindle).TeamCost <= 20).UserMonsterUuid);
        var wish = (await Lend(mates[0], (await Wish(leader)).Solicitation, zindle)).Solicitation;
        var attacker = await Play();
        Assert.Equal(Success, (await Use(attacker, wish)).Status); // of no consequence
        // The assignment both makes the leader the attacker's enemy in the duel and hands the
        // offer to the test.
        var offer = await Look(turn => turn.PlayerOf(attacker.Id).Get<Duel>().Enemy = turn.Offer(turn.PlayerOf(leader.Id), turn.PlayerOf(attacker.Id)));
        Assert.Equal(wish.DonationUuid, offer.Cmtd.DonationUuid);
        // The same request as before now counts, because the attacker faces the leader; it uses up
        // the wish, and the leader is told.
        await Use(attacker, wish);
        Assert.Equal([wish.DonationUuid], (await leader.Take<VoidTeamDonationSolicitationResponseProto>()).ClanTeamDonateUuid);
        Assert.Empty((await leader.Start()).ClanData.ClanDonationSolicitations);
    }
}
