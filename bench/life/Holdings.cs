/*
 * Writes a player's holdings down twice as lines of text, once from the game's managers and once
 * from the server's own record, and finds the lines that only one side has. Both sides pass their
 * records through the same helpers, so equal holdings give equal text. Compare lets the game run
 * and the server answer, builds both lists and hands them to Differences. The order of the lines
 * does not count, but how often a line occurs does. Life must have begun before, as both sides are
 * read from what it opened.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;

namespace Brindlecove.Bench;

/// <summary>All that a player has, line by line: as the game holds it, and as the server keeps it.</summary>
static class Holdings
{
    public static List<string> OfGame()
    {
        // The lines spelled out here for purse, level, squad and battle items must match those in
        // OfServer letter for letter, or equal holdings would count as a difference. Battle items
        // at zero are left out on both sides, so an empty entry equals none.
        var purse = TQResourceManager.resources;
        return
        [
            $"purse: {purse[ResourceType.Cash]} cash, {purse[ResourceType.Oil]} oil, {purse[ResourceType.Gems]} gems, {purse[ResourceType.GachaCredits]} tokens",
            $"level {TQResourceManager.instance!.level}, {TQResourceManager.instance.exp} experience",
            $"squad: {TQWhiteboard.localUser!.Clan?.Name}",
            .. Of(TQWhiteboard.records.Buildings, TQWhiteboard.records.Research, TQWhiteboard.records.Items, TQWhiteboard.records.CompletedTasks),
            .. TQMonsterManager.instance!.userMonsters.Where(static zindle => zindle.userMonster is not null).Select(static zindle => Zindle(zindle.userMonster!, zindle.currHP)),
            .. TQQuestManager.instance!.currQuests.Select(static quest => Quest(quest.userQuest)),
            .. TQAchievementManager.instance!.myAchievements.Values.Select(static mine => Achievement(mine.userAchievement)),
            .. TQMiniJobManager.instance!.userMiniJobs.Select(Job),
            .. BattleItemsManager.instance!.userBattleItems.Where(static owned => owned.quantity > 0).Select(static owned => $"battle item {owned.battleItemId}: {owned.quantity}"),
        ];
    }

    public static List<string> OfServer()
    {
        List<string> lines = [];
        // Life.Do waits until the turn is over, so the lines are filled before they are returned.
        Life.Do(turn =>
        {
            var player = turn.PlayerOf(Life.Me);
            var user = player.User;
            lines =
            [
                $"purse: {user.Cash} cash, {user.Oil} oil, {user.Gems} gems, {user.GachaCredits} tokens",
                $"level {user.Level}, {user.Experience} experience",
                $"squad: {user.Clan?.Name}",
                .. Of(player.Town.OwnerNormStructs, player.Research.UserResearchs, player.Items.UserItems, player.Campaign.CompletedTasks),
                .. player.Roster.UsersMonsters.Select(static zindle => Zindle(zindle, zindle.CurrentHealth)),
                .. player.Quests.UserQuests.Select(Quest),
                .. player.Quests.UserAchievements.Select(Achievement),
                .. player.MiniJobs.UserMiniJobProtos.Select(Job),
                .. player.BattleItems.BattleItem.Where(static owned => owned.Quantity > 0).Select(static owned => $"battle item {owned.BattleItemId}: {owned.Quantity}"),
            ];
        });
        return lines;
    }

    /// <summary>What only one of the two says. What is on its way gets a moment to arrive.</summary>
    public static List<string> Compare()
    {
        List<string> differences = [];
        // One round is run in any case, and up to three more while something differs. If the first
        // finds two differences and the second none, the result is empty; what still differs in
        // the fourth is returned.
        for (var tries = 0; tries == 0 || tries < 4 && differences.Count > 0; tries++)
        {
            Robot.Run(1.2f);
            Life.Answers();
            differences = Differences(OfGame(), OfServer());
        }
        return differences;
    }

    static List<string> Differences(List<string> one, List<string> other)
    {
        // The copy is needed because Remove takes lines out. Each line of the other side strikes
        // out one equal line: a, a, b against a, c leaves "- a", "- b" and "+ c".
        var (left, right) = (new List<string>(one), new List<string>());
        foreach (var line in other)
            if (!left.Remove(line)) right.Add(line);
        return [.. left.Select(static line => $"- {line}"), .. right.Select(static line => $"+ {line}")];
    }

    static IEnumerable<string> Of(IEnumerable<FullUserStructureProto> buildings, IEnumerable<UserResearchProto> research, IEnumerable<UserItemProto> items, IEnumerable<UserTaskCompletedProto> tasks) =>
    [
        .. buildings.Select(static building => $"building {building.UserStructUuid} {building.StructId} at {building.Coordinates?.X},{building.Coordinates?.Y}, {(building.IsComplete ? "done" : "under way")}"),
        .. research.Select(static record => $"research {record.ResearchId}, {(record.Complete ? "done" : "under way")}"),
        .. items.Where(static item => item.Quantity > 0).Select(static item => $"item {item.ItemId}: {item.Quantity}"),
        .. tasks.Select(static task => $"won {task.TaskId}"),
    ];

    static string Zindle(FullUserMonsterProto zindle, int health) => $"Zindle {zindle.UserMonsterUuid} {zindle.MonsterId}: level {zindle.CurrentLvl}, {zindle.CurrentExp} experience, health {health}, "
        + $"{zindle.NumPieces} pieces {(zindle.IsComplete ? "together" : "apart")}, place {zindle.TeamSlotNum}{(zindle.IsRestrictd ? ", locked" : "")}";

    /// <summary>
    /// Sorted by job, so that the order in which either side keeps them makes no difference.
    /// </summary>
    static string Quest(FullUserQuestProto quest) => $"quest {quest.QuestId}: {string.Join(" ", quest.UserQuestJobs.OrderBy(static job => job.QuestJobId).Select(static job => job.Progress))}";

    static string Achievement(UserAchievementProto mine) => $"achievement {mine.AchievementId}: {mine.Progress} {(mine.IsRedeemed ? "collected" : mine.IsComplete ? "done" : "")}";

    /// <summary>
    /// The end is asked for first, so a job with both times is done. The times themselves stay out
    /// of the text.
    /// </summary>
    static string Job(UserMiniJobProto job) => $"job {job.UserMiniJobUuid} {job.MiniJob?.MiniJobId} {(job.TimeCompleted > 0 ? "done" : job.TimeStarted > 0 ? "under way" : "open")}";
}
