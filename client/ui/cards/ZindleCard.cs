using Engine;

namespace Brindlecove;

/// <summary>The look of a Zindle's card: its portrait before the rays of its element, a ribbon for how rare it is, name, level and a bar.</summary>
public class ZindleCard : Button
{
    readonly Sprite glow, tick;
    string element = "";

    public ZindleCard(string zindle, string element) : base("listrow")
    {
        Name = zindle;
        Size = new(144, 202);
        PressedColor = Color.White;
        glow = new Sprite("cardselected") { Inset = -9, Active = false };
        tick = new Sprite("requirementmet") { Right = -8, Top = -8, Active = false, Depth = 1 };
        Backdrop = new Sprite { Place = new(0, 30), Size = new(132, 132) };
        Portrait = new Sprite($"{zindle}Card") { Size = new(112, 112), Place = new(0, 1) };
        Mark = new Sprite { Left = 2, Top = 0, Size = new(36, 36) };
        Rarity = new Label("", Styles.White(18)) { Place = new(0, 6) };
        Ribbon = new Sprite { Place = new(0, -32), Children = { Rarity } };
        Title = new Label("", Styles.Small) { Left = 8, Bottom = 28, Width = 86, Pivot = Pivots.Left };
        Level = new Label("", Styles.Small.In(Styles.Blue)) { Right = 8, Bottom = 28, Pivot = Pivots.Right };
        Health = new Bar { Left = 8, Right = 8, Bottom = 9, Height = 16 };
        Note = new Label("", Styles.Small) { Bottom = 5, Width = 128 };
        foreach (var part in (Widget[])[glow, Backdrop, Mark, Ribbon, Title, Level, Health, Note, tick]) Children.Add(part);
        Backdrop.Children.Add(Portrait);
        Element = element;
    }

    public Sprite Backdrop { get; }
    public Sprite Portrait { get; }
    public Sprite Mark { get; }
    public Sprite Ribbon { get; }
    public Label Rarity { get; }
    public Label Title { get; }
    public Label Level { get; }
    public Bar Health { get; }

    /// <summary>A word in place of the bar.</summary>
    public Label Note { get; }

    /// <summary>fire, water, earth, light, dark, rock.</summary>
    public string Element
    {
        get => element;
        set
        {
            element = value;
            Backdrop.SpriteName = $"{value}square";
            Mark.SpriteName = $"element-{value}";
        }
    }

    public bool Selected { get => glow.Active; set => glow.Active = tick.Active = value; }

    /// <summary>Grey and in black, for one that cannot be used now.</summary>
    public bool Dark
    {
        get => Backdrop.SpriteName == "greysquare";
        set
        {
            Backdrop.SpriteName = value ? "greysquare" : $"{element}square";
            Portrait.Silhouette = value ? Styles.Ink : null;
        }
    }
}
