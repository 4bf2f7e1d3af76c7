/*
 * Gives a neighbour one job at a time and takes it away again when its time is up. Mates.Work
 * calls Begin inside a request for squad help, which writes the job into the player's records and
 * returns the notice for that request. Nothing stores an end time: End works it out from the
 * request, and once it has passed Work calls Finish. Both Begin and Finish go through Clear, which
 * keeps it to one job.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What neighbours are busy with, one thing at a time, so that their squad has something to help with.</summary>
static class Chores
{
    const int ResearchFrom = 3, ItemsFrom = 4;

    /// <summary>
    /// The lot is drawn from the request's id, so each call of End gives the same time, from two
    /// hours up to just under eight.
    /// </summary>
    static readonly TimeSpan shortest = TimeSpan.FromHours(2), longest = TimeSpan.FromHours(8);

    /// <summary>How long it takes is told by the request for help.</summary>
    public static long End(ClanHelpProto help) => help.TimeRequested + Lots.Of(help.ClanHelpUuid).Between(shortest, longest);

    /// <summary>Begins something that fits the neighbour's town.</summary>
    public static ClanHelpNoticeProto Begin(Turn turn, Player player, Random lot)
    {
        Clear(turn, player);
        var hall = turn.Content.Rivals[player.Id].TownHallLevel;
        var own = $"{player.Id}-{turn.Now}";
        // Healing goes before the lot: the first Zindle below full health is taken, and nothing is
        // drawn.
        if (player.Roster.UsersMonsters.FirstOrDefault(zindle => zindle.CurrentHealth < FullHealth(turn, zindle)) is { } ill)
        {
            player.Care.MonstersHealing.Add(new UserMonsterHealingProto { UserUuid = player.Id, UserMonsterUuid = ill.UserMonsterUuid, QueuedTimeMillis = turn.Now, Priority = 1 });
            return Notice(GameActionType.Heal, ill.UserMonsterUuid, ill.MonsterId);
        }
        // Draws 0 to 5. 4 and 5 are buildings, and so is a lower number whose condition fails: a
        // hall of level 3 that draws 1 builds.
        switch (lot.Next(6))
        {
            case 0 when hall >= ResearchFrom && lot.Any(turn.Content.Data.Research.Where(research => research.Level == 1).ToList()) is { } research:
                player.Research.UserResearchs.Add(new UserResearchProto { UserResearchUuid = own, UserUuid = player.Id, ResearchId = research.ResearchId, TimePurchased = turn.Now });
                return Notice(GameActionType.PerformingResearch, own, research.ResearchId);
            case 1 when hall >= ItemsFrom && lot.Any(turn.Content.Data.BattleItem) is { } item:
                player.BattleItems.BattleItemQueue.Add(new BattleItemQueueForUserProto { UserUuid = player.Id, BattleItemId = item.BattleItemId, Priority = 1, ExpectedStartTime = turn.Now });
                return Notice(GameActionType.CreateBattleItem, "1", item.BattleItemId);
            case 2:
                player.MiniJobs.UserMiniJobProtos.Add(new UserMiniJobProto { UserMiniJobUuid = own, TimeStarted = turn.Now });
                // Hall 6 and up gives Super, 3 to 5 Rare, below that Common.
                return Notice(GameActionType.MiniJob, own, (int)(hall > 5 ? Quality.Super : hall > 2 ? Quality.Rare : Quality.Common));
            case 3 when player.Team is [var fed, ..]:
                player.Care.Enhancements = new() { UserUuid = player.Id, BaseMonster = new() { UserMonsterUuid = fed.UserMonsterUuid } };
                return Notice(GameActionType.EnhanceTime, fed.UserMonsterUuid, fed.MonsterId);
            default:
                // What makes money stays as the game's data say.
                var level = lot.Any(turn.Content.Buildings.Where(level => level.Info.Level == Math.Max(2, hall) && level.Kind is ResourceStorageProto or HospitalProto or ResidenceProto or TeamCenterProto).ToList())!;
                // IsComplete stays false, and by that Clear finds the building again.
                player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = own, UserUuid = player.Id, StructId = level.Id, PurchaseTime = turn.Now, Coordinates = new() });
                return Notice(GameActionType.UpgradeStruct, own, level.Id);
        }

        static ClanHelpNoticeProto Notice(GameActionType type, string owner, int kind) => new() { HelpType = type, UserDataUuid = owner, StaticDataId = kind };
    }

    /// <summary>It is done, and whoever was healed is well.</summary>
    public static void Finish(Turn turn, ClanHelpProto help)
    {
        var player = turn.PlayerOf(help.Mup.UserUuid);
        Clear(turn, player);
        Running.Ended(turn, player, help.HelpType, help.UserDataUuid);
    }

    static void Clear(Turn turn, Player player)
    {
        // Must come before the list is emptied, as only the list tells who was being healed.
        // Patients no longer in the roster are passed over.
        foreach (var patient in player.Care.MonstersHealing)
            if (player.FindZindle(patient.UserMonsterUuid) is { } zindle) zindle.CurrentHealth = FullHealth(turn, zindle);
        player.Care.MonstersHealing.Clear();
        player.Care.Enhancements = null;
        player.Research.UserResearchs.Clear();
        player.BattleItems.BattleItemQueue.Clear();
        player.MiniJobs.UserMiniJobProtos.Clear();
        var town = player.Town.OwnerNormStructs;
        // Finished buildings stay. The copy is needed because removing from a list while going
        // through it throws.
        foreach (var building in town.Where(building => !building.IsComplete).ToList()) town.Remove(building);
    }

    static int FullHealth(Turn turn, FullUserMonsterProto zindle) => turn.Skills(zindle).BaseHealth;
}
