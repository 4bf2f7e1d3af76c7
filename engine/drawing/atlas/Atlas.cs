using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Keeps pictures and texts as pixels, each in the sizes in which it is seen, on a few large pages. What is shown at a new size is drawn
/// from what there is while it grows or shrinks, and printed anew in the background once it rests.
/// </summary>
public static class Atlas
{
    /// <summary>How many pages there are before the prints that were not seen for longest make room: 256 MB.</summary>
    const int MostPages = 16;

    /// <summary>So many empty pages are kept. Memory that is given back and taken again all the time comes back in pieces, and the game grows.</summary>
    const int SparePages = 2;

    /// <summary>Up to so many, a picture keeps the sizes it was seen in before; then only the last one.</summary>
    const int FewPages = 4;

    /// <summary>Frames in a row after which a size counts as resting.</summary>
    const int Rest = 4;

    /// <summary>Frames in a row after which a print that does not suit what is seen is replaced, though that never rests.</summary>
    const int LongRest = 45;

    /// <summary>Frames after which a text, or a picture, is given up.</summary>
    const int OldText = 240, OldPicture = 36_000;

    /// <summary>The most pixels that are printed on the mere chance of being needed.</summary>
    const int LargestGuess = 512 * 512;

    /// <summary>A frame does not wait for more than so many pixels of one picture: it is coarse for a moment, until the background has it. Only the very first frame does.</summary>
    const int MostAtOnce = 600 * 600;

    /// <summary>Larger pictures are printed smaller and stretched.</summary>
    const float MostPixels = 8.5e6f;

    /// <summary>How many pixels of background work are taken over in one frame.</summary>
    const int MostPublished = 500_000;

    /// <summary>Of so many sizes of one thing it is watched whether they rest: a crowd of particles has one for each.</summary>
    const int MostWishes = 16;

    record struct Wish(float Width, float Height, int Frames, long Last);

    sealed class Prints
    {
        public readonly List<Print> Made = [];
        public readonly List<Wish> Wishes = [];

        /// <summary>For how many frames, up to the last one that is noted, no print has suited what is seen.</summary>
        public (int Frames, long Last) Unfit;
    }

    static readonly Dictionary<IPrintable, Prints> all = new(ReferenceEqualityComparer.Instance);
    static readonly List<AtlasPage> pages = [];
    static readonly List<Print> due = [];
    static readonly ConcurrentQueue<Print> finished = new();
    static GRContext? context;
    static long frame;

    // Lets Skia find out what the processor can do; without it everything is drawn as on the oldest.
    static Atlas() => SKGraphics.Init();

    /// <summary>How many prints a frame had to wait for, so far. A large scene should prepare its pictures.</summary>
    public static int Late { get; private set; }

    /// <summary>Whether something in this frame was not there in the size in which it is seen.</summary>
    internal static bool IsUnsettled { get; set; }

    /// <summary>
    /// Prints pictures in the background, at their own size on a screen of this scale (the present one for 0), before they are shown.
    /// Done when all are drawn; any thread may ask.
    /// </summary>
    public static Task Prepare(IEnumerable<string> names, float scale = 0)
    {
        if (scale <= 0) scale = Screen.Scale;
        var arts = names.ToArray();
        return Background.Run(() =>
        {
            Parallel.ForEach(arts, name =>
            {
                IPrintable art = Art.Find(name);
                var (width, height) = Fit(art.Extent.X * scale, art.Extent.Y * scale);
                if (width > 0 && height > 0 && !IsWaiting(art, width, height)) Finish(new Print(art, width, height, isTurned: false));
            });
            return true;
        });
    }

    /// <summary>Starts a frame on a surface of this kind. Pixels cannot move from one graphics card's memory to another's.</summary>
    internal static void Begin(GRContext? home)
    {
        if (home != context || pages.Count == 0) MoveTo(home);
        frame++;
        IsUnsettled = false;
        Adopt(MostPublished);
        if (!finished.IsEmpty) IsUnsettled = true;
        if (frame % 256 == 0) Tidy();
    }

    internal static void End()
    {
        Fill();
        if (IsUnsettled) Frame.Changed();
    }

    /// <summary>Draws what was asked for and not there yet, on all cores. Whatever shows the pages asks for it first.</summary>
    internal static void Fill()
    {
        if (due.Count == 0) return;
        due.RemoveAll(static print => print.IsDropped);
        if (due is [{ Tiles.Length: 1 } only]) only.Draw(0);
        else DrawTogether();
        foreach (var print in due) print.Publish();
        due.Clear();
    }

