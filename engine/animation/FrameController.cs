/*
 * Turns named art into an animation with a single clip. Of reads a name once and keeps the result,
 * even a null for an unknown name. Since there is one clip, Find gives it for any state, and
 * Choose asks for it only while the animator has no state yet.
 */
using System.Collections.Concurrent;

namespace Engine;

/// <summary>A picture in frames, or in layers that lie over each other.</summary>
public sealed class FrameController : AnimatorController
{
    static readonly ConcurrentDictionary<string, FrameController?> known = new();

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
        // A looping clip drops its finished rounds: at time 2.5 with 4 frames, 0.5 * 4 picks frame
        // 2. One that does not loop draws no frame from time 1 on, while its layers stay.
        var time = clip.Loop ? animator.Time % 1 : animator.Time;
        if (time < 1) Paint(painter, frames[Math.Clamp((int)(time * frames.Length), 0, frames.Length - 1)], tint);
    }

    static void Paint(Painter painter, Art art, Color tint) =>
        painter.Draw(art, new Box(-art.Anchor.X, -art.Anchor.Y, art.Size.X, art.Size.Y), tint);

    static FrameController? Read(string name)
    {
        if (Art.Motion(name) is { } motion)
        {
            // Art without frames counts as one, so the length does not become 0, by which the
            // animator would divide.
            var seconds = Math.Max(1, motion.Frames.Length) / motion.FramesPerSecond;
            return new FrameController(new Clip(name, seconds, motion.Loops || motion.Frames.Length == 0), Pictures(motion.Frames), Pictures(motion.Layers));
        }
        // A still picture can be asked for as a moving one, too.
        return Art.Has(name) ? new FrameController(new Clip(name, 1, true), [Art.Find(name)], []) : null;
    }

    static Art[] Pictures(string[] names) => [.. names.Select(Art.Find)];
}
