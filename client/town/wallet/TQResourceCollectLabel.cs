using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>The number that rises from a building when something is collected there.</summary>
public sealed class TQResourceCollectLabel : Component
{
    /// <summary>Hangs over whatever it is put below; <see cref="setStartPosition"/> lets it rise from anywhere.</summary>
    public static readonly TQPrefab Template = new(Make);

    static readonly Vector3 movement = new(0, 5, 0);

    static readonly TextStyle font = Styles.White(88);

    public static readonly TextStyle
        cashCollectionFont = font.In(Styles.Lime),
        oilCollectionFont = font.In(Color.Hex(0xffc933)),
        gemCollectionFont = font.In(Color.Hex(0xff7bbd));

    public Label label { get; } = new("", cashCollectionFont);
    public TweenPosition tweenPosition { get; } = new() { To = movement, Duration = 1.4f, Curve = Ease.OutCubic };
    public TweenAlpha tweenAlpha { get; } = new() { From = 1, To = 0, Duration = 1.4f, Curve = Ease.InCubic };

    /// <summary>Lets it rise from this place in the world, or from where it is.</summary>
    public void setStartPosition(Vector3? start = null)
    {
        tweenPosition.InWorld = true;
        tweenPosition.From = start ?? Node.WorldPosition;
        tweenPosition.To = tweenPosition.From + movement;
    }

    public void setFontCash() => label.Style = cashCollectionFont;
    public void setFontOil() => label.Style = oilCollectionFont;
    public void setFontGem() => label.Style = gemCollectionFont;

    protected override void OnEnable()
    {
        Node.Get<Panel>()!.Camera = TQGridManager.instance?.cityCamera;
        foreach (var tween in (ReadOnlySpan<Tween>)[tweenPosition, tweenAlpha])
        {
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }

    protected override void OnDisable() => tweenPosition.ResetToBeginning();

    static Node Make()
    {
        var rising = new TQResourceCollectLabel();
        return new Panel { Name = "CollectLabel", Components = { rising.tweenPosition, rising.tweenAlpha, rising }, Children = { rising.label } }.Node;
    }
}
