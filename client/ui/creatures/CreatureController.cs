using System.Collections.Concurrent;
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>
/// A creature that moves. Its switches are "Far" (seen from behind), "Running", "Attack" (a shot with "Ranged"), "Flinch" and "Stay"; its states are
/// "IdleNearLeft", "AttackFarLeft" and so on. An attack calls "shotFired" as it lands, and "endOfAttack" with the point from which it can be struck again.
/// </summary>
public sealed class CreatureController : AnimatorController
{
    static readonly ConcurrentDictionary<string, Lazy<CreatureController?>> known = new();
    static readonly Dictionary<string, Clip> clips = MakeClips();
    static readonly Art shadow = MakeShadow();

    readonly CreatureRecipe recipe;
    readonly CreatureView near, far;

    CreatureController(CreatureRecipe recipe)
    {
        this.recipe = recipe;
        (near, far) = (CreatureComposer.Moving(recipe, far: false), CreatureComposer.Moving(recipe, far: true));
    }

    /// <summary>The creature of this id, put together once; none when nobody has such a recipe.</summary>
    public static CreatureController? Of(string id) =>
        known.GetOrAdd(id, static id => new(() => CreatureRecipe.Exists(id) ? new CreatureController(CreatureRecipe.Read(id)) : null)).Value;

    /// <summary>From the ground to the top of its head, in units of the picture.</summary>
    public float Height => near.Build.Height;
    public float Width => near.Build.Width;

    /// <summary>How much of its width lies to the left of where it stands.</summary>
    public float Front => near.Build.Front;

    /// <summary>How far it reaches behind the place where it stood once it has been beaten.</summary>
    public float Lying => near.Build.IsLong ? 0.5f * Width + 0.4f * Height : 0.7f * Height + near.Build.Hips;

    public override Clip? Find(string state) => clips.GetValueOrDefault(state);

    public override string? Choose(Animator animator, string? raised)
    {
        var view = animator["Far"] ? "FarLeft" : "NearLeft";
        if (raised is "Attack" or "Flinch" or "Defeat") return states[(raised, view)];
        // A blow plays once, however long its switch stays on; a beaten creature stays down.
        var move = moves.GetValueOrDefault(animator.State, "");
        if (move is "Attack" or "Flinch" && animator[move] && animator.Time < 1) return null;
        if (move == "Defeat" && animator[move]) return null;
        return states[(animator["Running"] ? "Run" : animator["Stay"] ? "Stay" : animator["Joy"] ? "Joy" : animator["Tired"] ? "Tired" : "Idle", view)];
    }

    public override void Paint(Painter painter, Animator animator, Color tint)
    {
        if (tint.A >= 1)
        {
            PaintWhole(painter, animator, tint);
            return;
        }
        var reach = Height + Width;
        painter.PushFade(new Box(-reach, -reach, 2 * reach, reach * 1.3f), tint.A);
        PaintWhole(painter, animator, tint.WithAlpha(1));
        painter.PopFade();
    }

    void PaintWhole(Painter painter, Animator animator, Color tint)
    {
        var view = animator["Far"] ? far : near;
        var (move, last) = (moves.GetValueOrDefault(animator.State, ""), moves.GetValueOrDefault(animator.LastState, ""));
        var look = LookOf(animator, move);
        var outer = painter.Matrix;
        // A blow is felt at once; everything else begins softly.
        var blend = move is "Flinch" ? Math.Min(1, animator.Blend * 4) : animator.Blend;
        Span<Matrix3x2> places = stackalloc Matrix3x2[view.Limbs.Count];
        for (var i = 0; i < places.Length; i++)
        {
            var limb = view.Limbs[i];
            var pose = PoseOf(animator, move, limb, animator.Time + (move == "Idle" ? animator.Offset : 0), view.Build);
            if (blend < 1) pose = LimbPose.Mix(PoseOf(animator, last, limb, animator.LastTime, view.Build), pose, blend);
            places[i] = Place(limb, pose, view.Build.Hips);
            if (i == 0) PaintShadow(painter, view, places[0], tint);
            places[i] *= limb.Parent < 0 ? outer : places[limb.Parent];
        }
        foreach (var piece in view.Pieces)
        {
            if (piece.Look is { } eyes && eyes != look) continue;
            painter.Matrix = places[piece.Limb];
            painter.Draw(piece.Art, new Box(-piece.Art.Anchor.X, -piece.Art.Anchor.Y, piece.Art.Size.X, piece.Art.Size.Y), tint);
        }
        painter.Matrix = outer;
    }

