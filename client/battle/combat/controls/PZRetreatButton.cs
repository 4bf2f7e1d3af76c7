/*
 * Shows the button while OnTurnChange reports moves left, and hides it for loading and the result
 * screen. A press opens the popup, which gets a reference back so that it can hide the button once
 * the player runs.
 */
using Engine;

namespace Brindlecove;

/// <summary>Opens the way out of a battle, while the player has moves left.</summary>
public sealed class PZRetreatButton : IconButton
{
    const float Fades = 0.2f;

    readonly PZRetreatPopup retreatPopup;

    public PZRetreatButton(PZRetreatPopup retreatPopup) : base("runicon")
    {
        this.retreatPopup = retreatPopup;
        retreatPopup.runButton = this;
        OnClick = retreatPopup.Open;
        Turn(false);
    }

    public TQPopup Popup => retreatPopup.Popup;

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Puzzle.OnTurnChange, TurnChange);
        Hear(ref TQActionManager.Puzzle.OnHideUIWhileLoading, Hide);
        Hear(ref TQActionManager.Puzzle.OnResultScreen, Hide);
    }

    void TurnChange(int left) => Turn(left > 0);

    public void Hide() => Turn(false);

    /// <summary>
    /// Usable changes at once but the look over 0.2 seconds, so a button still fading out is
    /// already out of use.
    /// </summary>
    void Turn(bool usable)
    {
        Usable = usable;
        Node.FadeTo(usable ? 1 : 0, Fades);
    }
}
