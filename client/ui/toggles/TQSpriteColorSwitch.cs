using Engine;

namespace Brindlecove;

/// <summary>Colours its picture by whether it is on.</summary>
public sealed class TQSpriteColorSwitch : Component
{
    public Color normal = Color.White, deactivated = Color.Hex(0x8a86a0);

    public bool toggle { get; private set; }

    public void SetToggle(bool on)
    {
        toggle = on;
        Node.Get<Sprite>()?.Color = on ? normal : deactivated;
    }
}
