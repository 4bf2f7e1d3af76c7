using Engine;

namespace Brindlecove;

/// <summary>Turns its gem into an orb of a skill, and back. The routines end when the gem has changed.</summary>
[Pending("the change")]
public sealed class PZMakeGemSpecial : Component
{
    public Routine MakeBomb(int ticks) => Run(Nothing());

    public Routine MakeHeadshot(int ticks) => Run(Nothing());

    public Routine MakeHellFire(int ticks) => Run(Nothing());

    public Routine MakeGraveOrb(int ticks) => Run(Nothing());

    public Routine MakePoison(int ticks) => Run(Nothing());

    public Routine MakeGlove(int ticks) => Run(Nothing());

    public Routine MakeEnergize(int ticks) => Run(Nothing());

    public Routine MakeSword(int ticks) => Run(Nothing());

    public Routine MakeLifeSteal(int colorIndex) => Run(Nothing());

    public Routine RunBecomeCake() => Run(Nothing());

    /// <summary>A bomb that has run out goes off; what it does to the player is the battle's business.</summary>
    public Routine BombDetonate() => Run(Nothing());

    public Routine ReturnBombsToNormal(GemType type) => Run(Nothing());

    static IEnumerator<Wait> Nothing() { yield break; }
}
