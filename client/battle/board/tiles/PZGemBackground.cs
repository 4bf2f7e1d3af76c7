using Engine;

namespace Brindlecove;

/// <summary>The square below a gem. All squares of a board and the frame around them are one picture, made anew when the holes change.</summary>
public sealed class PZGemBackground : Component
{
    readonly PZPuzzleManager manager;
    readonly int x, y;
    Sprite? marker;

    internal PZGemBackground(PZPuzzleManager manager, int x, int y)
    {
        (this.manager, this.x, this.y) = (manager, x, y);
    }

    public bool isHole => manager.Puzzle.Cells[x, y] is { IsHole: true };

    /// <summary>Turns a hole into a square, into which gems fall. The board's edges are to be drawn anew after it.</summary>
    public void FillupHole()
    {
        if (manager.Puzzle.Cells.At(x, y) is { } hole) manager.Puzzle.Fill(hole);
    }

    internal void ShowSkillDropSprite()
    {
        if (y > 0 || isHole) return;
        if (marker is null) Node.Children.Add(marker = new Sprite("skilldropmarker") { Place = new(0, -PZPuzzleManager.SPACE_SIZE / 2f - 4), Touchable = false });
        marker.Active = true;
        marker.Scale = 0;
        marker.Node.ScaleTo(1, 0.3f).With(Ease.OutBack);
    }

    internal void HideSkillDropSprite()
    {
        if (marker is { Active: true } shown) shown.Node.ScaleTo(0, 0.2f).Then(() => shown.Active = false);
    }
}
