/*
 * Skia draws straight into the memory of an SDL surface, which Show then copies to the window.
 */
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>Draws with the processor alone, for machines without OpenGL.</summary>
sealed unsafe class PixelSurface(SDL_Window* window) : WindowSurface
{
    SDL_Surface* pixels;

    public override void Show()
    {
        SDL_BlitSurface(pixels, null, SDL_GetWindowSurface(window), null);
        SDL_UpdateWindowSurface(window);
    }

    public override void Dispose()
    {
        // The memory goes last, as the Skia surface points into it.
        base.Dispose();
        SDL_DestroySurface(pixels);
    }

    protected override SKSurface Make(int width, int height)
    {
        SDL_DestroySurface(pixels);
        pixels = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        // On little-endian machines XRGB8888 lies in memory as blue, green, red and an unused
        // byte, which matches Bgra8888.
        return SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque), pixels->pixels, pixels->pitch);
    }
}
