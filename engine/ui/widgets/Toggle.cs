namespace Engine;

/// <summary>A picture that is tapped on and off. Of those with the same group below one panel, only one is on.</summary>
public class Toggle : Sprite, IClick
{
    readonly string offSprite, onSprite;
    bool on;

    public Toggle(string offSprite = "", string onSprite = "") : base(offSprite) =>
        (this.offSprite, this.onSprite) = (offSprite, onSprite.Length > 0 ? onSprite : offSprite);

    public bool On
    {
        get => on;
        set
        {
            if (on == value) return;
            on = value;
            SpriteName = on ? onSprite : offSprite;
            if (Mark is { } mark) mark.Active = on;
            if (on && Group.Length > 0) SwitchOthersOff();
            OnChange?.Invoke(on);
        }
    }

    public Action<bool>? OnChange { get; set; }

    /// <summary>Seen only while it is on: a tick, a glow.</summary>
    public Widget? Mark
    {
        get;
        set
        {
            field = value;
            if (value is null) return;
            Children.Add(value);
            value.Active = on;
        }
    }

    /// <summary>One of a group is switched off by switching another on, not by a tap.</summary>
    public string Group { get; set; } = "";

    void IClick.OnClick() => On = Group.Length > 0 || !on;

    void SwitchOthersOff()
    {
        if (Panel is not { } panel) return;
        var all = new List<Toggle>();
        panel.Node.GetAllBelow(all);
        foreach (var other in all)
            if (other != this && other.Group == Group) other.On = false;
    }
}
