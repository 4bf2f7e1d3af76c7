namespace Brindlecove;

/// <summary>Hears what happens on a board, at the moment when it happens.</summary>
public interface IPuzzleWatcher
{
    /// <summary>Two gems change places.</summary>
    void Swapping(Gem moved, Gem other) { }

    /// <summary>They did not match, and change back.</summary>
    void SwappingBack(Gem moved, Gem other) { }

    /// <summary>A special gem does something together with the one it was swapped with.</summary>
    void Combining(Gem moved, Gem other) { }

    /// <summary>Some gems match.</summary>
    void Matched() { }

    void ComboChanged(int combo) { }

    /// <summary>It leaves its cell, and will fall in again as another one.</summary>
    void Broken(Gem gem) { }

    /// <summary>Its lock or vine breaks; the gem stays.</summary>
    void Freed(Gem gem, GemType held) { }

    /// <summary>It has become a rocket, a grenade or a molotov.</summary>
    void Made(Gem gem) { }

    /// <summary>It looks different.</summary>
    void Changed(Gem gem) { }

    void RocketFired(int x, int y, bool isHorizontal, int color) { }

    /// <summary>A flame sets off after a while, and is there after so many seconds more.</summary>
    void FlameFired(Gem molotov, Gem target, float delay, float time) { }

    /// <summary>A rocket or a flame has reached it.</summary>
    void Hit(Gem gem) { }

    /// <param name="width">How many cells wide the blast is.</param>
    void Exploded(int x, int y, int width) { }

    void Falling(List<Gem> gems) { }

    /// <summary>An orb has reached the bottom and leaves.</summary>
    void DroppedOut(Gem orb) { }

    void EatingCake(Gem cake) { }

    void CakesEaten() { }

    void VineGrew(Gem vine, Gem over) { }

    /// <summary>A move has done all that it does.</summary>
    /// <param name="broken">The gems of each colour.</param>
    /// <param name="isFree">It was none of the player's moves, but the work of an item.</param>
    void Moved(int[] broken, int combo, bool isFree) { }

    /// <summary>The player may move again.</summary>
    /// <param name="hasSwapped">Two gems stay where the player moved them.</param>
    void Rested(bool hasSwapped) { }

    /// <summary>The gems go to new places: the player wants it, or no move was left.</summary>
    /// <param name="delay">When they set off.</param>
    void Shuffling(bool isWanted, float delay) { }

    /// <summary>No move is left, and none can be had by shuffling.</summary>
    void Stuck() { }
}
