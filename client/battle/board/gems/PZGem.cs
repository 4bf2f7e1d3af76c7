using Engine;

namespace Brindlecove;

/// <summary>One gem of the board, or a hole in it: shows what the rules have made of it, and lets the player pull at it.</summary>
public sealed partial class PZGem : Component
{
    internal readonly PZPuzzleManager Manager;
    readonly PZGemSprite sprite = new();

    internal PZGem(PZPuzzleManager manager)
    {
        Manager = manager;
        specialGemChanger = new PZMakeGemSpecial(this);
        sprite.Components.Add(this);
        sprite.Components.Add(specialGemChanger);
    }

    /// <summary>What the rules know of it.</summary>
    internal Gem Gem { get; private set; } = new(-1);

    /// <summary>Its column, and its row from the bottom.</summary>
    public int boardX => Gem.X;
    public int boardY => Gem.Y;

    /// <summary>From 0 to 5 in the order of the elements; below 0 for none.</summary>
    public int colorIndex { get => Gem.Color; set => Look(Gem.Color = value); }

    public GemType gemType { get => Gem.Type; set => Look(Gem.Type = value); }

    public bool isHole => Gem.IsHole;

    /// <summary>What an enemy has laid on the board and what falls out of it at the bottom.</summary>
    public bool isDropable => Gem.IsDropable;

    /// <summary>The moves that an orb has left, and what it does then.</summary>
    public int bombTicks
    {
        get => Gem.Ticks;
        set
        {
            Gem.Ticks = value;
            specialGemChanger.BombLabelRefresh();
        }
    }

    public int bombDamage { get => Gem.Damage; set => Gem.Damage = value; }

    /// <summary>Its next swap is taken back when it matches nothing.</summary>
    public bool b_PerformReturnSwapCheck { get => !Gem.SwapsFreely; set => Gem.SwapsFreely = !value; }

    public PZMakeGemSpecial specialGemChanger { get; }

    public PZGemSprite gemSprite => sprite;

    /// <summary>One move has passed.</summary>
    /// <returns>Whether it has run out.</returns>
    public bool BombTick()
    {
        Gem.Ticks--;
        specialGemChanger.Run(specialGemChanger.BombTickAnimation());
        return Gem.Ticks <= 0;
    }

    /// <summary>Breaks it now. It costs no move.</summary>
    public void CheckDestroy() => Manager.Puzzle.Break(Gem);

    /// <summary>Shows another gem of the rules.</summary>
    internal void Become(Gem gem)
    {
        Gem = gem;
        StandStill();
        Refresh();
    }

    /// <summary>Shows what it is now.</summary>
    internal void Refresh()
    {
        sprite.Show(Gem);
        sprite.Alpha = Gem.IsWaiting ? 0 : 1;
        sprite.Touchable = !Gem.IsWaiting;
        specialGemChanger.BombLabelRefresh();
    }

    void Look<T>(T _) => Refresh();
}
