/*
 * Lists what earns points in an event, under a line with the points so far and the time left.
 * ShowGoals rebuilds the rows and belongs to a change of event, while Initialize merely renews the
 * points.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What earns points in the event, each with the way there.</summary>
public sealed class MiniEventPointsSection : Widget
{
    readonly IconText EventInfoPointsEarned = new("icon-star", "", Styles.Dark(32), 46) { Left = 32, Top = 22, Pivot = Pivots.TopLeft };
    readonly IconText EventInfoTimeLeft = new("icon-clock", "", Styles.Dark(26), 40) { Right = 32, Top = 26, Pivot = Pivots.TopRight };
    readonly RowGrid ActionPointsGrid = new(700, MiniEventPointsActionCell.High, gap: 8) { Left = 24, Right = 24, Top = 84, Bottom = 24 };

    public MiniEventPointsSection()
    {
        (Name, Inset) = ("Points", 0);
        foreach (var part in (Widget[])[EventInfoPointsEarned, EventInfoTimeLeft, ActionPointsGrid]) Children.Add(part);
    }

    public string TimeLeft { set => EventInfoTimeLeft.Text = value; }

    /// <summary>
    /// This reaches the rows present at that moment and is not remembered, so it has to be set
    /// again after ShowGoals has made new ones.
    /// </summary>
    public bool IsOpen { set { foreach (var cell in ActionPointsGrid.List.Children) cell.Get<MiniEventPointsActionCell>()!.IsOpen = value; } }

    public void Initialize(UserMiniEventProto record, int points) => EventInfoPointsEarned.Text = TQUtil.CommafyNumber(points);

    /// <summary>Another event has other goals.</summary>
    public void ShowGoals(UserMiniEventProto record)
    {
        foreach (var old in ActionPointsGrid.List.Children.ToArray()) old.Destroy();
        foreach (var goal in record.MiniEvent.Goals) ActionPointsGrid.Children.Add(new MiniEventPointsActionCell(goal));
        // The grid is laid out once, after the last row has been added.
        ActionPointsGrid.Reposition();
    }
}
