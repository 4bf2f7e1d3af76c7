/*
 * Tries the plan by which hospitals heal a queue, and what friends and gems do to healing.
 * HealingPlan.Run writes its findings into the patients it is given, so the tests read Start, End,
 * Healed and Stretches from them afterwards. Hospitals are passed as speeds, slower before faster,
 * and times are told in seconds from Now.
 */
using Com.Sorvik.Proto;
using ClanHelpConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ClanHelpConstants;

namespace Brindlecove.Tests.Rules;

public class HealingPlanTests
{
    const long Now = 1_700_000_000_000, Second = 1000;

    // A hundred points take 50 seconds.
    static Patient Hurt(long since = 0, float healed = 0, int missing = 100) => new("", missing, missing / 2, Now + since * Second, healed);

    /// <summary>
    /// Cuts times to whole seconds, so 37.5 shows as 37; null stands for a patient with no start or
    /// end yet.
    /// </summary>
    static (long?, long?)[] Run(float[] hospitals, params Patient[] queue)
    {
        HealingPlan.Run(queue, hospitals);
        return [.. queue.Select(patient => ((patient.Start - Now) / Second, (patient.End - Now) / Second))];
    }

    [Fact]
    public void One_hospital_heals_one_after_another()
    {
        // The second has half behind it and needs 25 seconds; the third joins at 200, after the
        // hospital has stood idle since 75.
        Assert.Equal([(0, 50), (50, 75), (200, 250)], Run([1], Hurt(), Hurt(healed: 50), Hurt(since: 200)));
        Assert.Equal([(0, 25), (25, 25), (25, 50)], Run([2], Hurt(), Hurt(missing: 0), Hurt())); // one that misses nothing is well at once
        Assert.Equal([(null, null)], Run([0], Hurt())); // before the hospital stands
    }

    [Fact]
    public void Whoever_comes_next_moves_to_the_faster_hospital()
    {
        Patient[] queue = [Hurt(), Hurt(), Hurt()];
        // The second patient gets 50 points in 25 seconds at speed 1, then the other 50 in 12.5 at
        // speed 2. Start tells when the last hospital took over, so it is 25, not 0.
        Assert.Equal([(0, 25), (25, 37), (37, 56)], Run([1, 2], queue));
        Assert.Equal([(25, 50), (12, 50)], queue[1].Stretches);
        Assert.All(queue, patient => Assert.Equal(100, patient.Stretches.Sum(stretch => stretch.Health)));
    }

    [Theory]
    [InlineData(20, 40, 0)]
    [InlineData(50, 100, 0)] // well at this very moment
    [InlineData(60, 100, 20)]
    [InlineData(-5, 0, 0)]
    public void What_is_healed_up_to_a_moment_is_known(long until, float first, float second)
    {
        Patient[] queue = [Hurt(), Hurt()];
        // The moment given here bounds Healed: after 60 seconds the first is done and the second
        // has had 10 seconds at 2 points each.
        HealingPlan.Run(queue, [1], Now + until * Second);
        Assert.Equal((first, second), (queue[0].Healed, queue[1].Healed));
        Assert.Equal(until >= 50, queue[0].IsWell);
    }

    /// <summary>
    /// Of 150 points 50 are there, so 100 are missing. Nine helps would take off 225 and stop at
    /// nothing left to heal.
    /// </summary>
    [Theory]
    [InlineData(0, 100)]
    [InlineData(1, 75)] // a quarter of what is missing
    [InlineData(9, 0)]
    public void Friends_heal_a_part(int helps, int left)
    {
        var me = new Owner { Helps = { ["hero"] = helps } };
        me.Constants.ClanHelpConstants.Add(new ClanHelpConstants { HelpType = GameActionType.Heal, PercentRemovedPerHelp = 0.25f });
        var hero = new Zindle(new() { LvlInfo = { new MonsterLevelInfoProto { Lvl = 1, Hp = 150, SecsToFullyHeal = 90 } } }, 1);
        Assert.Equal(left, Patient.Of(me, hero, 50, new() { UserMonsterUuid = "hero" }).ToHeal);
    }

    [Fact]
    public void Reviving_costs_the_cash_and_the_time()
    {
        var me = new Owner();
        (me.Constants.GemsPerResource, me.Constants.MinutesPerGem, me.Constants.ContinueBattleGemCostMultiplier) = (0.1f, 1, 1.5f);
        var hero = new Zindle(new() { LvlInfo = { new MonsterLevelInfoProto { Lvl = 1, Hp = 100, SecsToFullyHeal = 120, CostToFullyHeal = 50 } } }, 1);
        Assert.Equal(0, Reviving.Gems(me, [(hero, 100)]));
        // The hero in full health adds nothing. Two others cost 100 cash and 4 minutes, and (10 +
        // 4) * 1.5 makes 21.
        Assert.Equal(21, Reviving.Gems(me, [(hero, 0), (hero, 100), (hero, 0)])); // 10 for the cash and 4 for the minutes
    }
}
