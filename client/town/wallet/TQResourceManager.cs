using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The player's wallet. It changes first and the server follows: whoever spends something reports it, and the record that the server
/// pushes afterwards overwrites the amounts. <c>TQActionManager.UI.OnChangeResource</c> tells every new amount.
/// </summary>
public sealed partial class TQResourceManager : Component
{
    public static TQResourceManager? instance;

    /// <summary>How much the player has of each kind.</summary>
    public static readonly Dictionary<ResourceType, int> resources = new()
    {
        [ResourceType.Cash] = 0,
        [ResourceType.Oil] = 0,
        [ResourceType.Gems] = 0,
        [ResourceType.GachaCredits] = 0,
    };

    /// <summary>How much the player's storages hold; 0 while they are not known yet, and where there are none.</summary>
    public static readonly Dictionary<ResourceType, int> maxes = new()
    {
        [ResourceType.Cash] = 0,
        [ResourceType.Oil] = 0,
        [ResourceType.GachaCredits] = int.MaxValue,
        [ResourceType.Gems] = int.MaxValue,
    };

    /// <summary>Puts the picture of a kind into a text.</summary>
    public static readonly IReadOnlyDictionary<ResourceType, string> resourcesFontTags = new Dictionary<ResourceType, string>
    {
        [ResourceType.Cash] = "(c)",
        [ResourceType.Oil] = "(o)",
        [ResourceType.Gems] = "(g)",
        [ResourceType.GachaCredits] = "(gc)",
    };

    /// <summary>The fill of bars that show a kind.</summary>
    public static readonly IReadOnlyDictionary<ResourceType, string> progressBars = new Dictionary<ResourceType, string>
    {
        [ResourceType.Cash] = "timersgreen",
        [ResourceType.Oil] = "timersyellow",
        [ResourceType.Gems] = "timerspurple",
    };

    /// <summary>What a generator shows that can be collected from, and what it shows when there is no room for it.</summary>
    public static readonly IReadOnlyDictionary<ResourceType, string>
        readyIcons = new Dictionary<ResourceType, string>
        {
            [ResourceType.Cash] = "cashready",
            [ResourceType.Oil] = "oilready",
            [ResourceType.Gems] = "gemready",
        },
        overflowIcons = new Dictionary<ResourceType, string>
        {
            [ResourceType.Cash] = "cashoverflow",
            [ResourceType.Oil] = "oiloverflow",
            [ResourceType.Gems] = "gemready",
        };

    /// <summary>
    /// What the player came with. A purchase that was cut off may have left more than the storages hold, and that is theirs until they spend it.
    /// </summary>
    readonly Dictionary<ResourceType, int> brought = [];

    static int _level;
    int _exp;
    bool isGivingUp;

    static TQResourceManager()
    {
        // It may be another player who comes, or the same one from another device: nothing is too much before their storages are known.
        GameState.Reloading += static () => maxes[ResourceType.Cash] = maxes[ResourceType.Oil] = 0;
        GameState.Resetting += static () =>
        {
            foreach (var kind in resources.Keys) resources[kind] = 0;
            _level = 0;
            resourceUpdatesQueue.Clear();
        };
    }

    public int level => _level;
    public int exp => _exp;

    /// <summary>What the next level asks for; 0 at the highest.</summary>
    public int expForNextLevel => TQWhiteboard.nextLevelInfo?.RequiredExperience ?? 0;

    /// <summary>How often the server has told all amounts. What was changed before that is of no account any more.</summary>
    internal static int TakenOver { get; private set; }

    public void Init(int lev, int xp, int cash, int oil, int premium, int gacha_credits)
    {
        (_level, _exp) = (lev, xp);
        TakeOver(cash, oil, premium, gacha_credits);
        (brought[ResourceType.Cash], brought[ResourceType.Oil], isGivingUp) = (cash, oil, false);
        TellAll();
        SetupGemForResourceCurve(TQWhiteboard.constants?.Rccp ?? []);
    }

