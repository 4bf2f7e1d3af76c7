using System.Numerics;
using Engine;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

/// <summary>
/// Lets a Zindle stroll through the town: it chooses a cell, finds a way there, walks it, looks around for a moment, and chooses again.
/// No two of them step into the same cell, unless one runs. The other part finds the ways.
/// </summary>
public partial class TQCityUnit : Component, IUpdate, TQISelectable
{
    public const float MIN_DIST = 0.03f, COLOR_SPEED = 1.5f;
    public const string LOCK_SPRITE_NAME = "lockedup", ARROW_SPRITE_NAME = "arrow";

    public Color baseColor = Color.White, selectColor = new(1.22f, 1.22f, 1.22f);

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

    Color _currColor;
    bool _selected;
    Routine? pulsing;

    /// <summary>The seconds for which it still looks around.</summary>
    float rest;

    public TQUnit unit { get; private set; } = null!;
    Node trans => Node;
    static TQGridManager grid => TQGridManager.instance!;

    static bool IsTutorialRunning => TQTutorialManager.IsOn && TQWhiteboard.currentTutorial != CURRENT_TUTORIAL.NONE;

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

    public void SetTarget(TQGridNode node)
    {
        target = node;
        unit.direction = node.direction;
        unit.animat = TQUnit.AnimationType.RUN;
        // Its feet keep up with it.
        unit.sprite.Animator.Speed = rushing || tutRushing ? TQUnit.Pace * 2 : TQUnit.Pace;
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
        if (target is null || PlanPath(target, end) is not { } way) return;
        way.Pop();
        (path, goal, rushing, rest) = (way, end, true, 0);
        SetTarget(target);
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
        // It has slept enough.
        rest = Math.Min(rest, 1);
        unit.animat = TQUnit.AnimationType.IDLE;
        unit.DoJump(0.5f, 0.3f);
        Show("Greet");
        TownEffects.Heart(Head);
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
            unit.DoJump(TutorialValues.enemyEnterJumpHeight, TutorialValues.enemyEnterJumpTime);
            unit.DoFade(false, TutorialValues.enemyEnterJumpTime);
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
        unit.sprite.Animator.Speed = TQUnit.Pace;
        if (Chance.Next() < 0.5f) FacePlayer();
        DoSomething();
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
