/*
 * Drives a real server through its requests and checks the roster behind them: team places,
 * combining pieces, selling, locking, avatar and health. InitializeAsync leaves the player with
 * the single Zindle "a", and a test then adds what it needs. Own and Change write straight into
 * the server's state, Add, Combine and Sell send requests as the game would, and Look reads back
 * what came of them. The steps of a test build on one another, and several requests inside one
 * assertion run from left to right, so neither can be reordered freely.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Tests.Server;

/// <summary>What the player does with Zindles, against the shipped game data. Pipper costs 10 of a team, Scorchador at its top 113; a new player's limit is 45.</summary>
public class RosterTests : ServerTest
{
    const int Pipper = 1, Pepperoar = 2, Scorchador = 3;

    /// <summary>
    /// Set in InitializeAsync, which xUnit awaits before the test body; hence the null! here.
    /// </summary>
    RawGame game = null!;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        game = await Play();
        // Whatever a new player is given goes first, so that "a" is the only one; expected lists,
        // and Single() in the health test, count on that.
        await Change(player => player.Roster.UsersMonsters.Clear());
        await Own("a", Pipper);
    }

    /// <summary>
    /// Looks the player up anew inside the turn and changes the state the server itself works with,
    /// not the client's copy in game.User.
    /// </summary>
    Task Change(Action<Player> change) => Server.Do(turn => change(turn.PlayerOf(game.User.UserUuid)));

    /// <summary>
    /// Defaults to a whole Zindle of level 1 with 50 health, outside the team. The change runs
    /// last, before the Zindle joins the roster, so it can override any of these values.
    /// </summary>
    Task Own(string uuid, int kind, Action<FullUserMonsterProto>? change = null) => Change(player =>
    {
        var zindle = new FullUserMonsterProto { UserMonsterUuid = uuid, UserUuid = player.Id, MonsterId = kind, CurrentLvl = 1, CurrentHealth = 50, IsComplete = true };
        change?.Invoke(zindle);
        player.Roster.UsersMonsters.Add(zindle);
    });

    /// <summary>
    /// The value leaves the turn through a captured variable. A query that look returns without
    /// running it is enumerated only by the caller, after the turn.
    /// </summary>
    async Task<T> Look<T>(Func<Player, T> look)
    {
        var seen = default(T);
        await Change(player => seen = look(player));
        return seen!;
    }

    /// <summary>
    /// Writes the team as place and uuid in order of place, such as "1b 2a"; place 0 means outside
    /// the team.
    /// </summary>
    Task<string> Team() => Look(player => string.Join(" ", player.Roster.UsersMonsters.Where(zindle => zindle.TeamSlotNum > 0)
        .OrderBy(zindle => zindle.TeamSlotNum).Select(zindle => $"{zindle.TeamSlotNum}{zindle.UserMonsterUuid}")));

    async Task<ResponseStatus> Add(string uuid, int slot) => (await game.Ask<AddMonsterToBattleTeamResponseProto>(CAddMonsterToBattleTeamEvent,
        new AddMonsterToBattleTeamRequestProto { Sender = game.Sender, UserMonsterUuid = uuid, TeamSlotNum = slot })).Status;

    async Task<ResponseStatus> Combine(int gems, params string[] uuids) => (await game.Ask<CombineUserMonsterPiecesResponseProto>(CCombineUserMonsterPiecesEvent,
        new CombineUserMonsterPiecesRequestProto { Sender = game.Sender, UserMonsterUuids = { uuids }, GemCost = gems })).Status;

    /// <summary>
    /// Claims a million for each Zindle, so a test that finds the right cash afterwards also shows
    /// that the claim was ignored.
    /// </summary>
    async Task<ResponseStatus> Sell(params string[] uuids) => (await game.Ask<SellUserMonsterResponseProto>(CSellUserMonsterEvent, new SellUserMonsterRequestProto
    {
        Sender = game.SenderWithCaps, Sales = { uuids.Select(uuid => new MinimumUserMonsterSellProto { UserMonsterUuid = uuid, CashAmount = 1_000_000 }) },
    })).Status;

    [Fact]
    public async Task The_team_has_three_places_and_a_limit_that_the_beaten_do_not_count_for()
    {
        await Own("b", Pipper);
        await Own("strong", Scorchador, zindle => zindle.CurrentLvl = 50);
        await Own("pieces", Pepperoar, zindle => zindle.IsComplete = false);
        await Own("away", Pipper);
        await Change(player => player.MiniJobs.UserMiniJobProtos.Add(new UserMiniJobProto { UserMonsterUuids = { "away" } }));
        // Stands in the team with no health. Were its 113 counted, the limit of 45 would already
        // refuse "a" in the first request below.
        await Own("beaten", Scorchador, zindle => (zindle.CurrentLvl, zindle.CurrentHealth, zindle.TeamSlotNum) = (50, 0, 3));
        Assert.Equal(Success, await Add("a", 1));
        // "b" pushes "a" out of place 1, so "a" has to be added again; adding it twice to place 2
        // changes nothing the second time and still succeeds.
        Assert.Equal(Success, await Add("b", 1));
        Assert.Equal(Success, await Add("a", 2));
        Assert.Equal(Success, await Add("a", 2));
        Assert.Equal("1b 2a 3beaten", await Team());
        // "strong" would replace "beaten", but with "b" and "a" it makes 10 + 10 + 113 = 133
        // against 45. "pieces" is not whole and "away" is out on a mini job, which gives the same
        // status; then come a place that does not exist and a Zindle that does not.
        Assert.Equal([FailNotEnabled, FailNotComplete, FailNotComplete, FailOther, FailMonsterNonexistent],
            [await Add("strong", 3), await Add("pieces", 3), await Add("away", 3), await Add("b", 4), await Add("nobody", 1)]);
        var left = await game.Ask<RemoveMonsterFromBattleTeamResponseProto>(CRemoveMonsterFromBattleTeamEvent,
            new RemoveMonsterFromBattleTeamRequestProto { Sender = game.Sender, UserMonsterUuid = "b" });
        Assert.Equal(Success, left.Status);
        // Nobody moves up: place 1 stays empty.
        Assert.Equal("2a 3beaten", await Team());
    }

    [Fact]
    public async Task Pieces_take_their_time_or_gems()
    {
        // Two pieces make a whole Pepperoar, and the start time set here comes from the movable
        // clock, so the waiting can be skipped later.
        foreach (var uuid in new[] { "early", "bought", "other" })
            await Own(uuid, Pepperoar, zindle => (zindle.IsComplete, zindle.NumPieces, zindle.CombineStartTime) = (false, 2, Options.Clock.Now));
        await Own("missing", Pepperoar, zindle => (zindle.IsComplete, zindle.NumPieces) = (false, 1));
        await Own("great", Scorchador, zindle => (zindle.IsComplete, zindle.NumPieces, zindle.CombineStartTime) = (false, 9, Options.Clock.Now));
        // In order: the time is not up and no gems are offered, a piece is lacking, gems are
        // offered for two at once, and one gem is too little for "great".
        Assert.Equal([FailNotComplete, FailNotComplete, FailMoreThanOneMonsterForSpeedup, FailInsufficientGems],
            [await Combine(0, "early"), await Combine(0, "missing"), await Combine(99, "early", "other"), await Combine(1, "great")]);
        Assert.Equal(Success, await Combine(5, "bought"));
        // A new player has 100 gems. The price depends on the time left, so the range accepts
        // anything from 1 to the 5 offered.
        Assert.InRange(await Look(player => player.User.Gems), 95, 99);
        Options.Clock.Move(TimeSpan.FromMinutes(5));
        // "early" is ready by now without gems; "bought" is whole already, and naming it again
        // does no harm.
        Assert.Equal(Success, await Combine(0, "early", "bought"));
        await Server.Do(turn => new Rewards(turn, turn.PlayerOf(game.Id)).GrantPieces(Pepperoar, 1));
        Assert.Equal(FailNotComplete, await Combine(0, "missing")); // its last piece has just come
        // In the order of owning. "other" was refused together with "early" and never asked for
        // again, so it must still be in pieces.
        Assert.Equal(["a", "early", "bought"], await Look(player => player.Roster.UsersMonsters.Where(zindle => zindle.IsComplete).Select(zindle => zindle.UserMonsterUuid)));
    }

    [Fact]
    public async Task Zindles_are_sold_once_at_the_games_price()
    {
        await Own("b", Pipper);
        await Own("pieces", Pepperoar, zindle => (zindle.IsComplete, zindle.NumPieces) = (false, 1));
        var cash = game.User.Cash;
        // "b" is named twice but paid once: the two Zindles bring 30 + 132 = 162 together.
        Assert.Equal(Success, await Sell("b", "pieces", "b"));
        Assert.Equal(cash + 30 + 132, await Look(player => player.User.Cash));
        // The same request once more succeeds and pays nothing, so a client may repeat it when an
        // answer is lost.
        Assert.Equal(Success, await Sell("b", "pieces"));
        Assert.Equal(cash + 30 + 132, await Look(player => player.User.Cash));
        // "a" is now the only Zindle left and cannot be sold, although "b", of the same kind and
        // level, could.
        Assert.Equal(FailOther, await Sell("a"));
    }

    [Fact]
    public async Task Nobody_sells_what_is_locked_or_busy()
    {
        await Own("b", Pipper);
        await Own("job", Pipper);
        await Change(player => player.MiniJobs.UserMiniJobProtos.Add(new UserMiniJobProto { UserMonsterUuids = { "job" } }));
        // Locks through the request instead of writing the state, so the sale below also proves
        // that locking and unlocking work.
        await game.Ask<RestrictUserMonsterResponseProto>(CRestrictUserMonsterEvent, new RestrictUserMonsterRequestProto { Sender = game.Sender, UserMonsterUuids = { "b" } });
        Assert.Equal([FailMonsterRestricted, FailNotComplete], [await Sell("b"), await Sell("job")]);
        await game.Ask<UnrestrictUserMonsterResponseProto>(CUnrestrictUserMonsterEvent, new UnrestrictUserMonsterRequestProto { Sender = game.Sender, UserMonsterUuids = { "b" } });
        Assert.Equal(Success, await Sell("b"));
    }

    [Fact]
    public async Task A_face_and_health_must_be_the_players_own()
    {
        async Task<ResponseStatus> Face(int kind) => (await game.Ask<SetAvatarMonsterResponseProto>(CSetAvatarMonsterEvent, new SetAvatarMonsterRequestProto { Sender = game.Sender, MonsterId = kind })).Status;
        async Task<ResponseStatus> Health(int health, string uuid = "a") => (await game.Ask<UpdateMonsterHealthResponseProto>(CUpdateMonsterHealthEvent,
            new UpdateMonsterHealthRequestProto { Sender = game.Sender, Umchp = { new UserMonsterCurrentHealthProto { UserMonsterUuid = uuid, CurrentHealth = health } } })).Status;

        // The player owns a Pipper but no Scorchador, and a face has to be of a kind that is
        // owned.
        Assert.Equal([Success, FailMonsterNonexistent], [await Face(Pipper), await Face(Scorchador)]);
        Assert.Equal([Success, FailOther], [await Health(40), await Health(50)]); // nobody gets well by himself
        // The refused 50 has left the 40 in place.
        Assert.Equal((Pipper, 40), await Look(player => (player.User.AvatarMonsterId, player.Roster.UsersMonsters.Single().CurrentHealth)));

        // In a battle only those get well who fight; whoever lies in a hospital stays as they were. A closed battle may go on with somebody who has a job by then.
        await Own("home", Pipper);
        await Own("ill", Pipper);
        await Own("job", Pipper);
        await Change(player =>
        {
            player.Get<Run>().Task = new();
            player.Get<Run>().Team.Add("a");
            player.Care.MonstersHealing.Add(new UserMonsterHealingProto { UserMonsterUuid = "ill" });
            player.MiniJobs.UserMiniJobProtos.Add(new UserMiniJobProto { UserMonsterUuids = { "job" } });
        });
        // "a" fights and may rise from 40 to 60; "home" does not, so its rise from 50 is refused.
        // "ill" gets a Success that changes nothing, and "job" may still lose health.
        Assert.Equal([Success, FailOther, Success, Success], [await Health(60), await Health(60, "home"), await Health(0, "ill"), await Health(30, "job")]);
        // In the order of owning: a, home, ill, job. The third value shows that the 0 sent for
        // "ill" was not stored.
        Assert.Equal([60, 50, 50, 30], await Look(player => player.Roster.UsersMonsters.Select(zindle => zindle.CurrentHealth)));
    }
}
