using Engine;

namespace Brindlecove;

/// <summary>
/// A window nearly as large as the screen, over what lies behind it, with tabs on its upper edge and the cross beside them. What is written
/// among its Children stands in the sheet, which is never wider than <see cref="Widest"/>.
/// </summary>
public class SheetWindow : Panel
{
    public const float Widest = 1080;
    const float Side = 28, Over = 80, Under = 20;

    readonly Widget window = new() { Top = 0, Bottom = 0 }, content = new() { Inset = 0 };

    public SheetWindow(string title)
    {
        Name = title;
        var (darken, brighten) = (new TweenAlpha { To = Styles.Shade.A, From = 0, Duration = 0.15f }, new TweenAlpha { From = Styles.Shade.A, To = 0, Duration = 0.12f });
        window.Children.Add(new Sprite("itemsquare") { Left = 0, Right = 0, Top = Over, Bottom = Under, Solid = true, Children = { content } });
        window.Children.Add(Close = new CloseButton { Right = 0, Top = 10 });
        window.Children.Add(Back = new Button("backbutton") { Right = 70, Top = 10, PressedSprite = "backbuttonpressed", Active = false, OnClick = () => StepBack() });
        var frame = new Panel { Name = "Window", Children = { window } };
        Popup = new TQPopup { defaultIn = true, defaultOut = true, defaultTarget = frame.Node, stillsWorld = true, inTweens = { darken }, outTweens = { brighten } };
        Components.Add(Popup);
        Components.Add(new TQCloseOnBackButton { StepBack = StepBack });
        base.Children.Add(new ColorBox(Styles.Shade) { Name = "Shade", Inset = 0, Solid = true, Components = { darken, brighten } });
        base.Children.Add(frame);
    }

    /// <summary>What the stack of popups opens and closes.</summary>
    public TQPopup Popup { get; }

    public CloseButton Close { get; }

    /// <summary>For what cannot make use of more; in taller windows it stands in the middle.</summary>
    public float Highest { init => window.Components.Add(new NoHigherThan(value)); }

    /// <summary>Seen while there is a step back inside the window.</summary>
    public Button Back { get; }

    /// <summary>How far to the right the row of tabs reaches, before the buttons.</summary>
    public float FreeEdge => (Back.Active ? Back : (Widget)Close).WorldCorners[0].X;

    public new NodeChildren Children => content.Children;

    /// <summary>Puts it on top of everything.</summary>
    public void Open() => TQPopupManager.Open(Popup);

    /// <summary>The back key goes back inside the window first; false when there is nowhere to go.</summary>
    protected virtual bool StepBack() => false;

    protected override void Listen()
    {
        base.Listen();
        Hear(ref Screen.Resized, Fit);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Fit();
    }

    void Fit() => window.Width = Math.Min(Widest, Screen.UnitsWide - 2 * Side);
}
