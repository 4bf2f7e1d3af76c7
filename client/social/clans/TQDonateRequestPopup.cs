namespace Brindlecove;

/// <summary>Asks for the message with which the player wants a Zindle of a squad mate.</summary>
[Pending("the popup; squads")]
public sealed class TQDonateRequestPopup
{
    public static TQDonateRequestPopup? instance;

    /// <summary>Gets the message when the player sends it.</summary>
    public Action<string>? OnSendTap;

    public void InitWithMessage(string message) { }

    public void Close(bool instant) { }
}
