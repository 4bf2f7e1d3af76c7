/*
 * Turns what happens in the game into progress on achievements. The handlers translate a deed into
 * a type and an amount, IncrementAllAchievementsOfType finds the goals that match, and
 * IncrementAchievement adds to the player's record of each. What has changed is gathered in a
 * list, which Tell sends in one go. Some handlers also report to GameServices, which is separate
 * from the achievements' own progress.
 */
using Com.Sorvik.Proto;
using AchievementType = Com.Sorvik.Proto.AchievementProto.Types.AchievementType;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

// Which deed counts for what. Each one is told to the server at once.
public sealed partial class TQAchievementManager
{
    /// <summary>
    /// Colours is the highest element number with a slot in a battle's orb counts, which start at
    /// 0: element 3 reads orbs[2].
    /// </summary>
    const int Colours = 6, MilestoneOfMap = 5, MilestoneOfTeamCenter = 3;

    /// <summary>Adds to all that count this and are not done, and returns them.</summary>
    public List<TQFullAchievement> IncrementAllAchievementsOfType(AchievementType type, int amount, ResourceType resource = ResourceType.NoResource, int staticDataId = 0)
    {
        var changed = new List<TQFullAchievement>();
        // Goals tied to an element or a quality are passed over. Resource and id must be equal
        // too, so the default values reach only goals that name neither.
        foreach (var (id, known) in staticAchievements)
            if (known.achievement is { Element: Element.NoElement, Quality: Quality.NoQuality } wanted && wanted.AchievementType == type && wanted.ResourceType == resource && wanted.StaticDataId == staticDataId)
                IncrementAchievement(id, amount, changed);
        return changed;
    }

    /// <summary>Adds to one, unless it is done.</summary>
    public void IncrementAchievement(int id, int amount, List<TQFullAchievement> changed)
    {
        // Amounts of 0 or less end here, so callers may pass on whatever they have counted. A
        // finished goal gets no more progress and is not sent again.
        if (amount < 1 || Of(id) is not { userAchievement.IsComplete: false } mine) return;
        // Makes sure that the record which gets the progress is the one kept for the player.
        myAchievements[id] = mine;
        mine.AddProgress(amount);
        changed.Add(mine);
        if (mine.IsWaiting) CountWaiting();
    }

    /// <summary>So many Zindles have left the hospital.</summary>
    public void CheckMonstersHealed(int count) => Count(AchievementType.HealMonsters, count);

    /// <summary>The player has asked squad mates for a Zindle.</summary>
    public void CheckRequestedZindle() => Count(AchievementType.RequestZindle, 1);

    void Count(AchievementType type, int amount, ResourceType resource = ResourceType.NoResource, int staticDataId = 0) =>
        Tell(IncrementAllAchievementsOfType(type, amount, resource, staticDataId));

    void Tell(List<TQFullAchievement> changed)
    {
        // With nothing changed no request is made.
        if (changed.Count > 0) Run(SendAchievements(changed));
    }

    void OnBattleFinish(BattleStats stats, bool isPvp)
    {
        // Looked at after each battle that is not PvP. The last entry for map element 5 decides,
        // and its task must be among the completed ones.
        if (!isPvp && TQDataManager.instance.GetAll<TaskMapElementProto>().Values.LastOrDefault(static place => place.MapElementId == MilestoneOfMap) is { } place
            && TQWhiteboard.UserTasksCompletedList.Exists(task => task.TaskId == place.TaskId)) GameServices.Unlock(GameServices.Campaign);
        var changed = new List<TQFullAchievement>();
        // Orb goals may name a colour, which the general search skips, so they are matched here,
        // each with its own count.
        foreach (var (id, known) in staticAchievements)
            if (known.achievement.AchievementType == AchievementType.DestroyOrbs) IncrementAchievement(id, Orbs(stats, known.achievement.Element), changed);
        foreach (var (type, amount) in (ReadOnlySpan<(AchievementType, int)>)
        [
            (AchievementType.CreateGrenade, stats.grenades), (AchievementType.CreateRainbow, stats.rainbows), (AchievementType.CreateRocket, stats.rockets),
            (AchievementType.DefeatMonsters, stats.monstersDefeated), (AchievementType.MakeCombo, stats.combos), (AchievementType.TakeDamage, stats.damageTaken),
        ]) changed.AddRange(IncrementAllAchievementsOfType(type, amount));
        // All goals of the battle go out together, after the last count is in.
        Tell(changed);
    }

    /// <summary>The broken orbs of a colour; all of them without one.</summary>
    static int Orbs(BattleStats stats, Element element) => (int)element is >= 1 and <= Colours and var colour ? stats.orbs[colour - 1] : element == Element.NoElement ? stats.orbs.Sum() : 0;

    void OnPvpVictory(int cash, int oil)
    {
        GameServices.Increment(GameServices.PvpWins, 1);
        // One victory makes one request at most. Loot of 0 adds nothing, while the win itself
        // still counts.
        Tell(
        [
            .. IncrementAllAchievementsOfType(AchievementType.StealResource, cash, ResourceType.Cash),
            .. IncrementAllAchievementsOfType(AchievementType.StealResource, oil, ResourceType.Oil),
            .. IncrementAllAchievementsOfType(AchievementType.WinPvpBattle, 1),
        ]);
    }

    void OnMoneyCollected(ResourceType resource, int amount)
    {
        Count(AchievementType.CollectResource, amount, resource);
        // The amount is checked here because GameServices is called directly, past the check in
        // IncrementAchievement. Other resources count only for achievements.
        if (amount > 0 && resource is (ResourceType.Cash or ResourceType.Oil)) GameServices.Increment(resource == ResourceType.Cash ? GameServices.CashCollected : GameServices.OilCollected, amount);
    }

    /// <summary>
    /// Adds the experience gained, not the number of enhancements: 250 points move the goal by 250.
    /// </summary>
    void OnMonsterEnhanced(int experience) => Count(AchievementType.EnhancePoints, experience);

    void OnObstacleRemoved(TQObstacle obstacle) => Count(AchievementType.RemoveObstacle, 1);

    void OnMonstersSold(int count) => Count(AchievementType.SellMonster, count);

    void OnStructureUpgraded(TQBuilding building)
    {
        var level = building.combinedProto!;
        // Holds from level 4 on, so a later upgrade calls Unlock again.
        if (level is { Type: StructType.TeamCenter, structInfo.Level: > MilestoneOfTeamCenter }) GameServices.Unlock(GameServices.TeamCenter);
        // The id narrows it to goals for exactly this structure.
        Count(AchievementType.UpgradeBuilding, 1, staticDataId: level.structId);
    }

    void OnClanHelpSolicit(SolicitClanHelpResponseProto reply, bool isMine)
    {
        // Requests by others arrive here as well and must not count for the player.
        if (isMine) Count(AchievementType.SolicitHelp, 1);
    }

    void OnClanHelpGiven(GiveClanHelpResponseProto reply, bool isMine)
    {
        // Each help in the reply counts: five at once add 5, and an empty reply adds nothing.
        if (isMine) Count(AchievementType.GiveHelp, reply.ClanHelps.Count);
    }

    void OnPlayerClanChange(string clanUuid, UserClanStatus status, int clanIconId)
    {
        // A change that brings an empty clan id is not counted.
        if (clanUuid.Length > 0) Count(AchievementType.JoinClan, 1);
    }
}
