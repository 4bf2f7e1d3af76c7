/*
 * Checks the values of a Zindle that follow from its level: health, speed, attack, strength,
 * experience, healing and enhancement. A kind is described by a row for its first level and one
 * for its last, and the levels between lie on a curve whose exponent stands in the last row. The
 * helper Zindle loads such a kind with eleven levels and makes one Zindle of it; research is added
 * on top through the fixture. The rounding differs from value to value, so many cases sit exactly
 * on a half or just beside a whole number.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Tests.Core;

public class ZindleFormulaTests : GameFixture
{
    // Level 6 of 11 is half of the way, level 3 a fifth.
    static PZMonster Zindle(int level, MonsterLevelInfoProto first, MonsterLevelInfoProto last, Element element = Element.Fire, bool complete = true)
    {
        (first.Lvl, last.Lvl) = (1, 11);
        var monster = new MonsterProto { MonsterId = 1, MaxLevel = 11, MonsterElement = element, LvlInfo = { first, last } };
        // The id is 1 on each call, so a later call replaces the kind that an earlier one loaded.
        TQDataManager.instance.Load(monster, 1);
        return new PZMonster(monster, level, complete);
    }

    /// <summary>
    /// With exponent 2, half of the way counts as 0.5 × 0.5 = 0.25, so health is 100 + 400 × 0.25 =
    /// 200. Research of 0.25 then makes it 250.
    /// </summary>
    [Theory]
    [InlineData(1, 100, 105, 1, 0, 100)]
    [InlineData(11, 100, 105, 1, 0, 105)]
    [InlineData(6, 100, 105, 1, 0, 102)] // 102.5: halves go to the even neighbour
    [InlineData(6, 101, 106, 1, 0, 104)] // 103.5
    [InlineData(6, 100, 500, 2, 0, 200)] // a quarter of the way along the curve
    [InlineData(6, 100, 500, 2, 0.25f, 250)]
    public void Health_follows_the_curve_and_research(int level, int first, int last, float exponent, float research, int expected)
    {
        if (research > 0) Research(ResearchType.HpIncrease, research);
        var zindle = Zindle(level, new() { Hp = first }, new() { Hp = last, HpExponentBase = exponent });
        Assert.Equal(expected, TQWhiteboard.calculateMaxHealthForMonster(zindle));
    }

    [Fact]
    public void Speed_is_a_slope_with_research_added_and_a_step_for_a_kind()
    {
        Research(ResearchType.SpeedIncrease, amount: 3);
        var zindle = Zindle(6, new() { Speed = 10 }, new() { Speed = 20 });
        Assert.Equal(15, TQWhiteboard.calculateNormalSpeedForMonster(zindle));
        Assert.Equal(18, TQWhiteboard.calculateSpeedForMonster(zindle));
        // SpeedAtLevel has no slope: level 10 still has the 10 of the first row, and the last
        // level jumps to 20. The 3 from research are not in it.
        Assert.Equal((10, 20), (TQMath.SpeedAtLevel(zindle.monster, 10), TQMath.SpeedAtLevel(zindle.monster, 11)));
    }

    /// <summary>
    /// Shares are cut to whole numbers, and the points that are then missing from the rounded total
    /// are given out one by one. In the third case 11 and 17 become 12.1 and 18.7, with a total of
    /// 30.8, so 31. The cut shares make 30, and the missing point goes to the larger fraction.
    /// </summary>
    [Theory]
    // Three shares tie at 12.5: two points go to the own element and to the one that is not weak.
    [InlineData(Element.Fire, 0.25f, new[] { 10, 10, 10, 0, 0, 0 }, new[] { 13, 13, 12, 0, 0, 0 })]
    // Six points go round the first five of the order, so the own element gets two and the weak one none.
    [InlineData(Element.Fire, 0.19f, new[] { 5, 5, 5, 5, 5, 5 }, new[] { 7, 6, 5, 6, 6, 6 })]
    // The larger fraction comes before the own element.
    [InlineData(Element.Fire, 0.1f, new[] { 11, 17, 0, 0, 0, 0 }, new[] { 12, 19, 0, 0, 0, 0 })]
    [InlineData(Element.Rock, 0.25f, new[] { 10, 0, 0, 0, 0, 10 }, new[] { 12, 0, 0, 0, 0, 13 })]
    [InlineData(Element.Light, 0, new[] { 3, 4, 5, 6, 7, 8 }, new[] { 3, 4, 5, 6, 7, 8 })]
    public void Shares_of_the_attack_are_whole_and_add_up(Element own, float research, int[] damage, int[] expected)
    {
        if (research > 0) Research(ResearchType.AttackIncrease, research);
        var row = new MonsterLevelInfoProto
        {
            FireDmg = damage[0], GrassDmg = damage[1], WaterDmg = damage[2], LightningDmg = damage[3], DarknessDmg = damage[4], RockDmg = damage[5],
        };
        // The clone is needed: Zindle writes level 1 and level 11 into its two rows, and a single
        // object would end up as level 11 twice.
        var zindle = Zindle(1, row, row.Clone(), own);
        // The numbers 1 to 6 have to follow the order of the damage fields above: fire, grass,
        // water, lightning, darkness, rock.
        var shares = Enumerable.Range(1, 6).Select(element => TQWhiteboard.calculateElementalDamageForMonster(zindle, (Element)element)).ToArray();
        Assert.Equal(expected, shares);
        // The six shares must neither lose nor gain a point against the total.
        Assert.Equal(TQWhiteboard.calculateTotalDamageForMonster(zindle), shares.Sum());
    }

    /// <summary>
    /// Level 3 has 100 + 21 × 0.2 = 104.2. On its own that is 104, and in the sum 105. The half at
    /// level 6 goes to the even 110, and a whole number stays as it is in both.
    /// </summary>
    [Theory]
    [InlineData(3, 104, 105)] // 104.2
    [InlineData(6, 110, 111)] // 110.5
    [InlineData(11, 121, 121)]
    public void Strength_goes_to_the_nearest_and_up_in_the_sum_of_the_player(int level, int own, int inSum)
    {
        var zindle = Zindle(level, new() { Strength = 100 }, new() { Strength = 121, StrengthExponent = 1 });
        Assert.Equal((own, inSum), (TQWhiteboard.calculateStrengthForMonster(zindle), TQMath.CalculateMonsterStrength(zindle)));
        // An incomplete Zindle has no strength, whatever its level.
        var pieces = new PZMonster(zindle.monster, level, false);
        Assert.Equal((0, 0), (TQWhiteboard.calculateStrengthForMonster(pieces), TQMath.CalculateMonsterStrength(pieces)));
    }

    /// <summary>
    /// 250 of 1000 is a quarter of the ten levels past the first, so 1 + 2.5 = 3.5. The fraction is
    /// kept, and more experience than the last level asks for does not lead past 11.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(250, 3.5f)]
    [InlineData(1000, 11)]
    [InlineData(5000, 11)]
    public void Experience_makes_levels(float experience, float expected)
    {
        // Called for loading the kind; the lookup below goes by its id.
        Zindle(1, new(), new() { CurLvlRequiredExp = 1000, ExpLvlDivisor = 11, ExpLvlExponent = 1 });
        Assert.Equal(expected, TQWhiteboard.calculateLevelForMonster(1, experience), 4);
    }

    [Fact]
    public void Experience_follows_its_curve()
    {
        Zindle(1, new(), new() { CurLvlRequiredExp = 1001, ExpLvlDivisor = 11, ExpLvlExponent = 2 });
        // Level 6 asks for a quarter of 1001, which is 250.25 and goes up to 251. The first level
        // asks for nothing.
        Assert.Equal([0, 251, 1001], new[] { 1, 6, 11 }.Select(level => TQWhiteboard.calculateExperienceRequiredForMonster(1, level)));
    }

    [Fact]
    public void A_kind_with_one_level_only_has_sound_values()
    {
        var row = new MonsterLevelInfoProto { Lvl = 1, Hp = 50, Speed = 7, FireDmg = 4, CurLvlRequiredExp = 10, ExpLvlDivisor = 1, ExpLvlExponent = 1 };
        // First and last row are the same here, so the way between them has no length and dividing
        // by it would give no number. The values of the one row have to come out as they are.
        var monster = new MonsterProto { MonsterId = 2, MaxLevel = 1, LvlInfo = { row } };
        TQDataManager.instance.Load(monster, 2);
        var zindle = new PZMonster(monster, 1, true);
        Assert.Equal((50, 7, 4), (TQWhiteboard.calculateMaxHealthForMonster(zindle), TQWhiteboard.calculateSpeedForMonster(zindle), TQWhiteboard.calculateTotalDamageForMonster(zindle)));
        Assert.Equal((50, 7, 4), (TQMath.MaxHPAtLevel(monster, 1), TQMath.SpeedAtLevel(monster, 1), TQMath.AttackAtLevel(monster, 1)));
        // 500 is far more than the 10 asked for, yet there is no second level to reach.
        Assert.Equal(1, TQWhiteboard.calculateLevelForMonster(2, 500));
    }

    /// <summary>
    /// The missing part of the health sets the share of the full price and time. At 99 of 100 that
    /// is 0.45 cash and 0.91 seconds, and both are raised to 1. Health above the maximum counts as
    /// nothing missing.
    /// </summary>
    [Theory]
    [InlineData(100, 0, 0, 0)] // misses nothing: costs nothing, takes no time
    [InlineData(120, 0, 0, 0)]
    [InlineData(99, 0, 1, 1)] // never less than one once something is missing
    [InlineData(50, 0, 22, 45)] // 22.5 cash goes to the nearest, 45.5 seconds lose their fraction
    [InlineData(0, 0, 45, 91)]
    [InlineData(0, 1, 22, 45)] // research twice as good: half the price and the time
    public void Healing_costs_by_the_health_that_is_missing(int health, float research, int cash, long seconds)
    {
        if (research > 0)
        {
            // Price and time have a research each, so both are needed to halve the two results.
            Research(ResearchType.HealingCost, research);
            Research(ResearchType.HealingSpeed, research);
        }
        var row = new MonsterLevelInfoProto { Hp = 100, CostToFullyHeal = 45, SecsToFullyHeal = 91 };
        var zindle = Zindle(6, row, row.Clone());
        zindle.currHP = health;
        Assert.Equal((cash, seconds), (TQWhiteboard.calculateCostToHealMonster(zindle), TQWhiteboard.calculateBaseSecondsToHealMoster(zindle)));
    }

    [Fact]
    public void A_healthy_team_is_healed_for_nothing()
    {
        var row = new MonsterLevelInfoProto { Hp = 100, CostToFullyHeal = 45, SecsToFullyHeal = 91 };
        // A team that misses no health must not fall under a least price of one.
        Assert.Equal(0, TQWhiteboard.calculateGemCostToHealTeamDuringBattle([Zindle(1, row, row.Clone())]));
    }

    [Fact]
    public void Each_feeder_costs_and_takes_what_the_fed_one_asks()
    {
        Research(ResearchType.EnhanceCost, 0.25f);
        Research(ResearchType.DecreaseEnhanceTime, 1);
        var zindle = Zindle(6, new() { EnhanceCostPerFeeder = 10, SecsToEnhancePerFeeder = 10 },
            new() { EnhanceCostPerFeeder = 50, EnhanceCostExponent = 2, SecsToEnhancePerFeeder = 50, SecsToEnhancePerFeederExponent = 1 });
        // At half of the way with exponent 2 a feeder costs 10 + 40 × 0.25 = 20. Research of 0.25
        // divides that by 1.25.
        Assert.Equal(16, TQWhiteboard.calculateOilCostForNewMonsterWithEnhancement(zindle, null)); // 20 × 0.8
        // The time has exponent 1, so it is 10 + 40 × 0.5 = 30, which research of 1 halves.
        Assert.Equal(15, TQWhiteboard.calculateSecondsForEnhancement(zindle, null)); // 30 × 0.5
        // The same Zindle three times is enough, as the total goes by the number of feeders: 3 ×
        // 16 = 48.
        TQEnhancementManager.instance!.feeders.AddRange([zindle, zindle, zindle]);
        Assert.Equal(48, TQWhiteboard.calculateTotalOilCostForEnhancement(zindle));
    }

    /// <summary>
    /// The fed Zindle is of Fire, so a Fire feeder gives half as much again: 15 for 10. A lab
    /// multiplier of 0 leaves the experience as it is and does not wipe it out.
    /// </summary>
    [Theory]
    [InlineData(Element.Fire, 0, 0, 15)]
    [InlineData(Element.Water, 0, 0, 10)]
    [InlineData(Element.Fire, 2, 0.5f, 45)]
    public void A_feeder_gives_more_to_its_own_element(Element element, float lab, float bonus, int expected)
    {
        // The feeder is at level 1, so its 10 counts and not the 90 of the last level.
        var feeder = new PZMonster(Zindle(1, new() { FeederExp = 10 }, new() { FeederExp = 90 }, element).monster, 1, true);
        var zindle = Zindle(1, new(), new());
        Assert.Equal(expected, TQWhiteboard.calculateUserMonsterExperienceIncrease(zindle, feeder, new LabProto { PointsMultiplier = lab }, bonus));
    }
}
