using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// A popup over the darkened screen: a cream panel with a ribbon on its top edge and the cross on its corner. What is written among
/// its Children stands in the panel, which keeps 32 free around its content.
/// </summary>
public class PopupWindow : Panel
{
    /// <summary>The sizes in use: a question, a list, a screen of its own.</summary>
    public static readonly Vector2 Small = new(448, 272), Medium = new(640, 416), Large = new(960, 560);

    readonly Widget content = new() { Inset = 0 };
    readonly ShrinkToScreen fit;

    public PopupWindow(string title, Vector2 size)
    {
        Name = title;
        Ribbon = new Ribbon(title) { Top = -24, MaxWidth = size.X - 96 };
        if (size.X >= Large.X) (Ribbon.MinWidth, Ribbon.Style) = (520, Styles.White(30));
        Close = new CloseButton { Right = -16, Top = -16 };
        Frame = new Sprite("itemsquare") { Size = size, Solid = true, Children = { content, Ribbon, Close } };
        fit = new ShrinkToScreen(size.X + 32, size.Y + 48);
        var window = new Panel { Name = "Window", Place = new(0, -8), Children = { new Node("Fit") { Components = { fit }, Children = { Frame } } } };
        var (darken, brighten) = (new TweenAlpha { To = Styles.Shade.A, From = 0, Duration = 0.15f }, new TweenAlpha { From = Styles.Shade.A, To = 0, Duration = 0.12f });
        Shade = new ColorBox(Styles.Shade) { Name = "Shade", Inset = 0, Solid = true, Components = { darken, brighten } };
        Popup = new TQPopup { defaultIn = true, defaultOut = true, defaultTarget = window.Node, stillsWorld = size.Y >= Large.Y, inTweens = { darken }, outTweens = { brighten } };
        Components.Add(Popup);
        Components.Add(new TQCloseOnBackButton());
        base.Children.Add(Shade);
        base.Children.Add(window);
    }

    /// <summary>What the stack of popups opens and closes.</summary>
    public TQPopup Popup { get; }

    /// <summary>What lies between the popup and the rest of the game.</summary>
    public ColorBox Shade { get; }

    public Sprite Frame { get; }

    public Ribbon Ribbon { get; }

    public CloseButton Close { get; }

    public new NodeChildren Children => content.Children;

    /// <summary>Puts it on top of everything.</summary>
    public void Open() => TQPopupManager.Open(Popup);

    public void Resize(Vector2 size)
    {
        Frame.Size = size;
        Ribbon.MaxWidth = size.X - 96;
        fit.Resize(size.X + 32, size.Y + 48);
    }
}
