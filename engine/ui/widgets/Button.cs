using System.Numerics;

namespace Engine;

/// <summary>
/// A picture to press. It takes its pressed and disabled looks by itself; what stands on it may move along while it is pressed.
/// </summary>
public class Button : Sprite, IPress, IClick
{
    readonly List<(Node Node, Vector2 Place)> shifted = [];
    string normalSprite;
    bool usable = true, isDown;

    public Button(string normalSprite = "") : base(normalSprite) => this.normalSprite = normalSprite;

    /// <summary>What a click does.</summary>
    public Action? OnClick { get; set; }

    public string NormalSprite { get => normalSprite; set { normalSprite = value; Refresh(); } }

    public string? PressedSprite { get; set { field = value; Refresh(); } }

    public string? DisabledSprite { get; set { field = value; Refresh(); } }

    /// <summary>Tints the picture while it is pressed; by itself only where there is no pressed sprite.</summary>
    public Color? PressedColor { get; set { field = value; Refresh(); } }

    public Color? DisabledColor { get; set { field = value; Refresh(); } }

    /// <summary>How far everything on the button moves while it is pressed.</summary>
    public Vector2 PressedShift { get; set; }

    /// <summary>Whether it can be pressed. One that cannot still keeps touches from what lies behind it.</summary>
    public bool Usable
    {
        get => usable;
        set
        {
            if (usable == value) return;
            usable = value;
            if (!value) IsDown = false;
            Refresh();
        }
    }

    /// <summary>Whether a finger holds it down.</summary>
    public bool IsDown
    {
        get => isDown;
        private set
        {
            if (isDown == value) return;
            isDown = value;
            Shift(value);
            Refresh();
        }
    }

    void IPress.OnPress(bool pressed) => IsDown = pressed && usable;

    void IClick.OnClick()
    {
        if (usable) OnClick?.Invoke();
    }

    /// <summary>The finger slid off the button, or back onto it.</summary>
    internal void SlideOver(bool over) => IsDown = over && usable;

    protected override void OnDisable() => IsDown = false;

    protected internal override void Paint(Painter painter, in Box box, Color tint) =>
        base.Paint(painter, box, tint * Tint);

    Color Tint =>
        !usable ? DisabledColor ?? (DisabledSprite is null ? Color.Hex(0xa8a8a8) : Color.White)
        : isDown ? PressedColor ?? (PressedSprite is null ? Color.Hex(0xd0d0d0) : Color.White)
        : Color.White;

    void Refresh()
    {
        SpriteName = !usable && DisabledSprite is { } disabled ? disabled : isDown && PressedSprite is { } pressed ? pressed : normalSprite;
        LookChanged();
    }

    void Shift(bool down)
    {
        if (down && PressedShift != Vector2.Zero)
        {
            foreach (var child in Children)
            {
                child.Place += PressedShift;
                shifted.Add((child, child.Place));
            }
        }
        if (down) return;
        // What was laid out anew in the meantime is in its place already.
        foreach (var (child, place) in shifted)
            child.Place -= new Vector2(child.Place.X == place.X ? PressedShift.X : 0, child.Place.Y == place.Y ? PressedShift.Y : 0);
        shifted.Clear();
    }
}
