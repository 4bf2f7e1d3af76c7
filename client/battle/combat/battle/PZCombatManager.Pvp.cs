using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// Battles against a player's team: one is looked for, shown, and attacked or passed by.
public sealed partial class PZCombatManager
{
    PvpProto? _defender;

    /// <summary>The opponent.</summary>
    public PvpProto? defender { get => _defender; set => TQWhiteboard.loadedPvPUser = _defender = value; }

    /// <summary>Opponents that were offered since the search began.</summary>
    public readonly List<string> playersSeen = [];

    /// <summary>Which of the offered opponents comes next.</summary>
    public int nextPvpDefenderIndex;

    /// <summary>What the server said to the end of the last battle against a player.</summary>
    public EndPvpBattleResponseProto? endPvPBattleResponse;

    /// <summary>How often each battle item was used in this battle.</summary>
    public readonly Dictionary<int, int> itemUsedInPvP = [];

    /// <summary>The price of a search.</summary>
    public int pvpMatchCost => TQBuildingManager.currTownHall?.PvpQueueCashCost ?? 0;

    /// <param name="cash">What the search has cost.</param>
    public void InitPvp(int cash, int gems)
    {
        PrepareForPlayer();
        StopFight();
        View.Run(SpawnPvps(cash, gems));
    }

    /// <summary>The team lines up, and the board waits outside.</summary>
    void PrepareForPlayer()
    {
        TQWhiteboard.currSceneType = SceneType.PUZZLE;
        skills.ResetEverything();
        PreInit();
        // The search before may have been left in the middle.
        (pvpMode, combatActive, isSearching) = (true, true, false);
        playersSeen.Clear();
        TQWhiteboard.loadedPvps = null;
        nextPvpDefenderIndex = 0;
        defender = null;
        board.ClearBoard();
        View.SlideBoardOut();
        if (turnDisplay is not null) View.Run(turnDisplay.DoMoveOut());
        LineUp();
        ShutMeters();
        InitPlayerMeter();
        HoldBoard();
        View.QuitPvpButton.Active = true;
        // Players drop no crates.
        View.Prizes.Active = false;
    }

    // The search

    /// <summary>Pays for another opponent, and brings him in.</summary>
    public void SpawnNextPvp()
    {
        if (!isSearching) PayForSearch(SpawnNextPvp, Search);

        void Search(int cash, int gems)
        {
            if (isSearching) return;
            TQAnalyticsManager.instance?.LogFindMatch("skip");
            View.Run(SpawnPvps(cash, gems));
        }
    }

    /// <summary>Takes the price of a search and goes on with what was paid: cash, or all the cash there is and gems for what is missing.</summary>
    /// <param name="again">Tries once more, after items have filled the gap.</param>
    public void PayForSearch(Action again, Action<int, int> search)
    {
        TQResourceManager.instance!.Pay(ResourceType.Cash, pvpMatchCost, again, (cash, gems) =>
        {
            Payment.File(SearchPrice, ResourceType.Cash, cash, gems);
            search(cash, gems);
        }, Payment.GemsFor);
    }

    bool isSearching;

    /// <summary>The server hears of the price when somebody is found. Whoever leaves before gets it back.</summary>
    const string SearchPrice = "search";

    IEnumerator<Wait> SpawnPvps(int cash, int gems)
    {
        isSearching = true;
        TQAnalyticsManager.instance?.LogFindMatch("attack");
        TQActionManager.Puzzle.TogglePvPLoad?.Invoke(true);
        pvpUI?.Retract();
        yield return Wait.For(WalkTeamIn());
        background.StartScroll();
        yield return Wait.For(TQResourceManager.instance!.RunCollectResources());
        yield return Wait.For(EnemiesLeave());
        if (nextPvpDefenderIndex >= (TQWhiteboard.loadedPvps?.DefenderInfoList.Count ?? 0)) yield return Wait.For(QueueUpPvp());
        var found = TQWhiteboard.loadedPvps?.DefenderInfoList;
        if (found is null || nextPvpDefenderIndex >= found.Count)
        {
            StopSearching();
            if (found is not null) Leave("There is nobody to fight right now. Try again a little later!");
            yield break;
        }
        defender = found[nextPvpDefenderIndex++];
        yield return Wait.For(EnemiesComeIn());
        StopSearching();
        SpendPvpMatchMoney(cash, gems);
        pvpUI?.Init(defender);
    }

    void StopSearching()
    {
        isSearching = false;
        background.StopScroll();
        TeamStands();
        TQActionManager.Puzzle.TogglePvPLoad?.Invoke(false);
    }

    /// <summary>Says why there is no fight, and leads back to the town.</summary>
    static void Leave(string why) => TQPopupManager.CreatePopup("Nobody Here", why, ["Back to Town"], ["greenmenuoption"],
    [
        () =>
        {
            TQActionManager.Popup.CloseAllPopups?.Invoke();
            TQWhiteboard.currSceneType = SceneType.CITY;
            TQActionManager.Scene.OnCity?.Invoke();
        },
    ]);

