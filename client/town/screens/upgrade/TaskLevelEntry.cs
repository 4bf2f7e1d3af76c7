/*
 * Fills one row of a level list: a tick, a level number and an amount, on a background that marks
 * the next level. Rows are made through Template, as the constructor is private, and show no level
 * or amount until an Init overload runs. Both overloads set the amount themselves and leave the
 * rest to Show.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What one level of a building or rank of a research brings: ticked when the player has it, highlighted when it is the next.</summary>
public sealed class TaskLevelEntry : Sprite
{
    public static readonly TQPrefab Template = new(static () => new TaskLevelEntry().Node);

    readonly Sprite check = new("requirementmet") { Left = 10, Size = new(32, 32) };
    readonly Label
        level = new("", Styles.Dark(24)) { Left = 56, Pivot = Pivots.Left },
        amount = new("", Styles.Dark(22).In(Styles.Green)) { Right = 20, Pivot = Pivots.Right };

    TaskLevelEntry() : base("listrow")
    {
        Size = new(552, 48);
        foreach (var part in (Widget[])[check, level, amount]) Children.Add(part);
    }

    public void Init(TQFullBuildingProto building, TQFullBuildingProto.Properties property, int currentUpdateLevel)
    {
        SetProperty(building, property);
        // The level equal to currentUpdateLevel counts as next, not as reached: with 4, levels 1
        // to 3 are ticked and 4 is highlighted.
        Show(building.structInfo.Level, building.structInfo.Level < currentUpdateLevel, building.structInfo.Level == currentUpdateLevel);
    }

    public void Init(ResearchProto rank, int held)
    {
        amount.Text = TQResearchManager.Instance!.GetImprovementByLevel(rank);
        // Here held itself is ticked: with 3, ranks 1 to 3 are ticked and 4 is highlighted; with
        // 0, only rank 1 is highlighted.
        Show(rank.Level, rank.Level <= held, rank.Level == held + 1);
    }

    public void SetProperty(TQFullBuildingProto nextBuilding, TQFullBuildingProto.Properties property) => amount.Text = nextBuilding.GetPropertyString(property);

    void Show(int number, bool isReached, bool isNext)
    {
        level.Text = $"{TQLocalizationManager.Get("LVL")} {number}";
        check.Active = isReached;
        SpriteName = isNext ? "listrowselected" : "listrow";
    }
}
