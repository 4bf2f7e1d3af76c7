using System.Runtime.CompilerServices;
using BKWAnalytics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// Tells the publisher what players do, what they gain by it and what they have then. Each report is one event, or two. It outlives every scene.
/// </summary>
public sealed partial class TQSolvaneManager : Component
{
    const string PremiumCurrency = "PremiumCurrency", GrabToken = "GrabToken", Boost = "Boost";

    public static TQSolvaneManager? instance;

    static readonly Solvane solvane = new();

    static TQSolvaneManager() => GameState.Resetting += static () => instance = null;

    public void RecordUserLoggedIn(string id, string fbId)
    {
        Report.Safely(() =>
        {
            var user = solvane.newUser(id).addId("Kochava", Platform.Attribution.DeviceId ?? "");
            if (fbId.Length > 0) user.addId("Facebook", fbId);
            user.record();
        });
        SendGameStartResumeEvent();
    }

    public void SendGameStartResumeEvent() => Report.Safely(static () =>
    {
        solvane.gameLaunch();
        solvane.newEvent("GameVersion", $"{GameConfig.SuperNum}.{GameConfig.MajorNum}.{GameConfig.MinorNum}").record();
    });

    public void SendGameCloseSuspendEvent() => Report.Safely(solvane.gameClose);

    protected override void OnCreate() => instance ??= this;

    protected override void Listen() => Hear(ref TQActionManager.SolvaneEvents.OnAdvertisementIdRetrieved, AdvertisementIdSet);

    static void AdvertisementIdSet(string id, bool trackingEnabled) =>
        Report.Safely(() => solvane.configureDevice(UWSNetworkManager.Instance.udid, null, null, null, id, trackingEnabled, skipDeviceInfo: false));

    static void Record(Func<Event> report, [CallerMemberName] string name = "") => Report.Safely(() => report().record(), name);

    static int Low(long value) => unchecked((int)value);

    // What the player has. Most is paid or collected before it is reported; where it is not yet, the reports reckon ahead.

    static int Wallet(ResourceType resource) => TQResourceManager.resources[resource];

    static int Held(int itemId) => TQItemManager.instance?.GetUserItemCount(itemId) ?? 0;

    static int Owned(int monsterId) => TQMonsterManager.instance?.MonsterCountbyId(monsterId) ?? 0;

    static string NameOfItem(int itemId) => TQDataManager.instance.Get<ItemProto>(itemId)?.Name ?? "";

    /// <summary>Calls for each Zindle of the team with the number of its place.</summary>
    static Event WithTeam(Event report, Action<Event, int, PZMonster> add)
    {
        foreach (var zindle in TQMonsterManager.instance?.userTeam ?? [])
            if (zindle is { teamSlot: >= 1 and <= 3 }) add(report, zindle.teamSlot, zindle);
        return report;
    }

    static Event WithTeam(Event report) => WithTeam(report, static (report, slot, zindle) =>
        report.addParameter($"slot_{slot}", zindle.monster.DisplayName).addParameter($"slot_{slot}_level", zindle.userMonster!.CurrentLvl));

    static Event WithHealth(Event report) => WithTeam(report, static (report, slot, zindle) => report.addParameter($"slot_{slot}_health_remaining", zindle.currHP));

    /// <param name="isIn">It is in the purse already. Otherwise the storages will hold no more of it than they can.</param>
    static Event WithEarnings(Event report, int cash, int oil, bool isIn)
    {
        Add("Cash", ResourceType.Cash, cash);
        Add("Oil", ResourceType.Oil, oil);
        return report;

        void Add(string name, ResourceType resource, int amount)
        {
            if (amount > 0) report.addTransaction("Currency", name, amount, isIn ? Wallet(resource) : Math.Min(Wallet(resource) + amount, TQResourceManager.maxes[resource]));
        }
    }

    // Rewards are told of before their Zindles and items are put in force: these come as they are afterwards.

    static Event WithRewards(Event report, UserRewardProto rewards)
    {
        WithZindles(report, rewards);
        foreach (var item in rewards.UpdatedUserItems) report.addTransaction(Boost, NameOfItem(item.ItemId), item.Quantity - Held(item.ItemId), item.Quantity);
        if (rewards.Gems > 0) report.addTransaction(PremiumCurrency, "Gems", rewards.Gems, Wallet(ResourceType.Gems));
        if (rewards.GachaCredits > 0) report.addTransaction(PremiumCurrency, GrabToken, rewards.GachaCredits, Wallet(ResourceType.GachaCredits));
        return report;
    }

    static Event WithZindles(Event report, UserRewardProto? rewards)
    {
        foreach (var kind in (rewards?.UpdatedOrNewMonsters ?? []).GroupBy(static zindle => zindle.MonsterId))
            report.addTransaction("Zindle", TQDataManager.instance.Get<MonsterProto>(kind.Key)?.DisplayName ?? "", kind.Count(), Owned(kind.Key) + kind.Count(IsNew));
        return report;

        static bool IsNew(FullUserMonsterProto zindle) => TQMonsterManager.instance?.GetMonsterByMonsterUUID(zindle.UserMonsterUuid) is null;
    }
}
