using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

/// <summary>People who answer the player's questions.</summary>
public interface ISupportDesk
{
    /// <summary>Whether there is anybody.</summary>
    bool IsAvailable => false;

    /// <param name="unread">How many of their messages the player has not read.</param>
    /// <param name="covers">Their window begins to cover the game, or is gone again.</param>
    /// <param name="options">How they should behave, in their own words. The same below.</param>
    void Install(Action<int> unread, Action<bool> covers, Parameters options) { }

    void AskForUnread() { }

    /// <summary>Opens their window.</summary>
    /// <param name="player">What they should know of who asks.</param>
    void ShowConversation(Parameters player, Parameters options) { }

    /// <summary>Opens what others have asked.</summary>
    void ShowFaqs(Parameters player, Parameters options) { }
}
