namespace Engine;

/// <summary>Whether the next picture differs from the last. Whatever alters a look says so; a still screen is not drawn again.</summary>
public static class Frame
{
    static bool changed = true;

    public static void Changed() => changed = true;

    /// <summary>The same for what one node shows. A town that lives on behind a page costs nothing.</summary>
    internal static void Changed(Node node) => changed = changed || (Camera.All.Count > 0 && !Ui.IsCovered && !World.IsStill) || Ui.Shows(node);

    /// <summary>Whether to draw, once.</summary>
    public static bool TakeChanged()
    {
        var was = changed;
        changed = false;
        return was;
    }
}
