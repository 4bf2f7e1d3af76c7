using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

/// <summary>
/// Lets a Zindle stroll through the town: it chooses a cell, finds a way there, walks it, looks around for a moment, and chooses again.
/// No two of them step into the same cell, unless one runs.
/// </summary>
public class TQCityUnit : Component, IUpdate, TQISelectable
{
    public const float MIN_DIST = 0.03f, COLOR_SPEED = 1.5f;
    public const string LOCK_SPRITE_NAME = "lockedup", ARROW_SPRITE_NAME = "arrow";

    public Color baseColor = Color.White, selectColor = Color.Hex(0xffe08a);

    /// <summary>The node it walks to now; none when it stands.</summary>
    public TQGridNode? target;

    /// <summary>The nodes still to come, the next one on top.</summary>
    public Stack<TQGridNode>? path = new();

    /// <summary>Where a figure of the tutorial jumps out of sight.</summary>
    public TQGridNode? jumpNode;
    public bool moving = true, rushing, tutRushing, locked;
    public float speed = 1;

    /// <summary>The icon above the figure, and how it shakes as a lock or bounces as an arrow.</summary>
    public Sprite? hoverIcon;
    public Tween? lockRotateTween, arrowPosTween, arrowScaleTween;

    /// <summary>Called each time a way is walked to its end.</summary>
    public Action? OnArriveAtTarget;

    static readonly List<TQCityUnit> strolling = [];

    Color _currColor;
    bool _selected;
    Routine? pulsing;

    /// <summary>Where its way ends.</summary>
    TQGridNode? goal;

    /// <summary>The seconds for which it still looks around.</summary>
    float rest;

    public TQUnit unit { get; private set; } = null!;
    Node trans => Node;
    static TQGridManager grid => TQGridManager.instance!;

    static bool IsTutorialRunning => TQTutorialManager.instance is { inTutorial: true } && TQWhiteboard.currentTutorial != CURRENT_TUTORIAL.NONE;

    protected override void OnCreate() => unit = Node.Get<TQUnit>()!;

    protected override void OnEnable() => strolling.Add(this);

    protected override void OnDisable()
    {
        strolling.Remove(this);
        if (!_selected) return;
        Deselect();
        unit.sprite.Color = baseColor;
    }

    /// <summary>Starts to stroll, from anywhere in town.</summary>
    public void Init()
    {
        ShowIcon(null);
        jumpNode = null;
        if (IsTutorialRunning)
        {
            Stop();
            return;
        }
        moving = true;
        goal = target = ChooseQuietTarget();
        trans.Position = target.worldPos;
        Rest(0.1f + Chance.Next());
    }

    public void Stop()
    {
        moving = false;
        target = null;
        unit.animat = TQUnit.AnimationType.IDLE;
    }

    public TQGridNode ChooseTarget() => grid.randomWalkable;

