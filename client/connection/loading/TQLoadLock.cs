using Engine;

namespace Brindlecove;

/// <summary>Blocks a screen, or a part of it, while a request is under way, and shows that something happens.</summary>
public sealed class TQLoadLock : Component, IUpdate
{
    Func<bool>? unlockTest;

    /// <summary>What turns while it is locked.</summary>
    public Node? loadingSprite;

    public List<Node> disableWhileLocked = [];

    /// <summary>Widgets that stay on the screen but take no touches.</summary>
    public List<Widget> disableColliderWhileLocked = [];

    public List<TQClosePopupButton> closePopupButtons = [];

    public bool locked { get; private set; }

    /// <summary>Locks until <see cref="Unlock"/>, or until the test holds; it is asked once a frame.</summary>
    public void Lock(Func<bool>? unlockTest = null)
    {
        this.unlockTest = unlockTest;
        Set(true);
    }

    public void Unlock()
    {
        unlockTest = null;
        Set(false);
    }

    protected override void OnDisable()
    {
        if (locked) Unlock();
    }

    void IUpdate.Update()
    {
        if (locked && unlockTest?.Invoke() == true) Unlock();
    }

    void Set(bool isLocked)
    {
        locked = isLocked;
        if (loadingSprite is { } spinner) spinner.Active = isLocked;
        foreach (var node in disableWhileLocked) node.Active = !isLocked;
        foreach (var widget in disableColliderWhileLocked) widget.Touchable = !isLocked;
        foreach (var button in closePopupButtons) button.disableTap = isLocked;
    }
}
