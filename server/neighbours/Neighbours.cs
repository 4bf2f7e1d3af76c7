using System.Security.Cryptography;
using System.Text;
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>The rivals of the game's data. They are players like all others, but nobody plays them: they earn and win by themselves.</summary>
static class Neighbours
{
    // They have been around for a while.
    const long Day = 86_400_000, Age = 90 * Day;

    /// <summary>Those who are not there yet move in, and all become what the game's data say of them. As long as these are the same, nothing is to be done.</summary>
    public static void MoveIn(Turn turn)
    {
        var known = turn.Owner("neighbours", "").Get<MovedIn>();
        var data = ByteString.CopyFrom(MD5.HashData([.. typeof(Neighbours).Module.ModuleVersionId.ToByteArray(), .. Encoding.UTF8.GetBytes(turn.Content.DataHash), .. turn.Content.Own.Rivals.ToByteArray()]));
        if (known.Data == data) return;
        known.Data = data;
        var homeless = turn.Content.Own.Rivals.Players.Where(rival => !MoveIn(turn, rival)).Select(rival => rival.UserUuid).ToHashSet();
        foreach (var clan in turn.Content.Own.Rivals.Clans) Gather(turn, clan, homeless);
        MoveInGuide(turn);
    }

    // Whoever helps players can be written to like everybody else. Nobody fights them.
    static void MoveInGuide(Turn turn)
    {
        var guide = turn.Content.Constants.AdminChatUserProto;
        var player = turn.FindPlayer(guide.UserUuid) ?? turn.NewPlayer(guide.UserUuid);
        (player.User.Name, player.User.AvatarMonsterId, player.User.TotalStrength, player.User.IsFake, player.User.IsAdmin) = (guide.Name, guide.AvatarMonsterId, guide.Strength, true, true);
        turn.Name(Accounts.Called, Accounts.Key(guide.Name), player);
        Leagues.Place(turn.Content, player.League);
        Replace(player.Roster.UsersMonsters, [Zindle(turn, player.Id, new() { MonsterId = guide.AvatarMonsterId, MonsterLvl = 1 }, 1)]);
    }

    /// <summary>What has happened to a rival since somebody looked last.</summary>
    public static void LiveOn(Turn turn, Player player)
    {
        if (turn.Content.Rivals.GetValueOrDefault(player.Id) is not { } rival) return;
        var user = player.User;
        // Half of what they have lost comes back in a day.
        var left = Math.Pow(0.5, (double)(turn.Now - user.LastLoginTime) / Day);
        if (left is > 0.99 or < 0) return;
        user.Cash = Back(user.Cash, Wealth(turn, rival.CashToSteal));
        user.Oil = Back(user.Oil, Wealth(turn, rival.OilToSteal));
        // Some days are better than others.
        var mood = new Random((int)(rival.Elo + turn.Now / Day)).Next(-40, 41);
        player.League.Elo = Back(player.League.Elo, rival.Elo + mood);
        Leagues.Place(turn.Content, player.League);
        user.LastLoginTime = turn.Now;

        int Back(int now, int usual) => usual + (int)((now - usual) * left);
    }

    // Whether they were there already. Then they keep what they are doing, and who is ill stays so.
    static bool MoveIn(Turn turn, RivalPlayer rival)
    {
        var old = turn.FindPlayer(rival.UserUuid);
        var player = old ?? Create(turn, rival);
        var user = player.User;
        (user.Name, user.Level, user.AvatarMonsterId, user.TotalStrength, user.IsFake) = (rival.Name, rival.Level, rival.AvatarMonsterId, rival.Strength, true);
        user.PvpDefendingMessage = rival.DefendingMessage;
        Leagues.Place(turn.Content, player.League);
        var ill = player.Roster.UsersMonsters.ToDictionary(zindle => zindle.UserMonsterUuid, zindle => zindle.CurrentHealth);
        Replace(player.Roster.UsersMonsters, rival.Team.Concat(rival.Others).Select((zindle, place) => Zindle(turn, player.Id, zindle, place + 1)));
        foreach (var zindle in player.Roster.UsersMonsters) zindle.CurrentHealth = Math.Min(zindle.CurrentHealth, ill.GetValueOrDefault(zindle.UserMonsterUuid, int.MaxValue));
        Replace(player.Pvp.UserPvpBoardObstacles, rival.BoardObstacles);
        Replace(player.Town.OwnerNormStructs, Town(turn, rival, player.Town.OwnerNormStructs.ToDictionary(building => building.UserStructUuid, building => building.LastRetrieved)));
        return old is not null;
    }

