using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// A squad member asks for help with something that takes its time: one request, or several that are shown and answered as one. Screens and
/// chat show it, timers count who has helped.
/// </summary>
public interface ClanHelp
{
    MinimumUserProto Requester { get; }
    string ClanUuid { get; }
    GameActionType HelpType { get; }

    /// <summary>The uuid of the record that the timer belongs to; empty where there are several.</summary>
    string UserDataUuid { get; }
    int StaticDataId { get; }
    string ClanHelpUuid { get; }
    long RequestedTime { get; }

    /// <summary>How many may help, and how many have.</summary>
    int MaxHelpers { get; }
    int NumHelpers { get; }
    bool IsOpen { get; }

    /// <summary>What the one says who asks: "Help me heal Pipper."</summary>
    string HelpString { get; }

    /// <summary>What the one is told who has asked.</summary>
    string JustHelpedString(string name);

    /// <summary>What was just asked for, in a few words.</summary>
    string JustSolicitedString { get; }

    /// <summary>Takes over a newer copy.</summary>
    void ConsumeClanHelp(TQClanHelp help);

    /// <summary>The request for one timer among those in here.</summary>
    TQClanHelp? GetClanHelpForType(GameActionType type, string? userDataUuid);

    /// <summary>What this player can still do something for.</summary>
    IEnumerable<string> HelpableClanHelpIdsForUserUuid(string userUuid);

    bool CanHelpForUserUuid(string userUuid);

    bool HasHelpedForUserUuid(string userUuid);

    IReadOnlyList<TQClanHelp> AllIndividualClanHelps { get; }

    /// <summary>Takes requests out, and tells whether nothing is left.</summary>
    bool RemoveClanHelps(IReadOnlyCollection<TQClanHelp> clanHelps);

    /// <summary>Shows the player's help before the server has agreed to it; <see cref="TQClanHelp.Answered"/> ends that.</summary>
    void IncrementHelpForUserUuid(string userUuid);

    // In the chat

    MinimumUserProto Sender => Requester;
    string Message => HelpString;
    Color BottomViewTextColor => new(1, 0.89411765f, 0);

    /// <summary>It is news as long as the player can help.</summary>
    bool IsRead => !CanHelpForUserUuid(TQWhiteboard.localMup?.UserUuid ?? "");

    void MarkAsRead() { }

    void UpdateInChatBubble(TQChatBubble bubble)
    {
        var cell = bubble.Take<TQChatClanHelpCell>(TQChatClanHelpCell.Template);
        cell.UpdateForClanHelp(this);
        bubble.Init(Sender, RequestedTime, Message, cell);
    }

    /// <param name="onAnswered">Called whatever comes of it.</param>
    void HelpClicked(Action? onAnswered)
    {
        if (TQClanManager.clanHelpUtil is { } helps) helps.GiveClanHelps([this], onAnswered);
        else onAnswered?.Invoke();
    }
}