    IEnumerator<Wait> QueueUpPvp()
    {
        foreach (var seen in TQWhiteboard.loadedPvps?.DefenderInfoList ?? [])
            if (seen.Defender is { UserUuid.Length: > 0 } user) playersSeen.Add(user.UserUuid);
        TQWhiteboard.loadedPvps = null;
        nextPvpDefenderIndex = 0;
        var request = new QueueUpRequestProto { Attacker = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, SeenUserUuids = { playersSeen } };
        QueueUpResponseProto? reply = null;
        yield return Wait.For(Ask<QueueUpResponseProto>(request, EventProtocolRequest.CQueueUpEvent, answer => reply = answer));
        if (reply?.Status == ResponseStatus.Success) TQWhiteboard.loadedPvps = reply;
        else
        {
            TQUtil.LogError($"Problem queueing up: {reply?.Status}");
            TQSceneManager.ReconnectPopup();
        }
    }

    static void SpendPvpMatchMoney(int cash, int gems)
    {
        Payment.Settle(SearchPrice, succeeded: true);
        UWSNetworkManager.Instance.SendRequest(
            new UpdateUserCurrencyRequestProto { Sender = TQWhiteboard.localMup, CashSpent = cash, GemsSpent = gems, Reason = "pvp", ClientTime = TQUtil.timeNowMillis },
            EventProtocolRequest.CUpdateUserCurrencyEvent, DealWithCurrencyResponse);
    }

    static void DealWithCurrencyResponse(string tag)
    {
        var status = UWSNetworkManager.Instance.GetResponse<UpdateUserCurrencyResponseProto>(tag)?.Status;
        if (status != ResponseStatus.Success) TQUtil.LogError($"Problem changing user currency: {status}");
    }

    /// <summary>Opponents have a long way across the screen, and nobody wants to wait for them.</summary>
    const float Hurry = 4;

    IEnumerator<Wait> EnemiesLeave()
    {
        Routine[] leaving = [.. backupPvPEnemies.Append(activeEnemy).Where(static enemy => enemy.alive).Select(enemy => View.Run(Leave(enemy)))];
        foreach (var one in leaving) yield return one;
    }

    /// <summary>From his place to beyond the edge of the screen: they come and go as they stand.</summary>
    Vector3 Beyond(PZCombatUnit enemy) => enemy.Spot + new Vector3(View.ScreenEdge - View.EnemySpot.X, 0, 0);

    IEnumerator<Wait> Leave(PZCombatUnit enemy)
    {
        enemy.unit!.direction = Direction.EAST;
        yield return Wait.For(enemy.MoveTo(Beyond(enemy), background.scrollSpeed * Hurry, idleAfter: true));
        enemy.alpha = 0;
    }

    /// <summary>The opponent's team: one in front, two behind, and the one he was lent.</summary>
    IEnumerator<Wait> EnemiesComeIn()
    {
        var team = defender!.DefenderMonsters;
        activeEnemy.Init(team[0]);
        for (var i = 0; i < 2; i++) backupPvPEnemies[i].Init(team.Count > i + 1 ? team[i + 1].DefenderMonster : null);
        backupPvPEnemies[2].DeInit();
        if (defender.Cmtd?.Donations is [var lent, ..]) backupPvPEnemies[2].Init(new PZMonster(lent) { isDonatedMonster = true });
        PZCombatUnit[] all = [activeEnemy, .. backupPvPEnemies];
        foreach (var enemy in all) enemy.Node.Position = Beyond(enemy);
        while (!all.All(enemy => enemy.unit!.hasSprite)) yield return Wait.Frame;
        foreach (var enemy in backupPvPEnemies)
            if (enemy.alive) View.Run(Enter(enemy));
        yield return Wait.For(Enter(activeEnemy));
    }

    IEnumerator<Wait> Enter(PZCombatUnit enemy)
    {
        enemy.unit!.direction = Direction.WEST;
        return enemy.MoveTo(enemy.Spot, background.scrollSpeed * Hurry, idleAfter: true);
    }

    // The fight

    /// <summary>The fight against the opponent that is shown.</summary>
    public void StartPvp()
    {
        if (defender is null || isSearching) return;
        View.QuitPvpButton.Active = false;
        itemUsedInPvP.Clear();
        forfeitChance = FORFEIT_START_CHANCE;
        if (CurrentBattleMode == BATTLE_MODE.AVENGE) Run(SendAvengeClanMateMessage());
        Run(SendBeginPvpRequest());
        foreach (var enemy in backupPvPEnemies)
        {
            if (!enemy.alive) continue;
            enemies.Enqueue(enemy.monster!);
            View.Run(Leave(enemy));
        }
        foreach (var ally in backupPvPAllies) ally.SetHPAlpha(0);
        totalEnemies = enemies.Count + 1;
        View.EnemyCounter.Init(1, totalEnemies);
        TQAnalyticsManager.instance?.LogPvpStart([.. enemies]);
        pvpUI?.Retract();
        Begin(TweenInPvp());
    }

