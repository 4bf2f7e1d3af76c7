namespace Engine;

/// <summary>
/// Hears of something for a component. If that fails, whoever tells of it and all others who hear it go on: a card that cannot be
/// written anew must not end the battle behind it.
/// </summary>
sealed class Ear(Component owner, Delegate handler)
{
    /// <summary>The event without the one who hears it with this handler.</summary>
    public static T? Leave<T>(T? told, T handler) where T : Delegate
    {
        foreach (var hearer in Delegate.EnumerateInvocationList(told))
            if (hearer.Target is Ear ear && ear.IsFor(handler)) return (T?)Delegate.Remove(told, hearer);
        return told;
    }

    public void Hear()
    {
        try { ((Action)handler)(); }
        catch (Exception error) { Fail(error); }
    }

    public void Hear<A>(A a)
    {
        try { ((Action<A>)handler)(a); }
        catch (Exception error) { Fail(error); }
    }

    public void Hear<A, B>(A a, B b)
    {
        try { ((Action<A, B>)handler)(a, b); }
        catch (Exception error) { Fail(error); }
    }

    public void Hear<A, B, C>(A a, B b, C c)
    {
        try { ((Action<A, B, C>)handler)(a, b, c); }
        catch (Exception error) { Fail(error); }
    }

    public void Hear<A, B, C, D>(A a, B b, C c, D d)
    {
        try { ((Action<A, B, C, D>)handler)(a, b, c, d); }
        catch (Exception error) { Fail(error); }
    }

    bool IsFor(Delegate other) => handler.Equals(other);

    void Fail(Exception error) => Log.Error($"{owner.GetType().Name} failed at what it heard", error);
}
