using Engine;

namespace Brindlecove;

// What the player may tap while being shown something. Every guided sequence works through these few fields.
public sealed partial class TQTutorialManager : ITouchGate
{
    readonly List<Routine> guides = [];

    /// <summary>All input is off, except the answer to a question.</summary>
    public bool disableInput;

    /// <summary>The one thing that can be tapped; whatever lies inside it counts.</summary>
    public Node? currUi;

    /// <summary>Whether the tap that a step waits for has come.</summary>
    public bool clicked = true;

    /// <summary>A tap beside <see cref="currUi"/> ends what the player is being shown, and then this is called.</summary>
    public bool enableSkipOnOuterTap;
    public Action? OnTutorialSkipByUser;

    public bool UiBlock => currUi is not null;

    public void OnClick() => clicked = true;

    /// <summary>Until the player has tapped <see cref="currUi"/>, or it has gone.</summary>
    public IEnumerator<Wait> WaitForClick()
    {
        clicked = false;
        yield return Wait.Until(() => clicked || currUi is { IsLive: false });
    }

    /// <summary>Runs a guided sequence. It ends with the connection at the latest, so it gives back what it holds in a <c>finally</c>.</summary>
    public Routine Guide(IEnumerator<Wait> steps)
    {
        guides.RemoveAll(static guide => guide.Done);
        var started = Run(steps);
        guides.Add(started);
        return started;
    }

    /// <summary>Has everything stand still while the player is asked something. A step that went on would open its page over the question.</summary>
    public void Hold(bool isHeld)
    {
        Time.Scale = isHeld ? 0 : 1;
        foreach (var guide in guides) guide.Held = isHeld;
    }

    /// <summary>Ends whatever the player is being shown, so that everything can be tapped again.</summary>
    public void StopGuides()
    {
        StopSteps();
        ui?.Silence();
        Transition.SetAlpha(0);
        Time.Scale = 1;
        TQWhiteboard.currentTutorial = CURRENT_TUTORIAL.NONE;
        (currUi, GemToMovePos, OnTutorialSkipByUser) = (null, null, null);
        inTutorial = disableInput = enableSkipOnOuterTap = false;
        TQTutorialArrow.instance.Deactivate();
    }

    void StopSteps()
    {
        foreach (var guide in guides.ToArray()) guide.Stop();
        guides.Clear();
    }

    /// <summary>Ends a step that the player may do without.</summary>
    public void CancelTutorial()
    {
        if (!enableSkipOnOuterTap) return;
        var skipped = OnTutorialSkipByUser;
        (currUi, OnTutorialSkipByUser) = (null, null);
        enableSkipOnOuterTap = inTutorial = false;
        TQTutorialArrow.instance.Deactivate();
        skipped?.Invoke();
    }

    /// <summary>Whether a tap in the town may do something. One that hits nothing tells so with none.</summary>
    public bool TakesTap(Node? hit)
    {
        if (hit is not null && hit == currUi)
        {
            OnClick();
            return true;
        }
        CancelTutorial();
        return false;
    }

    // Whoever is asked something can always answer.
    bool ITouchGate.DropsPresses => disableInput && TQPopupManager.instance.top?.Node.Get<TQGenericPopup>() is null;

    void ITouchGate.RouteClick(Node pressed)
    {
        if (currUi is { } wanted && pressed.IsBelow(wanted))
        {
            UiInput.Click(pressed);
            OnClick();
        }
        else if (pressed.Name == Skip) ConfirmSkip();
        else if (!UiBlock || pressed.GetAbove<TQGenericPopup>() is not null) UiInput.Click(pressed);
        else if (enableSkipOnOuterTap)
        {
            CancelTutorial();
            UiInput.Click(pressed);
        }
    }
}
