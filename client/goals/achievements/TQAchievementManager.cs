using Com.Sorvik.Proto;
using Engine;
using Talcor;
using AchievementType = Com.Sorvik.Proto.AchievementProto.Types.AchievementType;

namespace Brindlecove;

/// <summary>
/// Counts what the player does towards achievements, which pay gems when they are collected. A few of them lead into squads: they have a button of
/// their own in the town, and open the events and the squad wars.
/// </summary>
public sealed partial class TQAchievementManager : Component
{
    const int HaveSquadHouse = 1000, BeInSquad = 1001, LastSquadGoal = 1002;

    public static TQAchievementManager? instance;

    /// <summary>What the player has begun, by its id.</summary>
    public readonly Dictionary<int, TQFullAchievement> myAchievements = [];

    /// <summary>Everything there is to achieve.</summary>
    public readonly Dictionary<int, TQFullAchievement> staticAchievements = [];

    /// <summary>The steps that lead into squads, in their order.</summary>
    public readonly List<int> clanRewardAchievementIds = [];

    /// <summary>The button of the squad goals is to be seen.</summary>
    public bool SquadRewardButton { get; private set; }

    /// <summary>The last of the squad goals is collected.</summary>
    public bool AreClanAchievemntsDone => GetUsersAchievementById(LastSquadGoal) is { userAchievement.IsRedeemed: true };

    /// <summary>All of them are. Events and squad wars begin then.</summary>
    public bool AreSquadGoalsCollected => clanRewardAchievementIds.TrueForAll(id => GetUsersAchievementById(id) is { userAchievement.IsRedeemed: true });

    /// <summary>How many wait in the log to be collected.</summary>
    public int Waiting { get; private set; }

    /// <summary>How many of the squad goals do.</summary>
    public int WaitingSquadGoals { get; private set; }

    public void Init(StartupResponseProto response)
    {
        foreach (var table in (ReadOnlySpan<Dictionary<int, TQFullAchievement>>)[myAchievements, staticAchievements]) table.Clear();
        clanRewardAchievementIds.Clear();
        clanRewardAchievementIds.AddRange(TQWhiteboard.constants?.ClanConstants?.AchievementIdsForClanRewards ?? []);
        foreach (var achievement in response.StaticDataStuffProto.Achievements) staticAchievements[achievement.AchievementId] = new(achievement);
        foreach (var record in response.UserAchievements)
            if (GetStaticAchievementById(record.AchievementId) is { } known) myAchievements[record.AchievementId] = new(known.achievement, record);
        UpdateFreeGemsButton();
        CountWaiting();
    }

    public TQFullAchievement? GetUsersAchievementById(int id) => myAchievements.GetValueOrDefault(id);

    public TQFullAchievement? GetStaticAchievementById(int id) => staticAchievements.GetValueOrDefault(id);

    /// <summary>The player's, where there is one.</summary>
    public TQFullAchievement? Of(int id) => GetUsersAchievementById(id) ?? GetStaticAchievementById(id);

    /// <summary>The squad goals have a button as soon as there can be a Squad H.Q., until all of them are collected.</summary>
    public void UpdateFreeGemsButton()
    {
        WaitingSquadGoals = clanRewardAchievementIds.Count(id => GetUsersAchievementById(id) is { IsWaiting: true });
        SquadRewardButton = !AreSquadGoalsCollected && (TQBuildingManager.clanHouse is not null || CanHaveSquadHouse());
        TQMiniEventManager.instance?.UpdateMiniEventButton();
    }

    /// <summary>The town stands, and the player may have had a Squad H.Q. or been in a squad all along.</summary>
    public IEnumerator<Wait> CheckForAlreadyCompletedSquadAchievements()
    {
        if (!SquadRewardButton) yield break;
        foreach (var id in clanRewardAchievementIds)
        {
            var isReached = id == BeInSquad && TQClanManager.instance is { isInClan: true } || id == HaveSquadHouse && AnySquadHouse is not null;
            if (!isReached || Of(id) is not { userAchievement.IsComplete: false } goal) continue;
            myAchievements[id] = goal;
            goal.AddProgress(goal.achievement.Quantity);
            yield return Wait.For(SendAchievements([goal]));
        }
    }

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Quest.OnBattleFinish, OnBattleFinish);
        Hear(ref TQActionManager.Pvp.OnPvpVictory, OnPvpVictory);
        Hear(ref TQActionManager.Quest.OnMoneyCollected, OnMoneyCollected);
        Hear(ref TQActionManager.Quest.OnMonsterEnhanced, OnMonsterEnhanced);
        Hear(ref TQActionManager.Town.OnObstacleRemoved, OnObstacleRemoved);
        Hear(ref TQActionManager.Quest.OnMonstersSold, OnMonstersSold);
        Hear(ref TQActionManager.Quest.OnStructureUpgraded, OnStructureUpgraded);
        Hear(ref TQActionManager.Clan.OnSolicitClanHelp, OnClanHelpSolicit);
        Hear(ref TQActionManager.Clan.OnGiveClanHelp, OnClanHelpGiven);
        Hear(ref TQActionManager.Clan.OnPlayerClanChange, OnPlayerClanChange);
        Hear(ref TQActionManager.Loading.OnBuildingsLoaded, UpdateFreeGemsButton);
        Hear(ref TQActionManager.Building.OnBuildingPurchased, OnBuildingPurchased);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        MessageBroker.Subscribe(Messages.ACHIEVEMENTS_CHANGED_NOTIFICATION, OnChanged);
        MessageBroker.Subscribe(Messages.STRUCT_COMPLETE_NOTIFICATION, OnChanged);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        MessageBroker.UnSubscribe(Messages.ACHIEVEMENTS_CHANGED_NOTIFICATION, OnChanged);
        MessageBroker.UnSubscribe(Messages.STRUCT_COMPLETE_NOTIFICATION, OnChanged);
    }

    // A Squad H.Q. counts from its first stone on.
    void OnBuildingPurchased(TQBuilding building)
    {
        if (building.combinedProto is { Type: StructureInfoProto.Types.StructType.Clan }) Run(CheckForAlreadyCompletedSquadAchievements());
    }

    // A finished building may be the Squad H.Q., or what it needs.
    void OnChanged(string path, Dictionary<string, object?>? values) => UpdateFreeGemsButton();

    void CountWaiting() => Waiting = myAchievements.Values.Count(static mine => mine is { IsWaiting: true, clanAchievement: false });

    // Also one that is being built, which the town does not know as such yet.
    static TQBuilding? AnySquadHouse => TQBuildingManager.instance!.buildings.Values.FirstOrDefault(static building => building.combinedProto is { Type: StructureInfoProto.Types.StructType.Clan });

    static bool CanHaveSquadHouse() => TQDataManager.instance.GetAll<TQFullBuildingProto>().Values
        .Any(static level => level.structInfo is { StructType: StructureInfoProto.Types.StructType.Clan, PredecessorStructId: 0 } && level.incompletePrereqList.Count == 0);
}
