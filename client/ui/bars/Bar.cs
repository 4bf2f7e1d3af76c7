using Engine;

namespace Brindlecove;

/// <summary>
/// A round track with a fill, and a text over it if wanted. The fill is one of "timersgreen", "timerspurple", "timersyellow",
/// "speedupbar" (blue) and "bar-fill-red".
/// </summary>
public sealed class Bar : Widget
{
    const int FillHeight = 24;

    readonly Node room;
    readonly ColorBox gained;
    readonly Label label;
    float gain;

    public Bar(string fill = "timersgreen")
    {
        gained = new ColorBox(Styles.Lime) { Pivot = Pivots.Left, Height = FillHeight, Radius = FillHeight / 2, Active = false };
        Fill = new Sprite(fill) { Pivot = Pivots.Left, Height = FillHeight };
        Filling = new TQFillBar { bar = Fill, minSize = FillHeight };
        room = new Node("Room") { Components = { Filling }, Children = { gained, Fill } };
        label = new Label("", Styles.Number) { Place = new(0, 1), Active = false };
        Children.Add(new Track { Inset = 0, Children = { room } });
        Children.Add(label);
        Height = 20;
    }

    public Sprite Fill { get; }

    /// <summary>What moves the fill, for those who let it grow slowly.</summary>
    public TQFillBar Filling { get; }

    /// <summary>From 0 to 1.</summary>
    public float Value { get => Filling.fill; set { Filling.fill = value; FitGain(); } }

    /// <summary>How much more it would become, in lime; or how much more it was, in a colour of its own.</summary>
    public float Gain { get => gain; set { gain = value; FitGain(); } }

    public Color GainColor { set => gained.Color = value; }

    public string Text { get => label.Text; set => (label.Text, label.Active) = (value, value.Length > 0); }

    public TextStyle Style { get => label.Style; set => label.Style = value; }

    protected override void OnEnable()
    {
        base.OnEnable();
        Fit();
    }

    protected override void OnResize() => Fit();

    // The fill keeps its round ends at every height, so it is made smaller as a whole.
    void Fit()
    {
        var edge = Track.EdgeOf(Height);
        var scale = (Height - 2 * edge) / FillHeight;
        if (scale <= 0) return;
        room.Scale = new(scale, scale, 1);
        room.Place = new(Area.X + edge - Area.Center.X, 0);
        label.Width = Width - 16;
        Filling.maxSize = (int)((Width - 2 * edge) / scale);
        Filling.SetFill(Filling.currVal);
        FitGain();
    }

    void FitGain()
    {
        gained.Active = gain > 0;
        // As the fill counts its own width, or a small gain would hide behind it.
        gained.Width = FillHeight + Math.Clamp(Filling.currVal + gain, 0, 1) * Math.Max(0, Filling.maxSize - FillHeight);
    }

    /// <summary>The empty track, with an outline that suits its height.</summary>
    sealed class Track : Widget
    {
        public static float EdgeOf(float height) => height < 28 ? 3 : 4;

        protected override void Paint(Painter painter, in Engine.Box box, Color tint)
        {
            var edge = EdgeOf(box.Height);
            var shade = box.Height < 28 ? 0 : 4;
            var inner = box.Grow(-edge);
            painter.Fill(box, Styles.Ink * tint, box.Height / 2);
            if (shade > 0) painter.Fill(inner, Styles.Night * tint, inner.Height / 2);
            painter.Fill(new(inner.X, inner.Y + shade, inner.Width, inner.Height - shade), Styles.Plum * tint, (inner.Height - shade) / 2);
        }
    }
}
