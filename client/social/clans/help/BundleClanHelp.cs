/*
 * Gathers the heal requests of one requester in one squad into a single list entry.
 * GetPossibleBundleFromClanHelp wraps the first request; TQClanHelpUtil then finds the bundle
 * through its loose Equals and hands further requests to ConsumeClanHelp. Questions and help go on
 * to the requests inside, while the counts shown come from MainHelp.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>All Zindles that one squad member wants healed. Who helps, helps with all of them.</summary>
public sealed class BundleClanHelp(TQClanHelp first) : ClanHelp
{
    readonly List<TQClanHelp> clanHelps = [first];

    public MinimumUserProto Requester { get; } = first.Requester;
    public string ClanUuid { get; } = first.ClanUuid;
    public GameActionType HelpType { get; } = first.HelpType;
    public string UserDataUuid => "";
    public int StaticDataId => 0;
    public string ClanHelpUuid => "";

    /// <summary>
    /// MainHelp is null once the bundle is empty, and these three then read 0. With open requests
    /// at 4/5 and 2/5 it is the second, so the bundle shows 2/5.
    /// </summary>
    public long RequestedTime => MainHelp?.RequestedTime ?? 0;
    public int MaxHelpers => MainHelp?.MaxHelpers ?? 0;
    public int NumHelpers => MainHelp?.NumHelpers ?? 0;
    public bool IsOpen => clanHelps.Exists(static help => help.IsOpen);

    public string HelpString => clanHelps is [var only] ? only.HelpString : $"Help me heal {clanHelps.Count} Heroes.";

    public string JustHelpedString(string name) => clanHelps is [var only] ? only.JustHelpedString(name) : $"{name} just helped you heal your Heroes!";

    public string JustSolicitedString => clanHelps is [var only] ? only.JustSolicitedString : $"Heal {clanHelps.Count} Heroes";

    public IReadOnlyList<TQClanHelp> AllIndividualClanHelps => clanHelps;

    /// <summary>Only healing comes in bundles.</summary>
    public static ClanHelp GetPossibleBundleFromClanHelp(TQClanHelp help) => help.HelpType == GameActionType.Heal ? new BundleClanHelp(help) : help;

    public void ConsumeClanHelp(TQClanHelp help)
    {
        // TQClanHelp.Equals also compares UserDataUuid, so a newer copy for the same Zindle is
        // merged, and a request for another Zindle becomes a further member.
        if (clanHelps.Find(help.Equals) is { } known) known.ConsumeClanHelp(help);
        else clanHelps.Add(help);
    }

    public TQClanHelp? GetClanHelpForType(GameActionType type, string? userDataUuid)
    {
        foreach (var help in clanHelps)
            if (help.GetClanHelpForType(type, userDataUuid) is { } found) return found;
        return null;
    }

    public IEnumerable<string> HelpableClanHelpIdsForUserUuid(string userUuid) => clanHelps.SelectMany(help => help.HelpableClanHelpIdsForUserUuid(userUuid));

    public bool CanHelpForUserUuid(string userUuid) => clanHelps.Exists(help => help.CanHelpForUserUuid(userUuid));

    /// <summary>
    /// While one of three requests can still be helped by this player, this is false, even if the
    /// other two have that help.
    /// </summary>
    public bool HasHelpedForUserUuid(string userUuid) => !CanHelpForUserUuid(userUuid) && clanHelps.Exists(help => help.HasHelpedForUserUuid(userUuid));

    public bool RemoveClanHelps(IReadOnlyCollection<TQClanHelp> clanHelps)
    {
        // The parameter hides the field, hence "this". Returning true makes TQClanHelpUtil.Remove
        // drop the whole bundle.
        this.clanHelps.RemoveAll(clanHelps.Contains);
        return this.clanHelps.Count == 0;
    }

    public void IncrementHelpForUserUuid(string userUuid)
    {
        foreach (var help in clanHelps) help.IncrementHelpForUserUuid(userUuid);
    }

    /// <summary>Everything that this player wants healed, bundled or not.</summary>
    public override bool Equals(object? other) => other is ClanHelp help && HelpType == help.HelpType
        && TQClanHelp.Same(Requester.UserUuid, help.Requester.UserUuid) && TQClanHelp.Same(ClanUuid, help.ClanUuid);

    /// <summary>
    /// Must combine the same values as TQClanHelp.GetHashCode: a bundle can equal a single request,
    /// and Union relies on equal things hashing alike.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(HelpType, Requester.UserUuid.ToUpperInvariant(), ClanUuid.ToUpperInvariant());

    /// <summary>The one whose numbers stand for all: that with the most places left. Once all are closed, their last numbers are shown.</summary>
    TQClanHelp? MainHelp => clanHelps.MaxBy(static help => (help.IsOpen, help.MaxHelpers - help.NumHelpers, help.RequestedTime));
}
