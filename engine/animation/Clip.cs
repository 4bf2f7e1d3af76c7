namespace Engine;

/// <summary>Something a clip calls out at a point of its course, from 0 to 1, with a number for whoever listens.</summary>
public readonly record struct ClipEvent(float At, string Name, float Number = 0);

/// <summary>One movement of an animated picture.</summary>
public sealed record Clip(string Name, float Seconds, bool Loop = false)
{
    public ClipEvent[] Events { get; init; } = [];
}

/// <summary>An animated picture's clips, and how it looks at any point of them.</summary>
public abstract class AnimatorController
{
    /// <summary>The clip of this name; none when there is none.</summary>
    public abstract Clip? Find(string state);

    /// <summary>The state that an animator's switches ask for right now; none to let the current one go on.</summary>
    /// <param name="raised">The switch that was just turned on, if that is why it is asked.</param>
    public abstract string? Choose(Animator animator, string? raised);

    /// <summary>Paints the picture with its anchor at the origin, y down.</summary>
    public abstract void Paint(Painter painter, Animator animator, Color tint);

    /// <summary>Puts together what moves otherwise than in frames; none for a name that it does not know.</summary>
    public static Func<string, AnimatorController?>? Maker { get; set; }

    /// <summary>The moving picture of this name, with or without "Controller" at its end.</summary>
    public static AnimatorController? Named(string name)
    {
        if (name.EndsWith("Controller", StringComparison.Ordinal)) name = name[..^"Controller".Length];
        return Maker?.Invoke(name) ?? FrameController.Of(name);
    }
}
