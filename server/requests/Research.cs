/*
 * Starts a research and ends it, by time or for gems. Begin allows one at a time and stores its
 * start on the player; Finish finds that line by its uuid, works out the time left and marks it
 * complete. Health is measured before and after that mark, because the benefits it depends on can
 * change with it.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Finding things out, one after the other.</summary>
static class Research
{
    public static PerformResearchResponseProto Begin(Turn turn, PerformResearchRequestProto request)
    {
        var (player, all) = (turn.Player, turn.Player.Research.UserResearchs);
        var research = turn.Content.Research.GetValueOrDefault(request.ResearchId) ?? throw new Refusal(ResponseStatus.FailDoesntExist);
        Refusal.If(Researching.Active(turn.Records) is not null, ResponseStatus.FailAlreadyStarted);
        Refusal.If(!Researching.IsNext(turn.Records, research), ResponseStatus.FailNotEnabled);
        player.Pay(research.CostType, research.CostAmt, request.GemsCost, missing => GemPrices.ForResource(turn.Content.Constants, research.CostType, missing));
        // A line that Record finds is used again: it keeps its uuid and gets a new id and start
        // time. Only without one is a line added.
        var line = Researching.Record(turn.Records, research);
        if (line is null) all.Add(line = new() { UserResearchUuid = $"{Guid.NewGuid()}", UserUuid = player.Id });
        (line.ResearchId, line.TimePurchased, line.Complete) = (research.ResearchId, turn.Now, false);
        return new() { Status = ResponseStatus.Success, UserResearchUuid = line.UserResearchUuid };
    }

    /// <summary>Told twice, it stays done.</summary>
    public static FinishPerformingResearchResponseProto Finish(Turn turn, FinishPerformingResearchRequestProto request)
    {
        var player = turn.Player;
        var record = player.Research.UserResearchs.FirstOrDefault(record => record.UserResearchUuid == request.UserResearchUuid) ?? throw new Refusal(ResponseStatus.FailDoesntExist);
        if (record.Complete) return new() { Status = ResponseStatus.Success };
        var length = Researching.Milliseconds(turn.Records, turn.Content.Research[record.ResearchId]);
        var left = Timers.Left(turn, player, GameActionType.PerformingResearch, record.UserResearchUuid, record.TimePurchased, length);
        // Gems are needed only while time is left. The amount offered is what gets spent, so it
        // must reach the price.
        Refusal.If(left > 0 && request.GemsCost < GemPrices.ForTime(turn.Content.Constants, left, canBeFree: true), ResponseStatus.FailInsufficientGems);
        player.Spend(ResourceType.Gems, request.GemsCost);
        Hospitals.NoteAll(turn, player);
        // Nobody falls ill of it, or has to lie longer than was said.
        var cared = player.Roster.UsersMonsters.Select(zindle => (Zindle: zindle, Full: Health(zindle)))
            .Where(one => one.Zindle.CurrentHealth >= one.Full || Running.Is(player, GameActionType.Heal, one.Zindle.UserMonsterUuid)).ToList();
        // With full health going from 100 to 110, a Zindle at 100 gets 110, and one at 40 outside
        // a hospital stays at 40.
        record.Complete = true;
        foreach (var (zindle, full) in cared) zindle.CurrentHealth += Health(zindle) - full;
        Running.Ended(turn, player, GameActionType.PerformingResearch, record.UserResearchUuid);
        new Deeds(turn).FoundOut(turn.Content.Research[record.ResearchId]);
        return new() { Status = ResponseStatus.Success };

        int Health(FullUserMonsterProto zindle) => turn.Skills(zindle).Health(turn.Records.Benefits);
    }
}
