/*
 * Keeps one label and restarts it from the bottom, fully visible, at each Set.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>The number that floats up from a shield.</summary>
public sealed class PZShieldLabel : Widget
{
    readonly Label label = new("", Styles.White(34).In(Color.Hex(0xaeeaff))) { Alpha = 0 };

    public PZShieldLabel() => Children.Add(label);

    public void Set(int amt)
    {
        label.Text = $"{amt}";
        label.Place = Vector2.Zero;
        label.Alpha = 1;
        label.Node.MoveTo(new Vector2(0, 70), 0.9f).With(Ease.OutQuad);
        // Fades during the last 0.5 of the 0.9 seconds that the rise takes.
        label.Node.FadeTo(0, 0.5f).With(Ease.Linear, 0.4f);
    }
}
