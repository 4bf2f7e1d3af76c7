using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>
/// Somebody who has played for some weeks, for pages and tests of screens that need more than buildings: Zindles of all elements, stages
/// and states, items, battle items, jobs, research and half a campaign. Each Zindle's id is the name of its kind.
/// </summary>
public static class SamplePlayer
{
    const long Minute = 60_000;

    /// <summary>What the shop still has for whoever has two builders.</summary>
    const int BuilderPack = 10_000;

    /// <summary>More health than anybody can have: the game cuts it to what fits, which depends on research.</summary>
    const int Plenty = 100_000;

    public static readonly int[] Buildings = [505, 1005, 405, 830, 902, 600, 703, 704, 205, 305, 5, 6, 105, 106, 1102, 1302, 1402, 1201];

    static readonly Lazy<Content> content = new(() => Content.Load(ServerOptions.ShippedContent));

    /// <summary>The town with this player in it; every manager knows its part.</summary>
    /// <param name="zindles">How many there are: the first ones of the sample, or the sample and any others.</param>
    public static Node Make(int? zindles = null) => SampleTown.Make(Startup(zindles), Buildings);

    [Page("Player")]
    static Node Town()
    {
        var town = Make();
        town.Children.Add(new Panel { Name = "TownUi", Children = { BuildersCorner.Make(), TownHud.Make(), TQTaskBar.Make() } }.Node);
        return town;
    }

    public static PZMonster Find(string name) => TQMonsterManager.instance!.GetMonsterByMonsterUUID(name)!;

    /// <summary>All of it, as the server tells it at the start.</summary>
    public static StartupResponseProto Startup(int? zindles = null)
    {
        var (data, now) = (content.Value.Data, TQUtil.timeNowMillis);
        var startup = new StartupResponseProto
        {
            ServerTimeMillis = now,
            Sender = new()
            {
                UserUuid = "me", Name = "Pickle", Level = 17, Experience = 340, Cash = 148_250, Oil = 92_900, Gems = 364, GachaCredits = 70, AvatarMonsterId = 3, TasksCompleted = 14,
                PvpLeagueInfo = new() { LeagueId = 2, Rank = 42, Elo = 1180 }, LastMiniJobSpawnedTime = now - 20 * Minute,
            },
            UsersMonsters = { Zindles(now, zindles) },
            CompletedTasks = { Enumerable.Range(1, 14).Select(level => new UserTaskCompletedProto { TaskId = 2 * level, UserId = "me", UnclaimedCash = level == 14 ? 900 : 0 }) },
            UserItems = { data.Items.Where(item => item.ItemId != BuilderPack).Select((item, i) => new UserItemProto { UserUuid = "me", ItemId = item.ItemId, Quantity = item.ItemType == ItemType.Builder ? 1 : 1 + i % 5 }) },
            BattleItem = { data.BattleItem.Select((item, i) => new UserBattleItemProto { UserBattleItemId = $"battle item {i}", UserUuid = "me", BattleItemId = item.BattleItemId, Quantity = 1 + i % 3 }) },
            BattleItemQueue = { new BattleItemQueueForUserProto { UserUuid = "me", BattleItemId = 2, Priority = 1, ExpectedStartTime = now - 2 * Minute } },
            UserResearchs = { Research(1012, true), Research(1061, true), Research(1071, true), Research(1082, true), Research(1102, false) },
        };
        var owned = startup.UsersMonsters.Select(zindle => zindle.UserMonsterUuid).ToHashSet();
        if (!owned.IsSupersetOf(sample.Select(zindle => zindle.Name))) return startup;

        // What some of them are busy with.
        startup.MonstersHealing.Add(Healing("Snoopire", 1));
        startup.MonstersHealing.Add(Healing("Wickuna", 2));
        startup.Enhancements = new() { UserUuid = "me", BaseMonster = new() { UserMonsterUuid = "Sunstrut" }, Feeders = { Fed("Buttonk", now - Minute / 2), Fed("Grufflet", now + Minute) } };
        startup.Evolution = new() { CatalystUserMonsterUuid = "Doc Drizzle", UserMonsterUuids = { "Nipkin", "Nipkin 2" }, StartTime = now - 20 * Minute };
        startup.UserMiniJobProtos.Add(Job(0));
        startup.UserMiniJobProtos.Add(Job(1, startedAt: now - Minute, "Thumpquartz"));
        startup.UserMiniJobProtos.Add(Job(2));
        return startup;

        UserResearchProto Research(int id, bool isComplete) =>
            new() { UserResearchUuid = $"research {id}", UserUuid = "me", ResearchId = id, Complete = isComplete, TimePurchased = now - 10 * Minute };

        UserMonsterHealingProto Healing(string name, int priority) =>
            new() { UserUuid = "me", UserMonsterUuid = name, QueuedTimeMillis = now, UserHospitalStructUuid = SampleTown.UuidOf(405), Priority = priority };

        static UserEnhancementItemProto Fed(string name, long start) => new() { UserMonsterUuid = name, ExpectedStartTimeMillis = start, EnhancingCost = 60 };

        UserMiniJobProto Job(int index, long startedAt = 0, params string[] zindles) => new()
        {
            UserMiniJobUuid = $"job {index}", MiniJob = content.Value.Own.MiniJobs[index], DurationMinutes = 5, DurationSeconds = 300, BaseDmgReceived = 20, TimeStarted = startedAt, UserMonsterUuids = { zindles },
        };
    }

