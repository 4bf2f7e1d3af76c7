using Engine;

namespace Brindlecove;

/// <summary>Asks for the message with which the player wants a Zindle of a squad mate.</summary>
public sealed class TQDonateRequestPopup : PopupWindow
{
    const int LongestMessage = 200;

    readonly InputField inputField = new("searchfield", Styles.Body) { Left = 32, Right = 32, Top = 54, Height = 104, Padding = 22, Multiline = true, CharacterLimit = LongestMessage };

    public TQDonateRequestPopup() : base("Request a Hero", Small)
    {
        Children.Add(inputField);
        Children.Add(new MenuButton("grey", "Cancel") { Left = 32, Bottom = 28, OnClick = Leave });
        Children.Add(new MenuButton("green", "Send") { Right = 32, Bottom = 28, OnClick = SendButtonOnTap });
    }

    /// <summary>Gets the message when the player sends it.</summary>
    public Action<string>? OnSendTap { get; set; }

    public void InitWithMessage(string message)
    {
        inputField.Value = message;
        Open();
    }

    public void Leave() => TQPopupManager.instance.ClosePopupIfTop(Popup);

    void SendButtonOnTap()
    {
        Leave();
        OnSendTap?.Invoke(inputField.Value.ReplaceLineEndings(" ").Trim());
    }
}