    // Who shoots does not go there himself.
    static LimbPose PoseOf(Animator animator, string move, in Limb limb, float time, in Build build)
    {
        var pose = CreatureMoves.Pose(move, limb.Name, time, build);
        return limb.Parent < 0 && move == "Attack" && animator["Ranged"] ? pose with { Shift = pose.Shift * 0.3f } : pose;
    }

    // It stays on the ground, below the middle of the body: smaller while that is in the air, and longer when it lies.
    static void PaintShadow(Painter painter, CreatureView view, in Matrix3x2 body, Color tint)
    {
        Matrix3x2.Invert(view.Limbs[0].Rest, out var inBody);
        var (build, moved) = (view.Build, inBody * body);
        var middle = Vector2.Transform(new Vector2(0, -build.Height / 2), moved);
        var lies = Math.Min(1, MathF.Abs(moved.M12));
        var width = 0.72f * (build.Width + (build.Height - build.Width) * lies) * Math.Clamp(1 + moved.M32 / 400, 0.5f, 1);
        painter.Draw(shadow, Box.Around(new Vector2(middle.X, 0), new Vector2(width, Math.Min(width, build.Width) * 0.28f)), tint with { R = 1, G = 1, B = 1 });
    }

    // A mirrored limb turns the other way in its own coordinates, so that all of them turn alike on the screen. The feet keep to the ground
    // when the trunk grows or shrinks.
    static Matrix3x2 Place(in Limb limb, in LimbPose pose, float hips)
    {
        var turn = pose.Turn * MathF.PI / 180;
        if (limb.Rest.GetDeterminant() < 0) turn = -turn;
        var place = Matrix3x2.CreateScale(pose.Stretch) * Matrix3x2.CreateRotation(turn) * limb.Rest;
        place.Translation += new Vector2(pose.Shift.X, (limb.Parent < 0 ? (1 - pose.Stretch.Y) * hips : 0) - pose.Shift.Y);
        return place;
    }

    static EyeLook LookOf(Animator animator, string move)
    {
        // Who goes down of a blow does not look up again before that.
        if (move is "Flinch" or "Defeat" || animator["Flinch"]) return EyeLook.Hurt;
        if (move is "Cheer" or "Joy") return EyeLook.Happy;
        if (move is "Nap") return EyeLook.Closed;
        // Blinks come every two to five seconds, each creature at its own time.
        var clock = Time.Now + animator.Offset * 97;
        var every = 2 + animator.Offset * 3;
        return clock % every < (move == "Tired" ? 0.4 : 0.1) ? EyeLook.Closed : EyeLook.Open;
    }

    // Kept as table look-ups: names are compared in every frame, and nothing may be made anew there.
    static readonly Dictionary<string, string> moves = clips.Keys.ToDictionary(state => state, state => state.Replace("FarLeft", "").Replace("NearLeft", ""));
    static readonly Dictionary<(string, string), string> states = clips.Keys.ToDictionary(state => (moves[state], state[moves[state].Length..]), state => state);

    static Dictionary<string, Clip> MakeClips()
    {
        var all = new Dictionary<string, Clip>();
        foreach (var view in (string[])["FarLeft", "NearLeft"])
        {
            Add(new Clip("Idle" + view, CreatureMoves.IdleSeconds, Loop: true));
            Add(new Clip("Run" + view, CreatureMoves.RunSeconds, Loop: true));
            Add(new Clip("Stay" + view, 1, Loop: true));
            Add(new Clip("Tired" + view, CreatureMoves.TiredSeconds, Loop: true));
            Add(new Clip("Joy" + view, CreatureMoves.CheerSeconds, Loop: true));
            Add(new Clip("Cheer" + view, CreatureMoves.CheerSeconds));
            Add(new Clip("Flinch" + view, CreatureMoves.FlinchSeconds));
            Add(new Clip("Defeat" + view, CreatureMoves.DefeatSeconds));
            Add(new Clip("Greet" + view, CreatureMoves.GreetSeconds));
            Add(new Clip("Nap" + view, CreatureMoves.NapSeconds, Loop: true));
            Add(new Clip("Attack" + view, CreatureMoves.AttackSeconds) { Events = [new(CreatureMoves.Lands, "shotFired"), new(CreatureMoves.Struck, "endOfAttack", CreatureMoves.Wound)] });
        }
        return all;

        void Add(Clip clip) => all.Add(clip.Name, clip);
    }

    static Art MakeShadow()
    {
        using var ink = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#382a1a3e") };
        return new Art { Name = "creature shadow", Size = new(100), Anchor = new(50), Picture = Art.Record(new(100), canvas => canvas.DrawOval(50, 50, 50, 50, ink)) };
    }
}
