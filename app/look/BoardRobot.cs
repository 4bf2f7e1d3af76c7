using Engine;

namespace Brindlecove.App;

/// <summary>Makes moves on the board of a battle.</summary>
public static class BoardRobot
{
    /// <summary>The best move there is, or any; tells whether there was one.</summary>
    public static bool Move(bool isGood = true) => PZPuzzleManager.instance is { CanMoveGems: true } board && Move(board.Puzzle, isGood);

    /// <summary>Moves if it is the player's turn, and sends somebody into the fight if there has to be.</summary>
    public static bool Plays(PZCombatManager battle, bool isGood = true)
    {
        if (!battle.activePlayer.alive)
        {
            if ((battle.playerGoonies.Find(static zindle => zindle.currHP > 0) ?? TQMonsterManager.instance?.clanDonatedMonster) is { currHP: > 0 } next) TQActionManager.Puzzle.OnDeploy?.Invoke(next);
            return false;
        }
        // What is explained covers the board, which holds players back but not this one.
        return !TQTutorialManager.IsOn && battle.activeEnemy.alive && PZCombatScheduler.instance!.GetCurrentMove() == CombatTurn.PLAYER && Move(isGood);
    }

    /// <summary>The same on a board without a picture.</summary>
    public static bool Move(Puzzle puzzle, bool isGood)
    {
        var (matches, best, moved, with) = (new Matches(), double.NegativeInfinity, default(Gem), default(Gem));
        foreach (var gem in puzzle.Cells.All)
            foreach (var side in MoveFinder.Sides)
            {
                if (gem is not { CanSwap: true } || puzzle.Cells.At(gem.X + side.X, gem.Y + side.Y) is not { CanSwap: true } other || !PZPuzzleManager.MayMove(gem, other)) continue;
                double worth = Worth(puzzle, gem, other, matches);
                if (worth == 0) continue;
                if (!isGood) worth = -Chance.Next();
                if (worth > best) (best, moved, with) = (worth, gem, other);
            }
        return moved is not null && puzzle.Swap(moved, with!);
    }

    static bool IsPower(Gem gem) => gem.Type is GemType.ROCKET or GemType.GRENADE;

    // What leaves at the bottom does not burn with it: both would change back for ever.
    static bool Ignites(Gem molotov, Gem with) => molotov.Type == GemType.MOLOTOV && !with.IsDropable;

    static int Worth(Puzzle puzzle, Gem gem, Gem other, Matches matches)
    {
        if (Ignites(gem, other) || Ignites(other, gem) || IsPower(gem) && IsPower(other)) return 100;
        puzzle.Cells.Swap(gem, other);
        matches.Clear();
        matches.Find(puzzle.Cells);
        puzzle.Cells.Swap(gem, other);
        var broken = 0;
        for (var i = 0; i < matches.Count; i++) broken += matches[i].gems.Count;
        return broken;
    }
}
