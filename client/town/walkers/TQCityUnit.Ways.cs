using System.Numerics;
using System.Runtime.InteropServices;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// Where to go, and on which way: around what stands there, and rather not where the others are.
public partial class TQCityUnit
{
    static readonly List<TQCityUnit> strolling = [];

    /// <summary>Where its way ends.</summary>
    TQGridNode? goal;

    public TQGridNode ChooseTarget() => grid.randomWalkable;

    /// <summary>Rather a cell away from where the others are and go; in a crowd, at least one that nobody stands in.</summary>
    TQGridNode ChooseQuietTarget()
    {
        var cell = ChooseTarget();
        for (var tries = 0; tries < 50 && (tries < 10 ? IsCrowded(cell) : IsTaken(cell)); tries++) cell = ChooseTarget();
        return cell;
    }

    /// <summary>The shortest way between two cells, the start on top; none when there is no way.</summary>
    /// <param name="aroundOthers">Keeps out of the cells where others are now.</param>
    public Stack<TQGridNode>? PlanPath(TQGridNode? start, TQGridNode end, bool aroundOthers = false)
    {
        rushing = false;
        start ??= new TQGridNode(grid.PointToGridCoords(trans.Position));
        start.parent = null;
        if (!grid.OnGrid(start.x, start.z) || !grid.OnGrid(end.x, end.z)) return null;
        ForgetSearch();
        if (aroundOthers) CloseTakenCells();
        if (!Search((start.x, start.z), (end.x, end.z))) return null;
        if (end.pos == start.pos) return BuildPath(start);
        var last = new TQGridNode(end.pos, entered[end.x, end.z]);
        for (var node = last; ; node = node.parent)
        {
            var before = node.pos - StepOf(node.direction);
            node.parent = before == start.pos ? start : new TQGridNode(before, entered[(int)before.X, (int)before.Y]);
            if (node.parent == start) return BuildPath(last);
        }
    }

    public static Stack<TQGridNode> BuildPath(TQGridNode end)
    {
        var nodes = new Stack<TQGridNode>();
        for (var node = end; node is not null; node = node.parent) nodes.Push(node);
        return nodes;
    }

    // Everyone searches in these places, one after the other: a walk begins every few seconds and should leave nothing behind.
    static Direction[,] entered = new Direction[0, 0];
    static readonly Queue<(int X, int Y)> reached = new();

    static void ForgetSearch()
    {
        if (entered.GetLength(0) != grid.gridSize) entered = new Direction[grid.gridSize, grid.gridSize];
        MemoryMarshal.CreateSpan(ref entered[0, 0], entered.Length).Fill(Direction.NONE);
        reached.Clear();
    }

    // What counts as entered already is not entered again.
    void CloseTakenCells()
    {
        foreach (var other in strolling)
            if (other != this && other.target is { } cell && grid.OnGrid(cell.x, cell.z)) entered[cell.x, cell.z] = Direction.NORTH;
    }

    bool IsTaken(TQGridNode cell)
    {
        foreach (var other in strolling)
            if (other != this && IsNear(other.target, cell, 0)) return true;
        return false;
    }

    bool IsCrowded(TQGridNode cell)
    {
        foreach (var other in strolling)
            if (other != this && (IsNear(other.target, cell, 3) || IsNear(other.goal, cell, 3))) return true;
        return false;
    }

    static bool IsNear(TQGridNode? a, TQGridNode b, int cells) => a is not null && Math.Abs(a.x - b.x) <= cells && Math.Abs(a.z - b.z) <= cells;

    /// <summary>Notes for each cell on the way in which direction it is entered.</summary>
    static bool Search((int X, int Y) start, (int X, int Y) end)
    {
        reached.Enqueue(start);
        while (reached.TryDequeue(out var cell))
        {
            if (cell == end) return true;
            for (var direction = Direction.NORTH; direction < Direction.NONE; direction++)
            {
                var step = StepOf(direction);
                var next = (X: cell.X + (int)step.X, Y: cell.Y + (int)step.Y);
                if (next == start || !grid.IsWalkable(next.X, next.Y) || entered[next.X, next.Y] != Direction.NONE) continue;
                entered[next.X, next.Y] = direction;
                reached.Enqueue(next);
            }
        }
        return false;
    }

    static Vector2 StepOf(Direction direction) => new(Heading(direction).X, Heading(direction).Z);
}
