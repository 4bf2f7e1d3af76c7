/*
 * Changes the player's own Zindles in place: their team slots, completeness, locks and health, or
 * their removal by sale. A method looks them up by uuid, checks what it must and then writes to
 * them; where a check fails halfway, the thrown Refusal undoes the whole request. Combine and Sell
 * also end the running timers, and SetHealth leans on MayGetWell, which reads the state of
 * dungeons, duels and buildings.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>The player's Zindles: who fights, who is put together, sold or locked, and whose face the player has.</summary>
static class Roster
{
    const int TeamSlots = 3;
    /// <summary>
    /// That is 1,800,000 milliseconds, or thirty minutes, the unit in which turn.Now counts.
    /// </summary>
    const long LongestTutorial = 30 * 60_000;

    /// <summary>Whoever had the place leaves it.</summary>
    public static AddMonsterToBattleTeamResponseProto AddToTeam(Turn turn, AddMonsterToBattleTeamRequestProto request)
    {
        var (all, zindle) = (turn.Player.Roster.UsersMonsters, turn.Player.FreeZindle(request.UserMonsterUuid));
        Refusal.If(request.TeamSlotNum is < 1 or > TeamSlots, ResponseStatus.FailOther);
        // Whoever holds the wanted slot is left out, since they are about to leave it. Say the
        // limit is 20 and the newcomer costs 8. The one being replaced costs 9 and is not counted,
        // a healthy teammate costs 7, and another who costs 6 has no health and is free. That
        // makes 15, which fits.
        var others = all.Where(other => other != zindle && other.TeamSlotNum > 0 && other.TeamSlotNum != request.TeamSlotNum).ToList();
        var cost = turn.Skills(zindle).TeamCost + others.Where(other => other.CurrentHealth > 0).Sum(other => turn.Skills(other).TeamCost);
        Refusal.If(cost > Teams.CostLimit(turn.Records), ResponseStatus.FailNotEnabled);
        // The slot is emptied before it is given away, so no two share it. A Zindle that stood in
        // another slot leaves that one by the assignment below.
        foreach (var other in all)
            if (other.TeamSlotNum == request.TeamSlotNum) other.TeamSlotNum = 0;
        zindle.TeamSlotNum = request.TeamSlotNum;
        return new() { Status = ResponseStatus.Success };
    }

    public static RemoveMonsterFromBattleTeamResponseProto RemoveFromTeam(Turn turn, RemoveMonsterFromBattleTeamRequestProto request)
    {
        turn.Player.Zindle(request.UserMonsterUuid).TeamSlotNum = 0;
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Pieces become a Zindle when their time is over or, one at a time, for gems.</summary>
    public static CombineUserMonsterPiecesResponseProto Combine(Turn turn, CombineUserMonsterPiecesRequestProto request)
    {
        var player = turn.Player;
        // Those already complete are passed over, so asking twice costs nothing and still
        // succeeds.
        foreach (var zindle in request.UserMonsterUuids.Select(turn.Player.Zindle).Where(zindle => !zindle.IsComplete).ToList())
        {
            var kind = turn.Content.Monsters[zindle.MonsterId];
            Refusal.If(zindle.NumPieces < kind.NumPuzzlePieces, ResponseStatus.FailNotComplete);
            var left = Timers.Left(turn, player, GameActionType.CombineMonster, zindle.UserMonsterUuid, zindle.CombineStartTime, Combining.Milliseconds(kind));
            // An offer of gems goes to Pay even when the time is over, while no offer and time
            // left is refused there as not complete.
            if (left > 0 || request.GemCost > 0) Pay(left);
            zindle.IsComplete = true;
            Running.Ended(turn, player, GameActionType.CombineMonster, zindle.UserMonsterUuid);
        }
        return new() { Status = ResponseStatus.Success };

        void Pay(long left)
        {
            Refusal.If(request.GemCost == 0, ResponseStatus.FailNotComplete);
            Refusal.If(request.UserMonsterUuids.Count > 1, ResponseStatus.FailMoreThanOneMonsterForSpeedup);
            // The price is reckoned here and is what gets spent. An offer of 12 for a price of 10
            // takes 10, and an offer of 9 is refused.
            var price = GemPrices.ForTime(turn.Content.Constants, left, canBeFree: false);
            Refusal.If(request.GemCost < price, ResponseStatus.FailInsufficientGems);
            player.Spend(ResourceType.Gems, price);
        }
    }

    public static SellUserMonsterResponseProto Sell(Turn turn, SellUserMonsterRequestProto request)
    {
        var (player, all) = (turn.Player, turn.Player.Roster.UsersMonsters);
        // A Zindle named twice in one request is paid for once.
        var uuids = request.Sales.Select(sale => sale.UserMonsterUuid).Distinct().ToList();
        // Asked again because the answer was lost: all of them are gone already.
        if (uuids.Count > 0 && uuids.All(uuid => player.FindZindle(uuid) is null)) return new() { Status = ResponseStatus.Success };
        var sold = uuids.Select(turn.Player.Zindle).ToList();
        Refusal.If(sold.Exists(zindle => zindle.IsRestrictd), ResponseStatus.FailMonsterRestricted);
        Refusal.If(sold.Exists(zindle => player.IsBusy(zindle.UserMonsterUuid)), ResponseStatus.FailNotComplete);
        // At least one complete Zindle has to stay; those in pieces do not count.
        Refusal.If(!all.Any(zindle => zindle.IsComplete && !sold.Contains(zindle)), ResponseStatus.FailOther);
        // Priced while they are still in the roster and before anything is changed.
        var cash = sold.Sum(zindle => Price(turn, zindle));
        foreach (var zindle in sold)
        {
            Running.Ended(turn, player, GameActionType.CombineMonster, zindle.UserMonsterUuid);
            all.Remove(zindle);
        }
        player.Earn(ResourceType.Cash, Storages.Fitting(turn.Records, ResourceType.Cash, player.Held(ResourceType.Cash), cash));
        new Deeds(turn).Sold(sold.Count);
        return new() { Status = ResponseStatus.Success };
    }

    public static RestrictUserMonsterResponseProto Lock(Turn turn, RestrictUserMonsterRequestProto request)
    {
        SetLocked(turn, request.UserMonsterUuids, true);
        return new() { Status = ResponseStatus.Success };
    }

    public static UnrestrictUserMonsterResponseProto Unlock(Turn turn, UnrestrictUserMonsterRequestProto request)
    {
        SetLocked(turn, request.UserMonsterUuids, false);
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>One in pieces will do.</summary>
    public static SetAvatarMonsterResponseProto SetAvatar(Turn turn, SetAvatarMonsterRequestProto request)
    {
        Refusal.If(!turn.Player.Roster.UsersMonsters.Any(zindle => zindle.MonsterId == request.MonsterId), ResponseStatus.FailMonsterNonexistent);
        turn.Player.User.AvatarMonsterId = request.MonsterId;
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>
    /// After each hit, potion and arrival of an enemy. What the game counts wrongly is put right rather than refused, since the battle
    /// goes on; a Zindle that was lent is none of the player's.
    /// </summary>
    public static UpdateMonsterHealthResponseProto SetHealth(Turn turn, UpdateMonsterHealthRequestProto request)
    {
        // The dungeon's stage moves on first, so the health below is judged by the state that
        // Reach leaves behind.
        if (request.IsUpdateTaskStageForUser) Dungeons.Reach(turn, request.UserTaskUuid, request.NuTaskStageId);
        foreach (var told in request.Umchp)
        {
            // Who lies in a hospital was charged for the health that they had.
            if (turn.Player.FindZindle(told.UserMonsterUuid) is not { } zindle || turn.Player.Care.MonstersHealing.Any(entry => entry.UserMonsterUuid == told.UserMonsterUuid)) continue;
            // With a full health of 100, a report of 130 becomes 100 and one of -5 becomes 0. Only
            // a rise above the stored health, after this limit, needs a reason.
            var health = Math.Clamp(told.CurrentHealth, 0, turn.Skills(zindle).Health(turn.Records.Benefits));
            Refusal.If(health > zindle.CurrentHealth && !MayGetWell(turn, zindle), ResponseStatus.FailOther);
            zindle.CurrentHealth = health;
        }
        return new() { Status = ResponseStatus.Success };
    }

    // In a battle there are potions. Elsewhere only the tutor heals, when the laboratory has just opened; the builders may be at its next level already.
    static bool MayGetWell(Turn turn, FullUserMonsterProto zindle)
    {
        var (player, run) = (turn.Player, turn.Player.Get<Run>());
        // A dungeon goes by the team stored in its run, a duel by the slots that the Zindles hold
        // now.
        var isFighting = run.Task is not null && run.Team.Contains(zindle.UserMonsterUuid) || player.Get<Duel>().Enemy is not null && zindle.TeamSlotNum > 0;
        // A laboratory counts at level 1 when finished or at level 2 while being built, and only
        // if its LastRetrieved is less than thirty minutes old.
        return isFighting || player.Town.OwnerNormStructs.Any(building =>
            turn.Content.Building(building.StructId) is { Kind: LabProto, Info.Level: var level } && level == (building.IsComplete ? 1 : 2) && turn.Now - building.LastRetrieved < LongestTutorial);
    }

    static int Price(Turn turn, FullUserMonsterProto zindle) =>
        zindle.IsComplete ? turn.Skills(zindle).SellPrice : turn.Skills(zindle).SellPriceOf(zindle.NumPieces);

    static void SetLocked(Turn turn, IEnumerable<string> uuids, bool isLocked)
    {
        foreach (var uuid in uuids) turn.Player.Zindle(uuid).IsRestrictd = isLocked;
    }
}
