/*
 * Tests the rules in TQWhiteboard on how many buildings a town may have, what they require and
 * what a new town hall brings. The constructor loads a small set of static data, and each test
 * adds requirements with Needs and owned buildings with Build before it asks. Since the
 * requirements go into the shared data manager, they apply to all questions asked after them in
 * the test.
 */
using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Tests.Core;

/// <summary>A town with halls 1 to 4 (ids 101 to 104), cash generators (201 to 204), labs (301 to 304) and a hospital (401).</summary>
public class BuildingRuleTests : GameFixture
{
    /// <summary>
    /// Gives each requirement a key of its own; with a repeated id, one would take the place of
    /// another in the data manager.
    /// </summary>
    static int nextPrereq;

    public BuildingRuleTests()
    {
        var data = new StaticDataProto();
        for (var level = 1; level <= 4; level++)
        {
            data.AllGenerators.Add(new ResourceGeneratorProto { StructInfo = Info(StructType.ResourceGenerator, 200 + level, level, 4, level * 10), ResourceType = ResourceType.Cash });
            data.AllLabs.Add(new LabProto { StructInfo = Info(StructType.Lab, 300 + level, level, 4, level * 10) });
            // The integer division allows 0, 1, 1 and 2 hospitals for halls 1 to 4.
            data.AllTownHalls.Add(new TownHallProto { StructInfo = Info(StructType.TownHall, 100 + level, level, 4), NumResourceOneGenerators = level, NumHospitals = level / 2, NumResidences = 1 });
        }
        data.AllHospitals.Add(new HospitalProto { StructInfo = Info(StructType.Hospital, 401) });
        data.AllGenerators.Add(new ResourceGeneratorProto { StructInfo = Info(StructType.ResourceGenerator, 501), ResourceType = ResourceType.Gems });
        Load(data);
    }

    static TownHallProto Hall(int level) => TQDataManager.instance.Get<TQFullBuildingProto>(100 + level)!.townHall!;

    static PrereqProto Needs(int structId, int needed, int quantity = 1, GameType kind = GameType.Structure)
    {
        var prereq = new PrereqProto
        {
            PrereqId = ++nextPrereq, GameType = GameType.Structure, GameEntityId = structId, PrereqGameType = kind, PrereqGameEntityId = needed, Quantity = quantity,
        };
        // Loading makes the requirement count for its building; the object is returned as well for
        // tests that pass it on directly.
        TQDataManager.instance.Load(prereq, prereq.PrereqId);
        return prereq;
    }

    [Fact]
    public void A_town_hall_allows_so_many_of_each_kind()
    {
        Research(ResearchType.NumberOfHospitals, amount: 1);
        Needs(301, 103);
        // Hall 3 allows 3 cash generators, and 3 / 2 = 1 hospital plus 1 from research makes 2.
        Assert.Equal((3, 2, 1), (Max(204), Max(401), Max(501)));
        // The question is about lab 302, but the requirement sits on level 1 of that kind: until
        // hall 3 allows lab 301, the number for the whole kind is 0.
        Assert.Equal((0, 1), (TQWhiteboard.calculateMaxQuantityOfStructId(302, Hall(2)), Max(302)));

        static int Max(int structId) => TQWhiteboard.calculateMaxQuantityOfStructId(structId, Hall(3));
    }

