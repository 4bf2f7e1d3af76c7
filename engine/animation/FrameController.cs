using System.Collections.Concurrent;
using System.Text.Json;

namespace Engine;

/// <summary>A picture in frames, or in layers that lie over each other.</summary>
public sealed class FrameController : AnimatorController
{
    static readonly ConcurrentDictionary<string, FrameController?> known = new();
    static readonly Lazy<JsonElement> index = new(() => JsonDocument.Parse(Resources.Bytes("index.json") ?? "{}"u8.ToArray()).RootElement);

    readonly Clip clip;
    readonly Art[] frames, layers;

    FrameController(Clip clip, Art[] frames, Art[] layers) => (this.clip, this.frames, this.layers) = (clip, frames, layers);

    public static FrameController? Of(string name) => known.GetOrAdd(name, Read);

    public override Clip? Find(string state) => clip;

    public override string? Choose(Animator animator, string? raised) => animator.State.Length == 0 ? clip.Name : null;

    public override void Paint(Painter painter, Animator animator, Color tint)
    {
        foreach (var layer in layers) Paint(painter, layer, tint);
        if (frames.Length == 0) return;
        var time = clip.Loop ? animator.Time % 1 : animator.Time;
        if (time < 1) Paint(painter, frames[Math.Clamp((int)(time * frames.Length), 0, frames.Length - 1)], tint);
    }

    static void Paint(Painter painter, Art art, Color tint) =>
        painter.Draw(art, new Box(-art.Anchor.X, -art.Anchor.Y, art.Size.X, art.Size.Y), tint);

    static FrameController? Read(string name)
    {
        if (index.Value.TryGetProperty("animations", out var all) && all.TryGetProperty(name, out var animation))
        {
            var frames = Pictures(animation, "frames");
            var fps = animation.TryGetProperty("fps", out var rate) ? rate.GetSingle() : 12;
            var loop = frames.Length == 0 || (animation.TryGetProperty("loop", out var looping) && looping.GetBoolean());
            return new FrameController(new Clip(name, Math.Max(1, frames.Length) / fps, loop), frames, Pictures(animation, "layers"));
        }
        // A still picture can be asked for as a moving one, too.
        return Art.Find(name) is { } still ? new FrameController(new Clip(name, 1, true), [still], []) : null;
    }

    static Art[] Pictures(JsonElement animation, string list) =>
        animation.TryGetProperty(list, out var names) ? [.. names.EnumerateArray().Select(name => Art.Find(name.GetString()!)).OfType<Art>()] : [];
}
