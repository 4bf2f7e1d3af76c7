using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Slides a text that is wider than its clipped panel back and forth, so that all of it can be read.</summary>
public sealed class TQAutoScrollLabel : Component
{
    const float waitFor = 4;

    Vector2? originalPos;

    public Routine RunDoBackAndForth(float width)
    {
        StopRoutines();
        return Run(DoBackAndForth(width));
    }

    public IEnumerator<Wait> DoBackAndForth(float width)
    {
        var start = new Vector3(originalPos ??= Node.Place, 0);
        if (width <= (Node.Get<Panel>()?.Width ?? 0))
        {
            SpringPanel.Begin(Node, start, 4);
            yield break;
        }
        while (true)
        {
            SpringPanel.Begin(Node, start - new Vector3(width / 2, 0, 0), 1);
            yield return Wait.Seconds(waitFor);
            SpringPanel.Begin(Node, start, 1);
            yield return Wait.Seconds(waitFor);
        }
    }

    protected override void OnEnable() => originalPos ??= Node.Place;
}
