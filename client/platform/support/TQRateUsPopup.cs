/*
 * Puts a question under five stars and lets the caller decide what the two answers do.
 * TQRateUsManager keeps one window and calls Init before each Open, so text and actions change
 * while the widgets stay.
 */
using Engine;

namespace Brindlecove;

/// <summary>Asks how the player likes the game.</summary>
public sealed class TQRateUsPopup : PopupWindow
{
    readonly Label label = new("", Styles.Heading.In(Styles.Plum)) { Top = 172, Width = 480, Wraps = true, HasMarkup = false, Align = TextAlign.Center };

    readonly MenuButton[] buttons = [new("grey", "Not really") { Left = 96, Bottom = 36, Width = 208 }, new("green", "Yes!", "icon-heart") { Right = 96, Bottom = 36, Width = 208 }];

    public TQRateUsPopup() : base("Rate Us", Medium)
    {
        // By index 0 to 4 the stars measure 64, 80, 96, 80 and 64.
        Children.Add(new Stack { Top = 56, Gap = 8, Children = { Enumerable.Range(0, 5).Select(static i => new Sprite("icon-star") { Size = i == 2 ? new(96, 96) : i is 1 or 3 ? new(80, 80) : new(64, 64) }) } });
        Children.Add(label);
        foreach (var button in buttons) Children.Add(button);
    }

    public void Init(string message, IReadOnlyList<Action> actions)
    {
        label.Text = message;
        // Actions go to buttons by position, "Not really" first. With one action, "Yes!" is hidden
        // and its OnClick becomes null; a third action would be ignored.
        for (var i = 0; i < buttons.Length; i++) (buttons[i].Active, buttons[i].OnClick) = (i < actions.Count, actions.ElementAtOrDefault(i));
    }
}
