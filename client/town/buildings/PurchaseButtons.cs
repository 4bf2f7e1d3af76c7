using Engine;

namespace Brindlecove;

/// <summary>Yes and no, below a building that is not bought yet. While the server is asked, a spinner turns in their place.</summary>
sealed class PurchaseButtons : Widget
{
    readonly Button yes = new("greenmenuoption") { Place = new(40, 0), Size = new(72, 64), PressedSprite = "greenmenuoptionpressed", PressedShift = new(0, -4) };
    readonly Button no = new("button-red") { Place = new(-40, 0), Size = new(72, 64), PressedSprite = "button-red-pressed", PressedShift = new(0, -4) };

    public PurchaseButtons()
    {
        Name = "Purchase";
        Place = new(0, 48);
        yes.Name = "Confirm";
        no.Name = "Cancel";
        yes.Children.Add(new Sprite("whitecheck") { Place = new(0, -3) });
        no.Children.Add(new Sprite("whitecross") { Place = new(0, -3) });
        var spinner = new Spinner { Active = false };
        Lock = new TQLoadLock { loadingSprite = spinner.Node, disableWhileLocked = [yes.Node, no.Node] };
        Components.Add(Lock);
        foreach (var part in (Widget[])[yes, no, spinner]) Children.Add(part);
    }

    public TQLoadLock Lock { get; }

    /// <summary>Where there is no room the tick is grey; a tap on it still tells why.</summary>
    public void ShowFits(bool fits)
    {
        var color = fits ? "green" : "grey";
        (yes.NormalSprite, yes.PressedSprite) = ($"{color}menuoption", $"{color}menuoptionpressed");
    }

    public Node Yes => yes.Node;

    public Action? Confirm { set => yes.OnClick = value; }
    public Action? Cancel { set => no.OnClick = value; }
}
