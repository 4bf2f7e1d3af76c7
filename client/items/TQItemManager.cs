using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The items that the player owns, and those that are shortening something at this moment. The server tells both at the start; a record
/// stays when its last unit is gone, so that the game knows what the player has had.
/// </summary>
public sealed partial class TQItemManager : Component
{
    const int BuilderPack = 10_000;

    public static TQItemManager? instance;

    public readonly Dictionary<int, UserItemProto> currUserItems = [];

    /// <summary>Units that the server is being asked about: they are not in hand any more, and not gone yet.</summary>
    readonly Dictionary<int, int> underWay = [];

    /// <summary>One entry for each unit.</summary>
    public readonly List<UserItemUsageProto> itemsInUse = [];

    /// <summary>The pack that brings another builder for good.</summary>
    public bool hasBuilderPack => DoIOwnOrOwnedThisItem(BuilderPack);

    public bool hasHighRollerMode => DoIOwnOrOwnedThisItem(Grabs.HighRollerMode);

    public void Init(StartupResponseProto response)
    {
        currUserItems.Clear();
        itemsInUse.Clear();
        underWay.Clear();
        secretGifts.Clear();
        foreach (var item in response.UserItems) currUserItems[item.ItemId] = item;
        itemsInUse.AddRange(response.ItemsInUse);
        AddGifts(response.Gifts);
        LastSecretGiftCollectTime = response.Sender is { LastSecretGiftCollectTime: > 0 and var last } ? last : TQUtil.timeNowMillis;
        WaitForGift();
    }

    public UserItemProto? GetUserItem(int itemId) => currUserItems.GetValueOrDefault(itemId);

    public int GetUserItemCount(int itemId) => GetUserItem(itemId)?.Quantity ?? 0;

    public bool DoIOwnThisItem(int itemId) => GetUserItemCount(itemId) > 0;

    public bool DoIOwnOrOwnedThisItem(int itemId) => currUserItems.ContainsKey(itemId);

    /// <summary>Records of a type, also those of which nothing is left.</summary>
    /// <param name="staticDataId">What the item stands for; 0 for any.</param>
    public List<UserItemProto> GetItemsForType(ItemType type, int staticDataId, GameActionType action) =>
    [
        .. from owned in currUserItems.Values
           let item = Kind(owned.ItemId)
           where item?.ItemType == type && (item.GameActionType == GameActionType.NoHelp || item.GameActionType == action)
               && (staticDataId == 0 || item.StaticDataId == staticDataId)
           select owned,
    ];

    /// <summary>What all tokens of a type are worth together.</summary>
    public float GetTotalTokenResourceForItemType(ItemType type) => Worth(item => item.ItemType == type);

    /// <summary>Minutes that the items made for this action alone take off.</summary>
    public float GetTotalTokenResourceForSpeedUp(GameActionType action) => Worth(item => item.ItemType == ItemType.SpeedUp && item.GameActionType == action);

    /// <summary>Sets how many there are.</summary>
    public void AddItem(int itemId, int quantity)
    {
        if (GetUserItem(itemId) is { } owned) owned.Quantity = quantity;
        else currUserItems[itemId] = new() { ItemId = itemId, Quantity = quantity, UserUuid = TQWhiteboard.localMup?.UserUuid ?? "" };
    }

    /// <summary>Adds to what the player has, or has had.</summary>
    public void AddToItemId(int itemId, int quantity) => GetUserItem(itemId)?.Quantity += quantity;

    public void AddOrUpdateUserItems(IEnumerable<UserItemProto> items)
    {
        foreach (var item in items) currUserItems[item.ItemId] = item;
        TQActionManager.Items.OnUserItemsUpdated?.Invoke(currUserItems.Values);
    }

    public void AddOrUpdateUserItemsUsed(IEnumerable<UserItemUsageProto> usages) => itemsInUse.AddRange(usages);

    /// <summary>How many the player can still use.</summary>
    public int GetUsableCount(int itemId) => Math.Max(0, GetUserItemCount(itemId) - underWay.GetValueOrDefault(itemId));

    protected override void OnCreate() => instance = this;

    /// <summary>Keeps back as many of these units as there are, until the server has answered. The others have to be bought.</summary>
    int TakeFromHand(int itemId, int units)
    {
        var taken = Math.Min(units, GetUsableCount(itemId));
        underWay[itemId] = underWay.GetValueOrDefault(itemId) + taken;
        return taken;
    }

    /// <summary>The server has answered. Whatever it has told of the same items meanwhile was still with these units.</summary>
    void Settle(Dictionary<int, int> taken, bool areUsed)
    {
        foreach (var (id, units) in taken)
        {
            underWay[id] = Math.Max(0, underWay.GetValueOrDefault(id) - units);
            if (areUsed) AddToItemId(id, -units);
        }
        TQActionManager.Items.OnUserItemsUpdated?.Invoke(currUserItems.Values);
    }

    float Worth(Func<ItemProto, bool> counts) =>
        currUserItems.Values.Sum(owned => Kind(owned.ItemId) is { } item && counts(item) ? (float)item.Amount * owned.Quantity : 0);

    static ItemProto? Kind(int itemId) => TQDataManager.instance.Get<ItemProto>(itemId);
}