    /// <summary>Rather a cell away from where the others are and go.</summary>
    TQGridNode ChooseQuietTarget()
    {
        var cell = ChooseTarget();
        for (var tries = 0; tries < 10 && IsCrowded(cell); tries++) cell = ChooseTarget();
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

    public void SetTarget(TQGridNode node)
    {
        target = node;
        unit.direction = node.direction;
        unit.animat = TQUnit.AnimationType.RUN;
    }

    public void SetPosition(TQGridNode node)
    {
        trans.Position = node.worldPos;
        unit.direction = node.direction;
        unit.alpha = 1;
    }

    public void TutorialPath(IList<TQGridNode> poses)
    {
        path = new Stack<TQGridNode>(poses.Reverse());
        SetTarget(path.Pop());
        moving = true;
    }

    /// <summary>Runs to where the player tapped, once the step it is on is done.</summary>
    public void UserClickMoveTo(TQGridNode end)
    {
        if (PlanPath(null, end) is not { } way || target is null) return;
        path = way;
        path.Push(target);
        (rushing, rest) = (true, 0);
    }

    public virtual void Select()
    {
        if (locked)
        {
            lockRotateTween?.ResetToBeginning();
            lockRotateTween?.PlayForward();
            return;
        }
        moving = false;
        unit.animat = TQUnit.AnimationType.IDLE;
        unit.DoJump(0.5f, 0.3f);
        _selected = true;
        _currColor = selectColor;
        pulsing?.Stop();
        pulsing = Run(Pulse());
    }

    public virtual void Deselect()
    {
        moving = true;
        if (target is not null && rest <= 0) unit.animat = TQUnit.AnimationType.RUN;
        _selected = false;
    }

    public void SetLocked()
    {
        locked = true;
        unit.sprite.Color = selectColor;
        ShowIcon(LOCK_SPRITE_NAME);
    }

    public void SetUnlocked()
    {
        locked = false;
        unit.sprite.Color = baseColor;
        ShowIcon(null);
    }

    public void SetArrow()
    {
        if (hoverIcon is not null) hoverIcon.SpriteName = ARROW_SPRITE_NAME;
        arrowPosTween?.PlayForward();
        arrowScaleTween?.PlayForward();
    }

    void IUpdate.Update()
    {
        if (!moving) return;
        if (target is not null && grid.OnGrid(target.x, target.z) && !grid.IsWalkable(target.pos) && !IsTutorialRunning) LeapAside();
        if (rest > 0)
        {
            rest -= Time.Delta;
            if (rest <= 0) StrollFrom(target!);
            return;
        }
        var step = Time.Delta * speed * grid.spaceSize * (rushing ? 4 : tutRushing ? 2 : 1);
        trans.Position += Heading(unit.direction) * step;
        if (Passed(jumpNode))
        {
            unit.DoJump(TQTutorialManager.enemyEnterJumpHeight, TQTutorialManager.enemyEnterJumpTime);
            unit.DoFade(false, TQTutorialManager.enemyEnterJumpTime);
            jumpNode = null;
        }
        if (!Passed(target)) return;
        trans.Position = target!.worldPos;
        Advance();
    }

    /// <summary>It stands on a node of its way: on to the next one.</summary>
    void Advance()
    {
        if (path is not { Count: > 0 })
        {
            OnArriveAtTarget?.Invoke();
            if (IsTutorialRunning) Stop();
            else Rest(0.5f + 2.5f * Chance.Next());
        }
        // Whoever finds the next cell taken will look for another way.
        else if (!rushing && !IsTutorialRunning && IsTaken(path.Peek())) Rest(0.3f + Chance.Next());
        else SetTarget(path.Pop());
    }

    /// <summary>Chooses where to go from the cell it stands on. Goals that cannot be reached are dropped; where none can be, it waits.</summary>
    void StrollFrom(TQGridNode here)
    {
        (target, rest) = (here, 0);
        for (var tries = 0; tries < 20; tries++)
        {
            path = PlanPath(here, goal = ChooseQuietTarget(), aroundOthers: true);
            if (path is not { Count: > 1 }) continue;
            path.Pop();
            SetTarget(path.Pop());
            return;
        }
        Rest(1);
    }

    /// <summary>Stands for a while, half of the time with its face to the player.</summary>
    void Rest(float seconds)
    {
        (path, rest) = (null, seconds);
        unit.animat = TQUnit.AnimationType.IDLE;
        if (Chance.Next() < 0.5f) unit.direction = unit.direction switch { Direction.NORTH => Direction.WEST, Direction.EAST => Direction.SOUTH, var way => way };
    }

    /// <summary>Something was put where it is, or where it was about to step.</summary>
    void LeapAside()
    {
        target = NearestCell(grid.PointToGridCoords(trans.Position + new Vector3(grid.spaceSize / 2, 0, grid.spaceSize / 2)));
        trans.Position = target.worldPos;
        unit.DoJump(0.5f, 0.3f);
        Rest(0.5f);
    }

    static TQGridNode NearestCell(Vector2 from)
    {
        var nearest = from;
        var least = float.MaxValue;
        foreach (var space in grid.walkableSpaces)
        {
            var way = Vector2.DistanceSquared(space.pos, from);
            if (way < least && grid.IsWalkable(space.pos)) (nearest, least) = (space.pos, way);
        }
        return nearest;
    }

    bool Passed(TQGridNode? node)
    {
        if (node is null) return false;
        var (here, there) = (trans.Position, node.worldPos);
        return unit.direction switch
        {
            Direction.NORTH => here.Z > there.Z - MIN_DIST,
            Direction.SOUTH => here.Z < there.Z + MIN_DIST,
            Direction.WEST => here.X < there.X + MIN_DIST,
            Direction.EAST => here.X > there.X - MIN_DIST,
            _ => false,
        };
    }

    static Vector3 Heading(Direction direction) => direction switch
    {
        Direction.NORTH => Vector3.UnitZ,
        Direction.SOUTH => -Vector3.UnitZ,
        Direction.WEST => -Vector3.UnitX,
        Direction.EAST => Vector3.UnitX,
        _ => Vector3.Zero,
    };

    IEnumerator<Wait> Pulse()
    {
        var (blend, way) = (0f, 1);
        while (_selected)
        {
            blend += Time.Delta * way * COLOR_SPEED;
            if (blend is >= 1 or <= 0) way = blend >= 1 ? -1 : 1;
            blend = Math.Clamp(blend, 0, 1);
            unit.sprite.Color = Color.Mix(baseColor, _currColor, blend);
            yield return Wait.Frame;
        }
        unit.sprite.Color = baseColor;
    }

    void ShowIcon(string? sprite)
    {
        if (hoverIcon is null) return;
        hoverIcon.Node.Active = sprite is not null;
        if (sprite is not null) hoverIcon.SpriteName = sprite;
    }
}
