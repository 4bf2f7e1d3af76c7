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
}

/// <summary>The pixels of a picture or text at one size. Large ones are cut into tiles, which several threads can draw at once.</summary>
sealed class Print
{
    const int LargestTile = 1024;

    public readonly IPrintable Thing;
    public readonly int Width, Height;
    public readonly PrintTile[] Tiles;

    public Print(IPrintable thing, int width, int height)
    {
        (Thing, Width, Height) = (thing, width, height);
        var (across, down) = ((width + LargestTile - 1) / LargestTile, (height + LargestTile - 1) / LargestTile);
        Tiles = new PrintTile[across * down];
        for (var i = 0; i < Tiles.Length; i++)
        {
            var (left, top) = (i % across * width / across, i / across * height / down);
            Tiles[i] = new PrintTile { X = left, Y = top, Width = (i % across + 1) * width / across - left, Height = (i / across + 1) * height / down - top };
        }
    }

    /// <summary>Its pixels are on their pages, or will be before the picture is shown.</summary>
    public bool IsReady { get; set; }

    /// <summary>Nobody wants it any more, though it may still be in the making.</summary>
    public bool IsDropped { get; set; }

    /// <summary>The last frame in which it was seen.</summary>
    public long Seen { get; set; }

    /// <summary>Draws one tile into memory of its own. Any thread will do.</summary>
    public unsafe void Draw(int index)
    {
        ref var tile = ref Tiles[index];
        var pixels = (nint)NativeMemory.Alloc((nuint)(tile.Width * tile.Height), 4);
        using (var surface = SKSurface.Create(new SKImageInfo(tile.Width, tile.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul), pixels, tile.Width * 4))
        {
            var canvas = surface.Canvas;
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(-tile.X, -tile.Y);
            Thing.Draw(canvas, Width, Height);
        }
        tile.Pixels = pixels;
    }

    /// <summary>Brings the pixels that were drawn to their pages.</summary>
    public void Publish()
    {
        foreach (ref var tile in Tiles.AsSpan()) tile.Page!.Write(tile.Place, tile.Width, tile.Height, tile.Pixels);
        Release();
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
