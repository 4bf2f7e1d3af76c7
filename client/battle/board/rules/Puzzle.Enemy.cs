namespace Brindlecove;

// What enemies do to the board.
public sealed partial class Puzzle
{
    readonly List<Gem> vines = [], eaten = [];

    /// <summary>One was broken in this move, so none grows.</summary>
    bool vinesRest;

    /// <summary>In the player's first battles nothing grows.</summary>
    public bool IsTutorial { get; init; }

    /// <summary>Makes a gem an orb of an enemy. One that is to drop out has no colour until it is a gem again.</summary>
    public void Turn(Gem gem, GemType type, int ticks)
    {
        if (gem.IsWaiting || gem.IsFixed) return;
        (gem.Type, gem.Ticks) = (type, ticks);
        if (!gem.IsDropable) return;
        if (gem.HasColor) gem.FormerColor = gem.Color;
        gem.Color = type switch { GemType.SWORD_ORB => -41, GemType.HELLFIRE => -2, GemType.ENERGIZE => -3, _ => Gem.NoColor };
    }

    /// <summary>Makes an orb a plain gem again.</summary>
    public void Return(Gem gem)
    {
        if (gem.IsWaiting || gem.IsFixed) return;
        if (!gem.HasColor) gem.Color = gem.Type != GemType.CAKE && gem.FormerColor >= 0 ? gem.FormerColor : PickRevertColor(gem.X, gem.Y);
        (gem.Type, gem.Ticks, gem.Damage) = (GemType.NORMAL, 0, 0);
    }

    /// <summary>Plain gems of a colour, chosen by chance; when there are too few, others are given the colour.</summary>
    public List<Gem> PickOfColor(int color, int count)
    {
        var gems = Plain(gem => gem.Color == color);
        Cut(gems, count);
        // Better one that makes no row.
        foreach (var avoidsRows in (bool[])[true, false])
        {
            var others = Plain(gem => !gems.Contains(gem));
            while (gems.Count < count && others.Count > 0)
            {
                var gem = Draw(others);
                var former = gem.Color;
                gem.Color = color;
                if (avoidsRows && MakesRow(gem)) gem.Color = former;
                else gems.Add(gem);
            }
        }
        return gems;
    }

    /// <summary>Plain gems from which something can drop out at the bottom, of the upper half if there are enough.</summary>
    public List<Gem> PickToDrop(int count)
    {
        var gems = Plain(gem => gem.Y >= Cells.Height / 2 && CanDropOut(gem));
        Cut(gems, count);
        foreach (var mustDrop in (bool[])[true, false])
        {
            var others = Plain(gem => !gems.Contains(gem) && (!mustDrop || CanDropOut(gem)));
            while (gems.Count < count && others.Count > 0) gems.Add(Draw(others));
        }
        return gems;
    }

    /// <summary>No hole is in its way.</summary>
    bool CanDropOut(Gem gem)
    {
        for (var y = gem.Y - 1; y >= 0; y--)
            if (Cells[gem.X, y] is { IsHole: true } hole && (!hole.IsPassable || y == 0)) return false;
        return true;
    }

    List<Gem> Plain(Func<Gem, bool> isWanted)
    {
        var gems = new List<Gem>();
        foreach (var gem in Cells.All)
            if (gem is { Type: GemType.NORMAL, CanSwap: true } && isWanted(gem)) gems.Add(gem);
        return gems;
    }

    void Cut(List<Gem> gems, int count)
    {
        while (gems.Count > Math.Max(count, 0)) Draw(gems);
    }

    Gem Draw(List<Gem> gems)
    {
        var index = dice.Next(gems.Count);
        var gem = gems[index];
        gems.RemoveAt(index);
        return gem;
    }

    /// <summary>Cakes at the bottom are eaten.</summary>
    bool EatCakes()
    {
        eaten.Clear();
        for (var x = 0; x < Cells.Width; x++)
            if (Cells[x, 0] is { Type: GemType.CAKE } cake) eaten.Add(cake);
        if (eaten.Count == 0) return false;
        foreach (var cake in eaten) watcher.EatingCake(cake);
        Wait(PuzzleStage.Eating, PZGemAnimationUtil.EatTime);
        return true;
    }

    void FinishEating()
    {
        foreach (var cake in eaten) TakeOff(cake, detonates: false);
        watcher.CakesEaten();
        Fall();
    }

    /// <summary>After each move one of the first vines grows over a plain gem beside it.</summary>
    void GrowVine()
    {
        var rests = vinesRest || IsTutorial;
        vinesRest = false;
        if (rests) return;
        foreach (var vine in vines)
        {
            if (vine is not { Type: GemType.VINE, IsWaiting: false }) continue;
            foreach (var (x, y) in MoveFinder.Sides)
            {
                if (Cells.At(vine.X + x, vine.Y + y) is not { Type: GemType.NORMAL, IsHole: false } gem) continue;
                Overgrow(gem);
                watcher.VineGrew(vine, gem);
                return;
            }
        }
    }

    static void Overgrow(Gem gem, PZInnerGem? inner = null)
    {
        gem.Inner = inner ?? new() { gemType = gem.Type, isHorizontal = gem.IsHorizontal, colorIndex = gem.Color + 1 };
        (gem.Type, gem.IsLocked) = (GemType.VINE, true);
    }
}
