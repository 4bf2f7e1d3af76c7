/*
 * Shows a title, a text and one Go button. Init fills in all three, the action included, and opens
 * the window itself, so nobody has to call Open after it.
 */
using Engine;

namespace Brindlecove;

/// <summary>Tells of something that is to be had in the shop, and leads there.</summary>
public sealed class TQInviteToPurchasePopup : PopupWindow
{
    readonly Label messege = new("", Styles.Body) { Top = 62, Width = 380, Height = 84, Wraps = true };
    Action? goToClicked;

    public TQInviteToPurchasePopup() : base("", Small)
    {
        Ribbon.Tone = "purple";
        Children.Add(messege);
        Children.Add(new MenuButton("green", "Go") { Bottom = 28, OnClick = OnGoToClicked });
    }

    public void Init(string title, string text, Action action)
    {
        (Ribbon.Text, messege.Text, goToClicked) = (title, text, action);
        Open();
    }

    void OnGoToClicked()
    {
        // Closing comes before the action: a window that the action opens would otherwise be the
        // top one, and this one would stay.
        TQPopupManager.instance.ClosePopupIfTop(Popup);
        goToClicked?.Invoke();
    }
}
