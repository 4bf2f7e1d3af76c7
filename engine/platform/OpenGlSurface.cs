using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>Draws with the graphics card.</summary>
sealed unsafe class OpenGlSurface : WindowSurface
{
    const int StencilBits = 8;
    const uint Rgba8 = 0x8058;

    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;
    readonly GRContext skia;

    OpenGlSurface(SDL_Window* window, SDL_GLContextState* context, GRContext skia)
    {
        this.window = window;
        this.context = context;
        this.skia = skia;
    }

    /// <summary>Names of drivers that only act as a graphics card. Our own drawing with the processor is several times as fast.</summary>
    static readonly string[] pretenders = ["llvmpipe", "softpipe", "swrast", "SwiftShader", "GDI Generic", "Software"];

    /// <summary>Where Linux shows a graphics card. Without one, only a pretender would be loaded, which takes half a second.</summary>
    static readonly string[] devices = ["/dev/dri", "/dev/nvidiactl", "/dev/dxg"];

    /// <summary>Opens a window that OpenGL can draw in; none when this machine has no graphics card that will do.</summary>
    public static SDL_Window* CreateWindow(int width, int height, SDL_WindowFlags flags, out OpenGlSurface? surface)
    {
        surface = null;
        if (OperatingSystem.IsLinux() && !devices.Any(Path.Exists)) return null;
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        var window = SDL_CreateWindow(Application.Name, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        var context = window is null ? null : SDL_GL_CreateContext(window);
        if (context is not null && HasCard() && MakeContext() is { } skia)
        {
            surface = new OpenGlSurface(window, context, skia);
            return window;
        }
        if (context is not null) SDL_GL_DestroyContext(context);
        if (window is not null) SDL_DestroyWindow(window);
        return null;
    }

    public override void Show()
    {
        skia.Flush();
        SDL_GL_SwapWindow(window);
    }

    public override void SetInterval(int refreshes) => SDL_GL_SetSwapInterval(refreshes);

    public override void Dispose()
    {
        base.Dispose();
        skia.Dispose();
        SDL_GL_DestroyContext(context);
    }

    protected override SKSurface Make(int width, int height)
    {
        using var target = new GRBackendRenderTarget(width, height, 0, StencilBits, new GRGlFramebufferInfo(0, Rgba8));
        return SKSurface.Create(skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    static bool HasCard()
    {
        const uint Renderer = 0x1F01;
        var ask = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString");
        var name = ask is null ? null : Marshal.PtrToStringUTF8((nint)ask(Renderer));
        return name is not null && !pretenders.Any(pretender => name.Contains(pretender, StringComparison.OrdinalIgnoreCase));
    }

    static GRContext? MakeContext()
    {
        // Under X11 the system answers any name that begins with "egl" with a function that does nothing, and Skia would call it.
        using var functions = GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
        return functions is null ? null : GRContext.CreateGl(functions);
    }
}
