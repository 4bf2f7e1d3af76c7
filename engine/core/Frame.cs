namespace Engine;

/// <summary>Whether the next picture differs from the last. Whatever alters a look says so; a still screen is not drawn again.</summary>
public static class Frame
{
    static bool changed = true;

    public static void Changed() => changed = true;

    /// <summary>Whether to draw, once.</summary>
    public static bool TakeChanged()
    {
        var was = changed;
        changed = false;
        return was;
    }
}
