using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// A page that fills the screen: the purple rays, the wooden bar with the way back, the page's name and the wallet, and the cross.
/// What is written among its Children stands below the bar, anchored to the screen: <c>new Sprite("itemsquare") { Left = 16, Top = 88, ... }</c>
/// </summary>
public class Page : Panel
{
    readonly Label title;
    readonly Stack places;

    public Page(string title)
    {
        var (rise, fall) = (new TweenAlpha { From = 0, To = 1, Duration = 0.18f }, new TweenAlpha { From = 1, To = 0, Duration = 0.15f });
        Name = title;
        this.title = new Label(title, Styles.Title) { Pivot = Pivots.Left, Left = 96, Top = 14 };
        places = new Stack { Gap = 26, Pivot = Pivots.Right, Right = 84, Top = 10, Components = { new ShrinkToScreen(1104) } };
        Back = new BackButton { Left = 16, Top = 2 };
        Close = new CloseButton(all: true) { Right = 8, Top = 2 };
        Popup = new TQMenuPopup { inTweens = { rise }, outTweens = { fall } };
        foreach (var part in (Component[])[rise, fall, Popup, new TQCloseOnBackButton()]) Components.Add(part);
        Children.Add(new Sprite("pagebg") { Solid = true, Components = { new CoverScreen() } });
        Children.Add(new Sprite("pagebar") { Left = 0, Right = 0, Top = 0, Height = 76, Children = { this.title, places, Back, Close } });
    }

    /// <summary>What the stack of popups opens and closes.</summary>
    public TQMenuPopup Popup { get; }

    public BackButton Back { get; }

    public CloseButton Close { get; }

    /// <summary>What the right half of the bar shows: <c>Places = { new WalletPlace(ResourceType.Cash), ... }</c></summary>
    public NodeChildren Places => places.Children;

    /// <summary>The room that these take on this screen.</summary>
    protected float PlacesWidth => places.Width * places.Scale;

    /// <summary>Shows these resources in the bar.</summary>
    public ResourceType[] Wallet
    {
        set
        {
            foreach (var resource in value) Places.Add(new WalletPlace(resource, resource is ResourceType.Cash or ResourceType.Oil ? 144 : 108).Filled());
        }
    }

    /// <summary>Puts it on top of everything.</summary>
    public void Open() => TQPopupManager.Open(Popup);

    // The name has the left half of the bar.
    protected override void OnResize() => title.Width = Ui.Screen.Width / 2 - title.Left!.Value;
}
