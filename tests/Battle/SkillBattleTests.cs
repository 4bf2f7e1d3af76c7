/*
 * Plays skills in a running battle and checks what they leave in the skill manager, on the
 * fighters and on the strip of turns. A test lines up the fighters with Begin, brings a skill in
 * with Start or by calling the manager, and lets the battle go on with PassTurn, Swap or Beat.
 * Those helpers wait for the player's turn before they act, because the battle moves on only while
 * something is being waited for or run. Test and game share the static battle and manager, so a
 * value to compare with has to be read before the step that changes it.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using static Brindlecove.SKillOwnerType;

namespace Brindlecove.Tests;

/// <summary>Skills in a running battle.</summary>
public class SkillBattleTests : BattleGame
{
    /// <summary>
    /// Looked up on each use and not kept in a field, so a helper talks to whichever manager is
    /// current at that moment.
    /// </summary>
    static PZSkillManagerNew skills => PZSkillManagerNew.Instance!;

    /// <summary>
    /// Runs the skill's opening page on the manager, also for an enemy's skill, and returns in the
    /// player's turn. The first wait keeps the page out of a turn that is still going on, the last
    /// one lets the battle settle after it.
    /// </summary>
    void Start(int id, SKillOwnerType owner)
    {
        AwaitTurn();
        var started = skills.Run(SkillBattlePage.Start(TQDataManager.instance.Get<SkillProto>(id)!, owner));
        Until(() => started.Done, "the skill to be picked");
        AwaitTurn();
    }

    /// <summary>
    /// Takes an index into the player's line, counted from 0 in the order given to Begin. It calls
    /// the deploy action directly and takes the swap as made when the player's controller belongs
    /// to the newcomer.
    /// </summary>
    void Swap(int to)
    {
        AwaitTurn();
        var next = battle.playerGoonies[to];
        TQActionManager.Puzzle.OnDeploy!(next);
        Until(() => skills.playerController?.ownerUUid == next.monsterUUID, "the swap");
        // A new owner of the controller proves only that the skills have changed over; this lets
        // whatever else the swap has started go on before the turn is awaited.
        Robot.Run(1);
        AwaitTurn();
    }

    /// <summary>
    /// Uses up the moves left in this turn: with currTurn at 1 and playerTurns at 3 it moves twice.
    /// It doesn't wait for the enemy's answer afterwards, so a caller that reads the outcome needs
    /// AwaitTurn first.
    /// </summary>
    static void PassTurn()
    {
        AwaitTurn();
        for (var move = battle.currTurn; move < battle.playerTurns; move++) Move(0);
    }

    [Theory]
    [InlineData(51, PLAYER)]
    [InlineData(51, ENEMY)]
    [InlineData(171, PLAYER)]
    [InlineData(271, ENEMY)]
    public void A_skill_that_lasts_comes_to_its_end(int id, SKillOwnerType owner)
    {
        Begin([9], (9, 30));
        Start(id, owner);
        // Kept from the start, so that the last line asks the same controller even if the manager
        // holds another one by then.
        var skill = owner == PLAYER ? skills.playerController! : skills.enemyController!;
        // Without this, a skill that never shut the meter would pass the check at the end.
        Assert.True(skill.KeepsMeterShut);
        for (var turn = 0; turn < 4; turn++) PassTurn();
        AwaitTurn();
        Assert.Equal((false, true, true), (skill.KeepsMeterShut, battle.b_CanUpdatePlayerSkillPoints, battle.b_CanUpdateEnemySkillPoints));
    }

    /// <summary>So many strikes are changed as the player is told, with the one in whose turn it begins.</summary>
    [Theory]
    [InlineData(51, PLAYER), InlineData(51, ENEMY)]
    [InlineData(281, PLAYER), InlineData(281, ENEMY)]
    public void A_skill_lasts_as_long_as_its_text_says(int id, SKillOwnerType owner)
    {
        Begin([9], (9, 30));
        Start(id, owner);
        // The player comes first, as in a round: the loop below waits for the strikers in this
        // order.
        var (changed, both) = (0, new[] { battle.activePlayer, battle.activeEnemy });
        // isPlayer names the side that is hit, so this asks about the owner's own strike. Skill 51
        // turns 100 into 140 there, which gives true; 281 leaves it at 100 and only softens what
        // the owner takes, which gives false.
        var changesOwn = skills.ModifyDamage(100, isPlayer: owner == ENEMY) != 100;
        for (var round = 0; round < 6; round++)
        {
            // Six rounds of enemy strikes must not end the battle before the counting is done.
            battle.activePlayer.health = battle.activePlayer.monster!.maxHP;
            PassTurn();
            foreach (var striker in both)
            {
                // The skill has to be asked while this fighter strikes, since its turns may run
                // out between the two strikes of one round.
                Until(() => battle.currInterruptingGoon == striker, "the strike");
                // Reads from left to right: is the striker on the owner's side, and does that
                // agree with changesOwn? For 281 owned by the player the enemy's strikes are
                // counted, for 51 the player's. An enemy's strike hits the player, hence isPlayer:
                // striker.isEnemy.
                if (striker.isEnemy == (owner == ENEMY) == changesOwn && skills.ModifyDamage(100, isPlayer: striker.isEnemy) != 100) changed++;
            }
        }
        var record = TQDataManager.instance.Get<SkillProto>(id)!;
        // The player's side is told OffDesc and the enemy's DefDesc, so each case is held against
        // its own text.
        Assert.Contains($"for {changed} turns", SkillTexts.Readable(record, owner == ENEMY ? record.DefDesc : record.OffDesc));
    }

    [Theory]
    [InlineData("poison")]
    [InlineData("stun")]
    [InlineData("confusion")]
    public void What_the_players_Zindle_suffers_from_passes(string what)
    {
        Begin([9], (9, 30));
        AwaitTurn();
        var (player, uuid) = (battle.activePlayer, battle.activePlayer.monster!.monsterUUID);
        // The numbers are probability, turns and damage: certain to take hold, for two turns, one
        // point. The loop below plays three turns, one more than the poison lasts.
        if (what == "poison") skills.AddToPoisonedPlayer(uuid, 1, 2, 1, "skillpoisonpowder");
        if (what == "stun") skills.AddToStunnedPlayer(uuid, 1, 2, "skillstun");
        if (what == "confusion") skills.AddToConfusedPlayer(uuid, 1, 2, "skillconfusion");
        var hasSuffered = false;
        for (var turn = 0; turn < 3; turn++)
        {
            player.health = player.monster!.maxHP;
            Attack();
            // The condition also takes notes: it is asked again and again while the turn plays,
            // and |= keeps a state that has come and gone before the player's next turn.
            Until(() =>
            {
                hasSuffered |= player.isPoisoned || player.isStunned || player.isConfused;
                return IsPlayersTurn;
            }, "the next turn");
        }
        // Guards the two checks below, which would also hold if nothing had ever taken hold.
        Assert.True(hasSuffered);
        Assert.Equal((0, 0, 0), (skills.poisonedPlayers.Count, skills.stunnedPlayers.Count, skills.confusedPlayers.Count));
        Assert.False(player.isPoisoned || player.isStunned || player.isConfused);
    }

    /// <summary>A silence waits with the Zindle that began it, goes on with it, and is over in its turns.</summary>
    [Fact]
    public void A_silence_waits_with_its_Zindle()
    {
        Begin([9, 3], (9, 30));
        Start(271, PLAYER);
        Assert.False(battle.b_CanUpdateEnemySkillPoints);
        Swap(to: 1);
        Assert.Equal((true, true), (battle.b_CanUpdatePlayerSkillPoints, battle.b_CanUpdateEnemySkillPoints));
        Swap(to: 0);
        // The enemy's meter is shut by the silence, the owner's by its own skill still running;
        // both have to come back with the Zindle.
        Assert.Equal((false, false), (battle.b_CanUpdatePlayerSkillPoints, battle.b_CanUpdateEnemySkillPoints));
        for (var turn = 0; turn < 4; turn++) PassTurn();
        AwaitTurn();
        Assert.Equal((true, true), (battle.b_CanUpdatePlayerSkillPoints, battle.b_CanUpdateEnemySkillPoints));
    }

    /// <summary>
    /// Needs another enemy in line, because it waits until a different monster stands in the
    /// enemy's place.
    /// </summary>
    static void Beat()
    {
        AwaitTurn();
        var beaten = battle.activeEnemy.monster;
        Attack(500);
        Until(() => battle.activeEnemy.monster != beaten, "the next enemy");
        AwaitTurn();
    }

    /// <summary>An enemy that is silenced while its meter is full still pays for its skill.</summary>
    [Fact]
    public void A_full_meter_starts_one_skill()
    {
        Begin([9], (9, 30));
        AwaitTurn();
        // Set before the enemy's skill is chosen, so that it is known which one the full meter
        // starts.
        skills.forceEnemySkill = 21;
        Start(271, PLAYER);
        // The silence keeps points out, so the meter is opened for this one call and shut again.
        // That leaves the state in question: full and silenced at once.
        battle.b_CanUpdateEnemySkillPoints = true;
        battle.AddEnemySkillPoint(7);
        battle.b_CanUpdateEnemySkillPoints = false;
        var health = battle.activePlayer.health;
        Move(0);
        AwaitTurn();
        // Health shows what the round has cost the player, and the 0 that the meter was emptied
        // although it was shut.
        Assert.Equal((health - 30, 0), (battle.activePlayer.health, battle.enemySkillPoints));
    }

    /// <summary>Whoever comes next is silent from its first moment on.</summary>
    [Fact]
    public void A_silence_meets_the_next_enemy_too()
    {
        Begin([9], (9, 5), (9, 30));
        Start(271, PLAYER);
        Beat();
        Assert.False(battle.b_CanUpdateEnemySkillPoints);
        // Looks for a card whose whole text is "curse"; a card with a second mark would read
        // differently and not count.
        Assert.Contains("curse", Marks(TurnIconOwner.ENEMY));
    }

    /// <summary>A counter strike is over with its enemy, also while its Zindle waits. The turns it had left then are nobody's.</summary>
    [Fact]
    public void What_ended_on_the_bench_begins_anew()
    {
        Begin([9, 3], (9, 5), (9, 30));
        Start(121, PLAYER);
        // Spends a turn of the counter strike before the swap, so that leftover turns would differ
        // from a full count.
        PassTurn();
        Swap(to: 1);
        Beat();
        Swap(to: 0);
        var skill = skills.playerController!;
        Assert.False(skill.isActive);
        var started = skill.Run(skill.SkillApply());
        Until(() => started.Done, "the start");
        // The duration is read only after the manager has gone over this owner's skills, so that
        // old turns would have had their chance to come back.
        var told = skills.UpdateSkills(SkillTriggerPoint.NONE, skill.ownerUUid);
        Until(() => told.Done, "the skills");
        Assert.Equal(3, skill.EffectDuration);
    }

    /// <summary>What skills have left on the cards of the strip.</summary>
    static string[] Marks(TurnIconOwner side)
    {
        // Gives one string for each fully visible card of that side, in the order of the cards:
        // empty without a mark, the sprite's name with one, and names joined by '+' with several.
        // Single throws unless exactly one row is called "Cards".
        var cards = PZTurnDisplay.instance!.Node.Children.SelectMany(strip => strip.Children).Single(row => row.Name == "Cards").Children.Select(card => card.Get<PZTurnIcon>()!);
        return [.. cards.Where(card => card.Alpha == 1 && card.owner == side)
            .Select(card => string.Join('+', card.Node.Children.Select(part => part.Get<PZSkillEffectIndicator>()).Where(slot => slot is { isSkillSlotActive: true }).Select(slot => slot!.EffectSpriteName)))];
    }

    /// <summary>An enemy's skill stays marked once while it lasts; what the player's Zindle has done to the enemy goes with it, and comes back.</summary>
    [Theory]
    [InlineData(51, ENEMY, true)]
    [InlineData(311, PLAYER, false)]
    public void A_swap_leaves_no_wrong_marks(int id, SKillOwnerType owner, bool stays)
    {
        Begin([9, 3], (9, 30));
        Start(id, owner);
        var mark = TQDataManager.instance.Get<SkillProto>(id)!.ImgNamePrefix;
        Assert.Contains(mark, Marks(TurnIconOwner.ENEMY));
        Swap(to: 1);
        Assert.Equal(stays, Marks(TurnIconOwner.ENEMY).Contains(mark));
        // A '+' means two marks on one card, which is how a skill marked a second time after the
        // swap would show.
        Assert.DoesNotContain(Marks(TurnIconOwner.ENEMY), marks => marks.Contains('+'));
        for (var turn = 0; turn < 4; turn++) PassTurn();
        AwaitTurn();
        Assert.All(Marks(TurnIconOwner.ENEMY), Assert.Empty);
    }

    /// <summary>
    /// Skill 191 ends whoever has 40 health or less. At 30 the enemy falls although 71 takes 30%
    /// off a hit, while 201 keeps it alive.
    /// </summary>
    [Theory]
    [InlineData(71, false)]
    [InlineData(201, true)]
    public void Padding_does_not_help_against_an_execution(int defence, bool survives)
    {
        Begin([9], (9, 5));
        AwaitTurn();
        skills.forceEnemySkill = defence;
        Start(191, PLAYER);
        skills.enemyController!.isActive = true;
        battle.activeEnemy.health = 30;
        // Applied by hand, after the defence is switched on and the health is set, so that the
        // strike meets exactly this state.
        battle.activeEnemy.Run(skills.playerController!.SkillApply());
        Until(() => battle.activeEnemy.health < 30, "the strike");
        Assert.Equal(survives, battle.activeEnemy.alive);
    }

    [Fact]
    public void A_skill_costs_health_while_the_enemys_hair_crackles()
    {
        Begin([9], (9, 30));
        AwaitTurn();
        skills.forcePlayerSkill = 51;
        Start(151, ENEMY);
        var field = (PZSkillStaticField)skills.enemyController!;
        var (health, cost) = (battle.activePlayer.health, field.DamageNow);
        // A cost of 0 would leave the wait below without an end, and one as high as the health
        // would finish the Zindle instead of hurting it.
        Assert.InRange(cost, 1, health - 1);
        battle.activePlayer.Run(skills.playerController!.SkillApply());
        Until(() => battle.activePlayer.health < health, "the shock");
        Assert.Equal(health - cost, battle.activePlayer.health);
    }

    [Fact]
    public void Broken_soup_hurts_once_the_board_has_settled()
    {
        Begin([9], (9, 30));
        Start(41, ENEMY);
        var soup = skills.enemyController!;
        Assert.Equal(4, soup.specialGems.Count);
        var before = battle.activePlayer.health;
        // Copied first, so that the loop doesn't depend on a list that may shrink as gems are
        // destroyed.
        foreach (var gem in soup.specialGems.Take(2).ToArray()) skills.GemDestroyed(gem);
        Move(0);
        // Two of the four orbs are broken, and together they cost 8.
        Until(() => battle.activePlayer.health == before - 8, "the soup to hurt");
    }

    /// <summary>A move is one move, also for a bomb that has fallen in it.</summary>
    [Fact]
    public void A_bomb_counts_each_move_once()
    {
        // Has to come before Begin, so that board and bombs are drawn from this seed. The test
        // needs a bomb above the bottom row, or First throws.
        Chance.Seed(2);
        Begin([9], (9, 30));
        Start(31, ENEMY);
        var board = PZPuzzleManager.instance!;
        var bomb = skills.enemyController!.specialGems.First(gem => gem.boardY > 0);
        var (ticks, row) = (bomb.bombTicks, bomb.boardY);
        // Takes away the gem right under the bomb, so that it falls without a move having been
        // made.
        board.board[bomb.boardX, bomb.boardY - 1]!.CheckDestroy();
        Until(() => board.Puzzle.IsResting, "rest");
        Assert.True(bomb.boardY < row);
        Move(0);
        AwaitTurn();
        Assert.Equal(ticks - 1, bomb.bombTicks);
    }

    /// <summary>The coffee goes on working when the last cup is gone, and is over in its turns.</summary>
    [Fact]
    public void A_boost_outlives_its_last_cup()
    {
        Begin([9], (9, 30));
        Start(251, ENEMY);
        var coffee = skills.enemyController!;
        while (coffee.specialGems.Count > 0) Move(0);
        // The loop above ends with the last cup, but the turns of the boost may be set a little
        // later.
        Until(() => coffee.EffectDuration > 0, "the coffee");
        // An enemy's hit on the player: 100 becomes 115.
        Assert.Equal(115, skills.ModifyDamage(100, isPlayer: true));
        for (var turn = 0; turn < 4; turn++) PassTurn();
        AwaitTurn();
        Assert.Equal((100, 0, false), (skills.ModifyDamage(100, isPlayer: true), coffee.stackUps, coffee.isActive));
    }

    /// <summary>Else nothing would cure it.</summary>
    [Fact]
    public void Who_was_chilled_when_the_battle_was_saved_still_is()
    {
        Begin([9], (9, 30));
        Start(311, ENEMY);
        skills.SaveSkillsState();
        // Held aside over the reset and put back, which stands for closing the game and opening it
        // again.
        var saved = skills.savedState;
        skills.ResetEverything();
        // The chill is a flag on the fighter, which lives on in this test; cleared by hand, so
        // that only Load can have set it again.
        battle.activePlayer.isChill = false;
        skills.savedState = saved;
        skills.Load();
        Assert.True(battle.activePlayer.isChill);
        skills.CureChill();
        Until(() => !skills.enemyController!.isActive, "the cure");
    }

    /// <summary>Padding has to be put on again after a swap; its turns go on all the same.</summary>
    [Fact]
    public void Padding_protects_again_from_the_enemys_next_turn_on()
    {
        Begin([9, 3], (9, 30));
        Start(71, PLAYER);
        Assert.Equal(70, skills.ModifyDamage(100, isPlayer: true));
        Swap(to: 1);
        // Not done with Swap, which returns only in the player's next turn and would miss the
        // moment looked at here: the padding is on, but a hit of 100 still stays 100.
        TQActionManager.Puzzle.OnDeploy!(battle.playerGoonies[0]);
        Until(() => skills.playerController is PZSkillThickSkin { isActive: true }, "the padding");
        Assert.Equal(100, skills.ModifyDamage(100, isPlayer: true));
        Until(() => scheduler.GetCurrentMove() == CombatTurn.ENEMY && battle.currInterruptingGoon == battle.activeEnemy, "the enemy's strike");
        Assert.Equal(70, skills.ModifyDamage(100, isPlayer: true));
    }

    [Fact]
    public void Orbs_of_a_saved_battle_belong_to_their_skill_again()
    {
        Begin([9], (9, 30));
        Start(31, ENEMY);
        var bombs = skills.enemyController!.specialGems.ToArray();
        Assert.Equal(2, bombs.Length);
        skills.SaveSkillsState();
        var saved = skills.savedState;
        skills.ResetEverything();
        skills.savedState = saved;
        skills.Load();
        // The board was not reset, so the loaded skill has to find the same gems on it, in the
        // same order.
        Assert.Equal(bombs, skills.enemyController!.specialGems);
        var before = battle.activePlayer.health;
        while (skills.enemyController.specialGems.Count > 0) Move(0);
        // At least 28, not exactly, since enemy strikes may fall into the same moves.
        Until(() => battle.activePlayer.health <= before - 28, "the bombs to fall");
    }
}
