/*
 * Builds one random player twice, in the managers of the game and in the records of the server,
 * and compares what both make of it. Compare first loads the server's content into the game, then
 * deals out buildings, research and heroes to both sides, and at the end asks both for capacity,
 * strength, build times, requirements and room. The seed decides the draws, so a failing case can
 * be run again.
 */
using Brindlecove.Server;
using Brindlecove.Tests.Core;
using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Tests.Server;

/// <summary>The game shows prices, times and limits before the server has its say, so both must reckon alike.</summary>
public class AgreementTests : GameFixture
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(9)]
    public async Task Game_and_server_reckon_alike(int seed)
    {
        var folder = Directory.CreateTempSubdirectory("brindlecove-agreement-");
        try
        {
            // Declared inside the try, so the server is shut down before its folder is deleted.
            await using var server = await GameServer.Start(new() { DataFolder = folder.FullName });
            // Compare runs inside a turn, since it reads and changes the server's own player.
            await server.Do(turn => Compare(turn, turn.PlayerOf("me"), new Random(seed)));
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    void Compare(Turn turn, Player player, Random chance)
    {
        var content = turn.Content;
        // Both sides reckon from the same data, so a difference comes from the rules or the
        // records.
        Load(content.Data);
        Start(new() { StartupConstants = content.Constants, StaticDataStuffProto = content.Data });
        // Starts from first levels: one town hall, and none to four of each other kind.
        foreach (var first in content.Buildings.Where(level => level.Info.PredecessorStructId == 0 && level.Info.StructType != StructType.MoneyTree))
            for (var count = first.Info.StructType == StructType.TownHall ? 1 : chance.Next(5); count > 0; count--) Add(first);
        foreach (var research in content.Data.Research.Where(research => research.PredId == 0 && chance.Next(2) == 0))
        {
            // Half of the researches that have a successor move on to it, and one record then
            // stands for both ranks.
            var id = research.SuccId > 0 && chance.Next(2) == 0 ? research.SuccId : research.ResearchId;
            var record = new UserResearchProto { ResearchId = id, Complete = chance.Next(3) > 0 };
            player.Belongings.UserResearchs.Add(record);
            TQResearchManager.Instance!.AllUserResearchList.Add(record);
        }
        foreach (var monster in content.Data.AllMonsters.Take(30).Where(_ => chance.Next(3) == 0))
        {
            var zindle = Own(monster.MonsterId, chance.Next(1, monster.MaxLevel + 1), complete: chance.Next(4) > 0);
            // The server gets a record of its own, with level and completeness read back from the
            // game's hero.
            player.Belongings.UsersMonsters.Add(new FullUserMonsterProto { MonsterId = monster.MonsterId, CurrentLvl = zindle.level, IsComplete = zindle.isComplete });
        }

        var town = new Town(turn, player);
        foreach (var type in (ResourceType[])[ResourceType.Cash, ResourceType.Oil])
            Assert.Equal(TQBuildingManager.instance!.GetAllStorageBuildings().Where(storage => storage.combinedProto!.storage!.ResourceType == type)
                .Sum(storage => TQWhiteboard.calculateStorageCapacity(storage.combinedProto!)), town.Capacity(type));
        Assert.Equal(TQWhiteboard.BuildingStrength + TQWhiteboard.ResearchStrength + TQWhiteboard.ZindleStrength, Strengths.Of(turn, player));
        foreach (var level in content.Buildings.Where(level => level.Info.StructType != StructType.MoneyTree))
        {
            Assert.Equal(TQWhiteboard.calculateMilliSecondsBuild(level.Info), town.BuildTime(level));
            var building = TQDataManager.instance.Get<TQFullBuildingProto>(level.Id)!;
            // The id goes into both pairs so that a failure tells which level the two sides
            // disagree on.
            Assert.Equal((level.Id, building.incompletePrereqList.Count == 0), (level.Id, Allows(() => town.NeedRequirements(GameType.Structure, level.Id))));
            // Room is compared for first levels whose requirements are met; upgrades and barred
            // buildings stop here.
            if (level.Info.PredecessorStructId != 0 || building.incompletePrereqList.Count > 0) continue;
            var hasRoom = TQWhiteboard.calculateCurrentQuntityOfStructId(level.Id) < TQWhiteboard.calculateMaxQuantityOfStructId(level.Id, TQBuildingManager.currTownHall!);
            Assert.Equal((level.Id, hasRoom), (level.Id, Allows(() => town.NeedRoomFor(level))));
        }

        // Climbs a level with a chance of three in four until the draw fails or there is no
        // successor. Both sides get the same record.
        void Add(BuildingLevel level)
        {
            while (chance.Next(4) > 0 && content.Building(level.Info.SuccessorStructId) is { } next) level = next;
            // A first-level town hall is finished in any case, as it has no earlier level to work
            // at. The others are finished three times in four.
            var isComplete = level.Info.PredecessorStructId == 0 && level.Info.StructType == StructType.TownHall || chance.Next(4) > 0;
            var built = Build(level.Id, isComplete);
            if (level.Info.StructType == StructType.TownHall) TQBuildingManager.townHall = built;
            player.Town.OwnerNormStructs.Add(built.userStructProto);
        }
    }

    /// <summary>
    /// Turns the server's way of refusing, an exception, into a yes or no. Anything but a Refusal
    /// goes through and fails the test.
    /// </summary>
    static bool Allows(Action need)
    {
        try
        {
            need();
            return true;
        }
        catch (Refusal)
        {
            return false;
        }
    }
}
