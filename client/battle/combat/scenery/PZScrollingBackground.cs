using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The land behind a battle, in four layers: what is farther away passes more slowly. When the next enemy comes, the ground moves and brings
/// him along.
/// </summary>
public sealed class PZScrollingBackground : Widget
{
    const float Wide = 1136, High = 640;

    /// <summary>Where no task tells another one.</summary>
    const string HomeLand = "1";

    /// <summary>From back to front, with their speeds against the ground's.</summary>
    static readonly (string Name, float Speed)[] layers = [("scene1left", 0), ("scene1right", 0.2f), ("scene2left", 0.5f), ("scene2right", 1)];

    public static PZScrollingBackground? instance;

    readonly Node[] strips;
    readonly LandLife life = new();
    float passed;
    bool scrolling;

    public PZScrollingBackground()
    {
        Size = new(Wide, High);
        // Each layer goes on to the right as it began on the left; this many fill the widest screen at any moment.
        strips = [.. layers.Select(layer => new Node(layer.Name) { Children = { Enumerable.Range(-1, 4).Select(i => (Control)new Sprite { Place = new(i * Wide, 0) }) } })];
        Children.Add(strips[..2]);
        Children.Add(new Node("Sky") { Components = { life } });
        Children.Add(strips[2..]);
        Children.Add(life.Air);
        Show(HomeLand);
    }

    /// <summary>Where the ground goes, and with it the battle line.</summary>
    public Vector3 direction => new(-1, 0, 0);

    /// <summary>Units in a second.</summary>
    public float scrollSpeed = 190;

    /// <summary>The task whose land is shown.</summary>
    public FullTaskProto? lastTaskActivated { get; private set; }

    public void SetAlpha(float alpha) => Alpha = alpha;

    /// <summary>Shows the land of a task. Battles against players and the first ones are fought at home.</summary>
    public void SetBackgrounds(FullTaskProto? task)
    {
        if (task is null) TQUtil.LogWarning("Null Full Task provided to scrolling background");
        lastTaskActivated = task;
        var isAtHome = TQTutorialManager.IsOn || PZCombatManager.instance is { pvpMode: true };
        Show(!isAtHome && task?.GroundImgPrefix is { Length: > 0 } land && Art.Has(land + layers[0].Name) ? land : HomeLand);
    }

    void Show(string land)
    {
        life.Show(land);
        for (var i = 0; i < layers.Length; i++)
            foreach (var part in strips[i].Children) part.Get<Sprite>()!.SpriteName = land + layers[i].Name;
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

    /// <summary>One step, by which the units are carried along.</summary>
    public void Scroll(params ReadOnlySpan<TQUnit> units)
    {
        foreach (var unit in units) unit.Node.Position += direction * (scrollSpeed * Time.Delta);
        Scroll(scrollSpeed);
    }

    /// <summary>One step, and with it of all that lies on the ground.</summary>
    public void Scroll(float speed)
    {
        var step = speed * Time.Delta;
        passed += step;
        for (var i = 0; i < strips.Length; i++) strips[i].Place = new(-(passed * layers[i].Speed % Wide), 0);
        PZCombatManager.instance?.View.crate?.Drift(direction * step);
    }

    protected override void OnCreate() => instance = this;

    protected override void OnDisable()
    {
        base.OnDisable();
        scrolling = false;
        (lastTaskActivated, passed) = (null, 0);
        Show(HomeLand);
    }
}
