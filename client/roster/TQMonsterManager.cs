/*
 * Holds the player's Zindles in userMonsters and the fighters in userTeam. Init fills both at
 * start-up, later server records come in through UpdateOrAdd or UpdateOrAddAll, and RemoveMonster
 * takes a Zindle out of the list, the team and the combining queue together. Sales and locks
 * change local state only once the server has answered, while a new avatar is shown at once and
 * put back on refusal. Other code learns of changes through the TQActionManager events, raised
 * after the lists have been altered.
 */
using Com.Sorvik.Proto;
using Engine;
using Google.Protobuf;

namespace Brindlecove;

/// <summary>The player's Zindles and the team of three. The other parts hold the team's changes and the putting together of pieces.</summary>
public sealed partial class TQMonsterManager : Component, IUpdate
{
    public const int TEAM_SLOTS = 3;

    public static TQMonsterManager? instance;

    public static readonly IReadOnlyDictionary<Element, string> elementIconDict = new Dictionary<Element, string>
    {
        [Element.Fire] = "fireteam",
        [Element.Water] = "waterteam",
        [Element.Earth] = "earthteam",
        [Element.Light] = "lightteam",
        [Element.Dark] = "nightteam",
    };

    public List<PZMonster> userMonsters = [];
    /// <summary>
    /// The index is the record's slot number minus one, so slot 1 is at index 0; null is a free
    /// place.
    /// </summary>
    public PZMonster?[] userTeam = new PZMonster?[TEAM_SLOTS];

    /// <summary>Lent by a squad mate for the battle that is being fought.</summary>
    public PZMonster? clanDonatedMonster;

