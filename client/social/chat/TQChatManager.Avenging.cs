/*
 * Keeps clanAvenging in step with the server, with one timer for the player's own calls.
 * BeginClanAvenging adds a call before the answer is there; AddClanAvenging then puts the server's
 * version in its place. Adding, removing and expiry end in AvengingsChanged, which restarts the
 * timer and publishes the change, while SetClanAvengings restarts the timer only. When the timer
 * fires, AvengeWaitTimeComplete drops what is over and sends the server the uuids.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Calls for revenge. The player's own ones end here when their time is over; those of others when the server says so.
public sealed partial class TQChatManager
{
    Routine? avengeTimer;

    /// <summary>Asks the squad to avenge a battle. It shows at once; a refusal takes it back.</summary>
    public void BeginClanAvenging(PvpHistoryProto battle)
    {
        if (battle.ClanAvenged)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("Trying to clan avenge invalid battle.");
            return;
        }
        var (now, attacker) = (TQUtil.timeNowMillis, battle.Attacker);
        var call = new PvpClanAvenging
        {
            attacker = new() { UserUuid = attacker.UserUuid, Name = attacker.Name, AvatarMonsterId = attacker.AvatarMonsterId, Clan = attacker.Clan, Strength = attacker.TotalStrength },
            defender = TQWhiteboard.localMup!, battleEndTime = battle.BattleEndTime, avengeRequestTime = now,
        };
        UWSNetworkManager.Instance.SendRequest(new BeginClanAvengingRequestProto { Sender = TQWhiteboard.localMup, ClientTime = now, RecentNBattles = { battle } },
            EventProtocolRequest.CBeginClanAvengingEvent, Answered);
        // Marked before the answer, so that a second request for the same battle stops at the
        // check above. A refusal clears the mark again.
        battle.ClanAvenged = true;
        clanAvenging.Add(call);
        AvengingsChanged();

        void Answered(string tag)
        {
            var reply = UWSNetworkManager.Instance.GetResponse<BeginClanAvengingResponseProto>(tag) ?? new();
            if (reply.Status == ResponseStatus.Success) TQMiniEventManager.instance?.CheckAvengeRequest();
            else
            {
                battle.ClanAvenged = false;
                clanAvenging.Remove(call);
            }
            // Needed after a refusal too: it shows the error, and its AddClanAvenging publishes
            // the change even for an empty list, which announces the removal above.
            HandleBeginClanAvengingResponseProto(reply);
        }
    }

    public void HandleBeginClanAvengingResponseProto(BeginClanAvengingResponseProto message)
    {
        if (message.Status != ResponseStatus.Success) TQActionManager.Popup.DisplayRedError?.Invoke("Server failed to begin clan avenge.");
        AddClanAvenging(message.ClanAvengings);
    }

    public void HandleEndClanAvengingResponseProto(EndClanAvengingResponseProto message)
    {
        if (message.Status == ResponseStatus.Success) RemoveClanAvengings(message.ClanAvengeUuids);
        else TQActionManager.Popup.DisplayRedError?.Invoke("Server failed to end clan avenge.");
    }

    public void AddClanAvenging(IEnumerable<PvpClanAvengeProto> calls)
    {
        foreach (var call in calls.Select(call => new PvpClanAvenging(call)))
        {
            // IsEqual compares attacker and defender while either uuid is empty. So the player's
            // own call, still without a name, is found here and gives way to the one the server
            // has named.
            if (clanAvenging.Find(call.IsEqual) is { } known)
            {
                clanAvenging.Remove(known);
                // A call built from the server's message starts unread, so the mark has to be
                // carried over.
                if (known.IsRead) call.MarkAsRead();
            }
            clanAvenging.Add(call);
        }
        AvengingsChanged();
    }

    public void RemoveClanAvengings(ICollection<string> uuids)
    {
        clanAvenging.RemoveAll(call => uuids.Contains(call.clanAvengeUuid));
        AvengingsChanged();
    }

    void SetClanAvengings(ClanDataProto? squad)
    {
        // Replaces the whole list. Without a squad it stays empty, and the old timer is stopped
        // with no new one.
        clanAvenging.Clear();
        clanAvenging.AddRange((squad?.ClanAvengings ?? []).Select(call => new PvpClanAvenging(call)));
        BeginAvengeTimer();
    }

    void AvengingsChanged()
    {
        BeginAvengeTimer();
        Talcor.MessageBroker.Publish(Talcor.Messages.CLAN_AVENGINGS_CHANGED_NOTIFICATION);
    }

    /// <summary>Waits for the end of the player's next call.</summary>
    void BeginAvengeTimer()
    {
        // The old timer has to go first, or both would fire. With own calls ending in 90 and 30
        // seconds, the wait is 30; when that one is over, AvengingsChanged comes back here for the
        // other.
        avengeTimer?.Stop();
        if (clanAvenging.Where(static call => call.IsMine).MinBy(static call => call.EndTime) is { } next)
            avengeTimer = After(TQUtil.timeUntil(next.EndTime) / 1000f, AvengeWaitTimeComplete);
    }

    void AvengeWaitTimeComplete()
    {
        // Takes each own call that is over by now, not just the one the timer was set for. If none
        // is over yet, AvengingsChanged at the end sets the timer again.
        var over = clanAvenging.FindAll(static call => call.IsMine && !call.IsValid);
        clanAvenging.RemoveAll(over.Contains);
        // The server has not named one yet that it has not answered.
        var uuids = over.Select(static call => call.clanAvengeUuid).Where(static uuid => uuid.Length > 0).ToList();
        if (uuids.Count > 0)
            UWSNetworkManager.Instance.SendRequest(new EndClanAvengingRequestProto { Sender = TQWhiteboard.localMup, ClanAvengeUuids = { uuids } }, EventProtocolRequest.CEndClanAvengingEvent);
        AvengingsChanged();
    }
}
