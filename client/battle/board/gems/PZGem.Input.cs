using System.Numerics;
using Engine;

namespace Brindlecove;

// The player pulls it to a side, and it changes places with the gem there. One pull makes one swap.
public sealed partial class PZGem : IPress, IDrag, IHover
{
    /// <summary>Half a cell, so that a flick is enough.</summary>
    const float DRAG_THRESHOLD = Cell / 2;

    Vector2 currDrag;
    bool isPressed, isSpent;

    bool IDrag.KeepsDrag => true;

    /// <summary>How far it follows the finger, along one side; 1 is as far as it goes.</summary>
    Vector2 Pull
    {
        get
        {
            if (currDrag == Vector2.Zero) return default;
            var way = Vector2.Clamp(currDrag / DRAG_THRESHOLD, -Vector2.One, Vector2.One);
            return MathF.Abs(way.X) > MathF.Abs(way.Y) ? way with { Y = 0 } : way with { X = 0 };
        }
    }

    public void OnPress(bool pressed)
    {
        // Who catches one that falls past does not mean it: it lands elsewhere.
        (isPressed, isSpent, currDrag) = (pressed, Vector2.Distance(sprite.Place, Home) > Cell / 2, default);
        if (!pressed) return;
        if (IsFree) Raise(true);
        TQActionManager.Puzzle.OnGemPressed?.Invoke(this);
    }

    public void OnDrag(Vector2 delta)
    {
        if (isSpent || !isPressed) return;
        if (!IsFree)
        {
            currDrag = default;
            return;
        }
        currDrag += delta / Math.Max(sprite.Node.Parent!.World.M11, 0.01f);
        var (x, y) = Direction;
        if ((x, y) == default || Manager.Puzzle.Cells.At(Gem.X + x, Gem.Y + y) is not { } other) return;
        // Against something fixed nothing happens, however the finger goes on.
        isSpent = true;
        if (other.CanSwap && !Manager.FaceOf(other).IsBlocked && PZPuzzleManager.MayMove(Gem, other)) Manager.Puzzle.Swap(Gem, other);
        else currDrag = default;
    }

    void IHover.OnHover(bool over) => isOver = over;

    /// <summary>The mouse is over it, and it could be moved.</summary>
    internal bool IsWithinReach => isOver && IsFree;

    bool IsFree => Gem.CanSwap && !IsBlocked && Manager.TakesPulls;

    /// <summary>The side on which it has come far enough and where there is a cell; of two, the one that it is pulled to more.</summary>
    (int X, int Y) Direction
    {
        get
        {
            var (x, y) = (Step(currDrag.X, Gem.X, Manager.boardWidth), Step(currDrag.Y, Gem.Y, Manager.boardHeight));
            return x != 0 && (y == 0 || MathF.Abs(currDrag.X) >= MathF.Abs(currDrag.Y)) ? (x, 0) : (0, y);
        }
    }

    static int Step(float drag, int place, int size) => drag > DRAG_THRESHOLD && place < size - 1 ? 1 : drag < -DRAG_THRESHOLD && place > 0 ? -1 : 0;

    /// <summary>It has left the finger that held it.</summary>
    internal void LetGo()
    {
        isSpent = true;
        currDrag = default;
    }
}
