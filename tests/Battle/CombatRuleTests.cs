/*
 * Calls the rules of combat directly with plain numbers: the order of turns, the figure over a
 * fighter, what a battle needs next and the shots for a score. Where turns do not divide evenly,
 * the test runs through twenty seeds of Chance, as the rule must hold for each of them.
 */
using Engine;
using static Brindlecove.CombatTurn;

namespace Brindlecove.Tests;

/// <summary>What a battle decides, without a battle.</summary>
public class CombatRuleTests
{
    [Theory]
    [InlineData(10, 10, 1, "PE")]
    [InlineData(10, 10, -1, "EP")]
    [InlineData(8, 16, 1, "PEE")]
    [InlineData(16, 8, -1, "EPP")]
    [InlineData(-5, 0, 1, "PE")]
    public void Speeds_make_the_turns(int player, int enemy, int rig, string round)
    {
        var turns = string.Concat(TurnPlan.Make(player, enemy, rig).Select(turn => turn == PLAYER ? 'P' : 'E'));
        // Speeds below 1 count as 1, so -5 and 0 make two turns. 8 and 16 make 24, which is PEE
        // eight times.
        Assert.Equal(Math.Max(player, 1) + Math.Max(enemy, 1), turns.Length);
        Assert.Equal("", turns.Replace(round, ""));
    }

    [Fact]
    public void What_does_not_divide_is_spread()
    {
        for (var seed = 0; seed < 20; seed++)
        {
            Chance.Seed(seed);
            var turns = TurnPlan.Make(3, 7, 1);
            Assert.Equal((3, 7), (turns.Count(turn => turn == PLAYER), turns.Count(turn => turn == ENEMY)));
            // Cut at each P, the seven enemy turns must form blocks of 2, 2 and 3 in any order.
            // The piece before the first P is dropped, so an enemy turn there would be missed in
            // the sum.
            Assert.Equal([2, 2, 3], string.Concat(turns.Select(turn => turn == PLAYER ? 'P' : 'E')).Split('P')[1..].Select(block => block.Length).Order());
        }
    }

    /// <summary>
    /// With a multiplier of 1, a minHealth of 40 is taken off, 150 - 40 = 110, and a shield of 0.5
    /// adds half, 150 * 1.5 = 225.
    /// </summary>
    [Theory]
    [InlineData(150, 1.5f, 0, 0, 100)]
    [InlineData(150, 0.5f, 0, 0, 75)]
    [InlineData(150, 1, 40, 0, 110)]
    [InlineData(150, 1, 0, 0.5f, 225)]
    public void The_number_over_a_fighter_counts_from_the_hit_as_it_was(int damage, float multiplier, int minHealth, float shield, int plain) =>
        Assert.Equal(plain, PZZindleDamageLabel.PlainHit(damage, multiplier, minHealth, shield));

    /// <summary>
    /// Defeat comes before victory, victory before a new fighter, and a new fighter before a new
    /// enemy.
    /// </summary>
    [Theory]
    [InlineData(true, true, true, true, BattleNeed.Turn)]
    [InlineData(true, true, false, true, BattleNeed.Enemy)]
    [InlineData(true, true, false, false, BattleNeed.Victory)]
    [InlineData(false, true, true, true, BattleNeed.Fighter)]
    [InlineData(false, true, false, true, BattleNeed.Fighter)]
    // Whoever has nobody left has lost, even if the last enemy has fallen as well.
    [InlineData(false, false, false, false, BattleNeed.Defeat)]
    [InlineData(false, true, false, false, BattleNeed.Victory)]
    public void Who_stands_tells_how_it_goes_on(bool player, bool reserve, bool enemy, bool enemies, BattleNeed need) =>
        Assert.Equal(need, BattleCourse.Next(player, reserve, enemy, enemies));

    /// <summary>
    /// Shots stay between 1 and 5, and a melee attack has one at any score.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1.5f, 1)]
    [InlineData(3, 2)]
    [InlineData(6, 5)]
    [InlineData(60, 5)]
    public void Strength_makes_the_shots(float score, int shots)
    {
        Assert.Equal(shots, AttackScore.Shots(score, isMelee: false));
        Assert.Equal(1, AttackScore.Shots(score, isMelee: true));
    }
}
