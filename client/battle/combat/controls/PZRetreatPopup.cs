/*
 * Shows the chance to escape each time it is enabled, then leaves the choice to the player: Cancel
 * only closes the popups, while Retreat also starts the forfeit and hides the button. Both need no
 * answer from the popup itself, but a PZCombatManager must exist.
 */
using Engine;

namespace Brindlecove;

/// <summary>Asks whether to run away, and tells how likely that is to succeed.</summary>
public sealed class PZRetreatPopup : PopupWindow
{
    readonly Label chanceLabel = new("", Styles.White(54).In(Color.Hex(0xffd440))) { Top = 84 };

    /// <summary>Gone once the player runs.</summary>
    public PZRetreatButton? runButton { get; set; }

    public PZRetreatPopup() : base("Run Away?", Small)
    {
        Ribbon.Tone = "orange";
        Children.Add(new Label("The chance to get away is", Styles.Body) { Top = 52 });
        Children.Add(chanceLabel);
        Children.Add(new Stack
        {
            Bottom = 28, Gap = 16,
            Children = { new MenuButton("grey", "Cancel") { OnClick = Cancel }, new MenuButton("orange", "Run!", "runicon") { OnClick = Retreat } },
        });
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // The cast cuts off the fraction, so a chance of 0.457 reads 45%.
        chanceLabel.Text = $"{(int)(PZCombatManager.instance!.forfeitChance * 100)}%";
    }

    static void Cancel() => TQActionManager.Popup.CloseAllPopups?.Invoke();

    void Retreat()
    {
        TQActionManager.Puzzle.ForceHideSwap?.Invoke();
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        PZCombatManager.instance!.RunPlayerForfeit();
        // Null until a PZRetreatButton has been built with this popup.
        runButton?.Hide();
    }
}
