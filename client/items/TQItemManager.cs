using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The items that the player owns.</summary>
[Pending("all but asking for items of a type")]
public sealed class TQItemManager : Component
{
    public static TQItemManager? instance;

    public readonly Dictionary<int, UserItemProto> currUserItems = [];

    /// <summary>The pack that brings a second builder for good.</summary>
    public bool hasBuilderPack => currUserItems.ContainsKey(10000);

    public List<UserItemProto> GetItemsForType(ItemType type, int staticDataId, GameActionType action) =>
    [
        .. currUserItems.Values.Where(owned => TQDataManager.instance.Get<ItemProto>(owned.ItemId) is { } item
            && item.ItemType == type
            && (item.GameActionType == GameActionType.NoHelp || item.GameActionType == action)
            && (staticDataId == 0 || item.StaticDataId == staticDataId)),
    ];

    [Pending("items in use, secret gifts")]
    public void Init(StartupResponseProto response) { }

    [Pending("telling who shows items")]
    public void AddOrUpdateUserItems(List<UserItemProto> items)
    {
        foreach (var item in items) currUserItems[item.ItemId] = item;
    }

    [Pending("items in use")]
    public long GetSpeedupTimeForUserDataUUID(GameActionType action, string userDataUuid, long startTime) => 0;

    /// <summary>Offers items, or gems, for what is left of a timer.</summary>
    public void Init(GameActionType action, TQTimer timer, string? userDataUuid, Action? onItemUsed, Action onGems) =>
        TQItemSelectionPopup.Instance.Init(action, timer, onGems);

    /// <summary>Offers items, or gems, for a resource that the player lacks.</summary>
    public void Init(ResourceType resourceType, int resourceNeeded, bool fillToMax, string userDataUuid, Action onActionComplete, Action onGemActionComplete,
        Sprite? clickedButton, bool allowGemsAsBool, int? gemsForRest = null) =>
        TQItemSelectionPopup.Instance.Init(resourceType, resourceNeeded, fillToMax, userDataUuid, onActionComplete, onGemActionComplete, clickedButton, gemsForRest);

    [Pending("speed-ups whose action has ended")]
    public void CleanUpRougueSpeedUps() { }

    protected override void OnCreate() => instance = this;
}
