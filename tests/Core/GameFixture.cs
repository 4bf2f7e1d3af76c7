/*
 * Sets up the static state of the game for a test and gives derived tests short ways to fill it.
 * The constructor wipes what an earlier test left, adds the managers to the scene and runs a
 * startup; Dispose wipes the game again. Because this state is static, the tests share one xUnit
 * collection and do not run side by side. Static data comes first: a derived test calls Load, then
 * Build, which looks its level up in the loaded data.
 */
using Com.Sorvik.Proto;
using Engine;
using StartupConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Tests.Core;

/// <summary>A game that has just started, with an empty town, no Zindles and no static data.</summary>
[Collection("engine")]
public abstract class GameFixture : IDisposable
{
    protected readonly StartupConstants Constants = new();

    protected GameFixture()
    {
        Game.Reset();
        GameState.Reset();
        TQBuildingManager.townHall = TQBuildingManager.teamCenter = TQBuildingManager.researchHouse = null;
        TQBuildingManager.residences.Clear();
        TQBuildingManager.enhanceLabs.Clear();
        TQBuildingManager.UserStructsList = [];
        // The helpers below reach the managers through their static instances, so these have to
        // exist before a test calls Build, Research or Own.
        Game.Root.Children.Add(new Node("Managers")
        {
            Components =
            {
                new TQBuildingManager(), new TQMonsterManager(), new TQResearchManager(), new TQItemManager(),
                new TQEnhancementManager(), new TQEvolutionManager(), new TQTutorialManager(), new TQTaskBar(),
            },
        });
        TQWhiteboard.currentTutorial = CURRENT_TUTORIAL.NONE;
        TQWhiteboard.localUser = new FullUserProto { UserUuid = "me" };
        Start(new StartupResponseProto());
    }

    public void Dispose() => Game.Reset();

    protected void Start(StartupResponseProto response)
    {
        // Fills in what the caller left out. Constants goes in as the same object, so a derived
        // constructor can still add values to it after this first start.
        response.StartupConstants ??= Constants;
        response.StaticDataStuffProto ??= new StaticDataProto();
        TQWhiteboard.Init(response);
    }

    protected static void Load(StaticDataProto data) => TQDataManager.instance.LoadStaticData(data);

    /// <summary>The common part of a building level. Levels of a kind have ids in a row.</summary>
    protected static StructureInfoProto Info(StructType type, int id, int level = 1, int levels = 1, int strength = 0) => new()
    {
        StructId = id,
        Name = $"{type}",
        StructType = type,
        Level = level,
        PredecessorStructId = level > 1 ? id - 1 : 0,
        SuccessorStructId = level < levels ? id + 1 : 0,
        Strength = strength,
    };

    /// <summary>Gives the player a building at this level, or one that is on its way there.</summary>
    protected static TQBuilding Build(int structId, bool complete = true)
    {
        // A new uuid lets a test build the same level several times without a clash of keys in the
        // buildings table. StructId has to be loaded already.
        var building = new TQBuilding
        {
            userStructProto = new() { UserStructUuid = $"{Guid.NewGuid()}", StructId = structId, IsComplete = complete },
            combinedProto = TQDataManager.instance.Get<TQFullBuildingProto>(structId),
        };
        Game.Root.Add(building);
        // The building is entered in the list of the player and in the table of the manager.
        // Fields such as townHall and residences are left for the caller to set.
        TQBuildingManager.UserStructsList.Add(building.userStructProto);
        TQBuildingManager.instance!.buildings.Add(building.userStructProto.UserStructUuid, building);
        // A finished building marks its own level and those before it: with level 2 done, level 1
        // is done too. An unfinished one marks nothing.
        for (var level = building.combinedProto; complete && level is not null; level = level.predecessor) level.isComplete = true;
        return building;
    }

    /// <summary>The player has done a research that brings so much, a fraction or an amount.</summary>
    protected static void Research(ResearchType type, float percentage = 0, int amount = 0)
    {
        // Repeated calls on an empty table give the ids 1, 2, 3, so none replaces an earlier
        // research.
        var id = TQDataManager.instance.GetAll<ResearchProto>().Count + 1;
        var research = new ResearchProto { ResearchId = id, Name = $"{type} {id}", ResearchType = type, Level = 1 };
        research.Properties.Add(new ResearchPropertyProto { Name = "PERCENTAGE", ResearchValue = percentage });
        research.Properties.Add(new ResearchPropertyProto { Name = "AMOUNT_INCREASE", ResearchValue = amount });
        TQDataManager.instance.Load(research, id);
        TQResearchManager.Instance!.AllUserResearchList.Add(new() { ResearchId = id, Complete = true });
    }

    /// <summary>Gives the player a Zindle.</summary>
    protected static PZMonster Own(int monsterId = 1, int level = 1, int health = 100, int slot = 0, bool complete = true)
    {
        // The uuid is the count so far: the first is "zindle 0", the tenth "zindle 9".
        var zindles = TQMonsterManager.instance!.userMonsters;
        var zindle = new PZMonster(new FullUserMonsterProto
        {
            UserMonsterUuid = $"zindle {zindles.Count}",
            MonsterId = monsterId,
            CurrentLvl = level,
            CurrentHealth = health,
            TeamSlotNum = slot,
            IsComplete = complete,
        });
        zindles.Add(zindle);
        // Slots count from 1 and the team array from 0. Slot 0 means not on the team.
        if (slot > 0) TQMonsterManager.instance.userTeam[slot - 1] = zindle;
        return zindle;
    }
}
