/*
 * Turns a recipe, which is a tree of parts, into a view of limbs and recorded pieces, seen from
 * one side and either moving or still. Compose sets up the body's limb and starts the walk: Emit
 * paints a part between its back and front children, and Hang places each child and calls Emit
 * again. A Brush carries colours and matrices down the tree, while the view and the open recorder
 * are shared by the whole walk. Pieces are added in painting order, so the order of calls decides
 * what covers what.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>
/// Puts a creature together: hangs each part on its parent's point, gives it its colours, and paints outline and light
/// so that they stay the same however a part is turned or scaled.
/// </summary>
sealed class CreatureComposer
{
    const float Outline = 6;
    const float Degrees = MathF.PI / 180;
    static readonly SKColor ink = SKColor.Parse("#2a1a3e");

    readonly CreatureRecipe recipe;
    readonly bool far;
    readonly string? eyes;
    readonly bool moving;
    readonly CreatureView view = new();

    /// <summary>
    /// Null between pieces. Canvas opens it at the first path and Close hands it to the view, so
    /// what is painted in a row for one limb shares a piece.
    /// </summary>
    PieceRecorder? open;

    CreatureComposer(CreatureRecipe recipe, bool far, string? eyes, bool moving) => (this.recipe, this.far, this.eyes, this.moving) = (recipe, far, eyes, moving);

    /// <summary>The creature cut into limbs that can move and blink.</summary>
    public static CreatureView Moving(CreatureRecipe recipe, bool far) => new CreatureComposer(recipe, far, null, true).Compose();

    /// <summary>The creature in one piece, if wanted with other eyes.</summary>
    public static CreatureView Still(CreatureRecipe recipe, bool far, string? eyes = null) => new CreatureComposer(recipe, far, eyes, false).Compose();

    CreatureView Compose()
    {
        var body = recipe.Body;
        if (CreatureKit.Part(body.Part) is not { } part) return view;
        var whole = Matrix3x2.CreateScale(recipe.Scale);
        // Float is divided by the scale that follows, so it counts in finished units: ground 100,
        // body scale 1.2, Float 30 and recipe scale 1.5 give (-120 - 20) * 1.5 = -210, of which 30
        // is air.
        var stand = Matrix3x2.CreateTranslation(0, -GroundOf(part) * body.Scale - recipe.Float / recipe.Scale);
        var linear = Turned(body);
        // Limb 0 must exist before Emit, as the brush names that index and Build reads its Rest.
        view.Limbs.Add(new Limb("body", -1, stand * whole));
        var brush = new Brush(Colors(body, recipe.Palette), linear * whole, linear, 0);
        Emit(body, part, brush);
        Close();
        var (box, trunk) = (view.Bounds(), view.Bounds("body", "head"));
        view.Build = new Build(-box.Top, box.Width, -box.Left, -view.Limbs[0].Rest.M32, trunk.Right, trunk.Width > -trunk.Top * 1.05f);
        return view;
    }

    /// <summary>How far below the body's origin the ground lies: the longest leg, or the body itself.</summary>
    float GroundOf(KitPart part)
    {
        // A part without a ground mark begins at 0. A leg hung at 60 with Dy 5 and a sole at 40,
        // scaled by 1.5, reaches 60 + 5 + 60 = 125; its Turn is not counted.
        var ground = part.Points.TryGetValue("ground", out var mark) ? mark.Y : 0;
        foreach (var child in recipe.Body.Parts)
            if (part.TryPoint(child.Point, far, out var point) && CreatureKit.Part(child.Part)?.Points.TryGetValue("sole", out var sole) == true)
                ground = Math.Max(ground, point.Y + child.Dy + sole.Y * child.Scale);
        return ground;
    }

    /// <param name="Colors">What each slot means here.</param>
    /// <param name="Turned">All turning and scaling from the whole creature down to this part.</param>
    /// <param name="Place">From this part to the limb it moves with.</param>
    readonly record struct Brush(Dictionary<string, string> Colors, Matrix3x2 Turned, Matrix3x2 Place, int Limb);

    void Emit(RecipePart node, KitPart part, in Brush brush)
    {
        // A child without a layer is left out with all that hangs on it. Equal layers keep the
        // recipe's order, as OrderBy is stable.
        var children = node.Parts.Where(child => !child.IsPattern && Shown(child))
            .Select(child => (child, z: Order(child))).Where(entry => entry.z is not null).OrderBy(entry => entry.z).ToList();
        foreach (var (child, z) in children) if (z < 0) Hang(child, part, brush);
        Paint(part, node.Parts.Where(child => child.IsPattern && Shown(child)), brush);
        foreach (var (child, z) in children) if (z >= 0) Hang(child, part, brush);
    }

    /// <summary>
    /// Compares (View == "far") with far, so any other word counts as near.
    /// </summary>
    bool Shown(RecipePart node) => node.View is null || node.View == "far" == far;

    /// <summary>
    /// A Z of 3 lies in front when seen from near and becomes -3, behind, when seen from far,
    /// unless ZFar gives another. Without either, the kit's layer for the point decides.
    /// </summary>
    int? Order(RecipePart node) =>
        node.Z is not { } z ? far && node.ZFar is { } own ? own : CreatureKit.Layer(node.Point, far)
        : far ? node.ZFar ?? -z : z;

    void Hang(RecipePart node, KitPart parent, in Brush brush)
    {
        if (!parent.TryPoint(node.Point, far, out var point)) return;
        var isEyes = node.Point == "eyes";
        // Eyes on stalks look from further up, and can only be shut.
        var areOnStalks = isEyes && node.Part == "eyes/stalks";
        if (CreatureKit.Part(isEyes && !areOnStalks && eyes is not null ? eyes : node.Part) is not { } part) return;

        var turned = Turned(node);
        var place = turned * Matrix3x2.CreateTranslation(point + new Vector2(node.Dx, node.Dy)) * brush.Place;
        var inner = new Brush(Colors(node, brush.Colors), turned * brush.Turned, place, brush.Limb);
        // What is worn sets the gaze only while none is set; eyes replace it. This comes before a
        // new limb is added, because place still leads to the parent's limb here.
        if (isEyes || node.Point == "wear" && view.Eyes == default)
            view.Eyes = Vector2.Transform(part.TryPoint("gaze", far, out var gaze) ? Vector2.Transform(gaze, place) : place.Translation, view.Standing(brush.Limb));

        if (moving && CreatureMoves.IsLimb(node.Point))
        {
            view.Limbs.Add(new Limb(node.Point, brush.Limb, place));
            // The new limb's Rest holds the place now, so painting starts again from identity,
            // while Turned stays whole for outline and light. Parents get lower indices than their
            // children, which lets CreatureController place all limbs in one pass.
            inner = inner with { Place = Matrix3x2.Identity, Limb = view.Limbs.Count - 1 };
        }
        if (!moving || !isEyes)
        {
            Emit(node, part, inner);
            return;
        }
        // Ends the piece before the eyes, which would otherwise be tagged with the first look.
        // Each look then gets pieces of its own, and the controller skips those that do not match.
        Close();
        foreach (var (look, name) in CreatureMoves.Looks)
        {
            if ((name is null ? part : CreatureKit.Part(areOnStalks ? "eyes/stalksclosed" : name)) is { } looking) Emit(node, looking, inner);
            Close(look);
        }
    }

    static Matrix3x2 Turned(RecipePart node) =>
        Matrix3x2.CreateScale(node.Flip ? -node.Scale : node.Scale, node.Scale) * Matrix3x2.CreateRotation(node.Turn * Degrees);

    Dictionary<string, string> Colors(RecipePart node, Dictionary<string, string> above)
    {
        // Without colours of its own a part shares its parent's dictionary, so the result must not
        // be written to.
        if (node.Colors.Count == 0) return above;
        var colors = new Dictionary<string, string>(above);
        foreach (var (slot, color) in node.Colors) colors[slot] = recipe.Palette.GetValueOrDefault(color, color);
        return colors;
    }

    void Paint(KitPart part, IEnumerable<RecipePart> patterns, in Brush brush)
    {
        var paths = part.Paths.Where(path => path.Shows(far)).ToList();
        var first = true;
        for (var i = 0; i < paths.Count; i++)
        {
            var path = paths[i];
            if (path.Kind == StrokeKind.Line) PaintLine(path, brush);
            if (path.Kind != StrokeKind.Form) continue;
            var details = new List<Detail>();
            // Patterns go on the first form only, and before its own details, which therefore lie
            // over them.
            if (first)
                foreach (var pattern in patterns) AddPattern(details, part, pattern, brush);
            first = false;
            // Only the unbroken run after a form belongs to it: of Form, In, Line, Inline it takes
            // the In, as the line ends the run.
            for (var j = i + 1; j < paths.Count && paths[j].Kind is StrokeKind.In or StrokeKind.Inline; j++)
                details.Add(new Detail(paths[j], Matrix3x2.Identity, brush.Colors));
            PaintForm(path, details, brush);
        }
    }

    readonly record struct Detail(KitPath Path, Matrix3x2 Place, Dictionary<string, string> Colors);

    void AddPattern(List<Detail> details, KitPart parent, RecipePart node, in Brush brush)
    {
        if (!parent.TryPoint(node.Point, far, out var point) || CreatureKit.Part(node.Part) is not { } pattern) return;
        var place = Turned(node) * Matrix3x2.CreateTranslation(point + new Vector2(node.Dx, node.Dy));
        var colors = Colors(node, brush.Colors);
        foreach (var path in pattern.Paths)
            if (path.Shows(far)) details.Add(new Detail(path, place, colors));
    }

    void PaintLine(KitPath path, in Brush brush)
    {
        var thickness = path.StrokeWidth / Size(brush);
        using var paint = Stroke(ColorOf(path.Color, brush.Colors, 0), thickness);
        Canvas(brush, path.Path, thickness).DrawPath(path.Path, paint);
        open!.Canvas.Restore();
    }

    // Light falls from the top left: a thin light rim there, the flat colour, and a band of shade at the lower right.
    void PaintForm(KitPath form, List<Detail> details, in Brush brush)
    {
        var outline = Outline / Size(brush);
        var canvas = Canvas(brush, form.Path, outline);
        canvas.Save();
        canvas.ClipPath(form.Path, SKClipOperation.Intersect, antialias: true);
        using var fill = new SKPaint { IsAntialias = true, Color = ColorOf(form.Color, brush.Colors, form.Depth == 0 ? 0 : -1) };
        if (form.Depth == 0)
        {
            canvas.DrawPaint(fill);
            foreach (var detail in details) PaintDetail(canvas, detail, brush, 0);
        }
        else
        {
            // The offsets are given for the whole creature and turned back into the part's
            // coordinates, so light keeps its side. With Depth 10 at size 1 the rim is (3.3, 4.2),
            // and (-3.3, -4.2) in a part turned by 180 degrees.
            Matrix3x2.Invert(brush.Turned, out var toPart);
            var rim = Vector2.TransformNormal(new Vector2(0.33f, 0.42f) * form.Depth, toPart);
            var shade = Vector2.TransformNormal(new Vector2(-0.75f, -1) * form.Depth, toPart);
            // The lighter tone covers all first; the form in its own tone, moved to the lower
            // right, then leaves a rim of it at the top left.
            canvas.DrawPaint(fill);
            fill.Color = ColorOf(form.Color, brush.Colors, 0);
            canvas.Save();
            canvas.Translate(rim.X, rim.Y);
            canvas.DrawPath(form.Path, fill);
            canvas.Restore();
            foreach (var detail in details) PaintDetail(canvas, detail, brush, 0);

            // A clip stays where it was set when the matrix moves back, so only the strip outside
            // the shifted form is painted. Details are painted again there, one tone darker.
            canvas.Translate(shade.X, shade.Y);
            canvas.ClipPath(form.Path, SKClipOperation.Difference, antialias: true);
            canvas.Translate(-shade.X, -shade.Y);
            fill.Color = ColorOf(form.Color, brush.Colors, 1);
            canvas.DrawPaint(fill);
            foreach (var detail in details) PaintDetail(canvas, detail, brush, 1);
        }
        // Lifts the form's clip, which would cut off the outer half of the outline.
        canvas.Restore();
        using var stroke = Stroke(ink, outline);
        canvas.DrawPath(form.Path, stroke);
        canvas.Restore();
    }

    static void PaintDetail(SKCanvas canvas, in Detail detail, in Brush brush, int darker)
    {
        canvas.Save();
        canvas.Concat(CreatureView.ToSkia(detail.Place));
        var color = ColorOf(detail.Path.Color, detail.Colors, darker);
        using var paint = detail.Path.Kind == StrokeKind.Inline
            ? Stroke(color, detail.Path.StrokeWidth / Size(brush))
            : new SKPaint { IsAntialias = true, Color = color };
        canvas.DrawPath(detail.Path.Path, paint);
        canvas.Restore();
    }

    /// <summary>
    /// The root of the determinant is the common scale, and Abs keeps it real for mirrored parts.
    /// At 1.5 * 0.8 = 1.2 an outline of 6 is stroked 5 wide and comes out at 6 again.
    /// </summary>
    static float Size(in Brush brush) => MathF.Sqrt(MathF.Abs(brush.Turned.GetDeterminant()));

    static SKPaint Stroke(SKColor color, float width) => new()
    {
        IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Color = color,
        StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round,
    };

    /// <param name="darker">Steps from the named tone towards the shade; -1 is lighter.</param>
    static SKColor ColorOf(string name, Dictionary<string, string> colors, int darker)
    {
        var dot = name.IndexOf('.');
        var slot = dot < 0 ? name : name[..dot];
        // Tones run from light 0 over plain 1 to dark 2, and any ending but "light" means dark. A
        // dark name with darker 1 gives 3, which is held at 2.
        var tone = dot < 0 ? 1 : name[(dot + 1)..] == "light" ? 0 : 2;
        return CreatureKit.Ramp(colors.GetValueOrDefault(slot, slot))[Math.Clamp(tone + darker, 0, 2)];
    }

    /// <summary>The canvas of the piece that is being painted, with this part's matrix set and saved.</summary>
    SKCanvas Canvas(in Brush brush, SKPath path, float stroke)
    {
        // A piece moves with one limb, so another limb begins a new one, and a limb may have
        // several. Each caller owes one Restore for the saved matrix.
        if (open is not null && open.Limb != brush.Limb) Close();
        open ??= new PieceRecorder(brush.Limb);
        return open.Enter(brush.Place, path, stroke);
    }

    void Close(EyeLook? look = null)
    {
        if (open is null) return;
        view.Pieces.Add(open.Finish($"{recipe.Id}/{(far ? "far" : "near")}/{(moving ? "" : eyes ?? "whole")}{view.Pieces.Count}", look));
        open = null;
    }
}
