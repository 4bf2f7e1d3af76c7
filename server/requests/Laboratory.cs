/*
 * Feeding goes through three requests that share player.Care.Enhancements. Begin takes the oil and
 * fills it, Complete sets EnhancingComplete once the time has passed or gems have paid for the
 * rest, and Collect turns the feeders into experience and empties it. Level and roster change only
 * in Collect, and Collect goes by the flag alone, not by the clock.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Zindles are fed to another one: it begins, its time passes, and then the player collects what has come of it.</summary>
static class Laboratory
{
    public static SubmitMonsterEnhancementResponseProto Begin(Turn turn, SubmitMonsterEnhancementRequestProto request)
    {
        var (player, records) = (turn.Player, turn.Records);
        Refusal.If(player.Care.Enhancements?.BaseMonster is not null, ResponseStatus.FailAlreadyStarted);
        // Order matters: the first one named is fed, the others are eaten. Repeated uuids collapse
        // here, so three entries with one repeat give 2 against 3 and are refused below.
        var zindles = request.UeipNew.Select(item => item.UserMonsterUuid).Distinct().Select(player.FreeZindle).ToList();
        Refusal.If(zindles.Count < 2 || zindles.Count != request.UeipNew.Count, ResponseStatus.FailOther);
        var (fed, feeders) = (turn.Skills(zindles[0]), zindles[1..]);
        Refusal.If(feeders.Count > Feeding.Places(records), ResponseStatus.FailNotEnabled);
        Refusal.If(fed.Level >= fed.Kind.MaxLevel, ResponseStatus.FailAtMaxLevelAlready);
        Refusal.If(feeders.Exists(feeder => feeder.IsRestrictd), ResponseStatus.FailMonsterRestricted);
        // Both are for a single feeder and depend on the one that is fed.
        var (price, time) = (Feeding.Price(records, fed), Feeding.Seconds(records, fed) * 1000L);
        player.Pay(ResourceType.Oil, price * feeders.Count, request.GemsSpent, missing => GemPrices.ForResource(turn.Content.Constants, ResourceType.Oil, missing));
        // Feeders are eaten one after another, so each start lies one duration behind the last: at
        // 60 seconds each, three start at now, now + 60,000 and now + 120,000.
        player.Care.Enhancements = new()
        {
            UserUuid = player.Id, BaseMonster = new() { UserMonsterUuid = zindles[0].UserMonsterUuid },
            Feeders = { feeders.Select((feeder, i) => new UserEnhancementItemProto { UserMonsterUuid = feeder.UserMonsterUuid, EnhancingCost = price, ExpectedStartTimeMillis = turn.Now + i * time }) },
        };
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Told twice, it stays done and costs nothing more.</summary>
    public static EnhancementWaitTimeCompleteResponseProto Complete(Turn turn, EnhancementWaitTimeCompleteRequestProto request)
    {
        var (player, running) = (turn.Player, Running(turn, request.UserMonsterUuid) ?? throw new Refusal(ResponseStatus.FailDoesntExist));
        if (running.BaseMonster.EnhancingComplete) return new() { Status = ResponseStatus.Success };
        // The whole wait, counted from the first feeder's start: three feeders at 60 seconds make
        // 180,000 milliseconds. The duration is reckoned anew from the present records, not read
        // from what Begin stored.
        var length = Feeding.Seconds(turn.Records, turn.Skills(player.Zindle(request.UserMonsterUuid))) * 1000L * running.Feeders.Count;
        var left = Timers.Left(turn, player, GameActionType.EnhanceTime, request.UserMonsterUuid, running.Feeders[0].ExpectedStartTimeMillis, length);
        Refusal.If(request.GemsForSpeedup < GemPrices.ForTime(turn.Content.Constants, left, canBeFree: true), ResponseStatus.FailInsufficientGems);
        player.Spend(ResourceType.Gems, request.GemsForSpeedup);
        running.BaseMonster.EnhancingComplete = true;
        // Needs the namespace in front, since plain Running means this class's own method here.
        Server.Running.Ended(turn, player, GameActionType.EnhanceTime, request.UserMonsterUuid);
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Asked again because no answer came: they have been eaten already, and that was all.</summary>
    public static CollectMonsterEnhancementResponseProto Collect(Turn turn, CollectMonsterEnhancementRequestProto request)
    {
        var player = turn.Player;
        if (Running(turn, request.Umcep?.UserMonsterUuid) is not { } running)
        {
            // With nothing running under that uuid, it passes as a repeat only if feeders are
            // named and none of them is in the roster any more. Nothing is granted again.
            Refusal.If(request.UserMonsterUuids.Count == 0 || request.UserMonsterUuids.Any(uuid => player.FindZindle(uuid) is not null), ResponseStatus.FailDoesntExist);
            return new() { Status = ResponseStatus.Success };
        }
        Refusal.If(!running.BaseMonster.EnhancingComplete, ResponseStatus.FailNotComplete);
        var (records, zindle) = (turn.Records, player.Zindle(running.BaseMonster.UserMonsterUuid));
        // The feeders are looked up into a list now, because they leave the roster below and are
        // still needed afterwards to count the cakes.
        var (fed, feeders) = (turn.Skills(zindle), running.Feeders.Select(feeder => player.Zindle(feeder.UserMonsterUuid)).ToList());
        var gained = feeders.Sum(feeder => Feeding.Experience(records, fed, turn.Skills(feeder)));
        // Raised first, as level and health are both worked out from the new total.
        zindle.CurrentExp += gained;
        (zindle.CurrentLvl, zindle.CurrentHealth) = Feeding.After(records, fed, zindle.CurrentHealth, zindle.CurrentExp);
        foreach (var feeder in feeders) player.Roster.UsersMonsters.Remove(feeder);
        player.Care.Enhancements = null;
        new Deeds(turn).Fed(fed, turn.Skills(zindle), gained, cakes: feeders.Count(feeder => EventGoals.IsCake(turn.Skills(feeder).Kind)));
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>
    /// Gives the running enhancement only if the uuid is that of the Zindle being fed; a feeder's
    /// uuid or null finds nothing.
    /// </summary>
    static UserEnhancementProto? Running(Turn turn, string? fed) => turn.Player.Care.Enhancements is { BaseMonster: { } zindle } running && zindle.UserMonsterUuid == fed ? running : null;
}
