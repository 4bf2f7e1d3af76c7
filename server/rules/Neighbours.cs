/*
 * Keeps the rivals of the content as stored players who can be offered and attacked like others.
 * MoveIn creates whoever is missing and rewrites profile, team, board and town from the data;
 * LiveOn lets cash, oil and elo drift back to their usual values. Attacks.Offer calls LiveOn too,
 * before it works out the loot. The rival's LastLoginTime is the clock of that drift: Create
 * starts it, LiveOn moves it on.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>The rivals of the game's data. They are players like all others, but nobody plays them: they earn and win by themselves.</summary>
static class Neighbours
{
    const long Day = 86_400_000;

    /// <summary>Those who are not there yet move in, and all become what the game's data say of them.</summary>
    public static void MoveIn(Turn turn)
    {
        var squads = turn.Content.Own.Rivals.Clans.ToDictionary(clan => clan.Clan, clan => new MinimumClanProto
        {
            ClanUuid = clan.ClanUuid, Name = clan.Name, Tag = clan.Tag, ClanIconId = clan.ClanIconId, Description = clan.Description, RequestToJoinRequired = clan.RequestToJoinRequired,
        });
        foreach (var rival in turn.Content.Own.Rivals.Players)
        {
            var player = turn.FindPlayer(rival.UserUuid) ?? Create(turn, rival);
            var user = player.User;
            (user.Name, user.Level, user.AvatarMonsterId, user.TotalStrength, user.IsFake) = (rival.Name, rival.Level, rival.AvatarMonsterId, rival.Strength, true);
            (user.Clan, user.PvpDefendingMessage) = (squads.GetValueOrDefault(rival.Clan), rival.DefendingMessage);
            // Needed although LiveOn places too: for a rival just created no time has passed, so
            // LiveOn returns before its own Place.
            Leagues.Place(turn.Content, player.League);
            LiveOn(turn, player);
            Replace(player.Roster.UsersMonsters, rival.Team.Select((zindle, slot) => Zindle(turn, rival, zindle, slot + 1)));
            Replace(player.Pvp.UserPvpBoardObstacles, rival.BoardObstacles);
            // LastRetrieved is carried over by building id; otherwise each run would set the
            // generators back to empty.
            Replace(player.Town.OwnerNormStructs, Town(turn, rival, player.Town.OwnerNormStructs.ToDictionary(building => building.UserStructUuid, building => building.LastRetrieved)));
        }
    }

    /// <summary>What has happened to a rival since somebody looked last.</summary>
    public static void LiveOn(Turn turn, Player player)
    {
        if (!player.User.IsFake || turn.Content.Own.Rivals.Players.FirstOrDefault(rival => rival.UserUuid == player.Id) is not { } rival) return;
        var user = player.User;
        // Half of what they have lost comes back in a day.
        var left = Math.Pow(0.5, (double)(turn.Now - user.LastLoginTime) / Day);
        // 0.99 is reached after about 21 minutes. Until then LastLoginTime stays as it is, so
        // short gaps add up. A time in the future gives more than 1 and changes nothing either.
        if (left is > 0.99 or < 0) return;
        user.Cash = Back(user.Cash, Wealth(turn, rival.CashToSteal));
        user.Oil = Back(user.Oil, Wealth(turn, rival.OilToSteal));
        // Some days are better than others.
        var mood = new Random((int)(rival.Elo + turn.Now / Day)).Next(-40, 41);
        // The seed holds the number of the day, so the target stays the same until the day
        // changes, at most 40 from the elo in the data.
        player.League.Elo = Back(player.League.Elo, rival.Elo + mood);
        Leagues.Place(turn.Content, player.League);
        user.LastLoginTime = turn.Now;

        // With 1000 as usual, 600 now and half left: 1000 + (600 - 1000) * 0.5 = 800. A surplus
        // shrinks likewise, 1400 to 1200.
        int Back(int now, int usual) => usual + (int)((now - usual) * left);
    }

    static Player Create(Turn turn, RivalPlayer rival)
    {
        var player = turn.NewPlayer(rival.UserUuid);
        if (turn.Find(Accounts.Called, Accounts.Key(rival.Name)) is null) turn.Name(Accounts.Called, Accounts.Key(rival.Name), player);
        // Wealth undoes the share that Offer takes: for 500 to steal at a share of 0.1, the rival
        // owns 5000.
        player.User.MergeFrom(new FullUserProto
        {
            Cash = Wealth(turn, rival.CashToSteal), Oil = Wealth(turn, rival.OilToSteal), CreateTime = turn.Now, LastLoginTime = turn.Now,
            PvpLeagueInfo = new() { UserUuid = rival.UserUuid, Elo = rival.Elo, BattlesWon = rival.BattlesWon, BattlesLost = rival.BattlesLost },
        });
        return player;
    }

    // An attack takes a share of it.
    static int Wealth(Turn turn, int toSteal) => (int)(toSteal / turn.Content.Own.Pvp.StorageShare);

    static FullUserMonsterProto Zindle(Turn turn, RivalPlayer rival, MinimumUserMonsterProto zindle, int slot)
    {
        var kind = turn.Content.Monsters[zindle.MonsterId];
        // Health is full again after each run, and the skills come from the kind, not from the
        // rival's entry.
        return new()
        {
            UserMonsterUuid = $"{rival.UserUuid}-{slot}", UserUuid = rival.UserUuid, MonsterId = zindle.MonsterId, CurrentLvl = zindle.MonsterLvl, TeamSlotNum = slot,
            CurrentHealth = new Zindle(kind, zindle.MonsterLvl).BaseHealth, NumPieces = kind.NumPuzzlePieces, IsComplete = true,
            OffensiveSkillId = kind.BaseOffensiveSkillId, DefensiveSkillId = kind.BaseDefensiveSkillId,
        };
    }

    // As many generators as the hall allows, each of its level.
    static IEnumerable<FullUserStructureProto> Town(Turn turn, RivalPlayer rival, Dictionary<string, long> emptied)
    {
        var hall = turn.Content.Data.AllTownHalls.First(hall => hall.StructInfo.Level == rival.TownHallLevel);
        yield return Building(hall.StructInfo, 0);
        foreach (var (type, count) in new[] { (ResourceType.Cash, hall.NumResourceOneGenerators), (ResourceType.Oil, hall.NumResourceTwoGenerators) })
        {
            // Looked up even when the count is 0, so the data need a generator of both types at
            // each rival's hall level.
            var generator = turn.Content.Data.AllGenerators.First(level => level.ResourceType == type && level.StructInfo.Level == rival.TownHallLevel);
            for (var i = 1; i <= count; i++) yield return Building(generator.StructInfo, i);
        }

        FullUserStructureProto Building(StructureInfoProto level, int number)
        {
            // The same on each run while the StructId stays; a building with another one starts at
            // the present time.
            var id = $"{rival.UserUuid}-{level.StructId}-{number}";
            return new() { UserStructUuid = id, UserUuid = rival.UserUuid, StructId = level.StructId, IsComplete = true, LastRetrieved = emptied.GetValueOrDefault(id, turn.Now), Coordinates = new() };
        }
    }

    static void Replace<T>(IList<T> list, IEnumerable<T> entries)
    {
        // Read to the end before clearing, so entries that fail to build leave the old list whole.
        var all = entries.ToList();
        list.Clear();
        foreach (var entry in all) list.Add(entry);
    }
}
