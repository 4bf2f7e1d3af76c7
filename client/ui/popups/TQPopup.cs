using Engine;

namespace Brindlecove;

/// <summary>
/// What makes a node a popup: how it opens and closes. Screens open it with <c>TQActionManager.Popup.OnPopup?.Invoke(selfPopup)</c>.
/// </summary>
public class TQPopup : Component
{
    /// <summary>Lets <see cref="defaultTarget"/> grow and fade in and out as most popups do.</summary>
    public bool defaultIn, defaultOut;
    public Node? defaultTarget;

    /// <summary>Motions that are played when it opens, and when it closes.</summary>
    public List<Tween> inTweens = [], outTweens = [];

    public bool defaultInSound = true, defaultOutSound = true;

    /// <summary>What is heard when it closes, unless that is off.</summary>
    public string outSound = TQSoundManager.defaultPopupOut;

    /// <summary>It leaves little of the town to be seen, which stands still behind it and costs nothing.</summary>
    public bool stillsWorld;

    /// <summary>Switches the node off after it closed, unless it goes back to a pool.</summary>
    public bool deactivateOnClose = true;

    /// <summary>Nobody had placed it: it is in the tree only while it is open, and gone with its last reference.</summary>
    internal bool isGuest;

    Routine? closing;
    bool isOpen;

    /// <summary>Whether it is on the screen to stay; one that is closing can be opened again.</summary>
    public bool IsOpen => isOpen && IsRunning;

    public void ToggleDefaultInSound(bool on) => defaultInSound = on;

    /// <summary>Opens it; the stack calls this.</summary>
    public virtual void Popup()
    {
        if (defaultInSound) TQSoundManager.instance?.PlayOneShot(TQSoundManager.defaultPopupIn);
        Show();
        foreach (var tween in outTweens) tween.Enabled = false;
        foreach (var tween in inTweens) PlayAnew(tween);
        if (defaultIn) TQPopupManager.instance.DefaultTweenIn(defaultTarget);
    }

    public virtual void CloseThisPopup() => Close(false);

    public void CloseAll() => Close(true);

    /// <summary>Closes it; the flag tells that the whole stack is being closed.</summary>
    public virtual void Close(bool all)
    {
        isOpen = false;
        SetDeaf(true);
        closing = Run(RunOutTweens(all));
        if (defaultOutSound) TQSoundManager.instance?.PlayOneShot(outSound);
    }

    protected virtual IEnumerator<Wait> RunOutTweens(bool all)
    {
        foreach (var tween in inTweens)
        {
            tween.ResetToBeginning();
            tween.Enabled = false;
        }
        var seconds = 0f;
        foreach (var tween in outTweens)
        {
            PlayAnew(tween);
            seconds = Math.Max(seconds, tween.Duration);
        }
        if (defaultOut) seconds = Math.Max(seconds, TQPopupManager.instance.DefaultTweenOut(defaultTarget));
        yield return Wait.Seconds(seconds);
        if (Node.Get<TQSimplePoolable>() is { } poolable) poolable.Pool();
        else if (deactivateOnClose) Hide();
    }

    /// <summary>Switches it on. One that is opened again while it still closes must not vanish when that is over.</summary>
    protected void Show()
    {
        closing?.Stop();
        isOpen = true;
        SetDeaf(false);
        Node.Active = true;
    }

    protected void Hide()
    {
        Node.Active = false;
        if (isGuest) Node.Parent = null;
    }

    // A second tap on "Yes" must not close what lies below, too.
    void SetDeaf(bool deaf) => Node.Get<Panel>()?.Deaf = deaf;

    protected static void PlayAnew(Tween tween)
    {
        tween.ResetToBeginning();
        tween.PlayForward();
    }

    public override string ToString() =>
        $"TQPopup: {Node.Name}\nAt: {Node.Position}\nScale: {Node.Scale}\nRotation: {Node.Rotation}";
}
