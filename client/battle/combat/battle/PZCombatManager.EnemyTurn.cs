/*
 * Plays the enemy's turn and runs its skill before the fight, after the player's moves and before
 * its own blow. EnemyAttack settles the damage and hands it to EnemyShoot, which lets Strike run
 * either EnemyBlow or Cakesplosion. The skill hooks read enemyDefSkill and enemySkillPoints, and
 * what acts during the fight goes through EnemyDoSkill. Bombs on the board are counted down after
 * each move of the player, and their damage lands as one hit.
 */
using Com.Sorvik.Proto;
using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// The enemy's turn, and what its skill does around the player's moves.
public sealed partial class PZCombatManager
{
    /// <summary>What the player's first enemy leaves of his Zindle.</summary>
    const int LeftInTutorial = 14;

    const float JumpHeight = 50, JumpTakes = 0.35f, BetweenBombs = 0.2f;

    /// <param name="damage">Below 1 it is drawn.</param>
    IEnumerator<Wait> EnemyAttack(int damage)
    {
        // The skill may act here and end the fight, so both fighters are checked again before the
        // blow.
        yield return Wait.For(EnemySkillBeforeEnemyTurn());
        if (!BothStand) yield break;
        var enemy = activeEnemy.monster!;
        var element = enemy.monster.MonsterElement;
        // A confused enemy hits itself with the bare draw, without matchup or damageMultiplier.
        // Its turn ends there, and neither of the two triggers below goes off.
        if (activeEnemy.CheckIfSelfDamage())
        {
            yield return activeEnemy.DoConfusion(enemy.GetEnemyRandomDamage(playerTurns), isPlayer: false);
            yield break;
        }
        if (damage < 1)
        {
            var matchup = TQUtil.GetTypeDamageMultiplier(activePlayer.monster!.monster.MonsterElement, element);
            // The cast drops the fraction: a matchup of 0.5, a draw of 51 and a multiplier of 1
            // give 25. Damage handed in as 1 or more skips this line and its multipliers.
            damage = (int)(matchup * enemy.GetEnemyRandomDamage(playerTurns) * activeEnemy.damageMultiplier);
        }
        yield return Wait.For(Trigger(SkillTriggerPoint.ENEMY_ATTACK_BEGIN));
        yield return Wait.For(EnemyShoot(damage, element, isOutOfTurn: false));
        if (activeEnemy.alive) yield return Wait.For(Trigger(SkillTriggerPoint.ENEMY_TURN_END));
    }

    /// <summary>
    /// In the tutorial the damage handed in is ignored and reckoned from the health at the moment
    /// of the blow: at 100 health it is 100 - 14 = 86.
    /// </summary>
    IEnumerator<Wait> EnemyShoot(int damage, Element element, bool isOutOfTurn) =>
        Strike(activeEnemy, activePlayer, isOutOfTurn, () => enemyViziRer ? Cakesplosion() : EnemyBlow(TQTutorialManager.IsOn ? activePlayer.health - LeftInTutorial : damage, element));

    IEnumerator<Wait> EnemyBlow(int damage, Element element)
    {
        var isMelee = IsMelee(activeEnemy);
        if (isMelee) yield return Wait.For(activeEnemy.Charge(NextTo(activeEnemy, activePlayer), background.scrollSpeed * Dash));
        // A miss still plays the whole attack. With damage 0, Blows leaves out the shot and the
        // wince, but TakeDamage is called all the same.
        if (activeEnemy.shouldMiss)
        {
            // It was blinded, or swings with its eyes closed.
            EnemyBanner("MISS", (skills.playerController is PZSkillBlindingLight ? playerOffSkill : enemyDefSkill)?.Name ?? "");
            activeEnemy.IsMirrored = true;
            damage = 0;
        }
        if (activePlayer.shouldEvade)
        {
            PlayerBanner("Evade", "EVASION");
            activePlayer.EvadeIncomingAttack();
            damage = 0;
        }
        // The enemy strikes once, so this single blow carries the full force: 0.5 + 0.5 * 1 / 1 =
        // 1.
        yield return Wait.For(Blows(activeEnemy, activePlayer, 1, new Hit(damage, element, IsPlayer: true)));
        activeEnemy.IsMirrored = false;
        if (isMelee) yield return Wait.For(activeEnemy.MoveTo(View.EnemySpot, background.scrollSpeed * Dash, idleAfter: true));
        activeEnemy.unit!.direction = Direction.WEST;
        while (activePlayer.takingDamage) yield return Wait.Frame;
        // Reads the health, so it has to wait until the damage has been taken.
        CheckBleed(activePlayer);
    }

