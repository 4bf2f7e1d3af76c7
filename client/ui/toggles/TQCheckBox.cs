using Engine;

namespace Brindlecove;

/// <summary>A box with a tick that a tap sets and takes away.</summary>
public sealed class TQCheckBox : Component, IClick
{
    public required Widget CheckMark { get; init; }

    public event Action<bool>? OnToggle;

    public bool checkMarked
    {
        get;
        set
        {
            field = value;
            CheckMark.Active = value;
            OnToggle?.Invoke(value);
        }
    }

    public void OnClick() => checkMarked = !checkMarked;
}