    static void DrawTogether()
    {
        var tiles = new List<(Print Print, int Tile)>();
        foreach (var print in due)
            for (var i = 0; i < print.Tiles.Length; i++) tiles.Add((print, i));
        Parallel.ForEach(tiles, static tile => tile.Print.Draw(tile.Tile));
    }

    /// <summary>The best there is of something for a size in pixels.</summary>
    /// <param name="isTurned">Whether its edges lie across the pixels.</param>
    internal static Print? Find(IPrintable thing, float pixelsWide, float pixelsHigh, bool isTurned = false)
    {
        var (width, height) = Fit(pixelsWide, pixelsHigh);
        if (width <= 0 || height <= 0) return null;
        if (!all.TryGetValue(thing, out var prints)) all.Add(thing, prints = new Prints());
        Print? best = null;
        var isComing = false;
        foreach (var print in prints.Made)
        {
            if (!print.IsReady) isComing = true;
            else if (print.Width == width && print.Height == height && Suits(print, isTurned)) return See(print);
            else if (best is null || Strain(print, width, height) < Strain(best, width, height)) best = print;
        }
        if (best is null && IsPrepared(thing) && Adopt(long.MaxValue)) return Find(thing, pixelsWide, pixelsHigh, isTurned);
        if (Background.HoldsFrames) return See(Make(prints, thing, width, height, isTurned));
        if (best is null || best.Width * 4 < width || best.Height * 4 < height)
        {
            // What is seen much smaller than its own size is mostly about to grow to it.
            var own = Fit(thing.Extent.X * Screen.Scale, thing.Extent.Y * Screen.Scale);
            if (width * 2 < own.Width && own.Width * own.Height < LargestGuess) (width, height) = own;
            if (width * height <= MostAtOnce || frame == 1) return See(Make(prints, thing, width, height, isTurned));
            IsUnsettled = true;
            Begin(prints, new Print(thing, width, height, isTurned));
            return See(Make(prints, thing, (width + 3) / 4, (height + 3) / 4, isTurned));
        }
        IsUnsettled = true;
        var isPoor = best.Width * 3 < width * 2 || best.Height * 3 < height * 2;
        var isUnfit = best.Width * 2 > width * 3 && best.Height * 2 > height * 3 || !Suits(best, isTurned);
        if ((Settles(prints.Wishes, pixelsWide, pixelsHigh) | LastsLong(ref prints.Unfit, isUnfit) || isPoor) && !isComing) Begin(prints, new Print(thing, width, height, isTurned));
        return See(best);
    }

    /// <summary>Drops the prints of something that looks different now.</summary>
    internal static void Forget(IPrintable thing)
    {
        if (!all.Remove(thing, out var prints)) return;
        foreach (var print in prints.Made) print.Leave();
    }

    static Print See(Print print)
    {
        print.Seen = frame;
        return print;
    }

    static float Strain(Print print, int width, int height) => Math.Abs(print.Width - width) + Math.Abs(print.Height - height);

    static (int Width, int Height) Fit(float width, float height)
    {
        if (!(width >= 0.5f && height >= 0.5f)) return (0, 0);
        var pixels = width * height;
        var shrink = pixels > MostPixels ? MathF.Sqrt(MostPixels / pixels) : 1;
        return ((int)Painter.Whole(width * shrink), (int)Painter.Whole(height * shrink));
    }

    static bool Settles(List<Wish> wishes, float width, float height)
    {
        foreach (ref var wish in CollectionsMarshal.AsSpan(wishes))
        {
            if (wish.Width != width || wish.Height != height) continue;
            if (wish.Last != frame) wish = wish with { Frames = wish.Last == frame - 1 ? wish.Frames + 1 : 1, Last = frame };
            return wish.Frames >= Rest;
        }
        // An old wish gives its place to the new one.
        var old = wishes.FindIndex(static wish => wish.Last < frame - 1);
        if (old >= 0) wishes[old] = new Wish(width, height, 1, frame);
        else if (wishes.Count < MostWishes) wishes.Add(new Wish(width, height, 1, frame));
        return false;
    }

    static bool Suits(Print print, bool isTurned) => isTurned ? !print.IsCut : !print.IsLoose;

    // What walks is a little larger or smaller in every frame. One of several that is served well is enough to leave it as it is.
    static bool LastsLong(ref (int Frames, long Last) unfit, bool isUnfit)
    {
        if (!isUnfit) unfit.Frames = 0;
        else if (unfit.Last != frame) unfit = (unfit.Last == frame - 1 ? unfit.Frames + 1 : 1, frame);
        return unfit.Frames >= LongRest;
    }

