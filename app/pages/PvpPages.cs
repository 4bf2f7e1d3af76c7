/*
 * Fills in by hand what a server would tell about other players. Opponent hangs Shows on a battle
 * page, which after a delay switches the combat to PVP and gives its interface a defender.
 * Attacked puts four battles into the chat manager's history before it shows the alert over the
 * sample town.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>What is shown of other players, without a server.</summary>
static class PvpPages
{
    [Page("Opponent")]
    public static Node Opponent()
    {
        var page = BattlePages.Make([14, 3, 30], [(21, 5)]);
        page.Components.Add(new Shows());
        return page;
    }

    [Page("Attacked")]
    public static Node Attacked()
    {
        var town = SamplePlayer.Make();
        var now = TQUtil.timeNowMillis;
        TQChatManager.instance!.battleHistory.AddRange([Attack("Dr. Bunion", 30, true, 1500, 600, 1), Attack("Fernando Fern", 9, false, 360, 0, -1), Attack("Zigzag Zoe", 14, true, 120, 2100, 2), Attack("Otis Oats", 3, true, 5, 1250, 3)]);
        new TQAttackAlertPopup().Show(static () => { });
        return town;

        // Zigzag Zoe's 120 minutes put the end 7,200,000 ms before now and make hers the one
        // attack already avenged. Her 2100 cash brings 1050 oil, and 2 places take the rank from
        // 40 to 42; Fernando Fern's -1 takes it to 39.
        PvpHistoryProto Attack(string name, int zindle, bool won, int minutes, int cash, int places) => new()
        {
            Attacker = new() { UserUuid = name, Name = name, AvatarMonsterId = zindle }, AttackerWon = won, BattleEndTime = now - minutes * 60_000L, ExactedRevenge = minutes == 120,
            CashStolenFromStorage = cash, OilStolenFromStorage = cash / 2, DefenderCashChange = -cash, DefenderOilChange = -cash / 2,
            DefenderBefore = new() { LeagueId = 2, Rank = 40 }, DefenderAfter = new() { LeagueId = 2, Rank = 40 + places },
            AttackersMonsters = { new[] { zindle, 21, 34 }.Select(kind => new PvpMonsterProto { DefenderMonster = new() { MonsterId = kind, MonsterLvl = 3 } }) },
        };
    }

    sealed class Shows : Component
    {
        /// <summary>
        /// The delay gives the battle time to start before its manager is used; the mode is set
        /// before pvpUI.Init.
        /// </summary>
        protected override void OnStart() => After(1, static () =>
        {
            PZCombatManager.instance!.CurrentBattleMode = BATTLE_MODE.PVP;
            PZCombatManager.instance.pvpUI!.Init(new PvpProto
            {
                Defender = new() { Name = "Dr. Bunion", AvatarMonsterId = 30 }, DefenderMsg = "Please close the gate.",
                PvpLeagueStats = new() { LeagueId = 2, Rank = 38 }, ProspectiveCashStolenFromStorage = 6000, ProspectiveOilStolenFromStorage = 5000,
            });
        });
    }
}
