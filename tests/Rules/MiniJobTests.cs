/*
 * Checks when a team is good enough for a mini job, by its summed health and attack and by its
 * size.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Tests.Rules;

public class MiniJobTests
{
    readonly Owner me = new();
    readonly Zindle zindle = new(new MonsterProto { LvlInfo = { new MonsterLevelInfoProto { Lvl = 1, FireDmg = 10, WaterDmg = 5 } } }, 1);

    [Theory]
    [InlineData(true, 40, 40)]
    [InlineData(false, 40, 39)] // a little too weary
    [InlineData(false, 100)] // too few hands
    [InlineData(false, 50, 50, 50)] // one too many
    [InlineData(false)]
    public void A_team_needs_health_and_attack(bool isEnough, params int[] health)
    {
        // Attack is (10 + 5) * 1.2 = 18. Two heroes reach 36 and 80 exactly, so meeting a
        // requirement is enough.
        me.Know(ResearchType.AttackIncrease, 0.2f); // 18 each
        var job = new MiniJobProto { HpRequired = 80, AtkRequired = 36, MaxNumMonstersAllowed = 2 };
        Assert.Equal(isEnough, MiniJobs.IsEnough(job, ((IPlayerRecords)me).Benefits, [.. health.Select(points => (zindle, points))]));
    }
}
