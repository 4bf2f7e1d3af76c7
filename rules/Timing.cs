using Com.Sorvik.Proto;
using StartupConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants;
using ClanHelpConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ClanHelpConstants;

namespace Brindlecove.Rules;

/// <summary>When something that takes its time is done. Items that were used on it and squad mates who helped bring that forward.</summary>
public static class Timing
{
    /// <param name="owner">The uuid of the record that it belongs to.</param>
    public static long End(IPlayerRecords player, GameActionType action, string owner, long start, long length) =>
        start + length - SpeedUps.Since(player, start, action, owner) - player.Helps(action, owner) * PerHelp(player.Data.Constants, action, length);

    /// <summary>What one help takes off: a share of the whole length, or some minutes where that is more.</summary>
    public static long PerHelp(StartupConstants constants, GameActionType action, long length) =>
        Help(constants, action) is { } help ? (long)MathF.Max(help.PercentRemovedPerHelp * length, help.AmountRemovedPerHelp * 60_000L) : 0;

    /// <summary>How much squad mates help with something; none where they cannot.</summary>
    internal static ClanHelpConstants? Help(StartupConstants constants, GameActionType action)
    {
        // Asked in every frame, so it goes by index: an enumerator would be made anew each time.
        for (var i = 0; i < constants.ClanHelpConstants.Count; i++)
            if (constants.ClanHelpConstants[i].HelpType == action) return constants.ClanHelpConstants[i];
        return null;
    }
}
