using Com.Sorvik.Proto;

namespace Brindlecove;

[Pending("requests for help")]
public sealed class TQClanHelpUtil
{
    /// <summary>How many have helped with this action of the player; -1 when nobody was asked.</summary>
    public int GetNumClanHelpsForType(GameActionType type, string? userDataUuid) => -1;

    /// <summary>Ends the player's requests whose action is over.</summary>
    public void CleanupRogueClanHelps() { }
}
