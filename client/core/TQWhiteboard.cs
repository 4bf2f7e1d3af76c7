using Com.Sorvik.Proto;
using ClanHelpConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ClanHelpConstants;

namespace Brindlecove;

public enum CityType { PLAYER, NEUTRAL }

public enum SceneType { CITY, PUZZLE }

public enum CURRENT_TUTORIAL { NONE, INITIAL, SKILL, BUILDING, ENHANCE }

/// <summary>
/// The state of the running game that everyone shares, and the formulas over it. Main thread only.
/// <see cref="Init"/> starts it anew at every start-up; what Init leaves alone is kept on purpose.
/// </summary>
public static partial class TQWhiteboard
{
    /// <summary>Two shares of damage this close to one another count as equal.</summary>
    public const float TIMER_EPSILON = 0.01f;

    static FullUserProto? user;

    static TQWhiteboard() => GameState.Resetting += static () => (currSceneType, productIds, gemPacks, salePacks, advertisementId) = (SceneType.CITY, null, null, null, null);

    /// <summary>The device's advertising id, none when the platform gives none.</summary>
    public static string? advertisementId;

    /// <summary>The player. Setting it makes the short reference anew.</summary>
    public static FullUserProto? localUser
    {
        get => user;
        set
        {
            user = value;
            localMup = value is null ? null : ShortReference(value);
        }
    }

    /// <summary>The short reference to the player that most requests carry.</summary>
    public static MinimumUserProto? localMup { get; set; }

    /// <summary>Whether somebody that the server tells of is the player.</summary>
    public static bool IsMe(MinimumUserProto? somebody) => somebody is not null && string.Equals(somebody.UserUuid, localMup?.UserUuid, StringComparison.OrdinalIgnoreCase);

    public static MinimumUserProtoWithMaxResources localMupWithResources => new()
    {
        MinUserProto = localMup,
        MaxCash = TQResourceManager.maxes[ResourceType.Cash],
        MaxOil = TQResourceManager.maxes[ResourceType.Oil],
    };

    public static MinimumUserProtoWithFacebookId localMupWithFacebook
    {
        get
        {
            var reference = new MinimumUserProtoWithFacebookId { MinUserProto = localMup };
            if (TQFacebookManager.loggedInUserId is { } id) reference.FacebookId = id;
            return reference;
        }
    }

    /// <summary>All that the player owns, as the rules read it.</summary>
    public static readonly IPlayerRecords records = new PlayerRecords();

    public static StartupResponseProto.Types.StartupConstants? constants;
    public static StartupResponseProto.Types.TutorialConstants? tutorialConstants;

    public static CityType currCityType = CityType.PLAYER;
    public static string cityID = "";

    // The battle that is being entered or fought.
    public static string? currUserTaskUuid;
    public static BeginDungeonRequestProto? dungeonToLoad;
    public static BeginDungeonResponseProto? loadedDungeon;
    public static int currTaskId;
    public static IList<TaskStageProto>? currTaskStages;
    public static QueueUpResponseProto? loadedPvps;
    public static PvpProto? loadedPvPUser;
    public static PvpClanAvenging? clanAvenging;
    public static PvpHistoryProto? pvpHistory;
    public static bool isLoadingTask, isLoadingPvP;

    public static SceneType currSceneType = SceneType.CITY;
    public static CURRENT_TUTORIAL currentTutorial = CURRENT_TUTORIAL.NONE;

    /// <summary>What the player's next level needs; none at the highest level, and before there is static data.</summary>
    public static StaticUserLevelInfoProto? nextLevelInfo =>
        TQDataManager.instance.GetAll<StaticUserLevelInfoProto>().GetValueOrDefault((localUser?.Level ?? 0) + 1);

    public static Dictionary<int, List<ItemGemPriceProto>> staticItemPricesDictionary { get; private set; } = [];
    public static List<FullUserStructureProto>? staticUserStructures { get; private set; }
    public static List<UserTaskCompletedProto> UserTasksCompletedList { get; private set; } = [];

    /// <summary>What the end of a battle leaves for the screen that shows it.</summary>
    public static Dictionary<string, object?> BattleEndValues { get; private set; } = [];

