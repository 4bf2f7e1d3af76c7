/*
 * Brings a start-up reply into the game without holding up the picture for long. StartUp is a
 * routine that draws one action after another from HandOver, runs each, and waits for the next
 * frame when its share of time is used up. The first action, UpdateDefaultValues, changes the
 * reply itself, so that all later ones read the corrected values. Once the actions are through,
 * the network is told that the start-up has been taken.
 */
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
        // HandOver yields actions instead of doing the work itself, so that reading the reply and
        // calling the manager both happen inside the try. Code that stands between its yields runs
        // outside the try, and an exception there would end the whole start-up.
        foreach (var step in HandOver(response))
        {
            // One manager that fails must not keep the player from the town.
            try { step(); }
            catch (Exception error) { Log.Error("A part of the game could not start", error); }
            // Looked at only after a step, so a long one can overrun the slice. With steps of 3, 3
            // and 4 ms the clock shows 3, 6 and 10, and the wait comes after the third.
            if (clock.Elapsed < slice) continue;
            yield return Wait.Frame;
            // Restarted after the wait, so that the time between frames does not count.
            clock.Restart();
        }
        // Reached even when steps have failed, since their errors are only logged.
        network.StartupTaken();
    }

    /// <summary>One step for everybody who keeps a part of the player's state, in the order in which they lean on one another.</summary>
    public static IEnumerable<Action> HandOver(StartupResponseProto response)
    {
        // Has to stay first: the later steps hand out parts of this same reply.
        yield return () => UpdateDefaultValues(response);
        yield return () => TQUtil.LoadLocalUser(response.Sender);
        yield return () => TQDataManager.instance.LoadStaticData(response.StaticDataStuffProto);
        yield return () => TQItemManager.instance!.Init(response);
        // The list is read when the step runs, not when HandOver is called, so it is the one that
        // stands after the static data were loaded.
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
        yield return () => TQMonsterManager.instance!.Init(response.UsersMonsters);
        yield return () => TQNewHospitalManager.instance!.Init(response);
        yield return () => TQBoardBuilderManager.instance!.Init([.. response.UserPvpBoardObstacles]);
        yield return () => TQMiniEventManager.instance!.Init(response.UserMiniEvent);
        yield return () => TQEnhancementManager.instance!.Init(response.Enhancements);
        yield return () => TQEvolutionManager.instance!.Init(response.Evolution);
        yield return () => TQMiniJobManager.instance!.Init(response);
        yield return () => TQAdNetworkManager.Instance!.Init(response);
        yield return () => TQHelpShiftHelper.instance!.SetSpendingTag(response.SalesSummary?.PurchasesInUSD ?? 0);
        // Listeners are called after the managers above had their turn. They share one step: if
        // one throws, those after it are not called.
        yield return () => TQActionManager.Loading.OnStartup?.Invoke(response);
        // Evaluated only when StartUp asks for the next step, so it sees the user as the earlier
        // steps left it.
        if (TQWhiteboard.localMup is not null) yield return () => TQClanEventManager.Instance!.handleStartup();
    }

    /// <summary>The wire leaves out what is 0. Where the game has a value of its own for "none", it is put in here.</summary>
    public static void UpdateDefaultValues(StartupResponseProto response)
    {
        // Without static data an empty message stands in, the loops over it do nothing, and the
        // reply stays as it is.
        var data = response.StaticDataStuffProto ?? new();
        if (data.StarterPack is { } starter) starter.Type = Or(starter.Type, BoosterPackType.NoType);
        foreach (var pack in data.BoosterPacks) pack.Type = Or(pack.Type, BoosterPackType.NoType);
        foreach (var achievement in data.Achievements)
        {
            achievement.Element = Or(achievement.Element, Element.NoElement);
            achievement.Quality = Or(achievement.Quality, Quality.NoQuality);
            achievement.ResourceType = Or(achievement.ResourceType, ResourceType.NoResource);
        }
        foreach (var help in response.ClanData?.ClanHelpings ?? []) help.HelpType = Or(help.HelpType, GameActionType.NoHelp);
        foreach (var help in response.StartupConstants?.ClanHelpConstants ?? []) help.HelpType = Or(help.HelpType, GameActionType.NoHelp);
        foreach (var conversion in response.StartupConstants?.Rccp ?? []) conversion.ResourceType = Or(conversion.ResourceType, ResourceType.NoResource);
        foreach (var prereq in data.Prereqs) (prereq.GameType, prereq.PrereqGameType) = (Or(prereq.GameType, GameType.NoType), Or(prereq.PrereqGameType, GameType.NoType));
        foreach (var zindle in data.AllMonsters) (zindle.MonsterElement, zindle.Quality) = (Or(zindle.MonsterElement, Element.NoElement), Or(zindle.Quality, Quality.NoQuality));
        // When MiniJob is null the right side is not evaluated either, so reading its Quality
        // there cannot fail.
        foreach (var job in response.UserMiniJobProtos) job.MiniJob?.Quality = Or(job.MiniJob.Quality, Quality.NoQuality);
        foreach (var goal in response.UserMiniEvent?.MiniEvent?.Goals ?? []) goal.GoalType = Or(goal.GoalType, MiniEventGoalType.NoGoal);
        foreach (var item in data.Items) (item.Quality, item.GameActionType) = (Or(item.Quality, Quality.NoQuality), Or(item.GameActionType, GameActionType.NoHelp));
        foreach (var usage in response.ItemsInUse) usage.ActionType = Or(usage.ActionType, GameActionType.NoHelp);
        foreach (var gift in data.Gifts) gift.GiftType = Or(gift.GiftType, GiftType.NoGift);
        // The day falls back to a real one: 0 becomes Monday, while the element becomes NoElement.
        foreach (var recurring in data.PersistentEvents) (recurring.DayOfWeek, recurring.MonsterElement) = (Or(recurring.DayOfWeek, DayOfWeek.Monday), Or(recurring.MonsterElement, Element.NoElement));
        foreach (var task in data.AllTaskMapElements) task.Element = Or(task.Element, Element.NoElement);

        // Only the enum's 0 is replaced: Or(default, Element.NoElement) gives NoElement, and any
        // other element comes back unchanged. A second pass over the same reply therefore changes
        // nothing more.
        static T Or<T>(T value, T none) where T : struct, Enum => EqualityComparer<T>.Default.Equals(value, default) ? none : value;
    }
}
