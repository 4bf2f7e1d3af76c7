/*
 * Closes a battle against a player: it reports the result to the server, credits the loot and
 * keeps the reply for the result screen. SendPvpEnd drives it. On a victory TakeLoot fills the
 * request and the wallet first, then the mini event goals are checked, and only then is the server
 * asked. PvpEndReply runs beside it and waits on isPvpEndAnswered, so SendPvpEnd must have reset
 * that flag before the wait begins.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// How a battle against a player ends.
public sealed partial class PZCombatManager
{
    /// <summary>
    /// Turns true on a refusal or a missing reply too; success shows only in endPvPBattleResponse
    /// being set.
    /// </summary>
    bool isPvpEndAnswered;

    /// <summary>What was taken with the victory. The opponent's generators go on since.</summary>
    (int Cash, int Oil) loot;

    /// <summary>How much of it the storages could not take.</summary>
    (int Cash, int Oil) noRoom;

    IEnumerator<Wait> SendPvpEnd(bool userWon)
    {
        (endPvPBattleResponse, isPvpEndAnswered) = (null, false);
        var opponent = defender!;
        var request = new EndPvpBattleRequestProto
        {
            Sender = TQWhiteboard.localMupWithResources, DefenderUuid = opponent.Defender?.UserUuid ?? "", UserAttacked = true, UserWon = userWon, ClientTime = TQUtil.timeNowMillis,
        };
        // Has to come before Ask, because it writes the stolen sums, generator times and drops
        // into the request. On a defeat they stay zero and empty.
        if (userWon) TakeLoot(request, opponent);
        CheckMiniEventGoals(userWon);
        EndPvpBattleResponseProto? reply = null;
        yield return Wait.For(Ask<EndPvpBattleResponseProto>(request, EventProtocolRequest.CEndPvpBattleEvent, answer => reply = answer));
        // Set before the status is looked at, or PvpEndReply would wait forever after a refusal.
        isPvpEndAnswered = true;
        // The history is kept whatever the status says, as long as the reply carries one.
        if (reply?.BattleThatJustEnded is { } history) Remember(history);
        if (reply is not { Status: ResponseStatus.Success })
        {
            TQUtil.LogError($"Problem ending PVP: {reply?.Status}");
            TQSceneManager.ReconnectPopup();
            yield break;
        }
        endPvPBattleResponse = reply;
        TQSolvaneManager.instance?.SendPvPEnd(matchName, userWon, reply, request.CashStolenFromStorage + request.CashStolenFromGenerator, request.OilStolenFromStorage + request.OilStolenFromGenerator, isIn: true);
        TQMonsterManager.instance?.UpdateOrAddAll([.. reply.UpdatedOrNew]);
        TQAnalyticsManager.instance?.LogPvpResult(defeatedEnemies.Count, userWon ? "Win" : "Lose", defeatedEnemies);
    }

    /// <summary>The result is shown once the server has said what it was worth. A refusal has led elsewhere by then.</summary>
    IEnumerator<Wait> PvpEndReply()
    {
        View.Waiting.Active = true;
        while (!isPvpEndAnswered) yield return Wait.Frame;
        View.Waiting.Active = false;
    }

    static void Remember(PvpHistoryProto history)
    {
        TQChatManager.instance?.battleHistory.Add(history);
        Talcor.MessageBroker.Publish(Talcor.Messages.NEW_BATTLE_HISTORY_NOTIFICATION, new Dictionary<string, object?> { ["battleHistory"] = history });
    }

    void TakeLoot(EndPvpBattleRequestProto request, PvpProto opponent)
    {
        request.CashStolenFromStorage = opponent.ProspectiveCashStolenFromStorage;
        request.OilStolenFromStorage = opponent.ProspectiveOilStolenFromStorage;
        foreach (var (building, type, available, stolen) in PvPUtil.Generators(opponent))
        {
            if (type == ResourceType.Cash) request.CashStolenFromGenerator += stolen;
            else request.OilStolenFromGenerator += stolen;
            // The collector's clock goes back so far that just what was left behind remains.
            var left = (long)((available - stolen) / TQDataManager.instance.Get<TQFullBuildingProto>(building.StructId)!.ProductionRate * 3600 * 1000);
            // With 500 available, 200 stolen and a rate of 100 an hour, 300 are left: 300 / 100 *
            // 3600 * 1000 = 10,800,000 ms, so the retrieval time lies three hours back.
            request.StructStolen.Add(new StructStolen { UserStructUuid = building.UserStructUuid, TimeOfRetrieval = TQUtil.timeNowMillis - left });
        }
        request.MonsterDropIds.AddRange(DropsOf(opponent).Select(kind => kind.MonsterId));
        loot = (request.CashStolenFromStorage + request.CashStolenFromGenerator, request.OilStolenFromStorage + request.OilStolenFromGenerator);
        var wallet = TQResourceManager.instance!;
        // Measured before Collect, since collecting changes how much room the storages have.
        noRoom = (wallet.GetOverFlow(ResourceType.Cash, loot.Cash), wallet.GetOverFlow(ResourceType.Oil, loot.Oil));
        wallet.Collect(ResourceType.Cash, loot.Cash);
        wallet.Collect(ResourceType.Oil, loot.Oil);
        TQActionManager.Pvp.OnPvpVictory?.Invoke(loot.Cash, loot.Oil);
    }

    /// <summary>The Zindles of which the opponent's team leaves something.</summary>
    static List<MonsterProto> DropsOf(PvpProto opponent)
    {
        // An id of zero or less means no drop, and ids without a loaded MonsterProto fall out as
        // null. Two team members with the same drop yield it twice. The lent Zindle's drop counts
        // only when Cmtd is set.
        var ids = opponent.DefenderMonsters.Select(zindle => zindle.MonsterIdDropped);
        if (opponent.Cmtd is not null) ids = ids.Append(opponent.MonsterIdDropped);
        return [.. ids.Where(id => id > 0).Select(id => TQDataManager.instance.Get<MonsterProto>(id)).OfType<MonsterProto>()];
    }

    /// <summary>
    /// Runs before the server has answered, so a later refusal takes no progress back. A defeat
    /// still counts the battle items used.
    /// </summary>
    void CheckMiniEventGoals(bool userWon)
    {
        if (TQMiniEventManager.instance is not { } goals) return;
        if (userWon && defender is { } opponent)
        {
            goals.CheckPvpResourceWinningsWithCash(PvPUtil.CashWinnings(opponent), PvPUtil.OilWinnings(opponent));
            foreach (var kind in DropsOf(opponent)) goals.CheckPvpCaughtMonster(kind.Quality);
            switch (CurrentBattleMode)
            {
                case BATTLE_MODE.REVENGE: goals.CheckRevengeWin(); break;
                case BATTLE_MODE.AVENGE: goals.CheckAvengeWin(); break;
                case BATTLE_MODE.PVP: goals.CheckPvpWinAgainstLeagueId(opponent.PvpLeagueStats?.LeagueId ?? 0); break;
            }
        }
        goals.CheckUseBattleItemsInPvp(itemUsedInPvP);
    }
}
