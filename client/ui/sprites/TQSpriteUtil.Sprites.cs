using Engine;

namespace Brindlecove;

public sealed partial class TQSpriteUtil
{
    /// <summary>Shows a picture on a widget, in its own size unless told otherwise.</summary>
    public Routine SetSprite(string bundle, string asset, Sprite widget, float finalAlpha = 1, Action? after = null, bool dontMakePixelPerfect = false) =>
        Run(SetSpriteRoutine(bundle, asset, widget, finalAlpha, after, dontMakePixelPerfect));

    public IEnumerator<Wait> SetSpriteRoutine(string bundle, string asset, Sprite widget, float finalAlpha = 1, Action? after = null, bool dontMakePixelPerfect = false)
    {
        if (IsInternal(bundle))
        {
            widget.Art = Internal(bundle, asset);
            widget.Alpha = widget.Art is null ? 0 : finalAlpha;
        }
        else
        {
            Art? art = null;
            yield return Wait.For(Download(bundle, asset, found => art = found));
            widget.Art = art;
            if (art is not null) widget.Alpha = finalAlpha;
        }
        if (widget.Art is not null && !dontMakePixelPerfect) widget.MakePixelPerfect();
        after?.Invoke();
    }

    /// <summary>Shows a picture in the world.</summary>
    public void SetSprite(string bundle, string asset, WorldSprite renderer)
    {
        if (IsInternal(bundle)) renderer.Art = Internal(bundle, asset);
        else Run(Download(bundle, asset, art => renderer.Art = art ?? renderer.Art));
    }

    /// <summary>Hands the picture over instead of placing it; the id tells which question was answered.</summary>
    public Routine SetSprite(string bundle, string asset, int id, Action<int, Art?> callback) => Run(Find(bundle, asset, art => callback(id, art)));

    /// <summary>Hands over the pictures of a bundle that belong in a row, in the order of their numbers: taskmap1, taskmap2 and so on of "TaskMaps".</summary>
    public void RunForEachTypeInBundle(string bundle, string subFolder, Action<Art> each, Action finished)
    {
        var name = bundle.ToLowerInvariant().TrimEnd('s');
        for (var number = 1; IsInternal(bundle) && Art.Has($"{name}{number}"); number++) each(Art.Find($"{name}{number}"));
        finished();
    }

    public static Art? GetBuildingSprite(string imageName) => GetSprite(TQUtil.StripExtensions(imageName));

    public static Art? GetSprite(string path) => Path.GetFileName(path) is { Length: > 0 } name && Art.Has(name) ? Art.Find(name) : null;

    /// <summary>Makes a widget smaller until it fits into another one; never larger.</summary>
    public static void FitIn(Widget widget, Widget into, int border = 0) => FitIn(widget, (int)into.Width, (int)into.Height, border);

    public static void FitIn(Widget widget, float width, float height, int border = 0)
    {
        var ratio = widget.Height > widget.Width ? (height - border) / widget.Height : (width - border) / widget.Width;
        if (ratio < 1) widget.Size = new(MathF.Floor(ratio * widget.Width), MathF.Floor(ratio * widget.Height));
    }

    IEnumerator<Wait> Find(string bundle, string asset, Action<Art?> callback)
    {
        if (IsInternal(bundle)) callback(Internal(bundle, asset));
        else yield return Wait.For(Download(bundle, asset, callback));
    }

    static Art? Internal(string bundle, string asset) => Art.Has(asset) || Art.Has(bundle) && Art.Has($"{bundle}Card") ? CreatureArt.Find(bundle, asset) : null;
}
