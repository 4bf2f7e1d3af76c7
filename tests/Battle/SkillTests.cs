/*
 * Works out what single skill controllers make of damage, chances and texts, using the shipped
 * records. Make looks a record up by its id, has the manager build the controller for its type and
 * side, prepares it and switches it on; a test then sets stacks or orbs and reads the numbers. The
 * content is read once for the whole class, and the constructor hands it to the data manager
 * before each test.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;
using static Brindlecove.SKillOwnerType;

namespace Brindlecove.Tests;

/// <summary>What skills decide, with the game's own records and without a battle around them.</summary>
public class SkillTests : GameTest
{
    /// <summary>
    /// xUnit makes a new object for each case, so this is static to be read only once. The records
    /// are shared by all cases and must not be changed in a test.
    /// </summary>
    static readonly Lazy<StaticDataProto> data = new(() => Content.Load(ServerOptions.ShippedContent).Data);

    public SkillTests() => TQDataManager.instance.LoadStaticData(data.Value);

    /// <summary>A hit of 100: what becomes of the owner's own, and of one that it takes.</summary>
    [Theory]
    [InlineData(51, 140, 100)]
    [InlineData(71, 100, 70)]
    [InlineData(221, 170, 130)]
    [InlineData(281, 100, 65)]
    public void A_hit_is_changed_for_the_right_side(int id, int given, int taken)
    {
        foreach (var owner in new[] { PLAYER, ENEMY })
        {
            var skill = Make(id, owner);
            // isPlayer names the side that is hit, so the owner's own hit has the other side's
            // value. Skill 51 owned by the player gives 140 with false and leaves 100 with true.
            Assert.Equal(given, skill.ModifyDamage(100, isPlayer: owner == ENEMY));
            Assert.Equal(taken, skill.ModifyDamage(100, isPlayer: owner == PLAYER));
            skill.isActive = false;
            Assert.Equal(100, skill.ModifyDamage(100, isPlayer: true));
        }
    }

    static SkillProto Record(int id) => TQDataManager.instance.Get<SkillProto>(id)!;

    /// <summary>
    /// The cast is a check too: it throws when the record's type leads to another class.
    /// </summary>
    static T Make<T>(int id, SKillOwnerType owner = PLAYER) where T : PZSkillController => (T)Make(id, owner);

    /// <summary>
    /// Prepare comes before the switch, and the switch is needed: a skill that isn't active leaves
    /// each hit as it is. A missing record or a type without a controller ends in an exception
    /// here.
    /// </summary>
    static PZSkillController Make(int id, SKillOwnerType owner)
    {
        var record = Record(id);
        var skill = PZSkillManagerNew.MakeSkill(record.Type, owner)!;
        skill.Prepare(record, owner, null);
        skill.isActive = true;
        return skill;
    }

    /// <summary>Halves go to the even neighbour, once.</summary>
    [Theory]
    [InlineData(5, 3)]
    [InlineData(15, 11)]
    public void What_is_blocked_is_rounded(int damage, int left) => Assert.Equal(left, Make(71, PLAYER).ModifyDamage(damage, isPlayer: true));

    [Fact]
    public void Momentum_adds_up()
    {
        var skill = Make<PZSkillMomentum>(61);
        // Each stack adds 15 percent, so two turn 100 into 130.
        skill.stackUps = 2;
        Assert.Equal(130, skill.ModifyDamage(100, isPlayer: false));
        Assert.Equal("1.3x DMG", skill.SkillUpdateText);
    }

    /// <summary>More stacks and more orbs make critical hits likelier, not rarer.</summary>
    [Fact]
    public void Aiming_longer_hits_better()
    {
        var skill = Make<PZSkillTakeAim>(231);
        Assert.Equal([0, 0.25f, 0.5f], new[] { 0, 1, 2 }.Select(stacks => { skill.stackUps = stacks; return skill.CritChance; }));
        // Each stack adds a quarter to the chance, so four make a critical hit certain and none
        // rules it out. That is why both results can be compared exactly in spite of the draw.
        skill.stackUps = 4;
        Assert.Equal(180, skill.ModifyDamage(100, isPlayer: false));
        skill.stackUps = 0;
        Assert.Equal(100, skill.ModifyDamage(100, isPlayer: false));
    }

    [Fact]
    public void No_more_orbs_than_there_may_be()
    {
        var skill = Make<PZSkillBombs>(32, ENEMY);
        Assert.Equal(3, skill.OrbsToPlace);
        // Only the number of gems matters here, so null will do. Three are placed at a time and
        // five may lie there: 3 leave room for 2, and 7 must give 0, not -2.
        for (var i = 0; i < 3; i++) skill.specialGems.Add(null!);
        Assert.Equal(2, skill.OrbsToPlace);
        for (var i = 0; i < 4; i++) skill.specialGems.Add(null!);
        Assert.Equal(0, skill.OrbsToPlace);
        Assert.Equal(90, skill.DamageOf(2));
    }

    [Fact]
    public void Only_the_weak_are_sent_to_bed()
    {
        var skill = Make<PZSkillKnockout>(191);
        // The limit belongs to those it ends: 40 falls, 41 stays.
        Assert.True(skill.Ends(40));
        Assert.False(skill.Ends(41));
    }

    [Fact]
    public void Draws_stay_in_their_bounds()
    {
        var sale = Make<PZSkillFlameBreak>(291);
        var fork = Make<PZSkillSkewer>(181);
        var drawn = Enumerable.Range(0, 300).Select(_ => sale.Draw()).ToArray();
        // Compares the ends themselves and not just a range, so 20 and 39 must both turn up among
        // the 300 draws.
        Assert.Equal((20, 39), (drawn.Min(d => d.Damage), drawn.Max(d => d.Damage)));
        Assert.All(drawn, d => Assert.Equal(1, d.Turns));
        // The fork knows just two results, and nothing between them.
        Assert.Equal([16, 48], Enumerable.Range(0, 60).Select(_ => fork.DrawDamage()).Distinct().Order());
    }

    /// <summary>No text of any skill shows a placeholder or an odd number.</summary>
    [Fact]
    public void Every_text_can_be_read()
    {
        foreach (var skill in TQDataManager.instance.GetAll<SkillProto>().Values)
            foreach (var text in new[] { skill.OffDesc, skill.DefDesc, skill.ShortOffDesc, skill.ShortDefDesc })
            {
                var readable = SkillTexts.Readable(skill, text);
                // Looks for what a failed replacement leaves behind, a $, an underscore or the
                // word DURATION, and for numbers with three or more decimals, as unrounded
                // fractions have them.
                Assert.DoesNotMatch(@"\$|_|DURATION|[0-9]\.[0-9]{3}", readable);
            }
        var dust = Record(71);
        Assert.Equal("Blocks 30% of all damage for 3 turns. Also very cosy.", SkillTexts.Readable(dust, dust.OffDesc));
    }

    /// <summary>Every skill that a Zindle or an enemy of a task has exists on its side.</summary>
    [Fact]
    public void Everybody_has_a_skill_that_works()
    {
        var attacks = data.Value.AllMonsters.Select(zindle => zindle.BaseOffensiveSkillId);
        var defences = data.Value.AllMonsters.Select(zindle => zindle.BaseDefensiveSkillId);
        // Offensive skills are built for the player and defensive ones for the enemy. An id of 0
        // or less means that there is no skill; for the others Make throws if one can't be built.
        Assert.All(attacks.Where(id => id > 0), id => Make(id, PLAYER));
        Assert.All(defences.Where(id => id > 0), id => Make(id, ENEMY));
        Assert.All(data.Value.Skills, skill => Assert.True(Art.Has(skill.ImgNamePrefix + "icon"), skill.Name));
        Assert.All(data.Value.Skills, skill => Assert.NotNull(Resources.PathOf($"sound/skill{skill.ImgNamePrefix}.ogg")));
    }
}
