/*
 * Tries which research may come next and how long it takes. The constructor lays out three ranks
 * of one research in an Owner, and the tests add what the player has reached or built.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Tests.Rules;

public class ResearchTests
{
    readonly Owner me = new();
    readonly ResearchProto[] vest;

    public ResearchTests()
    {
        // Rank 1 has predecessor 0, which means none; the others point to the rank below.
        vest = [.. Enumerable.Range(1, 3).Select(rank => me.Add(rank, new ResearchProto { ResearchId = rank, PredId = rank - 1, Level = rank, Name = "Vest", DurationMin = 10 }))];
        me.Prerequisites.Add(new() { GameType = GameType.Research, GameEntityId = 3, PrereqGameType = GameType.Task, PrereqGameEntityId = 7, Quantity = 1 });
    }

    [Theory]
    [InlineData(0, true, 1)]
    [InlineData(1, true, 2)]
    [InlineData(2, true, 0)] // the third rank waits for a level of the campaign
    [InlineData(2, false, 2)] // under way: the first one is held
    [InlineData(3, true, 0)]
    public void One_rank_follows_another(int rank, bool isDone, int next)
    {
        // One record stands for the whole way up to its rank, so rank 2 needs no record of rank 1.
        if (rank > 0) me.Research.Add(new() { ResearchId = rank, Complete = isDone });
        Assert.Equal(next == 0 ? [] : [next], vest.Where(research => Researching.IsNext(me, research)).Select(research => research.ResearchId));
        Assert.Equal(isDone, Researching.Active(me) is null);
    }

    [Fact]
    public void The_research_house_works_at_its_old_level_while_it_grows()
    {
        // Known but not owned, so the first reckoning still gives the plain 600 seconds.
        me.Add(5, new BuildingLevel(new() { StructId = 5 }, new ResearchHouseProto { ResearchSpeedMultiplier = 0.25f }));
        Assert.Equal(600, Researching.Seconds(me, vest[0]));
        var house = me.Build(6, new ResearchHouseProto { ResearchSpeedMultiplier = 1 }, new() { StructId = 6, PredecessorStructId = 5 }, isComplete: false);
        // The unfinished house counts as its predecessor: 600 / 1.25 = 480. Once done it gives 600
        // / 2 = 300.
        Assert.Equal(480, Researching.Seconds(me, vest[0]));
        house.IsComplete = true;
        Assert.Equal(300, Researching.Seconds(me, vest[0]));
    }
}
