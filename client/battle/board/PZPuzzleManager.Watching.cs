/*
 * Turns the calls that the board's rules make through IPuzzleWatcher into movement, effects and
 * sound, and passes on what the battle and the skills count. The rules speak of a Gem; FaceOf
 * finds the PZGem that shows it. Shared state is the list of cakes, the battle's list of bombs,
 * the special made last, and the counts of the last move. What matters only during a fight goes
 * through Combat, while bombs and battleStats are reached through PZCombatManager.instance.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// What the rules tell is shown and heard, and the battle learns what concerns it.
public sealed partial class PZPuzzleManager : IPuzzleWatcher
{
    /// <summary>
    /// Null unless a battle is both running and in active combat, so callers drop their message
    /// outside a fight.
    /// </summary>
    static PZCombatManager? Combat => PZCombatManager.instance is { IsRunning: true, combatActive: true } combat ? combat : null;

    void IPuzzleWatcher.Swapping(Gem moved, Gem other)
    {
        Play(TQSoundManager.gemSwap);
        Slide(moved, other);
    }

    void IPuzzleWatcher.SwappingBack(Gem moved, Gem other)
    {
        Play(TQSoundManager.wrongMove);
        Slide(moved, other);
    }

    void Slide(Gem moved, Gem other)
    {
        FaceOf(moved).Slide(PZGemAnimationUtil.SwapTime);
        FaceOf(other).Slide(PZGemAnimationUtil.SwapTime);
    }

    void IPuzzleWatcher.Combining(Gem moved, Gem other)
    {
        // Two gems combined count as a match too: the hint ends and a covered board is uncovered.
        TellOfMatch();
        if (moved.Type == GemType.MOLOTOV && other.Type == GemType.MOLOTOV) Play(TQSoundManager.comboFire);
        Effects.Flash(FaceOf(other));
    }

    void IPuzzleWatcher.Matched()
    {
        TellOfMatch();
        Play(TQSoundManager.gemPop);
        // Combo 0 plays no fireworks. The index of the note stops at the last clip: with 8 clips,
        // a combo of 10 plays number 7.
        if (Puzzle.Combo > 0) TQSoundManager.instance?.PlayOneShot(TQSoundManager.ComboFireWorks, 0.5f);
        // Each match of a move sounds a note higher.
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.combos[Math.Min(Puzzle.Combo, TQSoundManager.combos.Count - 1)], 0.8f);
    }

    void IPuzzleWatcher.ComboChanged(int combo) => TQActionManager.Puzzle.OnComboChange?.Invoke(combo);

    void IPuzzleWatcher.Broken(Gem gem)
    {
        var face = FaceOf(gem);
        Forget(face);
        Effects.Break(face);
        face.LetGo();
        if (Becomes(gem) is { } special) face.MeltInto(special);
        else face.Pop();
        // Only plain gems with a colour charge the skills; specials and orbs give nothing.
        if (gem.Type == GemType.NORMAL && gem.HasColor) GiveSkillPoints(face);
    }

    /// <summary>The skills and the battle lose an orb.</summary>
    void Forget(PZGem face)
    {
        // Uses the manager itself and not Combat, so a bomb leaves the list even while no combat
        // is active.
        PZSkillManagerNew.Instance?.GemDestroyed(face);
        PZCombatManager.instance?.bombs.Remove(face);
    }

    void GiveSkillPoints(PZGem face)
    {
        if (Combat is not { } combat) return;
        // Elements are numbered one above the colours, so colour 0 is element 1. Player and enemy
        // are checked separately, and one gem can charge both if they share the element.
        var element = (Element)(face.colorIndex + 1);
        if (combat.activePlayer?.monster?.monster.MonsterElement == element)
        {
            // The conditions here decide only whether a gem is seen flying to the meter; the point
            // is added either way.
            if (combat is { b_CanUpdatePlayerSkillPoints: true, playerSkillIndicator: { isIndicatorActive: true } meter }) Effects.Fly(face, meter.Node);
            combat.AddPlayerSkillPoint(1);
        }
        if (combat.activeEnemy?.monster?.monster.MonsterElement == element)
        {
            if (combat is { b_CanUpdateEnemySkillPoints: true, enemySkillIndicator: { isIndicatorActive: true } meter }) Effects.Fly(face, meter.Node);
            combat.AddEnemySkillPoint(1);
        }
    }

    /// <summary>
    /// Written by Made and read by Becomes, which accepts it only in the same frame, so it needs no
    /// clearing. A broken gem must also share its row or column, and its colour unless the special
    /// is a MOLOTOV.
    /// </summary>
    PZGem? made;
    long madeIn;

    /// <summary>What the gems of a match have become together, when this is one of them: they are broken right after it was made.</summary>
    PZGem? Becomes(Gem gem) =>
        madeIn == Time.Frames && made is { } special && (gem.X == special.boardX || gem.Y == special.boardY) && (gem.Color == special.colorIndex || special.gemType == GemType.MOLOTOV) ? special : null;

    void IPuzzleWatcher.Freed(Gem gem, GemType held)
    {
        FaceOf(gem).PopIn();
        Effects.Free(FaceOf(gem), held);
    }

    void IPuzzleWatcher.Made(Gem gem)
    {
        var face = FaceOf(gem);
        // The face lives on as a special, so skills and bombs must drop it here just as when a gem
        // breaks.
        Forget(face);
        if (PZCombatManager.instance is { } combat)
        {
            if (gem.Type == GemType.ROCKET) combat.battleStats.rockets++;
            if (gem.Type == GemType.GRENADE) combat.battleStats.grenades++;
            if (gem.Type == GemType.MOLOTOV) combat.battleStats.rainbows++;
        }
        Play(gem.Type switch { GemType.ROCKET => TQSoundManager.RocketCreate, GemType.GRENADE => TQSoundManager.GrenadeCreate, _ => TQSoundManager.CocktailCreate });
        face.PopIn();
        Effects.Flash(face);
        (made, madeIn) = (face, Time.Frames);
    }

    void IPuzzleWatcher.Changed(Gem gem)
    {
        FaceOf(gem).PopIn();
        Effects.Free(FaceOf(gem), gem.Type);
    }

    void IPuzzleWatcher.RocketFired(int x, int y, bool isHorizontal, int color)
    {
        Play(TQSoundManager.rocket);
        Play(TQSoundManager.stripeBombMatch);
        var length = isHorizontal ? boardWidth : boardHeight;
        var place = isHorizontal ? x : y;
        // The last two numbers are the cells after and before the rocket: on a width of 6, a
        // horizontal one at x = 2 has 3 to its right and 2 to its left.
        Effects.Fire(x, y, isHorizontal, length - 1 - place, place);
    }

    void IPuzzleWatcher.Hit(Gem gem) => Effects.Hit(FaceOf(gem));

    void IPuzzleWatcher.FlameFired(Gem molotov, Gem target, float delay, float time) => Effects.Burn(molotov, target, delay, time);

    void IPuzzleWatcher.Exploded(int x, int y, int width)
    {
        Play(TQSoundManager.gemExplode);
        Effects.Explode(x, y, width);
    }

    void IPuzzleWatcher.Falling(List<Gem> gems)
    {
        foreach (var gem in gems)
        {
            var face = FaceOf(gem);
            // A gem can fall more than once, so both lists are searched first to keep each face in
            // them a single time.
            if (gem.Type == GemType.CAKE && !cakes.Contains(face)) AddCake(face);
            if (IsCountedByBattle(gem) && PZCombatManager.instance is { } combat && !combat.bombs.Contains(face)) combat.bombs.Add(face);
            face.Fall();
        }
    }

    void IPuzzleWatcher.Moved(int[] broken, int combo, bool isFree)
    {
        // The same array is refilled for each move, so a listener that wants to keep the counts
        // has to copy them.
        broken.CopyTo(currGems, 0);
        OnMove?.Invoke(currGems, combo, isFree);
        Combat?.OnBreakGems(currGems, combo, isFree);
    }

    void IPuzzleWatcher.Rested(bool hasSwapped)
    {
        if (shuffleLabel.Alpha > 0) ShowMessage("");
        // Every rest ends the drag; only one after a successful swap is also reported as such, and
        // after the drag.
        TQActionManager.Puzzle.OnDragFinished?.Invoke();
        if (hasSwapped) TQActionManager.Puzzle.OnGemSwapSuccess?.Invoke();
    }

    void IPuzzleWatcher.Shuffling(bool isWanted, float delay)
    {
        ShowMessage(isWanted ? "Shuffling..." : Shuffled);
        // Waiting gems are left out of the slide.
        foreach (var gem in Puzzle.Gems)
            if (!gem.IsWaiting) FaceOf(gem).Slide(PZGemAnimationUtil.ShuffleTime, delay);
        Combat?.SaveWithBoardSnapshot();
    }

    void IPuzzleWatcher.Stuck()
    {
        // A selected item holds the message back, as the player needs to see the gems; without a
        // BattleItemsManager the message is shown.
        if (BattleItemsManager.instance?.currentlySelectedBattleItem is null) ShowMessage(NoMoves);
    }

    /// <summary>Gems broken of each colour in the last move.</summary>
    readonly int[] currGems = new int[Gem.Colors];

    /// <summary>What the battle is told of each move: the gems broken of each colour, the combo, and whether it was an item's work that costs no move.</summary>
    public Action<int[], int, bool>? OnMove { get; set; }

    /// <summary>
    /// Stays silent when there is no sound manager.
    /// </summary>
    static void Play(string clip) => TQSoundManager.instance?.PlayOneShot(clip);
}