    // Into a new squad go all who belong there, later only new neighbours: whoever has left it since, or was booted, stays away.
    static void Gather(Turn turn, RivalClan clan, HashSet<string> homeless)
    {
        var old = Squad.Find(turn, clan.ClanUuid);
        var squad = old ?? Squad.Found(turn, new FullClanProto
        {
            ClanUuid = clan.ClanUuid, Name = clan.Name, Tag = clan.Tag, ClanIconId = clan.ClanIconId, Description = clan.Description, RequestToJoinRequired = clan.RequestToJoinRequired, CreateTime = turn.Now - Age,
        });
        var members = turn.Content.Own.Rivals.Players.Where(rival => rival.Clan == clan.Clan).OrderByDescending(rival => rival.Strength).Select(rival => rival.UserUuid).ToList();
        foreach (var (place, id) in members.Index())
        {
            if (!homeless.Contains(id) && (old is not null || Squad.Of(turn, turn.PlayerOf(id)) is not null)) continue;
            squad.Enter(turn.PlayerOf(id), old is null ? RankAt(place) : UserClanStatus.Member);
            if (old is null) squad.Find(id)!.RequestTime = squad.Clan.CreateTime;
        }
    }

    // By strength.
    static UserClanStatus RankAt(int place) => place switch
    {
        0 => UserClanStatus.Leader,
        < 3 => UserClanStatus.JuniorLeader,
        < 7 => UserClanStatus.Captain,
        _ => UserClanStatus.Member,
    };

    static Player Create(Turn turn, RivalPlayer rival)
    {
        var player = turn.NewPlayer(rival.UserUuid);
        if (turn.Find(Accounts.Called, Accounts.Key(rival.Name)) is null) turn.Name(Accounts.Called, Accounts.Key(rival.Name), player);
        player.User.MergeFrom(new FullUserProto
        {
            Cash = Wealth(turn, rival.CashToSteal), Oil = Wealth(turn, rival.OilToSteal), CreateTime = turn.Now, LastLoginTime = turn.Now,
            PvpLeagueInfo = new() { UserUuid = rival.UserUuid, Elo = rival.Elo, BattlesWon = rival.BattlesWon, BattlesLost = rival.BattlesLost },
        });
        return player;
    }

    // An attack takes a share of it.
    static int Wealth(Turn turn, int toSteal) => (int)(toSteal / turn.Content.Own.Pvp.StorageShare);

    static FullUserMonsterProto Zindle(Turn turn, string owner, MinimumUserMonsterProto zindle, int place)
    {
        var kind = turn.Content.Monsters[zindle.MonsterId];
        return new()
        {
            UserMonsterUuid = $"{owner}-{place}", UserUuid = owner, MonsterId = zindle.MonsterId, CurrentLvl = zindle.MonsterLvl, TeamSlotNum = place <= 3 ? place : 0,
            CurrentHealth = new Zindle(kind, zindle.MonsterLvl).BaseHealth, NumPieces = kind.NumPuzzlePieces, IsComplete = true,
            OffensiveSkillId = kind.BaseOffensiveSkillId, DefensiveSkillId = kind.BaseDefensiveSkillId,
        };
    }

    // As many generators as the hall allows, each of its level, and a house for the squad.
    static IEnumerable<FullUserStructureProto> Town(Turn turn, RivalPlayer rival, Dictionary<string, long> emptied)
    {
        var hall = turn.Content.Data.AllTownHalls.First(hall => hall.StructInfo.Level == rival.TownHallLevel);
        yield return Building(hall.StructInfo, 0);
        yield return Building(turn.Content.Data.AllClanHouses[Math.Clamp(rival.TownHallLevel - 2, 0, turn.Content.Data.AllClanHouses.Count - 1)].StructInfo, 0);
        foreach (var (type, count) in new[] { (ResourceType.Cash, hall.NumResourceOneGenerators), (ResourceType.Oil, hall.NumResourceTwoGenerators) })
        {
            var generator = turn.Content.Data.AllGenerators.First(level => level.ResourceType == type && level.StructInfo.Level == rival.TownHallLevel);
            for (var i = 1; i <= count; i++) yield return Building(generator.StructInfo, i);
        }

        FullUserStructureProto Building(StructureInfoProto level, int number)
        {
            var id = $"{rival.UserUuid}-{level.StructId}-{number}";
            return new() { UserStructUuid = id, UserUuid = rival.UserUuid, StructId = level.StructId, IsComplete = true, LastRetrieved = emptied.GetValueOrDefault(id, turn.Now), Coordinates = new() };
        }
    }

    static void Replace<T>(IList<T> list, IEnumerable<T> entries)
    {
        var all = entries.ToList();
        list.Clear();
        foreach (var entry in all) list.Add(entry);
    }
}
