using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>What can be drawn at any size, and is kept as pixels at the size it is shown.</summary>
interface IPrintable
{
    /// <summary>How much room it takes in its own units, from the top left.</summary>
    Vector2 Extent { get; }

    /// <summary>Draws it so that it fills so many pixels. Any thread may ask, and several at once.</summary>
    void Draw(SKCanvas canvas, int width, int height);
}

/// <summary>A part of a print, with its place in the print and on a page of the atlas.</summary>
struct PrintTile
{
    public int X, Y, Width, Height;
    public AtlasPage? Page;
    public SKPointI Place;
    public nint Pixels;

    /// <summary>Nothing shines through.</summary>
    public bool IsOpaque;

    /// <summary>These pixels alone, on a page in the machine's own memory.</summary>
    public SKImage? Image;
}

/// <summary>The pixels of a picture or text at one size. Large ones are cut into tiles, which several threads can draw at once.</summary>
sealed class Print
{
    const int LargestTile = 510;

    /// <summary>Around each tile its edge goes on for a pixel, as neighbours on the page would shine through where it is stretched or turned.</summary>
    const int Rim = 1;

    public readonly IPrintable Thing;
    public readonly int Width, Height;
    public readonly PrintTile[] Tiles;
    int published;
    bool reachesEdge = true;

    /// <param name="isTurned">It will be seen turned.</param>
    public Print(IPrintable thing, int width, int height, bool isTurned)
    {
        (Thing, Width, Height) = (thing, width, height);
        var (across, down) = ((width + LargestTile - 1) / LargestTile, (height + LargestTile - 1) / LargestTile);
        Tiles = new PrintTile[across * down];
        for (var i = 0; i < Tiles.Length; i++)
        {
            var (left, top) = (i % across * width / across, i / across * height / down);
            Tiles[i] = new PrintTile { X = left, Y = top, Width = (i % across + 1) * width / across - left, Height = (i / across + 1) * height / down - top };
        }
        IsLoose = isTurned && Tiles.Length == 1;
    }

    /// <summary>Its pixels are on their pages, or will be before the picture is shown.</summary>
    public bool IsReady { get; set; }

    public bool HasRoom => Tiles[0].Page is not null;

    /// <summary>Nobody wants it any more, though it may still be in the making.</summary>
    public bool IsDropped { get; set; }

    /// <summary>Nothing lies around it for a pixel, which is drawn with it. So its edge needs no smoothing when it is turned, which would cost more than all the rest.</summary>
    public bool IsLoose { get; }

    /// <summary>Whether something reaches the edge, and would have to be smoothed there when it is turned.</summary>
    public bool IsCut => Tiles.Length == 1 && !IsLoose && reachesEdge;

    /// <summary>The last frame in which it was seen.</summary>
    public long Seen { get; set; }

    /// <summary>Draws one tile into memory of its own. Any thread will do.</summary>
    public unsafe void Draw(int index)
    {
        ref var tile = ref Tiles[index];
        var (width, height) = (tile.Width + 2 * Rim, tile.Height + 2 * Rim);
        var pixels = (uint*)NativeMemory.Alloc((nuint)(width * height), 4);
        using (var surface = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul), (nint)pixels, width * 4))
        {
            var canvas = surface.Canvas;
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(Rim - tile.X, Rim - tile.Y);
            if (IsLoose) canvas.ClipRect(SKRect.Create(Width, Height));
            Thing.Draw(canvas, Width, Height);
        }
        tile.Pixels = (nint)pixels;
        if (IsLoose) return;
        // Inner edges go on into the next tile, outer ones repeat the last pixels.
        if (tile.Y == 0) CopyRow(1, 0);
        if (tile.Y + tile.Height == Height) CopyRow(height - 2, height - 1);
        if (tile.X == 0) CopyColumn(1, 0);
        if (tile.X + tile.Width == Width) CopyColumn(width - 2, width - 1);
        var all = new ReadOnlySpan<uint>(pixels, width * height);
        tile.IsOpaque = !all.ContainsAnyInRange(0u, 0xfeffffff);
        if (Tiles.Length == 1) reachesEdge = ReachesEdge(all, width);

        void CopyRow(int from, int to) => Buffer.MemoryCopy(pixels + from * width, pixels + to * width, width * 4, width * 4);

        void CopyColumn(int from, int to)
        {
            for (var row = pixels; row < pixels + width * height; row += width) row[to] = row[from];
        }
    }

    static bool ReachesEdge(ReadOnlySpan<uint> pixels, int width)
    {
        if (pixels[..width].ContainsAnyExcept(0u) || pixels[^width..].ContainsAnyExcept(0u)) return true;
        // The end of a row and the start of the next lie side by side.
        for (var end = width - 1; end + 1 < pixels.Length; end += width)
            if ((pixels[end] | pixels[end + 1]) != 0) return true;
        return false;
    }

    /// <summary>Finds a tile room on a page.</summary>
    public static bool Place(ref PrintTile tile, AtlasPage page)
    {
        if (page.Room.Take(tile.Width + 2 * Rim, tile.Height + 2 * Rim) is not { } place) return false;
        (tile.Page, tile.Place) = (page, new SKPointI(place.X + Rim, place.Y + Rim));
        return true;
    }

    /// <summary>The pixels that are drawn together: a loose print brings the empty ones around it.</summary>
    public SKRectI PlaceOnPage(in PrintTile tile)
    {
        var place = SKRectI.Create(tile.Place, new SKSizeI(tile.Width, tile.Height));
        return IsLoose ? SKRectI.Inflate(place, Rim, Rim) : place;
    }

    /// <summary>Gives the room back.</summary>
    public void Leave()
    {
        IsDropped = true;
        foreach (ref var tile in Tiles.AsSpan())
        {
            tile.Page?.Room.Return(new SKPointI(tile.Place.X - Rim, tile.Place.Y - Rim), tile.Width + 2 * Rim);
            tile.Image?.Dispose();
            (tile.Page, tile.Image) = (null, null);
        }
    }

    /// <summary>Brings the tiles that were drawn to their pages, until so many pixels are done, and tells how many those were.</summary>
    public long Publish(long most = long.MaxValue)
    {
        var done = 0L;
        while (published < Tiles.Length && done < most)
        {
            ref var tile = ref Tiles[published++];
            tile.Page!.Write(new SKPointI(tile.Place.X - Rim, tile.Place.Y - Rim), tile.Width + 2 * Rim, tile.Height + 2 * Rim, tile.Pixels);
            tile.Image = tile.Page.Part(PlaceOnPage(tile), tile.IsOpaque);
            done += tile.Width * tile.Height;
        }
        if (published < Tiles.Length) return done;
        Release();
        IsReady = true;
        return done;
    }

    /// <summary>Frees the pixels that were drawn.</summary>
    public unsafe void Release()
    {
        foreach (ref var tile in Tiles.AsSpan())
        {
            NativeMemory.Free((void*)tile.Pixels);
            tile.Pixels = 0;
        }
    }
}