    static Print Make(Prints prints, IPrintable thing, int width, int height, bool isTurned)
    {
        var print = new Print(thing, width, height, isTurned) { IsReady = true, Seen = frame };
        DropOld(prints, pages.Count > FewPages ? 2 : OldPicture);
        prints.Made.Add(print);
        Late++;
        FindRoom(print);
        due.Add(print);
        return print;
    }

    static void Begin(Prints prints, Print print)
    {
        prints.Made.Add(print);
        Background.Run(() => Finish(print));
    }

    static bool Finish(Print print)
    {
        for (var i = 0; i < print.Tiles.Length; i++) print.Draw(i);
        finished.Enqueue(print);
        Frame.Changed();
        return true;
    }

    /// <summary>Takes over what was printed in the background, until so many pixels are done; a large picture may take several frames.</summary>
    static bool Adopt(long pixels)
    {
        var any = false;
        while (pixels > 0 && finished.TryPeek(out var print))
        {
            if (Welcome(print)) pixels -= print.Publish(pixels);
            else print.Release();
            if (print.IsReady || print.IsDropped) finished.TryDequeue(out _);
            any = true;
        }
        return any;
    }

    /// <summary>Whether it is printed already and only waits for a frame to take it over: as long as nothing is shown, none does.</summary>
    static bool IsWaiting(IPrintable thing, int width, int height)
    {
        foreach (var print in finished)
            if (print.Thing == thing && print.Width == width && print.Height == height) return true;
        return false;
    }

    static bool IsPrepared(IPrintable thing)
    {
        foreach (var print in finished)
            if (print.Thing == thing) return true;
        return false;
    }

    /// <summary>Gives a finished print its room, unless nobody wants it any more.</summary>
    static bool Welcome(Print print)
    {
        if (print.IsDropped) return false;
        if (!all.TryGetValue(print.Thing, out var prints)) all.Add(print.Thing, prints = new Prints());
        // What was prepared may have been shown, and printed, in the meantime.
        if (prints.Made.Exists(made => made != print && made.Width == print.Width && made.Height == print.Height && made.IsLoose == print.IsLoose))
        {
            prints.Made.Remove(print);
            print.Leave();
            return false;
        }
        print.Seen = frame;
        if (print.HasRoom) return true;
        if (!prints.Made.Contains(print)) prints.Made.Add(print);
        DropOld(prints, pages.Count > FewPages ? 2 : OldPicture);
        FindRoom(print);
        return true;
    }

    static void FindRoom(Print print)
    {
        foreach (ref var tile in print.Tiles.AsSpan())
            while (!Place(ref tile))
                if (pages.Count < MostPages || !MakeRoom()) pages.Add(context is null ? MemoryPage.Take() : new TexturePage(context));
    }

    static bool Place(ref PrintTile tile)
    {
        foreach (var page in pages)
            if (Print.Place(ref tile, page)) return true;
        return false;
    }

    // Half of what is not in sight goes, so that this does not happen often.
    static bool MakeRoom()
    {
        var unseen = new List<Print>();
        foreach (var prints in all.Values)
            foreach (var print in prints.Made)
                if (print.IsReady && print.Seen < frame - 1) unseen.Add(print);
        if (unseen.Count == 0) return false;
        unseen.Sort(static (a, b) => a.Seen.CompareTo(b.Seen));
        foreach (var print in unseen.Take((unseen.Count + 1) / 2))
        {
            all[print.Thing].Made.Remove(print);
            print.Leave();
        }
        return true;
    }

    static void Tidy()
    {
        foreach (var (thing, prints) in all)
        {
            DropOld(prints, thing is TextLayout ? OldText : OldPicture);
            if (prints.Made.Count == 0) all.Remove(thing);
        }
        var spare = 0;
        for (var i = pages.Count - 1; i > 0; i--)
        {
            if (!pages[i].Room.IsEmpty || spare++ < SparePages) continue;
            pages[i].Dispose();
            pages.RemoveAt(i);
        }
    }

    static void DropOld(Prints prints, int age)
    {
        for (var i = prints.Made.Count - 1; i >= 0; i--)
        {
            var print = prints.Made[i];
            if (!print.IsReady || print.Seen >= frame - age) continue;
            print.Leave();
            prints.Made.RemoveAt(i);
        }
    }

    static void MoveTo(GRContext? home)
    {
        // One may be on its way to these pages.
        if (finished.TryPeek(out var print) && print.HasRoom) print.Leave();
        foreach (var page in pages) page.Dispose();
        pages.Clear();
        all.Clear();
        due.Clear();
        context = home;
    }
}