    /// <summary>Takes over what the server says the player owns.</summary>
    public void UpdateUserClientHandler(FullUserProto proto, bool byPassCheck)
    {
        TakeOver(proto.Cash, proto.Oil, proto.Gems, proto.GachaCredits);
        if (!byPassCheck) CheckMaxResourceCapacities();
        foreach (var (resource, amount, _) in untold) ResourceStateUpdate(resource, amount, enforceMax: true, updateUI: false);
        TQBuildersAvailableLabel.Instance?.UpdateLabel();
        TellAll();
        var arrived = ExchangeGemsForResourceHandler;
        ExchangeGemsForResourceHandler = null;
        arrived?.Invoke();
    }

    /// <summary>Counts anew what the storages hold.</summary>
    public void DetermineResourceMaxima()
    {
        maxes[ResourceType.Cash] = maxes[ResourceType.Oil] = 0;
        foreach (var building in TQBuildingManager.instance?.GetAllStorageBuildings() ?? [])
            maxes[building.combinedProto!.storage!.ResourceType] += TQWhiteboard.calculateStorageCapacity(building.combinedProto);
        TQActionManager.UI.OnSetResourceMaxima?.Invoke(maxes);
    }

    /// <summary>Tells the server what the storages cannot hold. It takes that away, and says so.</summary>
    public void CheckMaxResourceCapacities()
    {
        if (isGivingUp || maxes[ResourceType.Cash] < 1 || maxes[ResourceType.Oil] < 1) return;
        var (cash, oil) = (TooMuch(ResourceType.Cash), TooMuch(ResourceType.Oil));
        if (cash == 0 && oil == 0) return;
        TQUtil.LogError("Resources over max capacity");
        Run(GiveUp(cash, oil));
    }

    public bool CanSpend(ResourceType resource, int amt) => resources[resource] >= amt;

    /// <summary>
    /// Takes the amount out. Whoever has too little is offered the shop for gems, and items or gems for everything else: the actions
    /// then tell, once, that items have filled the gap, or that the player pays it in gems.
    /// </summary>
    /// <param name="gemsForMissing">The price of what is missing, where the caller takes another than the usual.</param>
    public bool Spend(ResourceType resource, int amount, Action? onActionComplete = null, Action? onGemActionComplete = null, Func<int, int>? gemsForMissing = null)
    {
        if (CanSpend(resource, amount))
        {
            resources[resource] -= amount;
            Tell(resource);
            return true;
        }
        TQUtil.LogWarning($"Tried to spend {amount} {resource}, only have {resources[resource]}");
        if (resource == ResourceType.Gems) OfferGems();
        else TQItemManager.instance?.Init(resource, amount, Once(onActionComplete), Once(onGemActionComplete), gemsForMissing);
        return false;
    }

    /// <summary>Takes a price and goes on with what was paid: all of it, or all there is and gems for the rest.</summary>
    /// <param name="again">Tries once more, after items have filled the gap.</param>
    public void Pay(ResourceType resource, int price, Action again, Action<int, int> goOn, Func<int, int>? gemsForMissing = null)
    {
        if (Spend(resource, price, again, PayRestInGems, gemsForMissing: gemsForMissing)) goOn(price, 0);

        void PayRestInGems()
        {
            // Enough may have come in since the player was asked.
            if (CanSpend(resource, price))
            {
                again();
                return;
            }
            var missing = price - resources[resource];
            var gems = gemsForMissing?.Invoke(missing) ?? GetGemsForResource(resource, missing);
            if (Spend(ResourceType.Gems, gems)) goOn(SpendAll(resource), gems);
        }
    }

    public int SpendAll(ResourceType resource)
    {
        var all = resources[resource];
        Spend(resource, all);
        return all;
    }

    /// <summary>Adds what there is room for.</summary>
    public void Collect(ResourceType resource, int amount) => ResourceStateUpdate(resource, amount, enforceMax: true, updateUI: true);

    /// <summary>How much of the amount there is no room for.</summary>
    public int GetOverFlow(ResourceType resource, int amount) => (int)Math.Clamp((long)resources[resource] + amount - Room(resource), 0, amount);

    /// <summary>Whether a reward would find room.</summary>
    public bool HasRoom(int cash, int oil) => GetOverFlow(ResourceType.Cash, cash) + GetOverFlow(ResourceType.Oil, oil) == 0;

