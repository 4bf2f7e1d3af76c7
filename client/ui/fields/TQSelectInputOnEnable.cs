using Engine;

namespace Brindlecove;

/// <summary>Gives its field the keys as soon as it appears.</summary>
public sealed class TQSelectInputOnEnable : Component
{
    protected override void OnEnable() => UiInput.Focus = Node.Get<InputField>();
}
