using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// Yes and no, over a building that is not bought yet. While the server is asked, a spinner turns in their place.
/// However near the town is, and wherever it was moved to, they stay on the screen.
/// </summary>
sealed class PurchaseButtons : Widget, ILateUpdate
{
    /// <summary>What the buttons and plates at the edges of the screen cover. At the left they are wide, but end <see cref="High"/> below the top.</summary>
    const float FromLeft = 90, FromPlates = 350, FromRight = 200, FromTop = 110, FromFoot = 200, High = 300;

    static readonly Vector2 overRoof = new(0, 48);

    readonly Button yes = new("greenmenuoption") { Place = new(40, 0), Size = new(72, 64), PressedSprite = "greenmenuoptionpressed", PressedShift = new(0, -4) };
    readonly Button no = new("button-red") { Place = new(-40, 0), Size = new(72, 64), PressedSprite = "button-red-pressed", PressedShift = new(0, -4) };

    public PurchaseButtons()
    {
        Name = "Purchase";
        Place = overRoof;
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

    void ILateUpdate.LateUpdate()
    {
        var panel = Node.GetAbove<Panel>()!;
        if (panel.Camera is not { } camera) return;
        var (roof, scale) = (camera.ToScreen(panel.Node.WorldPosition), camera.PixelsPerUnit / camera.ArtScale * panel.Node.Scale.X);
        var at = (roof + overRoof * scale) / Screen.Scale;
        var left = at.Y > Screen.UnitsHigh - High ? FromPlates : FromLeft;
        at = Vector2.Clamp(at, new(left, FromFoot), new(Screen.UnitsWide - FromRight, Screen.UnitsHigh - FromTop));
        Place = (at * Screen.Scale - roof) / scale;
    }
}
