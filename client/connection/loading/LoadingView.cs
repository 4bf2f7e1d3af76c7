using Engine;

namespace Brindlecove;

/// <summary>What is seen while the game loads: a picture, the title, a bar that never stands still, and a tip.</summary>
public sealed class LoadingView : Panel
{
    readonly Bar bar = new() { Size = new(560, 28), Bottom = 46 };
    readonly Sprite title = new("marblewick");

    public LoadingView()
    {
        Name = "LoadingScreen";
        Depth = 500;
        (bar.Filling.tweenToVal, bar.Filling.speed) = (true, 2);
        Children.Add(TQSplashBg.Make());
        Children.Add(title);
        Children.Add(new ColorBox(Styles.Shade) { Left = 0, Right = 0, Bottom = 0, Height = 84 });
        Children.Add(bar);
    }

    /// <summary>What tells that the game loads.</summary>
    public Widget Progress => bar;

    /// <summary>How far it is, from 0 to 1.</summary>
    public float Fill { get => bar.Value; set => bar.Value = value; }

    // High windows have all the sky for it.
    protected override void OnResize()
    {
        base.OnResize();
        (title.Left, title.Top, title.Width) = Height > Width ? (Width * 0.14f, Height * 0.09f, Width * 0.72f) : (24, 24, 400);
    }

    // Letters come after the first picture: it would have to wait for their typefaces.
    protected override void OnStart()
    {
        bar.Children.Add(new Label("Loading", Styles.Number) { Name = "Loading" });
        bar.Children.Add(new Label("", Styles.Number) { Name = "Dots", Place = new(38, 0), Pivot = Pivots.Left, Components = { new TQLoadingLabelUpdate() } });
        Children.Add(new Label("", Styles.Text(20).In(Color.White)) { Name = "Tip", Left = 32, Right = 32, Bottom = 12, Pivot = Pivots.Bottom, Components = { new TQHintLabel() } });
        Children.Add(new Label("", Styles.Note) { Name = "Version", Right = 12, Top = 8, Components = { new TQSetVersionLabel() } });
    }
}
