using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One thing that earns points, what it brings each time, and the way there.</summary>
public sealed class MiniEventPointsActionCell : Sprite
{
    public const float High = 79;

    readonly Label ActionName;
    readonly MenuButton? go;

    public MiniEventPointsActionCell(MiniEventGoalProto goal) : base("listrow")
    {
        (Name, Size) = (goal.GoalDesc, new(1032, High));
        Children.Add(ActionName = new Label(goal.GoalDesc, Styles.Dark(24)) { Left = 24, Pivot = Pivots.Left, Align = TextAlign.Left });
        Children.Add(new Label($"{TQUtil.CommafyNumber(goal.PointsGained)} point{(goal.PointsGained == 1 ? "" : "s")}", Styles.Dark(24).In(Styles.Green)) { Right = 182, Pivot = Pivots.Right });
        if (MiniEventWays.To(goal.GoalType) is { } way) Children.Add(go = new MenuButton("green", "GO") { Right = 14, Size = new(150, 60), OnClick = way });
    }

    /// <summary>Nothing is earned any more once the event is over.</summary>
    public bool IsOpen { set => go?.Usable = value; }

    protected override void OnResize()
    {
        base.OnResize();
        ActionName.Width = Width - 360;
    }
}
