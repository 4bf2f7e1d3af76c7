using Engine;

namespace Brindlecove;

/// <summary>An on/off switch with a knob that slides.</summary>
public class Switch : Sprite, IClick
{
    /// <summary>Where the knob stands when on; off is on the other side.</summary>
    public const float X_OFF_SET = 20, y_OFF_SET = -3;

    public const string ACTIVE_BG = "activetoggle", INACTIVE_BG = "inactivetoggle";

    public readonly TweenPosition tween = new()
    {
        From = new(-X_OFF_SET, y_OFF_SET, 0), To = new(X_OFF_SET, y_OFF_SET, 0), Duration = 0.15f, Curve = Ease.OutQuad,
    };

    bool isOn;

    public Switch() : base(INACTIVE_BG) =>
        Children.Add(new Node("Way") { Place = new(0, 7), Children = { new Sprite("toggleknob") { Place = new(-X_OFF_SET, y_OFF_SET), Components = { tween } } } });

    public bool On { get => isOn; set => Set(value); }

    public Action<bool>? OnChange { get; set; }

    /// <summary>Shows a state; nothing is called.</summary>
    public void Set(bool on, bool slides = false)
    {
        isOn = on;
        SpriteName = on ? ACTIVE_BG : INACTIVE_BG;
        if (slides) tween.Play(on);
        else tween.Sample(on ? 1 : 0);
    }

    /// <summary>What a tap makes of the state.</summary>
    protected virtual bool Flip() => !On;

    public void OnClick()
    {
        Set(Flip(), slides: true);
        OnChange?.Invoke(On);
    }
}
