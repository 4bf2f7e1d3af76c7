/*
 * Guards the made-up player that other screen tests build on. SamplePlayer.Make() fills the shared
 * managers, and the tests read the result from TQMonsterManager: first its variety, then its size.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;

namespace Brindlecove.Tests.Roster;

/// <summary>What pages and tests of screens lean on: there must be somebody in every state.</summary>
public sealed class SamplePlayerTests : GameTest
{
    [Fact]
    public void Has_zindles_of_all_elements_and_stages_in_many_states()
    {
        SamplePlayer.Make();
        var zindles = TQMonsterManager.instance!.userMonsters;
        Assert.Equal(["Scorchador", "Ploopster", "Shrubbo"], TQMonsterManager.instance.userTeam.Select(member => member!.monsterUUID));
        // Pairs of element and stage are made distinct first and counted up to stage 3, so several
        // Zindles of one kind count once.
        Assert.Equal(18, zindles.Select(zindle => (zindle.monster.MonsterElement, zindle.monster.EvolutionLevel)).Distinct().Count(kind => kind.EvolutionLevel <= 3));
        // Level and experience are set separately, so they could disagree. The cast drops the
        // fraction: experience worth 7.6 levels belongs to level 7.
        Assert.All(zindles, zindle => Assert.Equal(zindle.level, (int)zindle.LevelForMonster(zindle.currentXp)));
        foreach (var status in (MonsterStatus[])[MonsterStatus.HEALTHY, MonsterStatus.INJURED, MonsterStatus.INCOMPLETE, MonsterStatus.COMBINING, MonsterStatus.ENHANCING, MonsterStatus.EVOLVING])
            Assert.Contains(zindles, zindle => zindle.monsterStatus == status);
    }

    [Theory]
    [InlineData(2), InlineData(500)]
    public void Has_as_many_as_wanted(int count)
    {
        SamplePlayer.Make(count);
        // Counts ids and not entries, so a repeated id would make the number fall short.
        Assert.Equal(count, TQMonsterManager.instance!.userMonsters.DistinctBy(zindle => zindle.monsterUUID).Count());
    }
}
