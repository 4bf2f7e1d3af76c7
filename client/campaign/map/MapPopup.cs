using Engine;

namespace Brindlecove;

/// <summary>What opens beside the map: a banner with a title and a cross, and below it a Zindle on its ground.</summary>
public abstract class MapPopup : Widget
{
    /// <summary>What it takes beside the map.</summary>
    public const float Room = 440;

    /// <summary>What the ways to other battles take above it.</summary>
    public const float Head = 56;

    /// <summary>How high the window must be below them.</summary>
    public const float High = 620;

    protected readonly Sprite banner = new() { Left = 0, Right = 0, Top = 0, Height = 86 };
    protected readonly Podium figure = new(342, 236) { Top = 104 };

    /// <summary>The cross was tapped.</summary>
    public Action? OnClose { get; set; }

    protected void Make(params Widget[] parts)
    {
        Inset = 0;
        var card = new Widget { Place = default, Size = new(410, 596), Solid = true, Components = { new ShrinkToScreen(410, High + Head) } };
        var close = new Button("closebutton") { Name = "Close", Right = -6, Top = 10, PressedSprite = "closebuttonpressed", OnClick = () => OnClose?.Invoke() };
        foreach (var part in (Widget[])[new Sprite("itemsquare") { Left = 6, Right = 6, Top = 40, Bottom = 0 }, banner, close, figure, .. parts]) card.Children.Add(part);
        Children.Add(card);
    }
}
