/*
 * Keeps one OpenGL texture for the life of the page and lets Skia draw from it through Image,
 * while Write puts pixels into it without Skia. The constructor and Write enclose their OpenGL
 * calls in Bind, which sets the state an upload needs, and Unbind, which makes Skia forget what it
 * believed to be set. Everything here has to run where the OpenGL context behind the given
 * GRContext is current.
 */
using SDL;
using SkiaSharp;

namespace Engine;

/// <summary>A page in the memory of the graphics card. OpenGL is asked directly: Skia itself can only replace a whole texture.</summary>
sealed unsafe class TexturePage : AtlasPage
{
    const uint Texture2D = 0x0DE1, Rgba8 = 0x8058, Rgba = 0x1908, Bgra = 0x80E1, Bytes = 0x1401, Linear = 0x2601, Clamp = 0x812F, PixelBuffer = 0x88EC;

    readonly GRContext context;
    readonly uint texture;
    readonly GRBackendTexture handle;

    public TexturePage(GRContext context)
    {
        this.context = context;
        uint made;
        Gl.GenTextures(1, &made);
        texture = made;
        Bind();
        foreach (var (option, value) in (ReadOnlySpan<(uint, uint)>)[(0x2800, Linear), (0x2801, Linear), (0x2802, Clamp), (0x2803, Clamp), (0x813D, 0)])
            Gl.TexParameter(Texture2D, option, (int)value);
        // Null only reserves the memory and leaves its content undefined, so a place holds known
        // pixels only after Write.
        Gl.TexImage(Texture2D, 0, (int)Rgba8, Size, Size, 0, Rgba, Bytes, null);
        Unbind();
        handle = new GRBackendTexture(Size, Size, false, new GRGlTextureInfo(Texture2D, texture, Rgba8));
        // FromTexture borrows the texture without owning it, so Dispose has to delete it.
        Image = SKImage.FromTexture(context, handle, GRSurfaceOrigin.TopLeft, SKColorType.Rgba8888, SKAlphaType.Premul);
    }

    public override SKImage Image { get; }

    public override void Write(SKPointI place, int width, int height, nint pixels)
    {
        Bind();
        // The texture is stored as RGBA, but the pixels come in the platform's order; naming that
        // order lets OpenGL swap red and blue where they differ.
        var order = SKImageInfo.PlatformColorType == SKColorType.Bgra8888 ? Bgra : Rgba;
        Gl.TexSubImage(Texture2D, 0, place.X, place.Y, width, height, order, Bytes, (void*)pixels);
        Unbind();
    }

    public override void Dispose()
    {
        Image.Dispose();
        handle.Dispose();
        // Once the context is abandoned, its OpenGL objects must no longer be touched, so the
        // texture is deleted only before that.
        if (context.IsAbandoned) return;
        var old = texture;
        Gl.DeleteTextures(1, &old);
    }

    void Bind()
    {
        Gl.BindTexture(Texture2D, texture);
        // With a buffer bound here, OpenGL would take the pointer given to TexImage or TexSubImage
        // for an offset into that buffer instead of an address.
        Gl.BindBuffer(PixelBuffer, 0);
        // Skia leaves these as its own last upload needed them.
        foreach (var option in (ReadOnlySpan<uint>)[0x0CF2, 0x0CF3, 0x0CF4]) Gl.PixelStore(option, 0);
        Gl.PixelStore(0x0CF5, 4);
    }

    // Skia remembers what is bound, and has to be told that it no longer is.
    void Unbind() => context.ResetContext(GRGlBackendState.All);

    /// <summary>
    /// Each address is looked up once and then kept. Nothing checks the casts, so the parameter
    /// types must match those of the OpenGL function exactly.
    /// </summary>
    static class Gl
    {
        public static readonly delegate* unmanaged<int, uint*, void> GenTextures = (delegate* unmanaged<int, uint*, void>)Find("glGenTextures");
        public static readonly delegate* unmanaged<int, uint*, void> DeleteTextures = (delegate* unmanaged<int, uint*, void>)Find("glDeleteTextures");
        public static readonly delegate* unmanaged<uint, uint, void> BindTexture = (delegate* unmanaged<uint, uint, void>)Find("glBindTexture");
        public static readonly delegate* unmanaged<uint, uint, void> BindBuffer = (delegate* unmanaged<uint, uint, void>)Find("glBindBuffer");
        public static readonly delegate* unmanaged<uint, int, void> PixelStore = (delegate* unmanaged<uint, int, void>)Find("glPixelStorei");
        public static readonly delegate* unmanaged<uint, uint, int, void> TexParameter = (delegate* unmanaged<uint, uint, int, void>)Find("glTexParameteri");
        public static readonly delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void> TexImage =
            (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)Find("glTexImage2D");
        public static readonly delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void> TexSubImage =
            (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)Find("glTexSubImage2D");

        static nint Find(string name) => SDL3.SDL_GL_GetProcAddress(name);
    }
}
