using System.Diagnostics;
using Com.Sorvik.Proto;
using Engine;
using DayOfWeek = Com.Sorvik.Proto.DayOfWeek;
using BoosterPackType = Com.Sorvik.Proto.BoosterPackProto.Types.BoosterPackType;
using GiftType = Com.Sorvik.Proto.GiftProto.Types.GiftType;
using MiniEventGoalType = Com.Sorvik.Proto.MiniEventGoalProto.Types.MiniEventGoalType;

namespace Brindlecove;

// Hands the player's state to everybody who keeps a part of it.
public sealed partial class ZIVLoader
{
    /// <summary>How much of a frame the managers may take before the rest of them waits for the next one.</summary>
    static readonly TimeSpan slice = TimeSpan.FromMilliseconds(8);

    /// <summary>Puts a start-up reply in force.</summary>
    public static IEnumerator<Wait> StartUp(StartupResponseProto response)
    {
        var clock = Stopwatch.StartNew();
        foreach (var step in HandOver(response))
        {
            // One manager that fails must not keep the player from the town.
            try { step(); }
            catch (Exception error) { Log.Error("A part of the game could not start", error); }
            if (clock.Elapsed < slice) continue;
            yield return Wait.Frame;
            clock.Restart();
        }
        network.StartupTaken();
    }

    /// <summary>One step for everybody who keeps a part of the player's state, in the order in which they lean on one another.</summary>
    public static IEnumerable<Action> HandOver(StartupResponseProto response)
    {
        yield return () => UpdateDefaultValues(response);
        yield return () => TQUtil.LoadLocalUser(response.Sender);
        yield return () => TQDataManager.instance.LoadStaticData(response.StaticDataStuffProto);
        yield return () => TQItemManager.instance!.Init(response);
        yield return () => TQIAPManager.RequestProductData(TQWhiteboard.InAppProductList!);
        yield return () => TQResearchManager.Instance!.Init(response);
        yield return () => TQClanManager.instance!.Init([.. response.UserClanInfo]);
        yield return () => TQClanManager.instance!.InitClanHelp(response);
        yield return () => TQChatManager.instance!.Init(response);
        yield return () => TQAchievementManager.instance!.Init(response);
        yield return () => TQQuestManager.instance!.Init(response);
        yield return () => BattleItemsManager.instance!.Init(response);
        yield return () => TQRequestManager.instance!.AddInventorySlotsRequests(response.InvitesToMeForSlots);
        yield return () => TQRequestManager.instance!.AddInventorySlotsRequests(response.InvitesFromMeForSlots);
        yield return () => TQMonsterManager.instance!.Init(response.UsersMonsters, response.MonstersHealing, response.Enhancements);
        yield return () => TQNewHospitalManager.instance!.Init(response);
        yield return () => TQBoardBuilderManager.instance!.Init([.. response.UserPvpBoardObstacles]);
        yield return () => TQMiniEventManager.instance!.Init(response.UserMiniEvent);
        yield return () => TQEnhancementManager.instance!.Init(response.Enhancements);
        yield return () => TQEvolutionManager.instance!.Init(response.Evolution);
        yield return () => TQMiniJobManager.instance!.Init(response);
        yield return () => TQAdNetworkManager.Instance!.Init(response);
        yield return () => TQHelpShiftHelper.instance!.SetSpendingTag(response.SalesSummary?.PurchasesInUSD ?? 0);
        yield return () => TQActionManager.Loading.OnStartup?.Invoke(response);
        if (TQWhiteboard.localMup is not null) yield return () => TQClanEventManager.Instance!.handleStartup();
    }

    /// <summary>The wire leaves out what is 0. Where the game has a value of its own for "none", it is put in here.</summary>
    public static void UpdateDefaultValues(StartupResponseProto response)
    {
        var data = response.StaticDataStuffProto ?? new();
        if (data.StarterPack is { Type: 0 } starter) starter.Type = BoosterPackType.NoType;
        foreach (var pack in data.BoosterPacks)
            if (pack.Type == 0) pack.Type = BoosterPackType.NoType;
        foreach (var achievement in data.Achievements)
        {
            if (achievement.Element == 0) achievement.Element = Element.NoElement;
            if (achievement.Quality == 0) achievement.Quality = Quality.NoQuality;
            if (achievement.ResourceType == 0) achievement.ResourceType = ResourceType.NoResource;
        }
        foreach (var help in response.ClanData?.ClanHelpings ?? [])
            if (help.HelpType == 0) help.HelpType = GameActionType.NoHelp;
        foreach (var help in response.StartupConstants?.ClanHelpConstants ?? [])
            if (help.HelpType == 0) help.HelpType = GameActionType.NoHelp;
        foreach (var conversion in response.StartupConstants?.Rccp ?? [])
            if (conversion.ResourceType == 0) conversion.ResourceType = ResourceType.NoResource;
        foreach (var prereq in data.Prereqs)
        {
            if (prereq.GameType == 0) prereq.GameType = GameType.NoType;
            if (prereq.PrereqGameType == 0) prereq.PrereqGameType = GameType.NoType;
        }
        foreach (var zindle in data.AllMonsters)
        {
            if (zindle.MonsterElement == 0) zindle.MonsterElement = Element.NoElement;
            if (zindle.Quality == 0) zindle.Quality = Quality.NoQuality;
        }
        foreach (var job in response.UserMiniJobProtos)
            if (job.MiniJob is { Quality: 0 } miniJob) miniJob.Quality = Quality.NoQuality;
        foreach (var goal in response.UserMiniEvent?.MiniEvent?.Goals ?? [])
            if (goal.GoalType == 0) goal.GoalType = MiniEventGoalType.NoGoal;
        foreach (var item in data.Items)
        {
            if (item.Quality == 0) item.Quality = Quality.NoQuality;
            if (item.GameActionType == 0) item.GameActionType = GameActionType.NoHelp;
        }
        foreach (var usage in response.ItemsInUse)
            if (usage.ActionType == 0) usage.ActionType = GameActionType.NoHelp;
        foreach (var gift in data.Gifts)
            if (gift.GiftType == 0) gift.GiftType = GiftType.NoGift;
        foreach (var recurring in data.PersistentEvents)
        {
            if (recurring.DayOfWeek == 0) recurring.DayOfWeek = DayOfWeek.Monday;
            if (recurring.MonsterElement == 0) recurring.MonsterElement = Element.NoElement;
        }
        foreach (var task in data.AllTaskMapElements)
            if (task.Element == 0) task.Element = Element.NoElement;
    }
}
