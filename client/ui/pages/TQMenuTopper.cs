using Engine;

namespace Brindlecove;

/// <summary>The wooden bar on which the bars of all pages lie: it stays where it is while they slide and fade.</summary>
public sealed class TQMenuTopper : TQPopup
{
    public static TQMenuTopper? instance;

    public static Node Make()
    {
        var slide = new TweenPosition { From = new(0, 80, 0), Duration = 0.15f, Curve = Ease.OutQuad };
        var away = new TweenPosition { To = new(0, 80, 0), Duration = 0.15f, Curve = Ease.InQuad };
        return new Panel
        {
            Name = "MenuTopper",
            Components = { slide, away, new TQMenuTopper { inTweens = { slide }, outTweens = { away }, defaultOutSound = false } },
            Children = { new Sprite("pagebar") { Left = 0, Right = 0, Top = 0, Height = 76 } },
        }.Node;
    }

    protected override void OnCreate()
    {
        instance = this;
        Node.Active = false;
    }
}
