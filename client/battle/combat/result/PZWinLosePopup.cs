using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The result of a battle: two words that swoop in, a box of prizes, won or lost, and the way back to town. A team that has fallen may
/// get up again from here; the server hears of its defeat only when the player has given up.
/// </summary>
public sealed partial class PZWinLosePopup : Component
{
    const string YOU_FOUND = "YOU FOUND", YOU_LOST = "YOU LOST";
    const int prizeSize = 102, prizeSpacingBuffer = 12;

    readonly List<PZPrize> prizes = [];
    bool didWin, didBlackOut;

    /// <summary>What the storages could not take of the prizes.</summary>
    (int Cash, int Oil) noRoom;

    /// <summary>The server does not know yet that this battle is lost.</summary>
    bool sendLoseMessageOnPopupClose;

    static PZCombatManager battle => PZCombatManager.instance!;

    /// <summary>The team may get up again.</summary>
    public bool CanRevive => reviveButton.Active;

    public void ToggleSendDefeatRequest(bool send) => sendLoseMessageOnPopupClose = send;

    /// <summary>Tells the server of a battle that is lost already, when it does not know yet.</summary>
    public void CheckIfEndBattleNeedsToBeSent()
    {
        if (!sendLoseMessageOnPopupClose) return;
        sendLoseMessageOnPopupClose = false;
        battle.SendLoseMessage();
    }

    public void InitWin(int xp, int cash, int oil, IReadOnlyList<MonsterProto> pieces, IReadOnlyList<ItemProto> items, EndPvpBattleResponseProto? pvp, (int Cash, int Oil) noRoom = default)
    {
        (didWin, didBlackOut, this.noRoom) = (true, false, noRoom);
        Show(canRevive: false);
        InitPrizes(cash, oil, pieces, items, pvp);
        TQActionManager.Puzzle.OnBattleComplete?.Invoke();
    }

    public void InitPvpBattleReward(int xp, int cash, int oil, IReadOnlyList<MonsterProto> pieces, IReadOnlyList<ItemProto> items, EndPvpBattleResponseProto? pvp, (int Cash, int Oil) noRoom = default) =>
        InitWin(xp, cash, oil, pieces, items, pvp, noRoom);

    /// <summary>The player has run away, or has lost against another.</summary>
    public void InitLose(EndPvpBattleResponseProto? pvp)
    {
        (didWin, didBlackOut, noRoom) = (false, false, default);
        Show(canRevive: false);
        InitPrizes(0, 0, [], [], pvp);
        LosePrizes();
    }

    /// <summary>The whole team has fallen; these prizes would have been his.</summary>
    public void InitBlackOut(int xp, int cash, int oil, IReadOnlyList<MonsterProto> pieces, IReadOnlyList<ItemProto> items, EndPvpBattleResponseProto? pvp)
    {
        (didWin, didBlackOut, noRoom) = (false, true, default);
        var isDaily = TQDataManager.instance.Get<FullTaskProto>(TQWhiteboard.currTaskId) is { } task && TQUtil.isTaskForDailyEvent(task);
        Show(canRevive: pvp is null && !isDaily);
        InitPrizes(cash, oil, pieces, items, pvp);
        LosePrizes();
    }

    void InitPrizes(int cash, int oil, IReadOnlyList<MonsterProto> pieces, IReadOnlyList<ItemProto> items, EndPvpBattleResponseProto? pvp)
    {
        foreach (var prize in prizes) prize.Pool();
        prizes.Clear();
        foreach (var kind in pieces) GetPrize().InitEnemy(kind);
        foreach (var item in items) GetPrize().InitItem(item);
        if (cash > 0) GetPrize().InitCash(cash, noRoom.Cash);
        if (oil > 0) GetPrize().InitOil(oil, noRoom.Oil);
        if (pvp is { StatsBefore: { } before, StatsAfter: { } after } && TQDataManager.instance.Get<PvpLeagueProto>(after.LeagueId) is { } league)
            GetPrize().InitPvPLeagueReward(before.Rank - after.Rank, league.LeagueName, before.LeagueId != after.LeagueId);
    }

    PZPrize GetPrize()
    {
        var prize = TQPoolManager.instance.Get<PZPrize>(PZPrize.Template, prizeParent);
        (prize.Place, prize.Alpha) = (Vector2.Zero, 0);
        prizes.Add(prize);
        return prize;
    }

    void LosePrizes()
    {
        foreach (var prize in prizes) prize.SetToLostPrize();
    }

    // What the player does

    /// <summary>Leaves the result and goes back to the town.</summary>
    public void OnDoneButton()
    {
        if (TQWhiteboard.currSceneType == SceneType.CITY || battle.isReviving) return;
        CheckIfEndBattleNeedsToBeSent();
        TQWhiteboard.currSceneType = SceneType.CITY;
        TQActionManager.Scene.OnCity?.Invoke();
    }

    void OnSendButtonClick()
    {
        var text = message.Value.Trim();
        if (text.Length == 0) return;
        if (TQWhiteboard.loadedPvPUser?.Defender is { UserUuid.Length: > 0 } opponent)
            TQChatManager.instance?.SendPrivateChatMessage(text, TQWhiteboard.localMup!, opponent.UserUuid);
        message.Value = "";
        messageBox.Node.FadeTo(0, 0.2f);
        messageSent.Node.FadeTo(1, 0.2f);
    }

    protected override void OnDisable()
    {
        message.Value = "";
        CheckIfEndBattleNeedsToBeSent();
    }
}