    /// <summary>Takes a reward that can also wait. What would find no room is lost, so the player is asked first.</summary>
    public void Accept(int cash, int oil, Action collect)
    {
        if (HasRoom(cash, oil))
        {
            collect();
            return;
        }
        var lost = new[] { (GetOverFlow(ResourceType.Cash, cash), "Cash"), (GetOverFlow(ResourceType.Oil, oil), "Oil") }.Where(static part => part.Item1 > 0)
            .Select(static part => $"{TQUtil.CommafyNumber(part.Item1)} {part.Item2}");
        TQPopupManager.Ask("Storages lack capacity", $"{string.Join(" and ", lost)} will be lost because of insufficient storage! The reward can wait until you have spent something.", "Collect", collect, "Later");
    }

    /// <summary>Does something that brings so much of a resource. What would find no room is lost, so the player is asked first.</summary>
    /// <param name="deed">What the player does, such as "cancel".</param>
    public void Receive(ResourceType resource, int amount, string deed, Action goOn)
    {
        if (GetOverFlow(resource, amount) is > 0 and var lost) AskAboutLoss(resource, lost, deed, goOn);
        else goOn();
    }

    public static void AskAboutLoss(ResourceType resource, int lost, string deed, Action goOn) =>
        TQPopupManager.Ask($"{(resource == ResourceType.Cash ? "Cash vaults" : "Oil silos")} lack storage capacity",
            $"{TQUtil.CommafyNumber(lost)} {TQUtil.StringForResourceType(resource)} will be lost because of insufficient storage! Do you still wish to {deed}?", "Yes", goOn, "No", yesFirst: true);

    /// <summary>Adds a change, which may be below 0.</summary>
    public void ResourceStateUpdate(ResourceType resource, int change, bool enforceMax, bool updateUI)
    {
        var (before, changed) = (resources[resource], (long)resources[resource] + change);
        // Who has more than there is room for, gets no more, but keeps it.
        resources[resource] = (int)Math.Min(changed, enforceMax ? Math.Max(before, Room(resource)) : int.MaxValue);
        if (updateUI) Tell(resource);
    }

    /// <summary>Fills up a part of the storages for gems.</summary>
    public void FillByPercentage(ResourceType resource, float percent)
    {
        var amount = (int)MathF.Ceiling(maxes[resource] * percent);
        if (Spend(ResourceType.Gems, GemPrices.AtPlainRate(TQWhiteboard.constants!, amount))) Collect(resource, amount);
    }

    /// <summary>Whether there is room for any more.</summary>
    public bool ValidResourceGain(ResourceType resourceType, int amountToAdd) => resources[resourceType] < Room(resourceType);

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Scene.OnCity, DetermineResourceMaxima);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeComplete, OnBuildingUpgradeComplete);
    }

    // Amounts that were on their way before the server has heard of it still hold what is too much. It must go only once.
    IEnumerator<Wait> GiveUp(int cash, int oil)
    {
        isGivingUp = true;
        yield return TrySendUpdateUserCurrencySpend(cash, oil, 0, "Resources over max");
        yield return Wait.Frame;
        isGivingUp = false;
    }

    void OnBuildingUpgradeComplete(TQBuilding building) => DetermineResourceMaxima();

    int TooMuch(ResourceType resource)
    {
        var allowed = brought[resource] = Math.Min(brought.GetValueOrDefault(resource), resources[resource]);
        return Math.Max(0, resources[resource] - Math.Max(Room(resource), allowed));
    }

    // Before the storages are known nobody must lose what they own.
    static int Room(ResourceType resource) => maxes[resource] > 0 ? maxes[resource] : int.MaxValue;

    static void Tell(ResourceType resource) => TQActionManager.UI.OnChangeResource[resource]?.Invoke(resources[resource]);

    internal static void TellAll()
    {
        foreach (var resource in resources.Keys) Tell(resource);
    }

    static void TakeOver(int cash, int oil, int gems, int gachaCredits)
    {
        (resources[ResourceType.Cash], resources[ResourceType.Oil]) = (cash, oil);
        (resources[ResourceType.Gems], resources[ResourceType.GachaCredits]) = (gems, gachaCredits);
        TakenOver++;
    }

    static Action Once(Action? action) => () =>
    {
        var call = action;
        action = null;
        call?.Invoke();
    };
}
