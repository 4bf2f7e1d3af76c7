/*
 * Compares the cost of a frame drawn by Painter with that of a like picture drawn by direct Skia
 * calls. Town, frames and labels are made once and shared by both ways. Run times the making of
 * new texts, then calls Measure for a surface in memory and, if MakeContext succeeds, for one on
 * OpenGL. Measure times each way twice: with finish handed over separately, and with finish inside
 * the timed action.
 */
using System.Numerics;
using Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Brindlecove.Bench;

/// <summary>A town with an interface over it, drawn by the painter and by bare calls of Skia, with the processor and with OpenGL.</summary>
static class DrawingBench
{
    const int Width = 1920, Height = 1080;
    static readonly float Scale = Height / Screen.UnitsHigh;

    static readonly TextStyle title = new("Baloo 2", 26) { Outline = 3, OutlineColor = Color.Hex(0x2a1a3e) };
    static readonly string message = string.Join(' ', Enumerable.Repeat("Who lends me a strong Zindle for the last boss of the bay?", 6));
    static readonly string[] texts = [.. Enumerable.Range(0, 80).Select(i => $"Level {i}")];
    static readonly (Art Art, Box Box)[] town = MakeTown(), frames = MakeFrames();
    /// <summary>
    /// Static fields are set in the order they stand, so title and texts must come before this one.
    /// </summary>
    static readonly (TextLayout Text, Vector2 Place)[] labels = MakeLabels();

    public static void Run(string[] _)
    {
        Screen.Resize(Width, Height);
        Console.WriteLine($"{town.Length} pictures, {frames.Length} frames, {labels.Length} labels");
        Figures.Time("a new number", () => TextLayout.Make("-1,486", title, 0, TextAlign.Center));
        Figures.Time("a new message", () => TextLayout.Make(message, title with { Size = 20 }, 400, TextAlign.Left));
        // Nothing is left to wait for when the processor draws, so finish is empty.
        using (var surface = SKSurface.Create(new SKImageInfo(Width, Height))) Measure("processor", surface, () => { });
        if (MakeContext() is not { } context) return;
        // The surface is disposed before the context it belongs to. The synchronous Submit waits
        // for the graphics card, so the times marked as shown include its work.
        using (context)
        using (var surface = SKSurface.Create(context, true, new SKImageInfo(Width, Height)))
            Measure("OpenGL", surface, () => context.Submit(synchronous: true));
    }

