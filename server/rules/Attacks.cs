using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Attacks of one player on another: what there is to win, and what becomes of both.</summary>
static class Attacks
{
    const long Hour = 3_600_000;

    extension(Turn turn)
    {
        /// <summary>A player as an opponent. What can be won is settled with it.</summary>
        public PvpProto Offer(Player defender, Player attacker)
        {
            Returning.SetRight(turn, defender);
            Neighbours.LiveOn(turn, defender);
            var (rules, user) = (turn.Content.Own.Pvp, defender.User);
            // However often somebody is looked for, they leave the same until the next victory.
            var chance = new Random((int)(attacker.User.CreateTime ^ user.CreateTime * 31 ^ attacker.League.BattlesWon * 7919L ^ defender.League.Elo));
            // A copy: whatever the defender does next, it stays as it was shown.
            return new PvpProto
            {
                Defender = defender.Public, PvpLeagueStats = defender.League.Clone(), DefenderMsg = user.PvpDefendingMessage,
                ProspectiveCashStolenFromStorage = (int)(user.Cash * rules.StorageShare),
                ProspectiveOilStolenFromStorage = (int)(user.Oil * rules.StorageShare),
                PercentageToStealFromGenerator = rules.GeneratorShare,
                DefenderMonsters = { defender.Team.Select(zindle => new PvpMonsterProto { DefenderMonster = Minimum(zindle), MonsterIdDropped = chance.NextSingle() < rules.PieceChance ? zindle.MonsterId : 0 }) },
                UserBoardObstacles = { defender.Pvp.UserPvpBoardObstacles },
                UserResearch = { defender.Research.UserResearchs },
                UserStructure = { defender.Town.OwnerNormStructs },
                Cmtd = Squad.Of(turn, defender)?.LoanOf(defender) is { IsFulfilled: true } loan ? loan : null,
            }.Clone();
        }

        /// <summary>Ends an attack: loot, places, and an entry in both histories.</summary>
        /// <param name="reported">What the attacker's game has found in the generators, at most.</param>
        public PvpHistoryProto Settle(Player attacker, PvpProto opponent, bool won, long time, (int Cash, int Oil) reported)
        {
            var defender = turn.PlayerOf(opponent.Defender.UserUuid);
            var history = new PvpHistoryProto
            {
                Attacker = attacker.Public, Defender = defender.Public, AttackerWon = won, BattleEndTime = time,
                AttackersMonsters = { attacker.Team.Select(zindle => new PvpMonsterProto { DefenderMonster = Minimum(zindle) }) },
                AttackerBefore = attacker.League.Clone(), DefenderBefore = defender.League.Clone(),
            };
            if (won) turn.Rob(attacker, defender, opponent, history, reported);
            Leagues.Count(turn.Content, won ? attacker.League : defender.League, won ? defender.League : attacker.League);
            (history.AttackerAfter, history.DefenderAfter) = (attacker.League.Clone(), defender.League.Clone());
            attacker.Remember(history);
            defender.Remember(history);
            return history;
        }

        // The attacker gets what was offered, whatever has become of it meanwhile. Nobody loses more than there is, and then has peace.
        void Rob(Player attacker, Player defender, PvpProto opponent, PvpHistoryProto history, (int Cash, int Oil) reported)
        {
            var gains = new Rewards(turn, attacker);
            var loot = Loot.Of(turn.RecordsOf(attacker), opponent, history.BattleEndTime).ToList();
            history.CashStolenFromStorage = opponent.ProspectiveCashStolenFromStorage;
            history.OilStolenFromStorage = opponent.ProspectiveOilStolenFromStorage;
            history.CashStolenFromGenerators = Math.Clamp(reported.Cash, 0, Sum(ResourceType.Cash));
            history.OilStolenFromGenerators = Math.Clamp(reported.Oil, 0, Sum(ResourceType.Oil));
            history.AttackerCashChange = gains.GrantResource(ResourceType.Cash, history.CashStolenFromStorage + history.CashStolenFromGenerators);
            history.AttackerOilChange = gains.GrantResource(ResourceType.Oil, history.OilStolenFromStorage + history.OilStolenFromGenerators);
            // Several may have looked at the same one, who has peace after the first of them.
            if (defender.League.ShieldEndTime > Math.Max(history.BattleEndTime, opponent.PvpLeagueStats?.ShieldEndTime ?? 0)) return;
            var (cash, oil) = (Math.Min(defender.User.Cash, history.CashStolenFromStorage), Math.Min(defender.User.Oil, history.OilStolenFromStorage));
            defender.Spend(ResourceType.Cash, cash);
            defender.Spend(ResourceType.Oil, oil);
            (history.DefenderCashChange, history.DefenderOilChange) = (-cash - history.CashStolenFromGenerators, -oil - history.OilStolenFromGenerators);
            foreach (var taken in loot) turn.Empty(defender, taken, history.BattleEndTime);
            defender.League.ShieldEndTime = history.BattleEndTime + turn.Content.Own.Pvp.ShieldHours * Hour;

            int Sum(ResourceType type) => loot.Where(taken => taken.Type == type).Sum(taken => taken.Stolen);
        }

        // The generator counts again from a moment that leaves what was not taken.
        void Empty(Player defender, Loot taken, long now)
        {
            var building = defender.Town.OwnerNormStructs.FirstOrDefault(building => building.UserStructUuid == taken.Building.UserStructUuid);
            if (building is null || taken.Stolen == 0) return;
            var (records, level) = (turn.RecordsOf(defender), turn.Content.Building(building.StructId)!);
            var left = Math.Max(0, Production.Available(records, level, building.LastRetrieved, now) - taken.Stolen);
            building.LastRetrieved = Math.Max(building.LastRetrieved, now - (long)(left / Production.PerHour(records, level) * Hour));
        }
    }

    static MinimumUserMonsterProto Minimum(FullUserMonsterProto zindle) => new()
    {
        MonsterId = zindle.MonsterId, MonsterLvl = zindle.CurrentLvl, TeamSlotNum = zindle.TeamSlotNum,
        OffensiveSkillId = zindle.OffensiveSkillId, DefensiveSkillId = zindle.DefensiveSkillId,
    };
}
