using Engine;

namespace Brindlecove;

/// <summary>The flash of a camera: a picture of the world as it is stands before it, and fades away.</summary>
public sealed class TQSnapshot : Widget
{
    readonly Backdrop rendTex = new(World.Draw);
    readonly TQMaterialFader fader = new();

    public TQSnapshot()
    {
        (Inset, Alpha, Touchable) = (0, 0, false);
        Components.Add(fader);
    }

    public void Snap()
    {
        rendTex.Dispose();
        Run(Flash());
    }

    IEnumerator<Wait> Flash()
    {
        yield return fader.Fade();
        // Nobody sees it any more.
        if (Alpha == 0) rendTex.Dispose();
    }

    protected override void Paint(Painter painter, in Box box, Color tint)
    {
        painter.PushFade(box, tint.A);
        painter.Draw(rendTex);
        painter.PopFade();
    }

    protected override void OnDisable() => rendTex.Dispose();
}
