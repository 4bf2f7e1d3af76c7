using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The land behind a battle. When the next enemy comes, the ground moves and brings him along.</summary>
[Pending("layers that pass at speeds of their own")]
public sealed class PZScrollingBackground : Widget
{
    const float Wide = 1136, High = 640;

    static readonly string[] layers = ["1left", "1right", "2left", "2right"];
    static readonly float[] speeds = [0, 0.2f, 0.5f, 1];

    public static PZScrollingBackground? instance;

    readonly Node[] strips;
    float passed;
    bool scrolling;

    public PZScrollingBackground()
    {
        Size = new(Wide, High);
        strips = [.. layers.Select(layer => new Node(layer) { Children = { Enumerable.Range(-1, 4).Select(i => (Control)new Sprite { Place = new(i * Wide, 0) }) } })];
        Children.Add(strips);
        SetBackgrounds(null);
    }

    /// <summary>Where the ground goes, and with it the battle line.</summary>
    public Vector3 direction => new(-1, 0, 0);

    /// <summary>Units in a second.</summary>
    public float scrollSpeed = 190;

    public void SetAlpha(float alpha) => Alpha = alpha;

    /// <summary>The land of a task; without one the meadow.</summary>
    public void SetBackgrounds(FullTaskProto? task)
    {
        var land = task?.GroundImgPrefix is { Length: > 0 } prefix && Art.Has($"{prefix}scene1left") ? prefix : "meadow";
        for (var i = 0; i < layers.Length; i++)
            foreach (var part in strips[i].Children) part.Get<Sprite>()!.SpriteName = $"{land}scene{layers[i]}";
    }

    public void StartScroll()
    {
        if (scrolling) return;
        scrolling = true;
        Run(KeepScroll());
    }

    public void StopScroll() => scrolling = false;

    IEnumerator<Wait> KeepScroll()
    {
        while (scrolling)
        {
            Scroll();
            yield return Wait.Frame;
        }
    }

    /// <summary>One step; the units are carried along.</summary>
    public void Scroll(TQUnit unit)
    {
        unit.Node.Position += direction * (scrollSpeed * Time.Delta);
        Scroll();
    }

    public void Scroll(IEnumerable<TQUnit> units)
    {
        foreach (var unit in units) unit.Node.Position += direction * (scrollSpeed * Time.Delta);
        Scroll();
    }

    public void Scroll()
    {
        var step = scrollSpeed * Time.Delta;
        passed += step;
        for (var i = 0; i < strips.Length; i++) strips[i].Place = new(-(passed * speeds[i] % Wide), 0);
        PZCombatManager.instance?.View.crate?.Drift(direction * step);
    }

    protected override void OnCreate() => instance = this;

    protected override void OnDisable()
    {
        base.OnDisable();
        scrolling = false;
    }
}
