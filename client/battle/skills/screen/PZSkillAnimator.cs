using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The banner that slides in on the side of the Zindle whose skill acts. 400 x 104; its place is where it rests.</summary>
[Pending("its looks")]
public sealed class PZSkillAnimator : Widget
{
    /// <summary>It is the enemy's.</summary>
    public bool enemy { get; init; }

    /// <param name="stacks">Shown as "2X" from 1 on.</param>
    public Routine Animate(MonsterProto monster, SkillProto? skill, string skillText, string skillHeader, int stacks = 0) => Run(Nothing());

    static IEnumerator<Wait> Nothing() { yield break; }
}
