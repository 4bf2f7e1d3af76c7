using Com.Sorvik.Proto;
using JobType = Com.Sorvik.Proto.QuestJobProto.Types.QuestJobType;

namespace Brindlecove.Server;

/// <summary>Quests: one opens the next, what the player does brings them on, and each pays once.</summary>
static class Quests
{
    public static QuestAcceptResponseProto Accept(Turn turn, QuestAcceptRequestProto request)
    {
        var quest = Open(turn, turn.Player).Find(quest => quest.QuestId == request.QuestId) ?? throw new Refusal(ResponseStatus.FailNotEnabled);
        Take(turn, turn.Player, quest);
        return new() { Status = QuestAcceptResponseProto.Types.QuestAcceptStatus.Success };
    }

    /// <summary>Takes on for a player what is open to them. What a quest has opened is offered only once, and the answer may have been lost.</summary>
    public static void AcceptOpen(Turn turn, Player player)
    {
        foreach (var quest in Open(turn, player)) Take(turn, player, quest);
    }

    /// <summary>The game tells how far its quests are, which is known here. What is new is whom the player gives away.</summary>
    public static QuestProgressResponseProto Progress(Turn turn, QuestProgressRequestProto request)
    {
        if (request.DeleteUserMonsterUuids.Count > 0) Donate(turn, request);
        return new() { Status = QuestProgressResponseProto.Types.QuestProgressStatus.Success };
    }

    /// <summary>Asked again it is refused: the game counts the reward each time that it is agreed to.</summary>
    public static QuestRedeemResponseProto Redeem(Turn turn, QuestRedeemRequestProto request)
    {
        var (player, quest) = (turn.Player, turn.Content.Find<FullQuestProto>(request.QuestId));
        var record = player.Quests.UserQuests.FirstOrDefault(record => record.QuestId == request.QuestId);
        if (quest is null || record is null) throw new Refusal(ResponseStatus.FailDoesntExist);
        Refusal.If(!record.UserQuestJobs.All(job => job.IsComplete), ResponseStatus.FailNotComplete);
        player.Quests.UserQuests.Remove(record);
        player.Quests.RedeemedQuestIds.Add(quest.QuestId);

        var rewards = new Rewards(turn);
        rewards.GrantResource(ResourceType.Cash, quest.CashReward);
        rewards.GrantResource(ResourceType.Oil, quest.OilReward);
        rewards.GrantResource(ResourceType.Gems, quest.GemReward);
        player.User.Experience += quest.ExpReward;
        if (quest is { MonsterIdReward: > 0, IsCompleteMonster: true }) rewards.GrantWhole(quest.MonsterIdReward);
        else if (quest.MonsterIdReward > 0) rewards.GrantPieces(quest.MonsterIdReward, 1);
        return new()
        {
            Status = QuestRedeemResponseProto.Types.QuestRedeemStatus.Success, QuestId = quest.QuestId,
            Fump = rewards.Granted.UpdatedOrNewMonsters.FirstOrDefault(), NewlyAvailableQuests = { Open(turn, player) },
        };
    }

    /// <summary>Changes how far the player is with all that is not done, as the count says.</summary>
    public static void Count(Turn turn, Player player, Func<QuestJobProto, UserQuestJobProto, int> added)
    {
        foreach (var record in player.Quests.UserQuests)
        {
            if (turn.Content.Find<FullQuestProto>(record.QuestId) is not { } quest || record.IsComplete) continue;
            foreach (var (job, told) in Jobs(quest, record))
                if (added(job, told) is > 0 and var more) QuestJobs.Add(told, job, more);
            record.IsComplete = record.UserQuestJobs.All(job => job.IsComplete);
        }
    }

    /// <summary>What the player had done before anybody asked for it.</summary>
    public static void CatchUp(Turn turn, Player player)
    {
        var records = turn.RecordsOf(player);
        Count(turn, player, (job, told) => QuestJobs.Done(records, job) - told.Progress);
    }

    // Not accepted yet, and all that leads to them is redeemed.
    static List<FullQuestProto> Open(Turn turn, Player player)
    {
        var (redeemed, accepted) = (player.Quests.RedeemedQuestIds.ToHashSet(), player.Quests.UserQuests.Select(record => record.QuestId).ToHashSet());
        return [.. turn.Content.Data.AvailableQuests.Where(quest => !redeemed.Contains(quest.QuestId) && !accepted.Contains(quest.QuestId) && quest.QuestsRequiredForThis.All(redeemed.Contains))];
    }

    static void Take(Turn turn, Player player, FullQuestProto quest)
    {
        player.Quests.UserQuests.Add(new FullUserQuestProto
        {
            UserUuid = player.Id, QuestId = quest.QuestId,
            UserQuestJobs = { quest.Jobs.Select(job => new UserQuestJobProto { QuestId = quest.QuestId, QuestJobId = job.QuestJobId }) },
        });
        CatchUp(turn, player);
    }

    static void Donate(Turn turn, QuestProgressRequestProto request)
    {
        var player = turn.Player;
        var (quest, record) = (turn.Content.Find<FullQuestProto>(request.QuestId), player.Quests.UserQuests.FirstOrDefault(record => record.QuestId == request.QuestId));
        if (quest is null || record is null) throw new Refusal(ResponseStatus.FailDoesntExist);
        var given = request.DeleteUserMonsterUuids.Distinct().Select(player.FreeZindle).ToList();
        var (job, told) = Jobs(quest, record).FirstOrDefault(one => one.Job.QuestJobType == JobType.DonateMonster && !one.Told.IsComplete
            && given.Count == one.Job.Quantity && given.TrueForAll(zindle => zindle.MonsterId == one.Job.StaticDataId));
        Refusal.If(job is null, ResponseStatus.FailOther);
        Refusal.If(given.Exists(zindle => zindle.IsRestrictd), ResponseStatus.FailMonsterRestricted);
        Refusal.If(player.Roster.UsersMonsters.Count(zindle => zindle.IsComplete) == given.Count, ResponseStatus.FailOther);
        foreach (var zindle in given) player.Roster.UsersMonsters.Remove(zindle);
        Count(turn, player, (other, _) => other == job ? job!.Quantity : 0);
    }

    static IEnumerable<(QuestJobProto Job, UserQuestJobProto Told)> Jobs(FullQuestProto quest, FullUserQuestProto record) =>
        from job in quest.Jobs join told in record.UserQuestJobs on job.QuestJobId equals told.QuestJobId select (job, told);
}