    // What one clan help takes off, by the kind of action.
    public static ClanHelpConstants? healClanHelpConstant, buildingClanHelpConstant, evolveClanHelpConstant,
        minijobClanHelpConstant, enhanceTimeClanHelpConstant, battleItemClanHelpConstant, performingResearchClanHelpConstant;

    /// <summary>Takes over what a start-up brings. The player is loaded right after it.</summary>
    public static void Init(StartupResponseProto response)
    {
        staticItemPricesDictionary = [];
        constants = response.StartupConstants;
        SalesPackageList = [.. response.SalesPackages];
        IAPPackageList = [.. constants.InAppPurchasePackages];
        addToStaticItemPrices(response.StaticDataStuffProto.StructureItemPrices);
        foreach (var help in constants.ClanHelpConstants) SetClanHelp(help);
        if (response.StartupStatus is StartupResponseProto.Types.StartupStatus.UserNotInDb
            or StartupResponseProto.Types.StartupStatus.TutorialNotFinished)
            tutorialConstants = response.TutorialConstants;
        currSceneType = SceneType.CITY;
        UserTasksCompletedList = [.. response.CompletedTasks];
        BattleEndValues = [];
        // A battle that was being entered when the connection broke must not block the next one.
        isLoadingTask = isLoadingPvP = false;
    }

    /// <summary>A player record that the server pushed. One without a league keeps the league shown so far.</summary>
    public static void UpdateUser(FullUserProto user, long time)
    {
        user.PvpLeagueInfo ??= localUser?.PvpLeagueInfo;
        localUser = user;
    }

    public static void FullClanUpdate(FullClanProto clan) => MinimumClanUpdate(new()
    {
        ClanUuid = clan.ClanUuid,
        Name = clan.Name,
        ClanIconId = clan.ClanIconId,
        Description = clan.Description,
        Tag = clan.Tag,
    });

    /// <summary>The player is in this clan now, or in none.</summary>
    public static void MinimumClanUpdate(MinimumClanProto? clan)
    {
        if (localUser?.Clone() is not { } changed) return;
        changed.Clan = clan;
        localUser = changed;
    }

    public static void addToStaticItemPrices(IEnumerable<ItemGemPriceProto> prices)
    {
        foreach (var price in prices)
        {
            if (!staticItemPricesDictionary.TryGetValue(price.ItemId, out var list))
                staticItemPricesDictionary.Add(price.ItemId, list = []);
            list.Add(price);
        }
    }

    public static void addToUserStructuresList(IEnumerable<FullUserStructureProto> structures) => staticUserStructures = [.. structures];

    public static void SetBattleEndValues(string key, object? value) => BattleEndValues[key] = value;

    /// <summary>Zindles and items of a reward. Its currencies come with the player record that the server pushes.</summary>
    public static void UpdateGameStateForRewardProto(UserRewardProto reward)
    {
        if (reward.UpdatedOrNewMonsters.Count > 0) TQMonsterManager.instance?.UpdateOrAddAll([.. reward.UpdatedOrNewMonsters]);
        if (reward.UpdatedUserItems.Count > 0) TQItemManager.instance?.AddOrUpdateUserItems([.. reward.UpdatedUserItems]);
    }

    static MinimumUserProto ShortReference(FullUserProto user) => new()
    {
        UserUuid = user.UserUuid,
        Clan = user.Clan,
        Name = user.Name,
        AvatarMonsterId = user.AvatarMonsterId,
        Strength = TQExpBar.current,
    };

    static void SetClanHelp(ClanHelpConstants help)
    {
        switch (help.HelpType)
        {
            case GameActionType.Heal: healClanHelpConstant = help; break;
            case GameActionType.UpgradeStruct: buildingClanHelpConstant = help; break;
            case GameActionType.Evolve: evolveClanHelpConstant = help; break;
            case GameActionType.MiniJob: minijobClanHelpConstant = help; break;
            case GameActionType.EnhanceTime: enhanceTimeClanHelpConstant = help; break;
            case GameActionType.CreateBattleItem: battleItemClanHelpConstant = help; break;
            case GameActionType.PerformingResearch: performingResearchClanHelpConstant = help; break;
        }
    }
}
