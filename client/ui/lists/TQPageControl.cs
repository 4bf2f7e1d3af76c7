using Engine;

namespace Brindlecove;

/// <summary>A row of dots that shows which of several pages is open.</summary>
public sealed class TQPageControl : Component
{
    readonly List<TweenAlpha> elements = [];

    public Grid? gridParent;
    public float AlphaTweenTime = 0.2f;

    /// <summary>The alpha of the current dot, and of the others.</summary>
    public (float Current, float Other) alphaTweenRange = (1, 0.35f);

    public Func<Node> dot = static () => new ColorBox(Color.White) { Size = new(14, 14), Radius = 7 }.Node;

    public int totalNumberOfPages { get; private set; }
    public int currentIndex { get; private set; }

    public void Init(int totalPages)
    {
        totalNumberOfPages = totalPages;
        foreach (var element in elements) element.Node.Destroy();
        elements.Clear();
        for (var i = 0; i < totalPages; i++) elements.Add(AddDot());
        currentIndex = 0;
        if (totalPages > 0) Show(0, true);
        gridParent?.Reposition();
    }

    /// <summary>Goes a page further, or back; after the last comes the first.</summary>
    public void OnScroll(bool Left)
    {
        if (totalNumberOfPages == 0) return;
        Show(currentIndex, false);
        currentIndex = (currentIndex + (Left ? 1 : totalNumberOfPages - 1)) % totalNumberOfPages;
        Show(currentIndex, true);
    }

    void Show(int index, bool isCurrent) => elements[index].Play(isCurrent);

    TweenAlpha AddDot()
    {
        var tween = new TweenAlpha { From = alphaTweenRange.Other, To = alphaTweenRange.Current, Duration = AlphaTweenTime };
        var node = dot();
        node.Components.Add(tween);
        (gridParent?.Node ?? Node).Children.Add(node);
        tween.ResetToBeginning();
        return tween;
    }
}