    IEnumerator<Wait> TweenInPvp()
    {
        HoldBoard();
        board.InitPvPBoard(PZUtil.ConvertUserPvpBoardObstaclesToBoardProperty([.. defender!.UserBoardObstacles]));
        InitEnemyMeter();
        while (!board.setUpBoard) yield return Wait.Frame;
        yield return Wait.For(MeetEnemy());
        View.SlideBoardIn(isNew: false);
        if (turnDisplay is not null) yield return turnDisplay.RunInit(activePlayer.monster!, activeEnemy.monster!);
        isStripAhead = true;
    }

    IEnumerator<Wait> SendBeginPvpRequest()
    {
        var league = TQWhiteboard.localUser?.PvpLeagueInfo;
        var request = new BeginPvpBattleRequestProto
        {
            Sender = TQWhiteboard.localMup, SenderElo = league?.Elo ?? 0, AttackStartTime = TQUtil.timeNowMillis, Enemy = defender,
        };
        if (CurrentBattleMode == BATTLE_MODE.REVENGE && TQWhiteboard.pvpHistory is { } history)
        {
            (request.ExactingRevenge, request.PreviousBattleEndTime) = (true, history.BattleEndTime);
            history.ExactedRevenge = true;
        }
        matchName = $"match_{(league is null ? 0 : league.BattlesWon + league.BattlesLost)}";
        TQSolvaneManager.instance?.RecordPvPStart(matchName, defender!);
        BeginPvpBattleResponseProto? reply = null;
        yield return Wait.For(Ask<BeginPvpBattleResponseProto>(request, EventProtocolRequest.CBeginPvpBattleEvent, answer => reply = answer));
        if (reply?.Status == ResponseStatus.Success) yield break;
        // Whatever came of this fight would be lost.
        TQUtil.LogError($"Problem beginning PVP: {reply?.Status}");
        StopFight();
        TQSceneManager.ReconnectPopup();
    }

    /// <summary>What the publisher calls this fight, from its beginning to its end.</summary>
    string matchName = "";

    // Revenge, for oneself or for a squad mate

    public Routine RevengeClicked(string uuid)
    {
        TQAnalyticsManager.instance?.LogRetryTransaction(false, 0);
        TQWhiteboard.clanAvenging = null;
        return Run(Visit(uuid));
    }

    public Routine AvengeClicked(string uuid) => Run(Visit(uuid));

    IEnumerator<Wait> Visit(string uuid)
    {
        // The board comes to life with the view.
        yield return Wait.Until(static () => PZPuzzleManager.instance is not null);
        PrepareForPlayer();
        pvpUI?.Retract();
        View.Run(BeginAvengeRevenge(uuid));
    }

    /// <summary>The team sets out while the server is asked for the one it looks for.</summary>
    IEnumerator<Wait> BeginAvengeRevenge(string uuid)
    {
        var asking = View.Run(SendRetrieveUsermonsterTeamMessage(uuid));
        yield return Wait.For(WalkTeamIn());
        background.StartScroll();
        yield return Wait.For(TQResourceManager.instance!.RunCollectResources());
        yield return asking;
        if (defender is not null) yield return Wait.For(EnemiesComeIn());
        background.StopScroll();
        TeamStands();
        if (defender is not null) pvpUI?.Init(defender);
        else Leave("Your opponent is nowhere to be found.");
    }

    IEnumerator<Wait> SendRetrieveUsermonsterTeamMessage(string uuid)
    {
        RetrieveUserMonsterTeamResponseProto? reply = null;
        yield return Wait.For(Ask<RetrieveUserMonsterTeamResponseProto>(
            new RetrieveUserMonsterTeamRequestProto { Sender = TQWhiteboard.localMup, UserUuids = { uuid } },
            EventProtocolRequest.CRetrieveUserMonsterTeamEvent, answer => reply = answer));
        if (reply is { Status: ResponseStatus.Success, UserMonsterTeam: [{ DefenderMonsters.Count: > 0 } team, ..] }) defender = team;
        else TQUtil.LogError($"ERROR RETIREVING TEAM {reply?.Status}");
    }

    IEnumerator<Wait> SendAvengeClanMateMessage()
    {
        if (TQWhiteboard.clanAvenging is not { } avenging)
        {
            TQUtil.LogError("Clan avenging not set");
            yield break;
        }
        AvengeClanMateResponseProto? reply = null;
        yield return Wait.For(Ask<AvengeClanMateResponseProto>(
            new AvengeClanMateRequestProto { Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, ClanAvenge = avenging.ConvertToProto() },
            EventProtocolRequest.CAvengeClanMateEvent, answer => reply = answer));
        if (reply?.Status == ResponseStatus.Success) avenging.avengedUserUuids.Add(TQWhiteboard.localMup!.UserUuid);
        else TQSceneManager.ReconnectPopup();
    }

    static void TellAvenged(PvpClanAvenging avenging, string text) =>
        TQChatManager.instance?.SendPrivateChatMessage(text, TQWhiteboard.localMup!, avenging.defender.UserUuid);
}
