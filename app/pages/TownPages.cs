/*
 * Shows towns of different ages by writing the answer a server would give for a player's city and
 * letting a Builder play it in. The pages fill a LoadPlayerCityResponseProto with buildings and
 * obstacles and pass it with a list of Zindles to Make. Make calls SampleTown first, which sets up
 * the managers, and adds the hud and the Builder. When the Builder starts, it has
 * TQBuildingManager build the city anew from that answer and lets the Zindles in.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>Towns without a server, to look at: nothing in them can be changed.</summary>
public static class TownPages
{
    const long Minute = 60_000;

    /// <summary>
    /// Loaded when a page first asks for it and then kept, so New and Grown read the same data;
    /// treat it as read-only.
    /// </summary>
    static readonly Lazy<Content> content = new(() => Content.Load(ServerOptions.ShippedContent));

    /// <summary>What every player starts with, an hour later.</summary>
    [Page("Town")]
    public static Node New()
    {
        var start = content.Value.Own.NewPlayer;
        var city = new LoadPlayerCityResponseProto { Status = ResponseStatus.Success, Obstacles = { start.Obstacles } };
        foreach (var building in start.Buildings) city.OwnerNormStructs.Add(Owned(building.StructId, (int)building.Coordinates.X, (int)building.Coordinates.Y));
        return Make(city, start.Monsters);
    }

    /// <summary>The same with a building from the shop that looks for its place.</summary>
    [Page("TownBuying")]
    public static Node Buying()
    {
        var page = New();
        // Works because the Builder reads Buying in OnStart and not when it is made; it has to be
        // set before the page starts.
        page.GetBelow<Builder>()!.Buying = 1;
        return page;
    }

    /// <summary>What becomes of it within some weeks: a building or two between the roads, trees, and Zindles all over the place.</summary>
    [Page("TownCosy")]
    public static Node Cosy()
    {
        (int StructId, int X, int Y)[] buildings =
        [
            (505, 10, 10), (704, 14, 11), (405, 16, 9), (204, 9, 16), (5, 11, 14), (105, 14, 16), (304, 16, 14), (704, 4, 11), (1004, 6, 9), (5, 9, 6), (105, 11, 4),
            (830, 14, 21), (1303, 19, 16), (903, 21, 14), (603, 4, 6), (1102, 19, 11), (1402, 16, 5), (1201, 5, 16), (704, 10, 20), (10000, 20, 20), (705, 21, 6),
        ];
        (int ObstacleId, int X, int Y)[] things =
        [
            (2, 7, 4), (3, 4, 4), (1, 7, 12), (2, 12, 17), (3, 17, 17), (2, 17, 12), (1, 12, 7), (4, 22, 9), (3, 19, 19), (2, 4, 14), (3, 7, 19), (9, 6, 21), (1, 22, 17),
            (6, 14, 4), (2, 24, 12), (3, 24, 19), (2, 1, 9), (3, 1, 14), (8, 9, 1), (2, 14, 1), (3, 19, 4), (5, 14, 19),
        ];
        int[] zindles = [1, 2, 3, 5, 9, 12, 14, 18, 21, 23, 26, 30, 34, 36];
        var city = new LoadPlayerCityResponseProto { Status = ResponseStatus.Success };
        foreach (var (structId, x, y) in buildings) city.OwnerNormStructs.Add(Owned(structId, x, y));
        // The id is made from the spot, such as "7 4", so two things must not share one.
        foreach (var (obstacleId, x, y) in things) city.Obstacles.Add(new UserObstacleProto { UserObstacleUuid = $"{x} {y}", ObstacleId = obstacleId, Coordinates = new() { X = x, Y = y } });
        return Make(city, zindles.Select(Walker), Neighbourly());
    }

    /// <summary>Somebody with a team, and with words at the foot of the town.</summary>
    static StartupResponseProto Neighbourly()
    {
        // Read once, so that the server's time and the ages of the posts are counted from the same
        // moment.
        var now = TQUtil.timeNowMillis;
        return new()
        {
            ServerTimeMillis = now,
            Sender = new() { UserUuid = "me", Name = "Pickle", Level = 17, Experience = 9100, Cash = 48_250, Oil = 12_900, Gems = 364, GachaCredits = 7, AvatarMonsterId = 3 },
            UsersMonsters = { ((int[])[3, 12, 30]).Select(static (kind, i) => new FullUserMonsterProto { UserMonsterUuid = $"team {i}", MonsterId = kind, IsComplete = true, CurrentLvl = 12, CurrentHealth = 100_000, TeamSlotNum = i + 1 }) },
            GlobalChats = { Post("Maple Mo", 10, "Who took my left sock?", 2), Post("Otis Oats", 33, "It joined the squad. It is a leader now.", 1) },
        };

        GroupChatMessageProto Post(string name, int picture, string text, int minutesAgo) =>
            new() { Sender = new() { UserUuid = name, Name = name, AvatarMonsterId = picture }, Content = text, TimeOfChat = now - minutesAgo * Minute };
    }

    /// <summary>The largest town there can be: 60 buildings at their highest level, some of them being built, and 40 Zindles out for a walk.</summary>
    [Page("TownGrown")]
    public static Node Grown()
    {
        var city = new LoadPlayerCityResponseProto { Status = ResponseStatus.Success };
        // Gathers the levels of eight sorts of buildings and keeps those without a successor, that
        // is the highest of each line. Town halls are left out, as the town gets a single one
        // below.
        var kinds = content.Value.Data.AllStorages.Select(level => level.StructInfo).Concat(content.Value.Data.AllGenerators.Select(level => level.StructInfo))
            .Concat(content.Value.Data.AllResidences.Select(level => level.StructInfo)).Concat(content.Value.Data.AllHospitals.Select(level => level.StructInfo))
            .Concat(content.Value.Data.AllLabs.Select(level => level.StructInfo)).Concat(content.Value.Data.AllClanHouses.Select(level => level.StructInfo))
            .Concat(content.Value.Data.AllResearchHouses.Select(level => level.StructInfo)).Concat(content.Value.Data.AllTeamCenters.Select(level => level.StructInfo))
            .Where(level => level.SuccessorStructId == 0).ToArray();
        // Takes the last town hall of the data, which relies on the list ending with the highest
        // level. It comes first and so counts towards the 60.
        city.OwnerNormStructs.Add(Owned(content.Value.Data.AllTownHalls[^1].StructInfo.StructId, 9, 9));
        // Wherever there is room between the roads, with a garden here and there.
        int[] places = [1, 4, 6, 9, 11, 14, 16, 19, 21, 24];
        foreach (var x in places)
            foreach (var y in places)
            {
                // Leaves out the four middle spots, where the town hall stands, and the gardens: x
                // = 1, y = 4 gives 6 % 5 = 1 and stays free. That would leave 72 spots, so the
                // limit of 60 ends the filling at x = 21, y = 6, and the column at 24 stays bare.
                if (x is 9 or 11 && y is 9 or 11 || (x * 2 + y) % 5 == 1 || city.OwnerNormStructs.Count == 60) continue;
                // Read before the building is added; the town hall makes it start at 1, so the
                // first building is kinds[1], and the kinds repeat when they run out.
                var count = city.OwnerNormStructs.Count;
                var building = Owned(kinds[count % kinds.Length].StructId, x, y);
                // True for 7, 27 and 47, which gives three building sites, begun 20 minutes ago.
                if (count % 20 == 7) (building.IsComplete, building.PurchaseTime) = (false, TQUtil.timeNowMillis - 20 * Minute);
                city.OwnerNormStructs.Add(building);
            }
        return Make(city, content.Value.Data.AllMonsters.Take(40).Select(kind => Walker(kind.MonsterId)));
    }

    /// <summary>
    /// The id follows from the kind, so a list given to Make should name a kind once.
    /// </summary>
    static FullUserMonsterProto Walker(int monsterId) =>
        new() { UserMonsterUuid = $"zindle {monsterId}", MonsterId = monsterId, IsComplete = true, CurrentLvl = 1, CurrentHealth = 1 };

    /// <summary>
    /// The order of the children matters: SampleTown.Make runs before the hud is made, and the
    /// Builder needs the manager it sets up. Without a startup the town gets SampleTown's own
    /// player. The network manager is there but switched off, as no server answers.
    /// </summary>
    static Node Make(LoadPlayerCityResponseProto city, IEnumerable<FullUserMonsterProto> zindles, StartupResponseProto? startup = null) => new("Page")
    {
        Components = { new UWSNetworkManager { Enabled = false } },
        Children = { startup is null ? SampleTown.Make() : SampleTown.Make(startup, SampleTown.DayOld), TownHud.Make(), new Node("Builder") { Components = { new Builder(city, [.. zindles]) } } },
    };

    /// <summary>
    /// Kind and spot together make the id, so several buildings of one kind stay apart, as "704 14
    /// 11" and "704 4 11" do. LastRetrieved lies an hour back.
    /// </summary>
    static FullUserStructureProto Owned(int structId, int x, int y) => new()
    {
        UserStructUuid = $"{structId} {x} {y}", StructId = structId, Coordinates = new() { X = x, Y = y }, IsComplete = true, LastRetrieved = TQUtil.timeNowMillis - 60 * Minute,
    };

    /// <summary>
    /// Does its work in OnStart, in a fixed order: first the city, which takes the place of the one
    /// SampleTown built, then the Zindles, who walk in it, then the distribution, once they are all
    /// there.
    /// </summary>
    sealed class Builder(LoadPlayerCityResponseProto city, List<FullUserMonsterProto> zindles) : Component
    {
        public int Buying { get; set; }

        protected override void OnStart()
        {
            var town = TQBuildingManager.instance!;
            town.BuildPlayerCity(city);
            foreach (var zindle in zindles) town.AddMonsterToScene(new PZMonster(zindle), town.playerUnits);
            town.UpdateDistribution();
            // Tells whoever listens that the strength may have changed; without listeners nothing
            // happens.
            TQActionManager.UI.OnStrengthRecalculate?.Invoke();
            // 0 stands for no purchase; another number is the id of a building that has to be in
            // the static data.
            if (Buying > 0) town.MakeHoverBuilding(TQDataManager.instance.Get<TQFullBuildingProto>(Buying)!, centerCamera: true);
        }
    }
}
