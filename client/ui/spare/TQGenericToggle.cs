using Engine;

namespace Brindlecove;

/// <summary>A picture that is green while it is on.</summary>
public sealed class TQGenericToggle : Component, IClick
{
    public bool toggle { get; set; }

    public void SetToggleValue(bool value)
    {
        toggle = value;
        Node.Get<Sprite>()?.Color = value ? new Color(0, 1, 0) : Color.White;
    }

    public void OnClick() => SetToggleValue(!toggle);
}
