using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// A card of a shop that sells cash or oil for gems: all that the storages still have room for, or a share of it. One for gems asks
/// whether to buy as many as are written on it.
/// </summary>
public sealed class TQResourceCard : TitleCard
{
    public enum State { ACTIVE, INACTIVE }

    public readonly BuildingPicture icon = new("") { Place = new(0, 37) };
    public readonly Label amountLabel = new("", Styles.Heading) { Bottom = 92 };
    public readonly MenuButton costLabel = new("purple", "0", "gemicon") { Bottom = 26, Height = 60, Touchable = false };

    /// <summary>Offers what is missing, and not a share of all there is room for.</summary>
    public bool fill;
    public float percent;

    readonly ResourceType resourceToFill;
    State _state;

    public TQResourceCard(string title, ResourceType resourceToFill) : base(title)
    {
        this.resourceToFill = resourceToFill;
        foreach (var part in (Widget[])[icon, amountLabel, costLabel]) Children.Add(part);
        OnClick = Buy;
    }

    public int cost { get; private set; }
    public int amount { get; private set; }

    public State state
    {
        get => _state;
        set
        {
            _state = value;
            icon.Dark = value == State.INACTIVE;
            amountLabel.Active = costLabel.Active = value == State.ACTIVE;
            Locked = value == State.ACTIVE ? "" : "Storage is too full";
        }
    }

    public bool on { get => state == State.ACTIVE; set => state = value ? State.ACTIVE : State.INACTIVE; }

    /// <summary>Works out what it offers now.</summary>
    public void Init()
    {
        if (resourceToFill == ResourceType.Gems) return;
        var (held, room) = (TQResourceManager.resources[resourceToFill], TQResourceManager.maxes[resourceToFill]);
        amount = fill ? Math.Max(0, room - held) : (int)MathF.Ceiling(percent * room);
        on = fill ? amount > 0 : (long)held + amount < room;
        cost = TQWhiteboard.calculateGemConversionForResourceType(resourceToFill, amount);
        costLabel.Text = TQUtil.CommafyNumber(cost);
        amountLabel.Text = TQUtil.CommafyNumber(amount);
    }

    protected override void Listen() => Hear(ref TQActionManager.UI.OnChangeResource[resourceToFill], Init);

    protected override void OnEnable()
    {
        base.OnEnable();
        if (BestStorage(resourceToFill) is { } storage) icon.Building = Path.GetFileNameWithoutExtension(storage.StructInfo.ImgName);
        Init();
    }

    void Init(int held) => Init();

    void Buy()
    {
        if (resourceToFill == ResourceType.Gems) AskForGems();
        else if (!on) TQActionManager.Popup.DisplayRedError?.Invoke("Storage is too full");
        else if (TQResourceManager.instance is { } wallet && wallet.CanSpend(ResourceType.Gems, cost)) wallet.SpendGemsForOtherResource(resourceToFill, amount);
        else TQActionManager.Popup.DisplayRedError?.Invoke("Not enough Gems");
    }

    void AskForGems()
    {
        _ = int.TryParse(amountLabel.Text, out var gems);
        TQPopupManager.Ask("Buy Gems", $"Buy {gems} gems?", "Yes", () => TQResourceManager.instance?.Collect(ResourceType.Gems, gems), "No", tone: "purple");
    }

    /// <summary>The player's best storage of the resource, or the first that can be built.</summary>
    static ResourceStorageProto? BestStorage(ResourceType resource) =>
        TQBuildingManager.instance?.GetAllStorageBuildings()
            .Select(building => building.userStructProto is { IsComplete: false } ? building.combinedProto!.predecessor?.storage : building.combinedProto!.storage)
            .Where(storage => storage?.ResourceType == resource)
            .MaxBy(storage => storage!.StructInfo.Level)
        ?? TQDataManager.instance.GetAll<TQFullBuildingProto>().Values
            .Select(level => level.storage)
            .FirstOrDefault(storage => storage?.ResourceType == resource && storage.StructInfo.Level == 1);
}
