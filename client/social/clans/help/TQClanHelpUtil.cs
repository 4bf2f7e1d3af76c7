using Com.Sorvik.Proto;
using Talcor;

namespace Brindlecove;

/// <summary>Everything that the player's squad asks help for, the player included. Each thing is asked for once; newer copies are merged.</summary>
public sealed class TQClanHelpUtil
{
    public readonly List<ClanHelp> myClanHelps = [], allClanHelps = [];

    public readonly string userUuid;

    public TQClanHelpUtil(string userUuid, string clanUuid, IEnumerable<ClanHelpProto> clanHelpProtos)
    {
        (this.userUuid, this.clanUuid) = (userUuid, clanUuid);
        AddClanHelpProtos(clanHelpProtos);
    }

    /// <summary>Whose requests are kept. In another squad nobody helps with what the last one was asked for.</summary>
    public string clanUuid
    {
        get;
        set
        {
            if (TQClanHelp.Same(field, value)) return;
            field = value;
            allClanHelps.Clear();
            myClanHelps.Clear();
            TellChanged();
        }
    } = "";

    /// <summary>Takes over what the server knows, of the player's requests and those of squad mates.</summary>
    public void AddClanHelpProtos(IEnumerable<ClanHelpProto> clanHelpProtos)
    {
        var mine = new List<TQClanHelp>();
        foreach (var help in clanHelpProtos.Select(static record => new TQClanHelp(record)))
        {
            if (TQClanHelp.Same(help.Requester.UserUuid, userUuid))
            {
                AddClanHelpProto(help, myClanHelps);
                mine.Add(help);
            }
            else if (help.IsOpen && TQClanHelp.Same(help.ClanUuid, clanUuid)) AddClanHelpProto(help, allClanHelps);
        }
        foreach (var help in mine) MessageBroker.Publish(Messages.RECEIVED_CLAN_HELP_NOTIFICATION, Messages.CLAN_HELP_NOTIFICATION_KEY, help);
        if (mine.Count > 0)
        {
            TQClanManager.instance?.CleanupRogueClanHelps();
            TQActionManager.Clan.OnMyHelpsChanged?.Invoke();
        }
        TellChanged();
    }

    public static ClanHelp AddClanHelpProto(TQClanHelp help, List<ClanHelp> list)
    {
        var known = list.Find(entry => entry.Equals(help));
        if (known is null) list.Add(known = BundleClanHelp.GetPossibleBundleFromClanHelp(help));
        else known.ConsumeClanHelp(help);
        return known;
    }

    /// <summary>These requests have ended.</summary>
    public void RemoveClanHelpUuids(IReadOnlyCollection<string> uuids)
    {
        foreach (var list in (List<ClanHelp>[])[myClanHelps, allClanHelps])
            Remove(list, [.. list.SelectMany(static entry => entry.AllIndividualClanHelps).Where(help => uuids.Contains(help.ClanHelpUuid, StringComparer.OrdinalIgnoreCase))]);
        TellChanged();
    }

    /// <summary>A squad mate has left.</summary>
    public void RemoveClanHelpsForUserUuid(string userUuid)
    {
        if (allClanHelps.RemoveAll(help => TQClanHelp.Same(help.Requester.UserUuid, userUuid)) > 0) TellChanged();
    }

    /// <summary>What the player has asked for a timer, also when it is closed. Asked for in every frame.</summary>
    public TQClanHelp? GetMyClanHelpForType(GameActionType type, string? userDataUuid)
    {
        foreach (var help in myClanHelps)
            if (help.GetClanHelpForType(type, userDataUuid) is { } found) return found;
        return null;
    }

    /// <summary>How many have helped with this action of the player; -1 when nobody was asked.</summary>
    public int GetNumClanHelpsForType(GameActionType type, string? userDataUuid) => GetMyClanHelpForType(type, userDataUuid)?.NumHelpers ?? -1;

    /// <summary>What the player can help with now.</summary>
    public List<ClanHelp> GetAllHelpableClanHelps() => allClanHelps.FindAll(help => help.CanHelpForUserUuid(userUuid));

    /// <summary>Helps with all of these that the player can help with, in one request. That is seen at once.</summary>
    /// <param name="onAnswered">Called whatever comes of it.</param>
    public void GiveClanHelps(IEnumerable<ClanHelp> clanHelps, Action? onAnswered)
    {
        var given = new List<TQClanHelp>();
        foreach (var help in clanHelps.SelectMany(static entry => entry.AllIndividualClanHelps).Where(help => help.CanHelpForUserUuid(userUuid)))
        {
            help.IncrementHelpForUserUuid(userUuid);
            given.Add(help);
        }
        if (given.Count == 0 || TQClanManager.instance is not { } squad)
        {
            onAnswered?.Invoke();
            return;
        }
        squad.DoGiveClanHelp(given.ConvertAll(static help => help.ClanHelpUuid), () =>
        {
            foreach (var help in given) help.Answered();
            TellChanged();
            onAnswered?.Invoke();
        });
        TellChanged();
    }

    /// <summary>Ends the player's requests whose action is over.</summary>
    public void CleanupRogueClanHelps()
    {
        var ended = myClanHelps.SelectMany(static entry => entry.AllIndividualClanHelps).Where(static help => !IsRunning(help)).ToList();
        if (ended.Count == 0) return;
        Remove(myClanHelps, ended);
        var uuids = ended.ConvertAll(static help => help.ClanHelpUuid);
        if (uuids.RemoveAll(static uuid => uuid.Length == 0) < ended.Count) TQClanManager.instance?.DoEndClanHelp(uuids);
    }

    static void Remove(List<ClanHelp> list, IReadOnlyCollection<TQClanHelp> helps) => list.RemoveAll(entry => entry.RemoveClanHelps(helps));

    static void TellChanged() => MessageBroker.Publish(Messages.CLAN_HELPS_CHANGED_NOTIFICATION);

    static bool IsRunning(TQClanHelp help)
    {
        var uuid = help.UserDataUuid;
        return help.HelpType switch
        {
            GameActionType.UpgradeStruct => TQBuildingManager.instance?.GetBuildingWithUUID(uuid)?.userStructProto is not { IsComplete: true },
            GameActionType.MiniJob => TQMiniJobManager.instance!.userMiniJobs.Exists(job => TQClanHelp.Same(job.UserMiniJobUuid, uuid) && job.TimeStarted != 0),
            GameActionType.Heal => TQNewHospitalManager.instance!.GetHospitalQueueForMonster(uuid) is not null,
            GameActionType.Evolve => TQEvolutionManager.instance!.userMonsterUUID1 == uuid,
            GameActionType.EnhanceTime => TQEnhancementManager.instance!.currEnhancement?.BaseMonster?.UserMonsterUuid == uuid,
            GameActionType.CreateBattleItem => BattleItemsManager.instance!.battleItemQueue.Exists(entry => $"{entry.Priority}" == uuid),
            GameActionType.PerformingResearch => TQResearchManager.Instance!.GetCurrentResearch()?.ResearchId == help.StaticDataId,
            _ => false,
        };
    }
}
