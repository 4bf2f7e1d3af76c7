namespace Brindlecove;

/// <summary>
/// What the rules know of one gem, or of the hole that is in its place. There are as many as the board has cells: a broken gem waits above
/// its column and falls in again as another one.
/// </summary>
public sealed class Gem(int id)
{
    /// <summary>Marks what has no colour of a gem; the values are those of saved battles.</summary>
    public const int NoColor = -1, PassableColor = -2, HoleColor = -15;

    public const int Colors = 6;

    public readonly int Id = id;
    public int X, Y;
    public int Color, FormerColor;
    public GemType Type;

    /// <summary>The way a rocket flies.</summary>
    public bool IsHorizontal;

    /// <summary>The moves that an orb has left, and what it does then.</summary>
    public int Ticks, Damage;

    public bool IsHole, IsPassable, IsLocked;
    public int Clouds;
    public PZInnerGem? Inner;

    /// <summary>Marks of the layout that only saved battles keep.</summary>
    public bool SpawnsOrbs, StartsWithSkill, HasNoBottom;

    /// <summary>The player moved it, or two rows cross in it: what they make stands here.</summary>
    public bool IsMarked;

    /// <summary>Something flies towards it; until that arrives it stays.</summary>
    public bool IsTargeted;

    /// <summary>It waits above its column.</summary>
    public bool IsWaiting;

    /// <summary>Its next swap stays even if it matches nothing.</summary>
    public bool SwapsFreely;

    public readonly PZFallPath Fall = new();

    /// <summary>Whether it stays where it is whatever is below it.</summary>
    public bool IsFixed => IsHole || IsLocked || Clouds > 0;

    public bool CanSwap => !IsFixed && Type is not (GemType.NONE or GemType.EMPTY);

    public bool HasColor => Color is >= 0 and < Colors && Clouds == 0;

    public bool IsDropable => Type is GemType.CAKE or GemType.SWORD_ORB or GemType.HELLFIRE or GemType.ENERGIZE or GemType.GRAVE;

    /// <summary>An orb that leaves at the bottom; a cake is eaten there instead.</summary>
    public bool DropsOut => IsDropable && Type != GemType.CAKE;

    /// <summary>Whether a blast has an effect on it.</summary>
    public bool CanBlast => !IsHole && !IsDropable && Type is not (GemType.NONE or GemType.EMPTY);

    /// <summary>Makes it a plain gem.</summary>
    public void Reset(int color)
    {
        (Color, FormerColor, Type, IsHorizontal, Ticks, Damage) = (color, color, GemType.NORMAL, false, 0, 0);
        (IsHole, IsPassable, IsLocked, Clouds, Inner) = (false, false, false, 0, null);
        (SpawnsOrbs, StartsWithSkill, HasNoBottom) = (false, false, false);
        (IsMarked, IsTargeted, SwapsFreely) = (false, false, false);
    }

    public override string ToString() => $"Gem {Id}: {X}-{Y}";
}
