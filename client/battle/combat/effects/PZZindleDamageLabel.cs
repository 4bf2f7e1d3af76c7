using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>The number over a fighter that is hit. One that a skill has changed counts from the plain hit to the changed one.</summary>
[Pending("bursts and colours for hits that were changed")]
public sealed class PZZindleDamageLabel : Widget
{
    const float Counts = 0.6f;

    readonly Sprite burst = new("damageburst") { Scale = 0.9f };
    readonly Label damageLabel = new("", Styles.White(40)) { Place = new(0, 2) };

    public PZZindleDamageLabel()
    {
        Alpha = 0;
        Children.Add(burst);
        Children.Add(damageLabel);
    }

    public void RunDamageLabel(int damage) => Run(Steps(damage, damage));

    public Routine DoRunLabel(int from, int to, bool fontChange) => Run(Steps(from, to));

    IEnumerator<Wait> Steps(int from, int to)
    {
        damageLabel.Text = $"-{from:#,##0}";
        Alpha = 1;
        Scale = 0.3f;
        yield return Node.ScaleTo(1, 0.15f).With(Ease.OutBack);
        for (var share = 0f; from != to && share < 1;)
        {
            share = Math.Min(1, share + Time.Delta / Counts);
            damageLabel.Text = $"-{(int)float.Lerp(from, to, share):#,##0}";
            yield return Wait.Frame;
        }
        Run(Leave());
    }

    IEnumerator<Wait> Leave()
    {
        yield return Wait.Seconds(0.6f);
        Node.FadeTo(0, 0.2f);
    }
}