    [Fact]
    public void What_can_still_be_bought_leaves_out_what_is_owned_or_locked()
    {
        TQBuildingManager.townHall = Build(104);
        Build(203);
        // A building under construction already takes up a place: of the 4 cash generators that
        // hall 4 allows, 203 and this one leave 2.
        Build(201, complete: false);
        Needs(401, 302);
        Needs(301, 203);
        // Two more cash generators, the generator of gems and a lab; the hospital wants a lab of level 2 first.
        Assert.Equal(4, TQWhiteboard.calculateNumberOfUnpurchasedStructs());
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    [InlineData(4, true)]
    public void A_level_is_in_reach_from_the_town_hall_on_that_it_or_its_needs_ask_for(int hall, bool expected)
    {
        // Lab 302 asks for hall 3 itself, and generator 202 only by way of that lab, so the check
        // has to follow requirements of requirements. Hall 2 fails for both, and hall 4 passes
        // because a higher hall includes the lower.
        Needs(302, 103);
        Needs(202, 302);
        Assert.Equal(expected, TQWhiteboard.checkPrereqsiteOfStructId(302, 100 + hall));
        Assert.Equal(expected, TQWhiteboard.checkPrereqsiteOfStructId(202, 100 + hall));
    }

    [Fact]
    public void A_campaign_level_is_not_taken_for_a_building_of_the_same_number()
    {
        Needs(302, 104);
        // The number 302 is also that of a lab which needs hall 4. If the kind were ignored, hall
        // 1 would be refused here.
        Needs(401, 302, kind: GameType.Task);
        Assert.True(TQWhiteboard.checkPrereqsiteOfStructId(401, 101));
    }

    [Fact]
    public void Buildings_count_for_the_levels_below_them()
    {
        var prereq = Needs(401, 202, quantity: 2);
        Build(202);
        Build(203, complete: false); // on its way up from 202
        Build(201);
        // 202 and the unfinished 203 make up the two that are needed, while 201 is too low. The
        // count in the next line is 1 for the same town, so the two methods cannot stand in for
        // each other.
        Assert.True(TQWhiteboard.isPrerequisiteComplete(prereq));
        Assert.Equal(1, TQWhiteboard.quantityOfRequiredBuildingsAquired(prereq));
        // Only the requirement for 204 is missing, as no generator here has reached level 4.
        Assert.Equal(1, TQWhiteboard.MissingRequirements([prereq, Needs(401, 204)]));
    }

    [Fact]
    public void Research_and_campaign_levels_are_requirements_too()
    {
        Research(ResearchType.HpIncrease);
        Start(new() { CompletedTasks = { new UserTaskCompletedProto { TaskId = 7 } } });
        Assert.True(TQWhiteboard.isPrerequisiteComplete(Needs(401, 1, kind: GameType.Research)));
        Assert.True(TQWhiteboard.isPrerequisiteComplete(Needs(401, 7, kind: GameType.Task)));
        Assert.False(TQWhiteboard.isPrerequisiteComplete(Needs(401, 8, kind: GameType.Task)));
        // Nothing in this town counts toward a requirement of the kind Skill: a quantity of 1 is
        // not met, whereas a quantity of 0 is met from the start.
        Assert.False(TQWhiteboard.isPrerequisiteComplete(Needs(401, 1, kind: GameType.Skill)));
        Assert.True(TQWhiteboard.isPrerequisiteComplete(Needs(401, 1, 0, GameType.Skill)));
    }

    [Fact]
    public void Requirements_read()
    {
        // The text shows the number of the map element, 12, and not the task id, 7.
        TQDataManager.instance.Load(new TaskMapElementProto { TaskId = 7, MapElementId = 12 }, 7);
        TQDataManager.instance.Load(new ResearchProto { Name = "Plasters" }, 1);
        TQDataManager.instance.Load(new ResearchProto { Name = "Plasters", PredId = 1, Level = 2 }, 2);
        // A rank appears for the research of level 2, a quantity only above 1, and a kind without
        // a text of its own gives an empty string.
        Assert.Equal(["Defeat Level 12", "Plasters", "Plasters Rank 2", "LVL 3 Lab", "2 LVL 3 Lab", ""], new[]
        {
            Needs(1, 7, kind: GameType.Task), Needs(1, 1, kind: GameType.Research), Needs(1, 2, kind: GameType.Research),
            Needs(1, 303), Needs(1, 303, 2), Needs(1, 1, kind: GameType.Skill),
        }.Select(TQWhiteboard.GetRequirementString));
    }

    [Fact]
    public void A_new_town_hall_brings_more_new_kinds_and_levels()
    {
        Needs(203, 102); // one more generator and its level 3: shown once, by the level
        Needs(303, 102); // two new levels of a kind that stays at one: the lower is shown
        Needs(304, 102);
        List<StructureInfoProto> more = [], unlocked = [], levels = [];
        // From hall 1 to hall 2 the cash generators go from 1 to 2, listed as 203, and the
        // hospitals from 0 to 1, which makes 401 a new kind. The labs stay at one, so they appear
        // only among the levels.
        TQWhiteboard.fillListOfChangedBuildingsWithCurrentTH(Hall(1), Hall(2), more, unlocked, levels);
        Assert.Equal([203], more.Select(info => info.StructId));
        Assert.Equal([401], unlocked.Select(info => info.StructId));
        Assert.Equal([303], levels.Select(info => info.StructId));
    }
}
