using Engine;

namespace Brindlecove;

/// <summary>Hears what the moves of its fighter call out: when a blow lands, and when an attack is over.</summary>
public sealed class TQAnimationEvents : Component
{
    const string Attacks = "Attack";

    int left, landed;

    /// <summary>How many blows the attack has that begins now.</summary>
    public int totalAttacks { set => (left, landed) = (value, 0); }

    Animator anim => Node.Get<TQUnit>()!.sprite.Animator;

    /// <summary>For a routine: until this blow has landed. An attack that was broken off, or that nobody can see, waits for nothing.</summary>
    public Wait Shot(int number) => Wait.Until(() => landed >= number || IsOver);

    public Wait EndOfAttack => Wait.Until(() => IsOver);

    bool IsOver => left == 0 || !anim.State.StartsWith(Attacks, StringComparison.Ordinal);

    public void shotFired() => landed++;

    /// <param name="startTime">From where the move is repeated for another blow.</param>
    public void endOfAttack(float startTime)
    {
        if (left > 0 && --left > 0) anim.Play(anim.State, startTime);
    }

    protected override void OnCreate() => anim.Called += Hear;

    void Hear(ClipEvent call)
    {
        if (call.Name == nameof(shotFired)) shotFired();
        else if (call.Name == nameof(endOfAttack)) endOfAttack(call.Number);
    }
}
