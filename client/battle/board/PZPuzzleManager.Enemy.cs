using Engine;

namespace Brindlecove;

// What enemies and their skills do to the board.
public sealed partial class PZPuzzleManager
{
    /// <summary>The cakes on the board.</summary>
    public readonly List<PZGem> cakes = [];

    public int maxCakes { get => surprises.MostCakes; set => surprises.MostCakes = value; }

    /// <summary>How likely a gem that falls in is a cake, from 0 to 1.</summary>
    public float currCakeChance { get => surprises.CakeChance; set => surprises.CakeChance = value; }

    /// <summary>Bombs among the gems that fall in: how many there are at least and at most, and how likely it is in between.</summary>
    public bool canSpawnBombs { get => surprises.HasBombs; set => surprises.HasBombs = value; }
    public int minBombs { get => surprises.FewestBombs; set => surprises.FewestBombs = value; }
    public int maxBombs { get => surprises.MostBombs; set => surprises.MostBombs = value; }
    public float bombChance { get => surprises.BombChance; set => surprises.BombChance = value; }
    public int bombColor { get => surprises.BombColor; set => surprises.BombColor = value; }
    public int bombTicks { get => surprises.BombTicks; set => surprises.BombTicks = value; }
    public int bombDamage { get => surprises.BombDamage; set => surprises.BombDamage = value; }

    /// <summary>The colour whose gems fall in as poison; below 0 for none.</summary>
    public int poisonColor { get => surprises.PoisonColor; set => surprises.PoisonColor = value; }

    /// <summary>Plain gems of a colour; others are given the colour if there are too few.</summary>
    public List<PZGem> PickBombs(int colorIndex, int count) => Faces(Puzzle.PickOfColor(colorIndex, count));

    /// <summary>Plain gems from which something can fall out of the board, of its upper half if there are enough.</summary>
    public List<PZGem> PickGemsForDropable(int count) => Faces(Puzzle.PickToDrop(count));

    List<PZGem> Faces(List<Gem> gems)
    {
        foreach (var gem in gems) FaceOf(gem).Refresh();
        return [.. gems.Select(FaceOf)];
    }

    /// <summary>All cakes become gems, and no more are baked.</summary>
    public void ResetCakes()
    {
        foreach (var cake in cakes) cake.specialGemChanger.RunRevertFromCake();
        cakes.Clear();
        (maxCakes, currCakeChance) = (0, 0);
    }

    internal void AddCake(PZGem cake)
    {
        cakes.Add(cake);
        PZSkillManagerNew.Instance?.AddNewCakeToSpecialGems(cake);
    }

    void IPuzzleWatcher.EatingCake(Gem cake)
    {
        var face = FaceOf(cake);
        face.FlyOff(Combat?.activeEnemy?.Node, PZGemAnimationUtil.EatTime);
        cakes.Remove(face);
        PZSkillManagerNew.Instance?.AddCakeFromSpecialGems(face);
        if (Combat?.activeEnemy?.unit is { } enemy) enemy.animat = TQUnit.AnimationType.ATTACK;
    }

    void IPuzzleWatcher.CakesEaten()
    {
        if (Combat?.enemyDefSkill is not { } skill) return;
        foreach (var property in skill.Properties)
            if (property.Name == "SPEED_MULTIPLIER") PZCombatScheduler.instance?.CakeReset(property.SkillValue);
    }

    void IPuzzleWatcher.DroppedOut(Gem orb) => Effects.Flash(FaceOf(orb));

    void IPuzzleWatcher.VineGrew(Gem vine, Gem over) => FaceOf(over).GrowVine(over.Y < vine.Y);

    /// <summary>Shows the columns through which orbs leave the board.</summary>
    public void ActivateDropIcon()
    {
        foreach (var tile in boardBG) tile?.ShowSkillDropSprite();
    }

    public void DeActivateDropIcon()
    {
        foreach (var tile in boardBG) tile?.HideSkillDropSprite();
    }
}
