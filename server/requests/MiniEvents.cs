using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.ResponseStatus;
using Goal = Com.Sorvik.Proto.MiniEventGoalProto.Types.MiniEventGoalType;

namespace Brindlecove.Server;

/// <summary>Events of a few days, in which points are earned with all kinds of things. They begin for a player once the squad goals are collected.</summary>
static class MiniEvents
{
    public static RetrieveMiniEventResponseProto Retrieve(Turn turn, RetrieveMiniEventRequestProto request) => new() { Status = Success, UserMiniEvent = Of(turn, turn.Player) };

    /// <summary>What the game tells is known here already, and may come when its event is over.</summary>
    public static UpdateMiniEventResponseProto Update(Turn turn, UpdateMiniEventRequestProto request) => new() { Status = Success };

    /// <summary>Pays a tier of the event that the player was told of last, also after its end.</summary>
    public static RedeemMiniEventRewardResponseProto Redeem(Turn turn, RedeemMiniEventRewardRequestProto request)
    {
        var (record, tier) = (turn.Player.Get<UserMiniEventProto>(), (int)request.TierRedeemed);
        Refusal.If(record.MiniEvent?.LvlEntered?.MefplId != request.MefplId || tier is < 1 or > EventPoints.Tiers, FailDoesntExist);
        Refusal.If(EventPoints.IsRedeemed(record, tier), FailAlreadyFulfilled);
        Refusal.If(!EventPoints.Waiting(record).Contains(tier), FailNotComplete);
        EventPoints.Redeem(record, tier);
        return new() { Status = Success, Rewards = new Rewards(turn).Grant([.. EventPoints.Prizes(record, tier)]).Granted };
    }

    /// <summary>
    /// The player's event. One that is over stays until all that was reached is collected; what was promised with it holds, whatever the game's data
    /// say by now.
    /// </summary>
    public static UserMiniEventProto? Of(Turn turn, Player player)
    {
        if (!player.HasSquadGoals(turn)) return null;
        var (all, record) = (turn.Content.Own.MiniEvents, player.Get<UserMiniEventProto>());
        if (all.Count == 0) return null;
        var round = Period.At(turn.Now, all.Select(kind => TimeSpan.FromDays(kind.Days)));
        if (record.MiniEventTimetableId == round.Id) return record.Clone();
        if (EventPoints.Waiting(record).Any())
        {
            // After a clock was set back it may lie in the future.
            record.MiniEvent.MiniEventEndTime = Math.Min(record.MiniEvent.MiniEventEndTime, turn.Now - 1);
            return record.Clone();
        }
        Begin(player, record, round, all[round.Place]);
        return record.Clone();
    }

    /// <summary>Counts something that the player has done, for the event and with it for the squad war.</summary>
    public static void Count(Turn turn, Player player, Goal type, int amount)
    {
        var record = player.Get<UserMiniEventProto>();
        if (amount < 1 || record.MiniEvent is not { } running || turn.Now < running.MiniEventStartTime || turn.Now > running.MiniEventEndTime + Timers.Grace) return;
        if (EventPoints.Add(record, type, amount) is { Points: > 0 and var points }) SquadWars.Earned(turn, player, points);
    }

    static void Begin(Player player, UserMiniEventProto record, Period round, MiniEvent kind)
    {
        var bracket = kind.Brackets.LastOrDefault(bracket => bracket.PlayerLvlMin <= player.User.Level) ?? kind.Brackets[0];
        record.Goals.Clear();
        record.TierOneRedeemed = record.TierTwoRedeemed = record.TierThreeRedeemed = false;
        (record.UserUuid, record.UserLvl, record.MiniEventId, record.MiniEventTimetableId) = (player.Id, player.User.Level, kind.Event.MiniEventId, round.Id);
        record.MiniEvent = new(kind.Event) { MiniEventStartTime = round.Start, MiniEventEndTime = round.End, LvlEntered = bracket.Clone() };
    }
}
