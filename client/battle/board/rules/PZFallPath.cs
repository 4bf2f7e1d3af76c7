using System.Numerics;

namespace Brindlecove;

/// <summary>The way a gem takes in one fall: the cells it comes through, and when. Time counts in cells that have been fallen.</summary>
public sealed class PZFallPath
{
    readonly record struct Step(int FromX, int FromY, int ToX, int ToY, int Start, int End);

    readonly List<Step> steps = new(16);

    /// <summary>When it may go on.</summary>
    public int End => steps.Count == 0 ? 0 : steps[^1].End;

    public bool IsOver(float time) => time >= End + Delay;

    public bool HasBegun(float time) => steps.Count > 0 && time > steps[0].Start + Delay;

    public int Count => steps.Count;

    /// <summary>It sets off a little after the one below it, so that a column lands gem after gem.</summary>
    public float Delay { get; set; }

    /// <summary>How far it falls.</summary>
    public int Height => steps.Count == 0 ? 0 : steps[0].FromY - steps[^1].ToY;

    /// <summary>It slid to a side on its way.</summary>
    public bool DoDiagonal { get; private set; }

    public void Clear()
    {
        steps.Clear();
        (DoDiagonal, Delay) = (false, 0);
    }

    public void AddToFallPath(int fromX, int fromY, int toX, int toY, int start, int end)
    {
        steps.Add(new(fromX, fromY, toX, toY, start, end));
        DoDiagonal |= fromX != toX;
    }

    /// <summary>The place at a moment, in cells.</summary>
    public Vector2 At(float time)
    {
        time -= Delay;
        var step = steps[0];
        foreach (var next in steps)
            if (next.Start <= time) step = next;
        var share = Math.Clamp((time - step.Start) / (step.End - step.Start), 0, 1);
        return Vector2.Lerp(new(step.FromX, step.FromY), new(step.ToX, step.ToY), share);
    }
}
