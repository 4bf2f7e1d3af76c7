/*
 * Holds one request with its helpers, and works out who may still help and how it reads in a text.
 * ConsumeClanHelp takes newer copies into the same object, so lists, rows and bundles can keep
 * their reference to it. When the player helps, IncrementHelpForUserUuid counts that at once, the
 * server is asked, and Answered takes the provisional count back; after that only HelperUserUuids
 * counts.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>One request for help, as the server keeps it.</summary>
public sealed class TQClanHelp(ClanHelpProto record) : ClanHelp
{
    /// <summary>The player who is helping right now, and whom the server has not counted yet.</summary>
    string? helping;

    /// <summary>
    /// Leaves ClanHelpUuid empty and MaxHelpers 0, so nobody can help with it yet. A server copy
    /// that has an uuid replaces the whole content in ConsumeClanHelp.
    /// </summary>
    public TQClanHelp(ClanHelpNoticeProto notice, MinimumUserProto requester) : this(new ClanHelpProto
    {
        HelpType = notice.HelpType, UserDataUuid = notice.UserDataUuid, StaticDataId = notice.StaticDataId, Mup = requester, ClanUuid = requester.Clan?.ClanUuid ?? "", Open = true,
    }) { }

    public MinimumUserProto Requester { get; private set; } = record.Mup ?? new();
    public string ClanUuid { get; private set; } = record.ClanUuid;
    public GameActionType HelpType { get; private set; } = record.HelpType;
    public string UserDataUuid { get; private set; } = record.UserDataUuid;
    public int StaticDataId { get; private set; } = record.StaticDataId;
    public string ClanHelpUuid { get; private set; } = record.ClanHelpUuid;
    public long RequestedTime { get; private set; } = record.TimeRequested;
    public int MaxHelpers { get; private set; } = record.MaxHelpers;
    public bool IsOpen { get; private set; } = record.Open;
    public List<string> HelperUserUuids { get; private set; } = [.. record.HelperUuids];

    /// <summary>
    /// With 3 known helpers of 5 and a help under way this gives 4; it never exceeds MaxHelpers.
    /// </summary>
    public int NumHelpers => Math.Min(MaxHelpers, HelperUserUuids.Count + (helping is null ? 0 : 1));

    public string HelpString => $"Help me{StatusStringWithPossessive("my")}.";

    public string JustHelpedString(string name) => $"{name} just helped you{StatusStringWithPossessive("your")}!";

    /// <summary>
    /// " heal Pipper" becomes "HEAL PIPPER"; a lone "!" or an empty status gives an empty text.
    /// </summary>
    public string JustSolicitedString => StatusStringWithPossessive("my") is { Length: > 1 } status ? status[1..].ToUpperInvariant() : "";

    public IReadOnlyList<TQClanHelp> AllIndividualClanHelps => [this];

    public bool CanHelpForUserUuid(string userUuid) =>
        IsOpen && !Same(Requester.UserUuid, userUuid) && !HasHelpedForUserUuid(userUuid) && NumHelpers < MaxHelpers;

    public bool HasHelpedForUserUuid(string userUuid) => helping == userUuid || HelperUserUuids.Contains(userUuid);

    public IEnumerable<string> HelpableClanHelpIdsForUserUuid(string userUuid) => CanHelpForUserUuid(userUuid) ? [ClanHelpUuid] : [];

    public void IncrementHelpForUserUuid(string userUuid)
    {
        // Once helping is set, HasHelpedForUserUuid is true for that player, so a second tap
        // changes nothing and GiveClanHelps does not send it again.
        if (CanHelpForUserUuid(userUuid)) helping = userUuid;
    }

    /// <summary>The server has said who has helped; a help that it does not name was none.</summary>
    public void Answered() => helping = null;

    public TQClanHelp? GetClanHelpForType(GameActionType type, string? userDataUuid) => type == HelpType && Same(userDataUuid, UserDataUuid) ? this : null;

    public bool RemoveClanHelps(IReadOnlyCollection<TQClanHelp> clanHelps)
    {
        // Contains goes by Equals, so another object for the same thing ends this one too. Closing
        // it also stops help through references that outlive the list entry.
        if (!clanHelps.Contains(this)) return false;
        IsOpen = false;
        return true;
    }

    /// <summary>A copy of the same request adds who has helped since; another request for the same thing replaces this one.</summary>
    public void ConsumeClanHelp(TQClanHelp help)
    {
        // Callers have already matched the two with Equals; the uuid then tells a copy from a new
        // request. Two without an uuid count as copies.
        if (Same(help.ClanHelpUuid, ClanHelpUuid))
        {
            // Helpers that only one side knows are kept: A, B merged with B, C gives A, B, C.
            HelperUserUuids = [.. HelperUserUuids.Union(help.HelperUserUuids)];
            // A late copy that still says open cannot reopen a closed request.
            IsOpen &= help.IsOpen;
            return;
        }
        (Requester, ClanUuid, HelpType, UserDataUuid, StaticDataId) = (help.Requester, help.ClanUuid, help.HelpType, help.UserDataUuid, help.StaticDataId);
        (ClanHelpUuid, RequestedTime, MaxHelpers, IsOpen, HelperUserUuids, helping) = (help.ClanHelpUuid, help.RequestedTime, help.MaxHelpers, help.IsOpen, [.. help.HelperUserUuids], null);
    }

    /// <summary>The same player asks for the same thing.</summary>
    public override bool Equals(object? other) => other is TQClanHelp help && HelpType == help.HelpType
        && Same(Requester.UserUuid, help.Requester.UserUuid) && Same(ClanUuid, help.ClanUuid) && Same(UserDataUuid, help.UserDataUuid);

    /// <summary>
    /// UserDataUuid takes no part, since a bundle that equals this request has none of its own.
    /// Upper case matches the case-blind comparison in Same.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(HelpType, Requester.UserUuid.ToUpperInvariant(), ClanUuid.ToUpperInvariant());

    /// <summary>
    /// Null equals only null, not an empty uuid.
    /// </summary>
    internal static bool Same(string? uuid, string? other) => string.Equals(uuid, other, StringComparison.OrdinalIgnoreCase);

    // What is to be done sooner, with a blank before it.
    string StatusStringWithPossessive(string possessive) => (HelpType, StaticDataId) switch
    {
        (_, 0) => "!",
        (GameActionType.UpgradeStruct, _) => Find<TQFullBuildingProto>()?.structInfo is { } level ? $" build a Level {level.Level} {level.Name}" : "",
        (GameActionType.Heal, _) => $" heal {Zindle}",
        (GameActionType.Evolve, _) => $" evolve {Zindle}",
        (GameActionType.MiniJob, _) => $" speed up {possessive} {(Quality)StaticDataId} Job",
        (GameActionType.EnhanceTime, _) => $" enhance {Zindle}",
        (GameActionType.PerformingResearch, _) => Find<ResearchProto>() is { } research ? $" research {research.Name} R{research.Level}" : "",
        (GameActionType.CreateBattleItem, _) => Find<BattleItemProto>() is { } item ? $" create {(item.Name is ['A' or 'E' or 'I' or 'O' or 'U', ..] ? "an" : "a")} {item.Name}" : "",
        _ => "!",
    };

    /// <summary>The name of what is to be done sooner.</summary>
    public string Target => HelpType switch
    {
        GameActionType.UpgradeStruct => Find<TQFullBuildingProto>()?.structInfo.Name,
        GameActionType.MiniJob => $"{(Quality)StaticDataId}",
        GameActionType.PerformingResearch => Find<ResearchProto>()?.Name,
        GameActionType.CreateBattleItem => Find<BattleItemProto>()?.Name,
        _ => Zindle,
    } ?? "";

    string Zindle => Find<MonsterProto>()?.DisplayName ?? "monster";

    /// <summary>
    /// The id has a meaning only together with HelpType, by which the callers pick T; each of them
    /// has a fallback for null.
    /// </summary>
    T? Find<T>() where T : class => TQDataManager.instance.Get<T>(StaticDataId);
}