    /// <summary>Who is after cakes does not strike: it bursts, and takes the other one along. What it carried is lost.</summary>
    IEnumerator<Wait> Cakesplosion()
    {
        yield return Wait.For(activeEnemy.Charge(NextTo(activeEnemy, activePlayer), background.scrollSpeed * Dash));
        // PieceOf gives no piece for a listed stage, and the list goes to the server with the end
        // of the task.
        if (!pvpMode && !TQTutorialManager.IsOn && activeEnemy.monster!.taskMonster is { } record) droplessStageIds.Add(record.TsfuUuid);
        yield return EnemyBanner("CAKESPLOSION!", enemyDefSkill!.Name);
        var damage = (int)MathF.Round(Property("DAMAGE"));
        View.Explode(activeEnemy);
        // With canDie: false the hit itself fells nobody. Die is called on both further down,
        // whatever health is left.
        View.Run(activeEnemy.TakeDamage(damage, canDie: false, isPlayer: false, isShield: false));
        yield return Wait.For(activePlayer.TakeDamage(damage, canDie: false, isPlayer: true, isShield: false));
        EnemySkillOnDeath();
        View.Run(activeEnemy.Die(callOnDeath: false));
        yield return Wait.For(activePlayer.Die(callOnDeath: true));
    }

    // Its skill

    float Property(string name) => enemyDefSkill!.Properties.FirstOrDefault(one => one.Name == name)?.SkillValue ?? 5;

    /// <summary>
    /// Only passive skills act here. MeetEnemy calls this after InitEnemySkill and before the turns
    /// are scheduled.
    /// </summary>
    IEnumerator<Wait> EnemySkillOnBegin()
    {
        if (enemyDefSkill is not { SkillId: > 0, ActivationType: SkillActivationType.Passive }) yield break;
        yield return Wait.For(EnemyJumps());
        if (skills.ActivateEnemySkill() is { } running) yield return running;
    }

    /// <summary>After each move of the player: a full skill acts, and its orbs count down.</summary>
    IEnumerator<Wait> EnemySkillAfterPlayerTurn()
    {
        if (!activeEnemy.alive) yield break;
        // Points equal to the cost are enough: at a cost of 10, nothing happens at 9 and the skill
        // acts at 10.
        if (enemyDefSkill is { ActivationType: SkillActivationType.AutoActivated } skill && enemySkillPoints >= skill.OrbCost) yield return Wait.For(EnemyDoSkill());
        if (bombs.Count > 0) yield return Wait.For(EnemyTickBombs());
        if (!TQTutorialManager.IsOn) yield return skills.UpdateSkills(SkillTriggerPoint.GEM_STOP_MOVING, ActiveUuid);
    }

    /// <summary>A jelly goes on growing with each turn of the enemy.</summary>
    IEnumerator<Wait> EnemySkillBeforeEnemyTurn()
    {
        if (enemyDefSkill is not { SkillId: > 0, Type: SkillType.Jelly } skill || enemySkillPoints < skill.OrbCost) yield break;
        enemySkillPoints++;
        // Points go on counting past the cost. With a cost of 10 and SPAWN_TURNS of 12, the first
        // turn makes 11 and the second makes 12, which acts. Without that property the limit is 5.
        if (enemySkillPoints >= Property("SPAWN_TURNS")) yield return Wait.For(EnemyDoSkill());
    }

    IEnumerator<Wait> EnemyDoSkill()
    {
        yield return Wait.For(EnemyJumps());
        yield return TintBoard();
        ToggleEnemySkillLock(true);
        View.Flare(activeEnemy);
        // A skill that gives back null has nothing to wait for, and the routine goes straight on.
        if (skills.ActivateEnemySkill() is { } running) yield return running;
        yield return Wait.Seconds(0.25f);
    }

    IEnumerator<Wait> EnemyJumps()
    {
        for (var i = 0; i < 2; i++) yield return activeEnemy.unit!.DoJump(JumpHeight, JumpTakes);
    }

    /// <summary>Bombs that fell in by themselves. All that run out together fall together.</summary>
    IEnumerator<Wait> EnemyTickBombs()
    {
        var (count, damage) = (0, 0);
        // Goes over a copy, because bombs that run out are taken from the list inside the loop.
        foreach (var bomb in bombs.ToArray())
        {
            if (!bomb.BombTick()) continue;
            bombs.Remove(bomb);
            count++;
            damage += bomb.bombDamage;
            bomb.specialGemChanger.BombDetonate();
        }
        if (count == 0) yield break;
        yield return Wait.For(EnemyJumps());
        yield return TintBoard();
        yield return Wait.For(EnemyDropBombsAnimation(count));
        // Two bombs of 30 and 40 that run out together make one hit of 70, after the last has
        // fallen.
        yield return Wait.For(activePlayer.TakeDamage(damage, canDie: true, isPlayer: true, isShield: false));
    }

    /// <summary>Bombs fall on the player's Zindle.</summary>
    public IEnumerator<Wait> EnemyDropBombsAnimation(int bombs)
    {
        // Here bombs is the number to drop and hides the field of that name. Three of them take 3
        // * 0.2 = 0.6 seconds to let go, and then the fall is waited out.
        for (var i = 0; i < bombs; i++)
        {
            View.Rain.Drop(activePlayer, isFirst: i == 0);
            yield return Wait.Seconds(BetweenBombs);
        }
        while (View.Rain.IsFalling) yield return Wait.Frame;
    }
}
