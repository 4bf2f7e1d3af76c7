/*
 * Speeds up the nine kinds of timers and checks that game and server agree on when each one ends.
 * Begin lets BusyPlayer fill the records, adds the items and restarts the game. The tests then
 * shorten timers in the game, and AssertSameAfterStart restarts it to compare its own times with
 * those loaded from the server.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Items;

/// <summary>Everything that takes its time can be sped up with the same items, with the real server.</summary>
public class EveryTimerTests : TownGame
{
    /// <summary>
    /// Five minutes in milliseconds, 300,000.
    /// </summary>
    const int Nap = 5 * 60_000;

    /// <summary>
    /// Must name the same kinds that BusyPlayer starts. Its length is also the number of items
    /// handed out.
    /// </summary>
    static readonly GameActionType[] all =
    [
        GameActionType.UpgradeStruct, GameActionType.RemoveObstacle, GameActionType.PerformingResearch, GameActionType.MiniJob, GameActionType.Heal,
        GameActionType.EnhanceTime, GameActionType.Evolve, GameActionType.CombineMonster, GameActionType.CreateBattleItem,
    ];

    /// <summary>A player who waits for one thing of each kind, and has naps for all of them.</summary>
    void Begin()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            BusyPlayer.Begin(turn, me);
            var items = turn.PlayerOf(me).Items.UserItems;
            items.Clear();
            items.Add(new UserItemProto { ItemId = 1, Quantity = all.Length });
        }).Wait();
        Restart();
    }

    [Fact]
    public void An_item_shortens_each_of_them_for_good()
    {
        Begin();
        Assert.Equal(all.Order(), BusyPlayer.Cells().Keys.Order());
        foreach (var kind in all)
        {
            // The cells are looked up again for each kind and at each check, as the list may have
            // changed since.
            var cell = BusyPlayer.Cells()[kind];
            var end = cell.Timer!.finishTime;
            cell.SpeedUpFreeButtonTapped();
            Robot.Tap("Short Nap/Use");
            // Allows one second of slack: the new end must be at least 299 seconds earlier.
            Robot.Wait(() => BusyPlayer.Cells()[kind].Timer!.finishTime <= end - Nap + 1000, $"a shorter {kind}");
            Robot.Press(Key.Escape);
            Robot.WaitUntilGone("SPEED UP COMPLETION");
        }
        // Nine items for nine timers: none may be left, so each use took exactly one.
        Assert.Equal(0, TQItemManager.instance!.GetUserItemCount(1));
        AssertSameAfterStart();
    }

    [Fact]
    public void What_has_become_faster_is_done_sooner_at_once()
    {
        Begin();
        // More health, faster doctors, eaters and builders.
        foreach (var research in (int[])[1075, 1015, 1055, 1265])
        {
            // One research record is used again for each round, unfinished and with gems enough to
            // end it at once.
            Change(player => (player.User.Gems, player.Research.UserResearchs[0].ResearchId, player.Research.UserResearchs[0].Complete) = (100_000, research, false));
            TQResearchManager.Instance!.SpeedUpActiveResearchWithGems();
            Robot.Wait(static () => TQResearchManager.Instance.ActiveUserResearch is null, "the research");
            // Compares the times the game worked out after the research with those of a fresh
            // start.
            AssertSameAfterStart();
        }

        Change(static player =>
        {
            player.Research.UserResearchs[0].Complete = false;
            // Completes the other buildings, so that the Think Tank is the only one being built.
            foreach (var building in player.Town.OwnerNormStructs) building.IsComplete = true;
            var tank = player.Town.OwnerNormStructs.First(building => building.UserStructUuid == "tank");
            (tank.StructId, tank.IsComplete, tank.PurchaseTime) = (1303, false, TQUtil.timeNowMillis);
        });
        Assert.True(TQBuildingManager.researchHouse!.upgrade.FinishWithPremium(playAudio: false, null, withItems: false));
        Robot.Wait(static () => TQBuildingManager.researchHouse.upgrade is { isComplete: true, progressBar.upgrading: false }, "the Think Tank");
        AssertSameAfterStart();
    }

    void Change(Action<Player> change)
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn => change(turn.PlayerOf(me))).Wait();
        Restart();
        // Called for the time it lets pass; its result is not needed.
        BusyPlayer.Cells();
    }

    static void AssertSameAfterStart()
    {
        var ends = BusyPlayer.Cells().ToDictionary(cell => cell.Key, cell => cell.Value.Timer!.finishTime);
        Restart();
        // Up to three seconds of difference are allowed, since time runs on during the restart. A
        // kind that appears only after the restart has no earlier end and fails the lookup.
        foreach (var (kind, cell) in BusyPlayer.Cells()) Assert.True(Math.Abs(cell.Timer!.finishTime - ends[kind]) < 3000, $"{kind} ends {cell.Timer.finishTime - ends[kind]} ms later");
    }
}
