using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>The game's window: shows what has changed, and hands on what the player does.</summary>
public sealed unsafe class Window : IDisposable
{
    /// <summary>The shapes the interface is made for: from 4:3 to very wide.</summary>
    const float Narrowest = 4 / 3f, Widest = 21 / 9f;

    readonly SDL_Window* window;
    readonly WindowSurface surface;
    readonly WindowEvents events;
    FrameClock clock;
    SDL_Cursor* hand;
    bool isClosing, hasHand;

    /// <summary>Opens a window; without a size it takes a good part of the screen.</summary>
    public Window((int Width, int Height)? size = null, bool fullScreen = false)
    {
        SDL_SetAppMetadata(Application.Name, Application.Version, Application.Name.ToLowerInvariant());
        // Fingers are told as fingers only, and what an input method puts together is shown in the field itself.
        SDL_SetHint("SDL_TOUCH_MOUSE_EVENTS", "0");
        SDL_SetHint("SDL_IME_IMPLEMENTED_UI", "composition");
        // What the processor drew goes straight to the screen, not through a graphics card that it would have to play as well.
        if (OperatingSystem.IsLinux()) SDL_SetHint("SDL_FRAMEBUFFER_ACCELERATION", "0");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new WindowException($"No window can be opened: {SDL_GetError()}");
        var (width, height) = size ?? GoodSize();

        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (fullScreen) flags |= SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        window = OpenGlSurface.CreateWindow(width, height, flags, out var openGl);
        if (window is null) window = SDL_CreateWindow(Application.Name, width, height, flags);
        if (window is null) throw new WindowException($"No window can be opened: {SDL_GetError()}");
        SDL_SetWindowAspectRatio(window, Narrowest, Widest);
        SDL_SetWindowMinimumSize(window, 600, 440);

        surface = openGl ?? (WindowSurface)new PixelSurface(window);
        events = new WindowEvents(window);
        clock = SetPace();
        FitScreen();
        Game.QuitRequested += Close;
        Device.Opener = page => SDL_OpenURL(page.AbsoluteUri);
    }

    /// <summary>Says something to the player when the game itself cannot be shown.</summary>
    public static void Tell(string text)
    {
        Console.Error.WriteLine(text);
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, Application.Name, text, null);
    }

    /// <summary>Whether the graphics card draws.</summary>
    public bool IsAccelerated => surface is OpenGlSurface;

    /// <summary>
    /// Lets the game live for one frame, waits until the next one is due, and tells whether there will be one: not when the game or
    /// the player has ended it.
    /// </summary>
    public bool Step()
    {
        if (isClosing || events.Read()) return false;
        if (events.TakeResized()) FitScreen();
        if (events.TakeFullScreen()) ToggleFullScreen();
        if (clock.Wanted != Application.FrameRate) clock = SetPace();
        Game.Step(clock.Next());
        events.FollowTyping();
        ShowPointer();
        if (IsSeen && Frame.TakeChanged()) Draw();
        clock.Rest();
        return true;
    }

    /// <summary>Draws the game as it is now.</summary>
    public void Draw()
    {
        Paint();
        surface.Show();
    }

    /// <summary>What is in the window, as the graphics card drew it.</summary>
    public SKImage Capture()
    {
        Paint();
        var image = surface.Skia.Snapshot().ToRasterImage();
        surface.Show();
        return image;
    }

    /// <summary>The small picture that the system shows for the window.</summary>
    public void SetIcon(string file)
    {
        using var icon = SKBitmap.Decode(file);
        if (icon is null) return;
        using var straight = new SKBitmap(new SKImageInfo(icon.Width, icon.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        icon.PeekPixels().ReadPixels(straight.PeekPixels());
        var picture = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PIXELFORMAT_RGBA32, straight.GetPixels(), straight.RowBytes);
        SDL_SetWindowIcon(window, picture);
        SDL_DestroySurface(picture);
    }

    public void Dispose()
    {
        Game.QuitRequested -= Close;
        surface.Dispose();
        if (hand is not null) SDL_DestroyCursor(hand);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    void Close() => isClosing = true;

    void ShowPointer()
    {
        if (hasHand == Input.HasHand) return;
        hasHand = Input.HasHand;
        if (hand is null) hand = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER);
        SDL_SetCursor(hasHand && hand is not null ? hand : SDL_GetDefaultCursor());
    }

    void Paint()
    {
        surface.Begin(Screen.Width, Screen.Height);
        Picture.Draw(surface.Skia);
    }

    // A window that cannot be seen is not drawn, but the game goes on in it.
    bool IsSeen => (SDL_GetWindowFlags(window) & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_OCCLUDED)) == 0;

    void ToggleFullScreen() => SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);

    void FitScreen()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        Screen.Resize(width, height);
        Frame.Changed();
    }

    FrameClock SetPace()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        var pace = new FrameClock(mode is null ? 0 : mode->refresh_rate, Application.FrameRate);
        surface.SetInterval(pace.RefreshesPerFrame);
        return pace;
    }

    // Three quarters of the screen. Where the system scales programs up it gives sizes in its own units, or else in pixels;
    // a share of the screen is right for both.
    static (int, int) GoodSize()
    {
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room)) return (1136, 640);
        var height = Math.Min(room.h * 3 / 4, room.w * 27 / 64);
        return (height * 16 / 9, height);
    }
}

/// <summary>The system gives no window, and says why.</summary>
public sealed class WindowException(string message) : Exception(message);
