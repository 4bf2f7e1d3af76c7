using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A square of the defensive board. What stands on it can be dragged to another one, or off the board.</summary>
public sealed class TQBoardBuilderElement(TQBoardBuilderScreen root, int x, int y) : DragDropItem
{
    const float Cell = PZPuzzleManager.SPACE_SIZE;

    readonly ColorBox red = new(Color.Hex(0xf2492e)) { Size = new(Cell - 4, Cell - 4), Radius = 8, Active = false };
    readonly Sprite picture = new() { Size = new(57, 57), Active = false };
    readonly Label
        powerHeader = new("POWER", Styles.White(17)) { Place = new(0, 18), Active = false },
        cost = new("", Styles.White(36)) { Place = new(0, -9), Active = false };

    /// <summary>What was here until the player began to drag it.</summary>
    PvpBoardObstacleProto? lifted;

    /// <summary>Columns count from the left, rows from the top.</summary>
    public int boardX => x;

    public int boardY => y;

    /// <summary>What stands here.</summary>
    public PvpBoardObstacleProto? tileproperty { get; private set; }

    public bool isHole => tileproperty?.ObstacleType == BoardObstacleType.Hole;

    public Widget Make() => new()
    {
        Name = $"Square {x} {y}", Size = new(Cell, Cell), Place = new((x - 4) * Cell, (4 - y) * Cell), Components = { this }, Children = { red, picture, powerHeader, cost },
    };

    public void AssignProperty(PvpBoardObstacleProto? kind)
    {
        tileproperty = kind;
        // A hole is to be seen in the board itself.
        picture.Active = kind is not null && !isHole;
        if (picture.Active) picture.SpriteName = TQPvPObstacleItem.GetSpriteForObstacleType(kind!.ObstacleType);
    }

    /// <summary>It has just been set down.</summary>
    public void Settle()
    {
        picture.Scale = 1.35f;
        picture.Node.ScaleTo(1, 0.22f).With(Ease.OutBack);
    }

    /// <summary>What is still in the player's hand returns.</summary>
    public void PutBack()
    {
        if (lifted is { } kind) root.Put(this, kind);
        lifted = null;
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.BoardBuilder.OnDragBoardElement, DraggingStarted);
        Hear(ref TQActionManager.BoardBuilder.OnDragBoardElementEnd, DraggingEnd);
    }

    /// <summary>Shows what a drop here would cost, where a row makes it dearer.</summary>
    void DraggingStarted(PvpBoardObstacleProto kind)
    {
        var price = tileproperty is null ? root.CalculatePotentialCost(this, kind) : 0;
        powerHeader.Active = cost.Active = price > kind.PowerAmt;
        red.Active = cost.Active && root.CURRENT_POWER + price > root.MAX_POWER;
        cost.Text = $"{price}";
    }

    void DraggingEnd() => powerHeader.Active = cost.Active = red.Active = false;

    protected override void OnDisable()
    {
        base.OnDisable();
        DraggingEnd();
    }

    protected override Node? TakeUp()
    {
        if (tileproperty is not { } kind) return null;
        lifted = kind;
        root.RemoveFromBoard(this);
        return root.PickUp(kind);
    }

    protected override void OnRelease(Node dragged, Node? surface)
    {
        if (surface?.Get<TQBoardBuilderElement>() is not { } target) lifted = null;
        else if (root.TryPut(target, lifted!)) lifted = null;
        else PutBack();
        root.LetGo(dragged);
    }
}
