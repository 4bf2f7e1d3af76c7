/*
 * Builds one popup on the first use of Instance and keeps it until GameState.Resetting drops it.
 * Init fills in the texts and opens it. Both buttons end in Answer, which stores the setting and
 * closes the top popup layer; "Yes" first marks push notifications as confirmed.
 */
using Engine;

namespace Brindlecove;

/// <summary>Asks whether the player wants to be told of things. "No" is off, until the settings say otherwise.</summary>
public sealed class TQLocalPushRequestPopup : PopupWindow
{
    static TQLocalPushRequestPopup? made;

    static TQLocalPushRequestPopup() => GameState.Resetting += static () => made = null;

    readonly Label label = new("", Styles.Heading.In(Styles.Plum)) { Top = 60, Width = 376, Wraps = true, Align = TextAlign.Center };

    TQLocalPushRequestPopup() : base("Notifications", Small)
    {
        Close.Active = false;
        Children.Add(label);
        Children.Add(new MenuButton("grey", "No") { Left = 32, Bottom = 32, OnClick = OnDeny });
        Children.Add(new MenuButton("green", "Yes") { Right = 32, Bottom = 32, OnClick = OnAccept });
    }

    public static TQLocalPushRequestPopup Instance => made ??= new();

    public void Init(string title, string msg)
    {
        TQAnalyticsManager.instance?.LogPushPopupShown();
        // The popup is reused, so an empty title or message leaves the text of the previous
        // showing in place.
        if (title.Length > 0) Ribbon.Text = title;
        if (msg.Length > 0) label.Text = msg;
        Open();
    }

    void OnAccept()
    {
        TQNotificationManager.ConfirmPushNotification();
        Answer(true);
    }

    void OnDeny() => Answer(false);

    static void Answer(bool wanted)
    {
        TQNotificationManager.SetPushNotificationShown(wanted);
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }
}
