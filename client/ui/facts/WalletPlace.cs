using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>How much the player has of something: its picture and the number on a dark plate.</summary>
public sealed class WalletPlace : Sprite
{
    static readonly List<WalletPlace> shown = [];

    static WalletPlace() => GameState.Resetting += shown.Clear;

    readonly TQResourceAmountLabel? amount;

    public WalletPlace(ResourceType resource, float width = 160) : this(IconOf(resource), width)
    {
        Resource = resource;
        Amount.Components.Add(amount = new TQResourceAmountLabel { resource = resource });
        Listener.Of(Node).Click = amount.OnClick;
    }

    public WalletPlace(string icon, float width = 160) : base("walletbg")
    {
        Size = new(width, 40);
        Amount = new Label("0", Styles.Number) { Left = 40, Right = 12 };
        Children.Add(Amount);
        Children.Add(Icon = new Sprite(icon) { Place = new(-width / 2 + 8, 0), Height = 48 });
    }

    /// <summary>Begins with what there is, and not at nothing.</summary>
    public WalletPlace Filled()
    {
        amount?.Fill();
        return this;
    }

    public ResourceType Resource { get; }

    public Label Amount { get; }

    public Sprite Icon { get; }

    public Button? Plus { get; private set; }

    /// <summary>Shows that there is more to be had, on the slimmer places over the town.</summary>
    public bool HasPlus
    {
        init
        {
            if (!value) return;
            (Height, Icon.Height) = (33, 54);
            Amount.Right = 34;
            Plus = new Button("greensmallbutton")
            {
                Right = -9, Size = new(50, 52), Scale = 0.68f, Children = { new Sprite("icon-plus") { Size = new(36, 36), Place = new(0, 2) } }, OnClick = () => amount?.OnClick(),
            };
            Children.Add(Plus);
        }
    }

    /// <summary>Where the player sees how much there is of it; the place that came last lies on top.</summary>
    public static WalletPlace? Shown(ResourceType resource) => shown.FindLast(place => place.Resource == resource);

    protected override void OnEnable()
    {
        base.OnEnable();
        shown.Add(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        shown.Remove(this);
    }

    public static string IconOf(ResourceType resource) => resource switch
    {
        ResourceType.Cash => "icon-cash",
        ResourceType.Oil => "oilicon",
        ResourceType.Gems => "gemicon",
        ResourceType.GachaCredits => "grabchip",
        _ => "nothing",
    };
}
