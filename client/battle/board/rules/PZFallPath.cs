using System.Numerics;

namespace Brindlecove;

/// <summary>The way a gem takes in one fall: the cells it comes through, and when. Time counts in cells that have been fallen.</summary>
public sealed class PZFallPath
{
    readonly record struct Step(int FromX, int FromY, int ToX, int ToY, int Start, int End);

    readonly List<Step> steps = new(16);

    /// <summary>When it may go on.</summary>
    public int End => steps.Count == 0 ? 0 : steps[^1].End;

    public int Start => steps.Count == 0 ? 0 : steps[0].Start;

    public int Count => steps.Count;

    /// <summary>How far it falls.</summary>
    public int Height => steps.Count == 0 ? 0 : steps[0].FromY - steps[^1].ToY;

    /// <summary>It slid to a side on its way.</summary>
    public bool DoDiagonal { get; private set; }

    public void Clear()
    {
        steps.Clear();
        DoDiagonal = false;
    }

    public void AddToFallPath(int fromX, int fromY, int toX, int toY, int start, int end)
    {
        steps.Add(new(fromX, fromY, toX, toY, start, end));
        DoDiagonal |= fromX != toX;
    }

    /// <summary>The place at a moment, in cells.</summary>
    public Vector2 At(float time)
    {
        var step = steps[0];
        foreach (var next in steps)
            if (next.Start <= time) step = next;
        var share = Math.Clamp((time - step.Start) / (step.End - step.Start), 0, 1);
        return Vector2.Lerp(new(step.FromX, step.FromY), new(step.ToX, step.ToY), share);
    }
}