    /// <summary>
    /// DefaultIfEmpty makes this 0 for a player without Zindles, where Max alone would throw.
    /// </summary>
    public int maxZindleHP => userMonsters.Select(zindle => TQMath.MaxHPAtLevel(zindle.monster, zindle.level)).DefaultIfEmpty().Max();
    public int maxZindleAtk => userMonsters.Select(zindle => TQMath.AttackAtLevel(zindle.monster, zindle.level)).DefaultIfEmpty().Max();

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Research.OnResearchComplete, OnResearchComplete);
        Hear(ref TQActionManager.Scene.OnCity, OnCity);
    }

    /// <summary>The player's Zindles as a start-up brings them.</summary>
    public void Init(IEnumerable<FullUserMonsterProto> monsters)
    {
        userMonsters.Clear();
        // This list is static and outlives the component, so it is emptied here too; otherwise
        // objects from an earlier start-up would stay queued.
        combiningMonsters.Clear();
        Array.Clear(userTeam);
        foreach (var record in monsters)
        {
            if (!IsKnown(record)) continue;
            var zindle = new PZMonster(record);
            userMonsters.Add(zindle);
            if (!zindle.isCombining) continue;
            // Queued so that Update asks for completion once combineTimeLeft reaches zero. The
            // timer gets the start time from the record, not the present moment.
            combiningMonsters.Add(zindle);
            zindle.SetTimer(GameActionType.CombineMonster, record.CombineStartTime, 0);
        }
        // Must come after the loop, since the team is picked out of userMonsters by slot number.
        ReBuildTeam();
        TQActionManager.Goon.OnTeamChanged?.Invoke();
    }

    /// <summary>
    /// Gives null when the Zindle is gone, which replies arriving after a sale or a merge have to
    /// expect.
    /// </summary>
    public PZMonster? GetMonsterByMonsterUUID(string uuid)
    {
        foreach (var zindle in userMonsters)
            if (zindle.monsterUUID == uuid) return zindle;
        return null;
    }

    /// <summary>
    /// The result is a new list, so a caller may remove Zindles from userMonsters while walking
    /// through it.
    /// </summary>
    public List<PZMonster> GetMonstersByMonsterId(long monsterId, string exceptUuid) =>
        userMonsters.FindAll(zindle => zindle.monster.MonsterId == monsterId && zindle.monsterUUID != exceptUuid);

    public int MonsterCountbyId(int monsterId) => userMonsters.Count(zindle => zindle.monster.MonsterId == monsterId);

    /// <summary>
    /// A known uuid is updated in place, which keeps the references in userTeam and
    /// combiningMonsters valid. Whether the kind is known is not checked here; UpdateOrAddAll does
    /// that before it calls.
    /// </summary>
    public PZMonster UpdateOrAdd(FullUserMonsterProto record, bool recountStrength = true)
    {
        var zindle = GetMonsterByMonsterUUID(record.UserMonsterUuid);
        if (zindle is null) userMonsters.Add(zindle = new PZMonster(record));
        else zindle.UpdateUserMonster(record);
        // Without the second check, a record that arrives while its Zindle is queued or awaiting
        // the server's reply would start the combining again.
        if (zindle.isCombining && !IsBeingCombined(zindle)) StartMonsterCombine(zindle);
        TQActionManager.Goon.OnMonsterListChanged?.Invoke();
        if (recountStrength) TQActionManager.UI.OnStrengthRecalculate?.Invoke();
        return zindle;
    }

    /// <summary>
    /// Strength is recounted once at the end instead of per record: three known records raise the
    /// list event four times but the strength event once.
    /// </summary>
    public void UpdateOrAddAll(List<FullUserMonsterProto> records)
    {
        foreach (var record in records)
            if (IsKnown(record)) UpdateOrAdd(record, recountStrength: false);
        // Zindles that combine in no time were gathered into one request by the loop. It goes out
        // now instead of at the next Update; with none gathered nothing is sent.
        SendCombineRequest();
        TQActionManager.Goon.OnMonsterListChanged?.Invoke();
        TQActionManager.UI.OnStrengthRecalculate?.Invoke();
    }

    // One of a kind that this game has never heard of must not cost the player all the others.
    static bool IsKnown(FullUserMonsterProto record)
    {
        if (TQDataManager.instance.Has<MonsterProto>(record.MonsterId)) return true;
        TQUtil.LogError($"There is no kind of Zindle {record.MonsterId}");
        return false;
    }

    /// <summary>Sold, eaten, or grown into another.</summary>
    public void RemoveMonster(string uuid)
    {
        var wasInTeam = false;
        // FindAll returns a copy, so userMonsters can shrink inside the loop. An unknown uuid
        // skips the loop, yet the removal and list events are still raised.
        foreach (var zindle in userMonsters.FindAll(zindle => zindle.monsterUUID == uuid))
        {
            // Using up all the remaining time, as Finish does, keeps the timer from running on for
            // a Zindle that has left.
            if (combiningMonsters.Remove(zindle)) zindle.Timer?.AddSpeedUp(zindle.Timer.timeLeft);
            userMonsters.Remove(zindle);
            var slot = Array.IndexOf(userTeam, zindle);
            if (slot < 0) continue;
            userTeam[slot] = null;
            wasInTeam = true;
        }
        TQActionManager.Goon.OnMonsterRemovedFromPlayerInventory?.Invoke(uuid);
        if (wasInTeam) TQActionManager.Goon.OnTeamChanged?.Invoke();
        TQActionManager.Goon.OnMonsterListChanged?.Invoke();
    }

    // Selling

    /// <summary>Asks the server to buy them; they leave when it agrees, whether or not the player still looks on.</summary>
    public void SellRequest(List<PZMonster> monsters, Action? refused = null) => UWSNetworkManager.Instance.SendRequest(
        new SellUserMonsterRequestProto { Sender = TQWhiteboard.localMupWithResources, Sales = { monsters.Select(zindle => zindle.GetSellProto()) } },
        EventProtocolRequest.CSellUserMonsterEvent, tag => DealWithSellResponse(tag, monsters, refused));

    /// <summary>
    /// Changes local state only; SellRequest asks the server, and its reply handler calls this
    /// after success. Each removal raises its own events, while the quest count and the strength
    /// follow once for the whole sale.
    /// </summary>
    public void SellMonsters(List<PZMonster> monsters)
    {
        foreach (var zindle in monsters)
        {
            TQResourceManager.instance?.Collect(ResourceType.Cash, zindle.sellValue);
            RemoveMonster(zindle.monsterUUID);
        }
        TQActionManager.Quest.OnMonstersSold?.Invoke(monsters.Count);
        TQActionManager.UI.OnStrengthRecalculate?.Invoke();
    }

    void DealWithSellResponse(string tag, List<PZMonster> monsters, Action? refused)
    {
        var status = UWSNetworkManager.Instance.GetResponse<SellUserMonsterResponseProto>(tag)?.Status;
        // A missing reply gives a null status and counts as a refusal. Nothing has been removed or
        // paid yet, so only the caller's refused callback has anything to undo.
        if (status != ResponseStatus.Success)
        {
            TQUtil.LogError($"Problem selling monsters: {status}");
            refused?.Invoke();
            return;
        }
        SellMonsters(monsters);
        TQActionManager.Goon.OnFinishSelling?.Invoke();
    }

    // Locking, and the player's own face. What the server refuses is taken back.

    /// <summary>What was asked last about each lock. Whoever taps fast has several requests under way.</summary>
    readonly Dictionary<string, IMessage> locking = [];

    public Routine RestrictMonster(string uuid) => Run(Lock<RestrictUserMonsterResponseProto>(uuid, true,
        new RestrictUserMonsterRequestProto { Sender = TQWhiteboard.localMup, UserMonsterUuids = { uuid } }, reply => reply.Status, "Problem restricting monster: "));

    public Routine UnrestrictMonster(string uuid) => Run(Lock<UnrestrictUserMonsterResponseProto>(uuid, false,
        new UnrestrictUserMonsterRequestProto { Sender = TQWhiteboard.localMup, UserMonsterUuids = { uuid } }, reply => reply.Status, "Problem unrestricting monster: "));

    /// <summary>
    /// Shared by locking and unlocking; statusOf is needed because the two reply types have only
    /// IMessage in common here.
    /// </summary>
    IEnumerator<Wait> Lock<TReply>(string uuid, bool isLocked, IMessage request, Func<TReply, ResponseStatus> statusOf, string problem)
        where TReply : class, IMessage<TReply>, new()
    {
        // A later tap overwrites this entry. After a quick lock and unlock, the lock's answer
        // finds the unlock request here and leaves the flag alone.
        locking[uuid] = request;
        yield return UWSNetworkManager.Instance.Ask(request, out Answer<TReply> answer);
        // No reply becomes the dummy status, which is handled like a refusal.
        var status = answer.Reply is { } reply ? statusOf(reply) : ResponseStatus.DummyResponsestatus;
        // Comparing this with isLocked gives the flag to keep: an accepted lock is true == true,
        // so locked; a refused unlock is false == false, so still locked; the other two cases give
        // unlocked.
        var isDone = status == ResponseStatus.Success;
        // An answer that was on its way meanwhile may have brought the record as it was before.
        if (locking[uuid] == request) GetMonsterByMonsterUUID(uuid)?.userMonster?.IsRestrictd = isDone == isLocked;
        if (isDone) yield break;
        TQUtil.LogError(problem + status);
        TakenBack(isLocked ? "This Hero could not be locked." : "This Hero could not be unlocked.");
    }

    public IEnumerator<Wait> SetMobsterAsAvatar(int monsterId)
    {
        // Kept for the way back, because both local records take the new id before the server is
        // asked. Both localUser and localMup must be set by then.
        var before = TQWhiteboard.localUser!.AvatarMonsterId;
        TQWhiteboard.localUser.AvatarMonsterId = TQWhiteboard.localMup!.AvatarMonsterId = monsterId;
        yield return UWSNetworkManager.Instance.Ask(new SetAvatarMonsterRequestProto { Sender = TQWhiteboard.localMup, MonsterId = monsterId }, out Answer<SetAvatarMonsterResponseProto> answer);
        var status = answer.Reply?.Status;
        if (status == ResponseStatus.Success) TQActionManager.UI.AvatarMonsterUpdated?.Invoke(monsterId);
        else
        {
            TQUtil.LogError($"Problem setting player avatar: {status}");
            TQWhiteboard.localUser.AvatarMonsterId = TQWhiteboard.localMup.AvatarMonsterId = before;
            TakenBack("This Hero could not become your avatar.");
        }
        yield return Wait.Frame;
    }

    // Whoever shows Zindles shows them as they were.
    static void TakenBack(string why)
    {
        TQActionManager.Popup.DisplayRedError?.Invoke(why);
        TQActionManager.Goon.OnMonsterListChanged?.Invoke();
    }

    /// <summary>
    /// Which research was completed does not matter here; the stats of the whole list are
    /// refreshed.
    /// </summary>
    void OnResearchComplete(ResearchProto research)
    {
        foreach (var zindle in userMonsters) zindle.RefreshStats();
    }
}
