using Com.Sorvik.Proto;

namespace Brindlecove;

// Asking the squad to help with what takes its time, and helping squad mates.
public sealed partial class TQClanManager
{
    /// <summary>What the server has not answered yet.</summary>
    readonly List<ClanHelpNoticeProto> asking = [];

    /// <summary>How many squad mates the player can help now.</summary>
    public int currHelpable => clanHelpUtil?.GetAllHelpableClanHelps().Count ?? 0;

    public bool canHelp => currHelpable > 0;

    /// <summary>The squad was asked to help with this, or is being asked.</summary>
    public bool HelpAlreadyRequested(GameActionType action, string? userDataUuid)
    {
        if (clanHelpUtil?.GetMyClanHelpForType(action, userDataUuid) is not null) return true;
        foreach (var notice in asking)
            if (notice.HelpType == action && notice.UserDataUuid == userDataUuid) return true;
        return false;
    }

    /// <summary>Asks the squad to help with something that takes its time. <see cref="TQTimer.AskForHelp"/> does it for a timer.</summary>
    /// <param name="onAnswered">Called whatever comes of it.</param>
    public void DoSolicitClanHelp(GameActionType action, int staticDataId, string userDataUuid, int maxHelpers, Action? onAnswered = null)
    {
        var notice = new ClanHelpNoticeProto { HelpType = action, UserDataUuid = userDataUuid, StaticDataId = staticDataId };
        asking.Add(notice);
        Ask<SolicitClanHelpResponseProto>(new SolicitClanHelpRequestProto
        {
            Sender = TQWhiteboard.localMup, Notice = { notice }, MaxHelpers = maxHelpers, ClientTime = TQUtil.timeNowMillis,
        }, HandleSolicitClanHelpResponseProto, isDone =>
        {
            asking.Remove(notice);
            if (isDone) TellAsked(notice, maxHelpers);
            onAnswered?.Invoke();
        });
    }

    /// <param name="onAnswered">Called whatever comes of it.</param>
    public void DoGiveClanHelp(IReadOnlyCollection<string> helpIds, Action? onAnswered) =>
        Ask<GiveClanHelpResponseProto>(new GiveClanHelpRequestProto { Sender = TQWhiteboard.localMup, ClanHelpUuids = { helpIds } }, HandleGiveClanHelpResponseProto, _ => onAnswered?.Invoke());

    public void DoEndClanHelp(IReadOnlyCollection<string> helpIds) =>
        Ask<EndClanHelpResponseProto>(new EndClanHelpRequestProto { Sender = TQWhiteboard.localMup, ClanHelpUuids = { helpIds } }, HandleEndClanHelpResponseProto, null);

    /// <summary>Ends the player's requests whose action is over. Before the town stands nobody knows which.</summary>
    public void CleanupRogueClanHelps()
    {
        if (isTownLoaded) clanHelpUtil?.CleanupRogueClanHelps();
    }

    // What the server tells: the answers to the player's requests, and what squad mates do

    public bool HandleSolicitClanHelpResponseProto(SolicitClanHelpResponseProto message)
    {
        if (message.Status != ResponseStatus.Success) return Fail("Server failed to solicit clan help.");
        clanHelpUtil?.AddClanHelpProtos(message.HelpProto);
        TQActionManager.Clan.OnSolicitClanHelp?.Invoke(message, TQWhiteboard.IsMe(message.Sender));
        return true;
    }

    public bool HandleGiveClanHelpResponseProto(GiveClanHelpResponseProto message)
    {
        if (message.Status != ResponseStatus.Success) return Fail("Server failed to give clan help.");
        clanHelpUtil?.AddClanHelpProtos(message.ClanHelps);
        var isOwn = TQWhiteboard.IsMe(message.Sender);
        if (isOwn) TQMiniEventManager.instance?.CheckClanHelp(message.ClanHelps.Count);
        else if (message.ClanHelps.FirstOrDefault(static help => TQWhiteboard.IsMe(help.Mup)) is { } mine) Tell(new TQClanHelp(mine).JustHelpedString(Safe(message.Sender?.Name)));
        TQActionManager.Clan.OnGiveClanHelp?.Invoke(message, isOwn);
        TQAnalyticsManager.instance?.LogViralResponse();
        return true;
    }

    public bool HandleEndClanHelpResponseProto(EndClanHelpResponseProto message)
    {
        if (message.Status != ResponseStatus.Success) return Fail("Server failed to end clan help.");
        clanHelpUtil?.RemoveClanHelpUuids(message.ClanHelpUuids);
        TQActionManager.Clan.OnEndClanHelp?.Invoke(message, TQWhiteboard.IsMe(message.Sender));
        return true;
    }

    static void TellAsked(ClanHelpNoticeProto notice, int maxHelpers)
    {
        var help = new TQClanHelp(notice, TQWhiteboard.localMup!);
        if (help.JustSolicitedString is { Length: > 0 } what) TQActionManager.Popup.DisplayOrangeError?.Invoke($"Squad Help Requested : {what}");
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.helpRequested);
        TQAnalyticsManager.instance?.LogRequestHelpBuild(notice.StaticDataId);
        TQAnalyticsManager.instance?.LogViralSend();
        TQSolvaneManager.instance?.RecordHelpRequest(TQWhiteboard.localMup!.Clan?.Name ?? "", $"{notice.HelpType}", help.Target, maxHelpers);
    }
}