    /// <summary>A name is that of a kind, with a number behind the second of it.</summary>
    /// <param name="Health">The share that is left.</param>
    /// <param name="Pieces">How many there are of one that is not whole.</param>
    readonly record struct Zindle(string Name, int Level, float Health = 1, int Slot = 0, int? Pieces = null, bool Locked = false);

    static readonly Zindle[] sample =
    [
        new("Scorchador", 16, Slot: 1), new("Ploopster", 22, 0.7f, Slot: 2), new("Shrubbo", 12, Slot: 3),
        new("Sunstrut", 8), new("Vampompous", 50, Locked: true), new("Quarrabbit", 31), new("Kerploosh", 5, 0.4f), new("Capofungo", 2),
        new("Pepperoar", 30), new("Baabolt", 19), new("Snoopire", 17, 0.2f), new("Thumpquartz", 9), new("Toadstooge", 1, 0),
        new("Pipper", 15), new("Plip", 4), new("Sprig", 11, Locked: true), new("Glimchick", 7), new("Snik", 3, 0.6f), new("Gravelbun", 6), new("Wickuna", 5, 0),
        new("Buttonk", 2), new("Grufflet", 1), new("Nipkin", 15), new("Nipkin 2", 6), new("Doc Drizzle", 1), new("Cupcinder", 1), new("Cupsplash", 1),
        new("Timbrute", 1, Pieces: 5), new("Smoulderdome", 1, Pieces: 1), new("Houndolith", 1, Pieces: 4), new("Chandellama", 1, Pieces: 2),
    ];

    static IEnumerable<FullUserMonsterProto> Zindles(long now, int? count)
    {
        var kinds = content.Value.Data.AllMonsters;
        var more = Enumerable.Range(0, Math.Max(0, (count ?? 0) - sample.Length)).Select(i => new Zindle($"{kinds[i * 7 % 120].DisplayName} {i + 3}", 1 + i * 3 % 15, 1 - i % 4 * 0.2f));
        return sample.Concat(more).Take(count ?? sample.Length).Select(Record);

        FullUserMonsterProto Record(Zindle zindle)
        {
            var kind = kinds.First(kind => kind.DisplayName == zindle.Name.TrimEnd(' ', '0', '1', '2', '3', '4', '5', '6', '7', '8', '9'));
            var top = kind.LvlInfo[^1];
            return new()
            {
                UserMonsterUuid = zindle.Name, UserUuid = "me", MonsterId = kind.MonsterId, CurrentLvl = zindle.Level, TeamSlotNum = zindle.Slot, IsRestrictd = zindle.Locked,
                CurrentExp = (int)Math.Ceiling(top.CurLvlRequiredExp * Math.Pow((zindle.Level - 1.0) / Math.Max(1, top.ExpLvlDivisor - 1), top.ExpLvlExponent)),
                CurrentHealth = zindle.Health == 1 ? Plenty : (int)(zindle.Health * TQMath.MaxHPAtLevel(kind, zindle.Level)), IsComplete = zindle.Pieces is null, NumPieces = zindle.Pieces ?? kind.NumPuzzlePieces,
                CombineStartTime = zindle.Pieces == kind.NumPuzzlePieces ? now - 2 * Minute : 0, OffensiveSkillId = kind.BaseOffensiveSkillId, DefensiveSkillId = kind.BaseDefensiveSkillId,
            };
        }
    }
}
