using Engine;

namespace Brindlecove;

/// <summary>How many moves the player has left in this turn; not seen while there are none.</summary>
public sealed class PZTurnsLeftCounter : Widget
{
    const float Fades = 0.25f;

    readonly Label label = new("3", Styles.White(34)) { Place = new(0, 1) }, note = new("moves left", Styles.White(19)) { Place = new(36, 0), Pivot = Pivots.Left };
    readonly Sprite ball = new("movesball") { Size = new(58, 58) };

    public PZTurnsLeftCounter()
    {
        Size = new(58, 58);
        Alpha = 0;
        ball.Children.Add(label);
        Children.Add(ball);
        Children.Add(note);
    }

    // An enemy may fall before all moves are made.
    protected override void Listen()
    {
        Hear(ref TQActionManager.Puzzle.OnTurnChange, Show);
        Hear(ref TQActionManager.Puzzle.OnHideUIWhileLoading, Hide);
        Hear(ref TQActionManager.Puzzle.ForceHideSwap, Hide);
    }

    void Hide() => Node.FadeTo(0, Fades);

    void Show(int left)
    {
        left = Math.Max(0, left);
        note.Text = left == 1 ? "move left" : "moves left";
        if (label.Text != $"{left}" && left > 0) ball.Node.Jump(8, 0.2f);
        label.Text = $"{left}";
        Node.FadeTo(left > 0 ? 1 : 0, Fades);
    }
}