    static void Measure(string where, SKSurface surface, Action finish)
    {
        var painter = new Painter();
        Figures.Time($"{where}, painter", () => Paint(painter, surface), after: finish);
        Figures.Time($"{where}, painter, shown", () => { Paint(painter, surface); finish(); });
        // One image for each different picture, printed before the timing so that only its drawing
        // is measured.
        var images = town.Concat(frames).Select(item => item.Art).Distinct().ToDictionary(art => art, Print);
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(Resources.Folder, "fonts", "Baloo2-ExtraBold.ttf")), title.Size);
        Figures.Time($"{where}, bare Skia", () => PaintBare(surface, images, font), after: finish);
        Figures.Time($"{where}, bare Skia, shown", () => { PaintBare(surface, images, font); finish(); });
        foreach (var image in images.Values) image.Dispose();
    }

    static void Paint(Painter painter, SKSurface surface)
    {
        painter.Begin(surface);
        painter.Matrix = Matrix3x2.CreateScale(Scale);
        foreach (var (art, box) in town) painter.Draw(art, box, Color.White);
        foreach (var (art, box) in frames) painter.DrawSliced(art, box, Color.White);
        foreach (var (text, place) in labels) painter.Draw(text, place, Color.White);
        painter.End();
    }

    // An image for each picture, nine-slices by Skia, texts from strings.
    static void PaintBare(SKSurface surface, Dictionary<Art, SKImage> images, SKFont font)
    {
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.Black);
        canvas.ResetMatrix();
        canvas.Scale(Scale);
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (art, box) in town) canvas.DrawImage(images[art], Rect(box), new SKSamplingOptions(SKFilterMode.Linear), paint);
        foreach (var (art, box) in frames)
        {
            // The images were printed at Scale, so the slice must be in their pixels too. With 20
            // on each side, an image of 200 by 100 has its middle from 20, 20 to 180, 80.
            var (image, slice) = (images[art], art.Slice * Scale);
            var middle = new SKRectI((int)slice.X, (int)slice.Y, image.Width - (int)slice.Z, image.Height - (int)slice.W);
            canvas.DrawImageNinePatch(image, middle, Rect(box), SKFilterMode.Linear, paint);
        }
        // Half of a stroke lies inside the letter, where the fill drawn afterwards covers it: an
        // outline of 3 needs a width of 6.
        using var outline = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = title.Outline * 2, StrokeJoin = SKStrokeJoin.Round };
        paint.Color = SKColors.White;
        for (var i = 0; i < labels.Length; i++)
        {
            // Skia places text by its baseline, so the size is added to the top edge. Labels and
            // texts share their index.
            var (x, y) = (labels[i].Place.X, labels[i].Place.Y + title.Size);
            canvas.DrawText(texts[i], x, y, SKTextAlign.Left, font, outline);
            canvas.DrawText(texts[i], x, y, SKTextAlign.Left, font, paint);
        }
        surface.Flush();
    }

    /// <summary>
    /// The seed is fixed, so each run draws the same town. Grass lies in rows of 20, index 45 at
    /// 300, 68. The rest stands lower with each index, so nearer things cover those behind, and
    /// each box is moved by the anchor to put that point on the spot.
    /// </summary>
    static (Art, Box)[] MakeTown()
    {
        var dice = new Random(1);
        string[] names = ["residence1", "hospital2", "vault3", "laboratory1", "tree", "bush", "rock", "pine", "townhall5", "oildrill3"];
        var grass = Enumerable.Range(0, 400).Select(i => (Art.Find($"grass{i % 8 + 1}"), new Vector2(i % 20 * 60, i / 20 * 34)));
        var standing = Enumerable.Range(0, 150).Select(i => (Art.Find(names[i % names.Length]), new Vector2(dice.Next(1137), i * 4)));
        return [.. grass.Concat(standing).Select(item => (item.Item1, new Box(item.Item2.X - item.Item1.Anchor.X, item.Item2.Y - item.Item1.Anchor.Y, item.Item1.Size.X, item.Item1.Size.Y)))];
    }

    /// <summary>
    /// Eight to a row, two pictures in turn: index 9 is a bar 36 high at 148, 140.
    /// </summary>
    static (Art, Box)[] MakeFrames() =>
        [.. Enumerable.Range(0, 40).Select(i => (Art.Find(i % 2 == 0 ? "greenmenuoption" : "bar-track"), new Box(i % 8 * 140 + 8, i / 8 * 120 + 20, 130, i % 2 == 0 ? 64 : 36)))];

    static (TextLayout, Vector2)[] MakeLabels() =>
        [.. Enumerable.Range(0, 80).Select(i => (TextLayout.Make(texts[i], title, 0, TextAlign.Left), new Vector2(i % 8 * 140 + 20, i / 8 * 60 + 10)))];

    /// <summary>
    /// Renders at the final size, cut to whole pixels, so PaintBare need not enlarge it.
    /// </summary>
    static SKImage Print(Art art)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(art.Size.X * Scale), (int)(art.Size.Y * Scale)));
        surface.Canvas.Scale(Scale);
        surface.Canvas.DrawPicture(art.Picture);
        return surface.Snapshot();
    }

    /// <summary>
    /// SKRect takes left, top, right, bottom: the box's Y is the upper edge on the screen and its
    /// Top the lower.
    /// </summary>
    static SKRect Rect(in Box box) => new(box.X, box.Y, box.Right, box.Top);

    /// <summary>
    /// Gives null when video, window, context or functions cannot be had, and Run then leaves out
    /// OpenGL.
    /// </summary>
    static unsafe GRContext? MakeContext()
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) return null;
        // The attributes must be set before the window is created to have an effect on it.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        var window = SDL_CreateWindow("bench", 64, 64, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (window is null || SDL_GL_CreateContext(window) is null) return null;
        // Needs the context made just above to be current. Names that begin with egl are answered
        // as not found.
        using var functions = GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
        return functions is null ? null : GRContext.CreateGl(functions);
    }
}
