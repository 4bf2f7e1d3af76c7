/*
 * Checks that the skills of a battle survive being saved as text and read by a second manager. One
 * test fills a manager by hand, saves it, sends the state through JSON and compares what a fresh
 * manager makes of it; the other gives Load texts that it can't use. Both need the static data
 * first, since skills are built from its records.
 */
using System.Text.Json;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

public class SkillSavingTests : GameTest
{
    /// <summary>
    /// Without IncludeFields the serializer passes over public fields, and what the saved state
    /// keeps in them would be lost without an error.
    /// </summary>
    static readonly JsonSerializerOptions plain = new() { IncludeFields = true };

    static PZSkillManagerNew Battle()
    {
        var skills = new PZSkillManagerNew();
        Show(new Node("Battle") { Components = { skills } });
        return skills;
    }

    /// <summary>
    /// The base constructor has reset the game by now, so the records have to be loaded for each
    /// test.
    /// </summary>
    public SkillSavingTests() => TQDataManager.instance.LoadStaticData(Content.Load(ServerOptions.ShippedContent).Data);

    /// <summary>The skills of a closed battle go on where they stood, whatever carried them meanwhile.</summary>
    [Fact]
    public void Skills_come_back_as_they_were()
    {
        var before = Battle();
        before.InitEnemySkill(TQDataManager.instance.Get<SkillProto>(41));
        var soup = (PZSkillPoison)before.enemyController!;
        (soup.isActive, soup.EffectDuration, soup.Damage) = (true, 2, 8);
        before.AddSkillToEnemy(soup);
        before.AddToPoisonedPlayer("plip", 0.9f, 3, 7, "skillpoisonskewer");
        before.InitPlayerSkill(TQDataManager.instance.Get<SkillProto>(61));
        var roll = before.playerController!;
        (roll.ownerUUid, roll.stackUps) = ("plip", 2);
        before.UpdateRemainingTurns("plip", 4, roll);
        before.SaveSkillsState();
        // The turn goes on until the game is closed.
        before.poisonedPlayers[0].TickPoison();

        var after = Battle();
        after.savedState = JsonSerializer.Deserialize<PZCombatSkillSave>(JsonSerializer.Serialize(before.savedState, plain), plain)!;
        after.Load();

        var sameSoup = Assert.IsType<PZSkillPoison>(after.enemyController);
        Assert.Equal((true, 2, 8, "Yesterday's Soup"), (sameSoup.isActive, sameSoup.EffectDuration, sameSoup.Damage, sameSoup.skillData.Name));
        Assert.Equal([sameSoup], after.skillsAppliedToEnemy);
        var sameRoll = Assert.IsType<PZSkillMomentum>(after.playerController);
        // Two stacks of 15 percent give 1.3; the multiplier is worked out from the restored stacks
        // and record.
        Assert.Equal((2, 1.3f), (sameRoll.stackUps, sameRoll.Multiplier));
        Assert.Equal(4, after.GetRemainingTurns("plip", sameRoll)?.turns);
        Assert.True(after.IsInPoisonedList("plip", out var poison));
        // Still 3 turns, although the poison ticked after the save: the saved state must not
        // follow the living one.
        Assert.Equal((3, 7, 0.9f), (poison.turns, poison.TotalDamage(), poison.probability));
    }

    /// <summary>What the server sends back may be anything.</summary>
    [Theory]
    [InlineData("{")]
    [InlineData("""{"EffectDuration":"many"}""")]
    [InlineData("""{"specialGemPositions":null}""")]
    public void A_skill_that_cannot_be_read_is_left_out(string text)
    {
        var skills = Battle();
        skills.savedState = new() { types = [SkillType.Poison], controllerStrings = [text], skillsAppliedToEnemy = [1], CurrentEnemyControllerInstanceID = 1 };
        // Must also stay quiet, since an error that the game reports fails the test when it is
        // disposed of.
        skills.Load();
        Assert.Null(skills.enemyController);
        Assert.Empty(skills.skillsAppliedToEnemy);
    }
}
