/*
 * Tries the rules in Feeding and Evolving directly, with hand-made kinds and an Owner in place of
 * a server or a running game. Evolving looks up the next form and the chambers in that Owner, so
 * they have to be added before a rule is asked.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Tests.Rules;

/// <summary>Feeding and evolving Zindles.</summary>
public class CareTests
{
    readonly Owner me = new();

    /// <summary>
    /// Full health runs from 100 at level 1 to 300 at level 11. Level 5 has 100 + 200 * 4 / 10 =
    /// 180, and half of that is 90, as 50 was half of 100.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 50)]
    [InlineData(499, 5, 90)] // the way to the next level does not count
    [InlineData(5000, 11, 150)] // the highest there is
    public void Who_has_eaten_keeps_the_share_of_health(int experience, int level, int health)
    {
        var kind = new MonsterProto
        {
            MaxLevel = 11,
            LvlInfo = { new MonsterLevelInfoProto { Lvl = 1, Hp = 100 }, new MonsterLevelInfoProto { Lvl = 11, Hp = 300, HpExponentBase = 1, CurLvlRequiredExp = 1000, ExpLvlDivisor = 11, ExpLvlExponent = 1 } },
        };
        Assert.Equal((level, health), Feeding.After(me, new Zindle(kind, 1), 50, experience));
    }

    [Theory]
    [InlineData(Quality.Rare, 2, 1)]
    [InlineData(Quality.Super, 2, 2)]
    [InlineData(Quality.Super, 3, 3)] // no chamber brings that
    public void Each_form_needs_its_chamber(Quality quality, int evolution, int expected)
    {
        // What the chamber must offer is read from the form it turns into, so quality and
        // evolution level are set on kind 2.
        var kind = me.Add(1, new MonsterProto { MonsterId = 1, EvolutionMonsterId = 2 });
        me.Add(2, new MonsterProto { MonsterId = 2, Quality = quality, EvolutionLevel = evolution });
        var first = Chamber(1, Quality.Rare);
        var second = Chamber(2, Quality.Super);
        // When no chamber is enough, the answer is one above the highest level, here 3.
        Assert.Equal(expected, Evolving.ChamberLevel(me, kind));

        // Structure 12 names 11 as its predecessor, so while unfinished it unlocks just what level
        // 1 does.
        me.Build(12, second, second.StructInfo, isComplete: false); // works as the first one until it is done
        Assert.Equal(expected == 1, Evolving.HasChamber(me, kind));
        me.Buildings[0].IsComplete = true;
        Assert.Equal(expected <= 2, Evolving.HasChamber(me, kind));

        // Registers a level under id 11 or 12; level 2 points back to 11, and level 1 has no
        // predecessor.
        EvoChamberProto Chamber(int level, Quality unlocked)
        {
            var chamber = new EvoChamberProto { StructInfo = new() { StructId = 10 + level, Level = level, PredecessorStructId = level > 1 ? 9 + level : 0 }, QualityUnlocked = unlocked, EvoTierUnlocked = 2 };
            me.Add(10 + level, new BuildingLevel(chamber.StructInfo, chamber));
            return chamber;
        }
    }

    /// <summary>
    /// The refused cases are one hero named twice, two different kinds, and a professor who is not
    /// the catalyst.
    /// </summary>
    [Theory]
    [InlineData("a 1", "b 1", "c 9", true)]
    [InlineData("a 1", "a 1", "c 9", false)]
    [InlineData("a 1", "b 2", "c 9", false)]
    [InlineData("a 1", "b 1", "c 8", false)]
    public void Two_of_a_kind_and_their_professor_evolve(string first, string partner, string professor, bool expected)
    {
        Assert.Equal(expected, Evolving.Fit(Owned(first), Owned(partner), Owned(professor), new() { MonsterId = 1, EvolutionCatalystMonsterId = 9 }));

        // Reads "a 1" as id "a" and kind 1, so a kind can have a single digit.
        static FullUserMonsterProto Owned(string text) => new() { UserMonsterUuid = text[..1], MonsterId = text[2] - '0' };
    }
}
