/*
 * Sends the server requests that the player has no right to and checks that they change nothing.
 * The test writes a player's state straight into the server's records, then goes through one of
 * two tables: whileBusy for a player with everything under way, beforehand for one with nothing
 * begun but someone away. Each row holds a request and the status it must be refused with. The
 * rows share one player and run in order, so a request that got through would also upset the rows
 * after it.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Google.Protobuf;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Tests.Server;

/// <summary>What a game may claim about healing, feeding, evolving, research, jobs and the factory.</summary>
public class CareTests : ServerTest
{
    /// <summary>
    /// These numbers are ids in the server's content; the expected statuses hold as long as levels,
    /// costs and limits there fit them.
    /// </summary>
    const int Pipper = 1, Pepperoar = 2, Scorchador = 3, Professor = 301, BulkPlasters = 1001, MoreBulkPlasters = 1002, Plaster = 1, BigPlaster = 2, Hammer = 7;
    /// <summary>
    /// The same numbers serve as the uuids of the player's buildings, which is how a request names
    /// a hospital.
    /// </summary>
    const int Hospital = 403, Clinic = 400, Lab = 827, EvoChamber = 900, ThinkTank = 1300, Factory = 1400, Board = 600, Vault = 200;

    /// <summary>
    /// The default is the uuid of Hospital; "400" is Clinic, and a name that no building has tries
    /// an unknown one.
    /// </summary>
    static HealMonsterRequestProto Heal(string zindle, string hospital = "403") => new() { UmhNew = { new UserMonsterHealingProto { UserMonsterUuid = zindle, UserHospitalStructUuid = hospital } } };

    /// <summary>
    /// The first name is the hero who eats and the rest are food, so "grown" is refused for its own
    /// level and "locked" for being eaten.
    /// </summary>
    static SubmitMonsterEnhancementRequestProto Feed(params string[] zindles) => new() { UeipNew = { zindles.Select(zindle => new UserEnhancementItemProto { UserMonsterUuid = zindle }) } };

    static EvolveMonsterRequestProto Evolve(string first, string second, string professor) => new() { Evolution = new() { UserMonsterUuids = { first, second }, CatalystUserMonsterUuid = professor } };

    /// <summary>
    /// Names the job "offered", which the player has in both cases; the heroes or a job already
    /// begun are what stands in the way.
    /// </summary>
    static BeginMiniJobRequestProto Send(params string[] team) => new() { UserMiniJobUuid = "offered", UserMonsterUuids = { team } };

    /// <summary>
    /// Carries no start time, as a game would send it; the prepared queue adds one itself.
    /// </summary>
    static BattleItemQueueForUserProto Entry(int item, int priority) => new() { BattleItemId = item, Priority = priority };

    /// <summary>Everything has just begun: nothing is done yet, costs nothing, or leaves room for another.</summary>
    static readonly (EventProtocolRequest Code, IMessage Request, ResponseStatus Status)[] whileBusy =
    [
        (CHealMonsterEvent, new HealMonsterRequestProto { IsSpeedup = true, Umchp = { new UserMonsterCurrentHealthProto { UserMonsterUuid = "ill", CurrentHealth = 999 } } }, FailInsufficientGems),
        (CHealMonsterEvent, Heal("fed"), FailNotComplete),
        (CHealMonsterEvent, Heal("hurt", hospital: "400"), FailNotEnabled),
        (CEnhancementWaitTimeCompleteEvent, new EnhancementWaitTimeCompleteRequestProto { UserMonsterUuid = "fed", IsSpeedup = true }, FailInsufficientGems),
        (CCollectMonsterEnhancementEvent, new CollectMonsterEnhancementRequestProto { Umcep = new() { UserMonsterUuid = "fed", ExpectedLevel = 50 }, UserMonsterUuids = { "food" } }, FailNotComplete),
        (CSubmitMonsterEnhancementEvent, Feed("idle", "hurt"), FailAlreadyStarted),
        (CEvolutionFinishedEvent, new EvolutionFinishedRequestProto(), FailInsufficientGems),
        (CEvolveMonsterEvent, Evolve("idle", "hurt", "professor"), FailAlreadyStarted),
        (CFinishPerformingResearchEvent, new FinishPerformingResearchRequestProto { UserResearchUuid = "study" }, FailInsufficientGems),
        (CPerformResearchEvent, new PerformResearchRequestProto { ResearchId = 1101 }, FailAlreadyStarted),
        (CCompleteMiniJobEvent, new CompleteMiniJobRequestProto { UserMiniJobUuid = "begun", IsSpeedUp = true }, FailInsufficientGems),
        (CRedeemMiniJobEvent, new RedeemMiniJobRequestProto { UserMiniJobUuid = "begun" }, FailNotComplete),
        (CBeginMiniJobEvent, Send("idle"), FailAlreadyStarted),
        (CCompleteBattleItemEvent, new CompleteBattleItemRequestProto { BiqfuCompleted = { Entry(Hammer, 1) } }, FailNotComplete),
        (CCompleteBattleItemEvent, new CompleteBattleItemRequestProto { BiqfuCompleted = { Entry(Hammer, 1) }, IsSpeedup = true }, FailInsufficientGems),
        (CCreateBattleItemEvent, new CreateBattleItemRequestProto { BiqfuNew = { Entry(Plaster, 2) }, CashChange = 100 }, FailInsufficientFunds),
        (CCreateBattleItemEvent, new CreateBattleItemRequestProto { BiqfuNew = { Enumerable.Range(2, 60).Select(priority => Entry(Plaster, priority)) } }, FailNotEnabled),
        (CRefreshMiniJobEvent, new RefreshMiniJobRequestProto { MinQualitySpawned = Quality.Rare }, FailInsufficientGems),
    ];

    /// <summary>Nothing has begun, and cannot: somebody is busy, locked, well or too weak, or something is missing.</summary>
    static readonly (EventProtocolRequest Code, IMessage Request, ResponseStatus Status)[] beforehand =
    [
        (CHealMonsterEvent, Heal("idle"), FailOther),
        (CHealMonsterEvent, Heal("away"), FailNotComplete),
        (CHealMonsterEvent, Heal("hurt", hospital: "nowhere"), FailNotEnabled),
        (CHealMonsterEvent, Heal("ill"), FailInsufficientCash),
        (CSubmitMonsterEnhancementEvent, Feed("idle", "away"), FailNotComplete),
        (CSubmitMonsterEnhancementEvent, Feed("idle", "locked"), FailMonsterRestricted),
        (CSubmitMonsterEnhancementEvent, Feed("grown", "hurt"), FailAtMaxLevelAlready),
        (CSubmitMonsterEnhancementEvent, Feed("idle", "hurt"), FailInsufficientOil),
        (CEvolveMonsterEvent, Evolve("grown", "away", "professor"), FailNotComplete),
        (CEvolveMonsterEvent, Evolve("idle", "grown", "professor"), FailOther),
        (CEvolveMonsterEvent, Evolve("large", "larger", "doctor"), FailNotEnabled),
        (CEvolveMonsterEvent, Evolve("grown", "idle", "professor"), FailInsufficientOil),
        (CPerformResearchEvent, new PerformResearchRequestProto { ResearchId = MoreBulkPlasters }, FailNotEnabled),
        (CPerformResearchEvent, new PerformResearchRequestProto { ResearchId = BulkPlasters }, FailInsufficientCash),
        (CBeginMiniJobEvent, Send("away"), FailNotComplete),
        (CBeginMiniJobEvent, Send("hurt"), FailOther),
        (CCreateBattleItemEvent, new CreateBattleItemRequestProto { BiqfuNew = { Entry(BigPlaster, 1) }, GemCostForCreating = 20 }, FailNotEnabled),
    ];

    /// <summary>
    /// True runs the table whileBusy, false runs beforehand.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Nobody_gets_what_has_not_been_earned(bool isBusy)
    {
        var game = await Play();
        await Server.Do(turn =>
        {
            // With no cash or oil, whatever costs them fails. The 20 gems are too few for the
            // speedups, but cover the 20 offered for BigPlaster, so that row fails for the missing
            // permission and not for the price.
            var player = turn.PlayerOf(game.User.UserUuid);
            (player.User.Cash, player.User.Oil, player.User.Gems) = (0, 0, 20);
            // Whatever the new player began with goes, so the buildings below are the whole town.
            player.Town.OwnerNormStructs.Clear();
            foreach (var building in new[] { Hospital, Clinic, Lab, EvoChamber, ThinkTank, Factory, Board, Vault })
                player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = $"{building}", StructId = building, IsComplete = true, Coordinates = new() });
            // The names are the ones the tables use. "hurt" and "ill" have 1 point of health left,
            // and the others far more than they can need, so they pass as well. "grown" stands at
            // its kind's highest level, which bars it from eating but lets it evolve.
            foreach (var (name, kind, level) in new[]
            {
                ("idle", Pipper, 1), ("hurt", Pipper, 1), ("grown", Pipper, 15), ("locked", Pipper, 1), ("away", Pipper, 1), ("ill", Scorchador, 50), ("fed", Scorchador, 30), ("food", Scorchador, 1),
                ("large", Pepperoar, 30), ("larger", Pepperoar, 30), ("professor", Professor, 1), ("doctor", 311, 1),
            })
                player.Roster.UsersMonsters.Add(new FullUserMonsterProto
                {
                    UserMonsterUuid = name, MonsterId = kind, CurrentLvl = level, CurrentHealth = name is "hurt" or "ill" ? 1 : 99_999, IsComplete = true, IsRestrictd = name == "locked",
                });
            // Offered but not begun: it has no start time and no team.
            player.MiniJobs.UserMiniJobProtos.Add(new UserMiniJobProto { UserMiniJobUuid = "offered", MiniJob = turn.Content.Own.MiniJobs[0] });
            // When not busy, "away" lies in a hospital the player does not own. That makes the
            // hero unavailable and yet leaves Hospital free for the rows that try to heal someone
            // there.
            player.Care.MonstersHealing.Add(new UserMonsterHealingProto { UserMonsterUuid = isBusy ? "ill" : "away", UserHospitalStructUuid = isBusy ? $"{Hospital}" : "elsewhere", QueuedTimeMillis = turn.Now, Priority = 1 });
            // The table beforehand needs nothing further; what follows begins one of everything.
            if (!isBusy) return;
            // Three patients fill Clinic, so healing "hurt" there is refused for want of room.
            foreach (var patient in new[] { "large", "larger", "professor" }) player.Care.MonstersHealing.Add(new UserMonsterHealingProto { UserMonsterUuid = patient, UserHospitalStructUuid = $"{Clinic}", QueuedTimeMillis = turn.Now, Priority = 1 });
            // Two hours that begin now: redeeming comes too early, and another job cannot start
            // beside it.
            player.MiniJobs.UserMiniJobProtos.Add(new UserMiniJobProto { UserMiniJobUuid = "begun", MiniJob = turn.Content.Own.MiniJobs[0], TimeStarted = turn.Now, DurationSeconds = 7200, DurationMinutes = 120, UserMonsterUuids = { "away" } });
            // The meal has just begun, so collecting it is refused even though the request claims
            // level 50.
            player.Care.Enhancements = new() { BaseMonster = new() { UserMonsterUuid = "fed" }, Feeders = { new UserEnhancementItemProto { UserMonsterUuid = "food", ExpectedStartTimeMillis = turn.Now } } };
            // Written straight into the records, so none of the rules for beginning an evolution
            // is asked here.
            player.Care.Evolution = new() { UserMonsterUuids = { "grown", "locked" }, CatalystUserMonsterUuid = "doctor", StartTime = turn.Now };
            player.Research.UserResearchs.Add(new UserResearchProto { UserResearchUuid = "study", ResearchId = BulkPlasters, TimePurchased = turn.Now });
            // Takes priority 1, which is why the rows that add to the queue start at 2. One of
            // them adds sixty entries, more than the factory holds.
            player.BattleItems.BattleItemQueue.Add(new BattleItemQueueForUserProto(Entry(Hammer, 1)) { ExpectedStartTime = turn.Now });
        });
        // Taken after the preparation, so it shows the state that the refused requests must leave
        // behind.
        var before = await Belongings();
        foreach (var (code, request, status) in isBusy ? whileBusy : beforehand)
        {
            // The request stands in both pairs so that a failure names the row.
            Assert.Equal((request, status), (request, await game.StatusOf(code, request)));
            // An update of the user follows each refusal and has to be taken in every round, or
            // the next round would read an old one. If none came, default gives 0 gems and the
            // comparison with 20 fails.
            Assert.Equal((0, 0, 20), await game.Take<UpdateClientUserResponseProto>() is { Sender: var told } ? (told.Cash, told.Oil, told.Gems) : default); // whatever was paid on the way
        }
        // Protobuf messages compare by content, so a single changed field in either one is
        // noticed.
        Assert.Equal(before, await Belongings());

        // Reads inside a turn of the server. The user is cloned because the server goes on
        // changing its own object; without that, before and after would be the same object and
        // agree whatever happened.
        async Task<(FullUserProto, StartupResponseProto)> Belongings()
        {
            (FullUserProto, StartupResponseProto) seen = default;
            await Server.Do(turn => seen = (turn.PlayerOf(game.User.UserUuid).User.Clone(), turn.PlayerOf(game.User.UserUuid).Belongings()));
            return seen;
        }
    }
}
