using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One side's skill meter: its icon fills up with each gem of the Zindle's element. A tap explains the skill. 70 x 70.</summary>
[Pending("its looks")]
public sealed class PZSkillIndicator : Widget
{
    /// <summary>It is the enemy's.</summary>
    public bool enemy { get; init; }

    public int maxPoints { get; private set; }
    public bool ready { get; private set; }

    /// <summary>Whether its side has a skill at all.</summary>
    public bool isIndicatorActive => maxPoints > 0;

    public void Init(SkillProto? skill, Element userElement, SKillOwnerType owner) { }

    public void SetPoints(int currPoints) { }

    /// <param name="amount">1 while the skill runs, 0 when it may fill again.</param>
    public void LockIndicator(float amount) { }

    public void FadeOut() { }

    /// <summary>Out of sight at once.</summary>
    public void ShutOff() { }
}
