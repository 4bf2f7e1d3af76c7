/*
 * Turns the board into a table of saved gems, indexed by column and then row, and back. Load puts
 * each gem into the cell that follows from its Id, fills in what was saved there or takes the gem
 * off, and finally lets gravity close the gaps.
 */
namespace Brindlecove;

// A battle that goes on later finds its board as it was.
public sealed partial class Puzzle
{
    /// <summary>Writes the board into a table of its size.</summary>
    public void Save(GemSaveData?[][] table)
    {
        for (var x = 0; x < Cells.Width; x++)
            for (var y = 0; y < Cells.Height; y++)
                table[x][y] = Cells[x, y] is { } gem ? Save(gem) : null;
    }

    /// <summary>Takes over a saved board. Whatever it says, the board can be played.</summary>
    public void Load(GemSaveData?[][] table)
    {
        vines.Clear();
        // TakeOff fills this list again below; a gem left over from before would be in it twice.
        waiting.Clear();
        foreach (var gem in Gems)
        {
            var (x, y) = (gem.Id % Cells.Width, gem.Id / Cells.Width);
            gem.Reset(Gem.NoColor);
            // TakeOff ignores a gem that is waiting, so without this the gem of an empty cell
            // would stay on the board.
            gem.IsWaiting = false;
            Cells.Place(gem, x, y);
            if (table[x][y] is { } saved) Load(gem, saved);
            else TakeOff(gem, detonates: false);
        }
        // The gems go straight to their final cells: the watcher hears of no fall and the stage
        // does not change.
        gravity.Settle(enter, falling);
    }

    static GemSaveData Save(Gem gem) => new()
    {
        gemColor = gem.Color, preChangeColorIndex = gem.FormerColor,
        gemType = (int)(gem.Type != GemType.ROCKET ? gem.Type : gem.IsHorizontal ? GemType.HORIZONTAL_ROCKET : GemType.VERTICAL_ROCKET),
        bombTicks = gem.Ticks, bombDamage = gem.Damage,
        canSpawnOrbs = gem.SpawnsOrbs, shouldSpawnInitialSkill = gem.StartsWithSkill, bottomFallsOut = gem.HasNoBottom,
        isHole = gem.IsHole, canPassThrough = gem.IsPassable, canSwapGem = gem.CanSwap,
        cloudCount = gem.Clouds, lockedBySpecial = gem.IsLocked, innerGem = gem.Inner,
    };

    void Load(Gem gem, GemSaveData saved)
    {
        (gem.Color, gem.FormerColor, gem.Type) = (saved.gemColor, saved.preChangeColorIndex, (GemType)saved.gemType);
        // The save has a type for each direction of a rocket, the board one type and a flag. The
        // right side is evaluated before either is assigned, so the flag still sees the saved
        // type.
        if (gem.Type is GemType.HORIZONTAL_ROCKET or GemType.VERTICAL_ROCKET) (gem.IsHorizontal, gem.Type) = (gem.Type == GemType.HORIZONTAL_ROCKET, GemType.ROCKET);
        (gem.Ticks, gem.Damage) = (saved.bombTicks, saved.bombDamage);
        (gem.SpawnsOrbs, gem.StartsWithSkill, gem.HasNoBottom) = (saved.canSpawnOrbs, saved.shouldSpawnInitialSkill, saved.bottomFallsOut);
        (gem.IsHole, gem.IsPassable, gem.IsLocked) = (saved.isHole, saved.canPassThrough, saved.lockedBySpecial);
        (gem.Clouds, gem.Inner) = (saved.cloudCount, saved.innerGem);
        if (gem.Type == GemType.VINE) vines.Add(gem);
        if (gem.Type == GemType.NORMAL && !gem.HasColor) gem.Color = dice.Next(Gem.Colors);
    }
}
