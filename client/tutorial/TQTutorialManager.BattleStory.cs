/*
 * Plays the scripted first battle as coroutines that Combat_MainTutorial runs in order, after
 * Combat_Setup has filled the fighter fields they share. Each fight slides the board in, lets the
 * battle pick the turn and then offers prescribed gem moves one at a time through Move. In the
 * scenes between, the enemies are moved by routines that are either waited for or left running, so
 * that two fighters can walk at once.
 */
using Com.Sorvik.Proto;
using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;
using Direction = Brindlecove.TQValues.Direction;
using static Brindlecove.TutorialMove;

namespace Brindlecove;

// The first battle: two quarrelling minions, beaten one after the other.
public sealed partial class TQTutorialManager
{
    IEnumerator<Wait> Combat_IntroFirstEnemy()
    {
        TQTutorialSave.UpdateSavedPhase((int)TUT_PHASE.COMBAT);
        yield return Battle.RunScrollToNextEnemy(fromLoad: false);
        Report(7, "EnteredBattle");
        Report(8, "BattleFriendTaunt");
        // Each hop is waited for, so the second jump starts only when the first has ended.
        for (var hops = 0; hops < 2; hops++) yield return Hop(enemyOneCombatant);
        yield return Wait.For(Say(rightDialogue, enemyOne, "Lemme at 'em boss, I ain't chicken."));

        Report(9, "BattleEnemyTaunt");
        yield return Wait.For(KnockOver(Direction.SOUTH));
        Report(10, "BattleEnemyDefense");
        bossCombatant.unit!.direction = Direction.EAST;
        yield return bossCombatant.unit.DoJump(TutorialValues.bossStompHeight * TutorialValues.puzzlePixelMod, TutorialValues.bossStompTime);
        Battle.View.Shake(1, 0);
        yield return Wait.Seconds(0.5f);
        foreach (var fighter in (PZCombatUnit[])[bossCombatant, enemyOneCombatant, enemyTwoCombatant]) fighter.unit!.direction = Direction.WEST;
        yield return Wait.For(Say(rightDialogue, enemyBoss, $"Enough you two! Take care of this degenerate, {enemyOne.DisplayName}!", "P3TutBig"));

        Report(11, "BattleEnemyBossAngry");
        // Not waited for: the boss walks back while the second minion sets out below.
        Advance(bossCombatant, bossCombatant.startingPos.X, 2.5f);
        // The present place is kept so that the minion can turn round halfway. Standing at 100
        // with a start at 300, it walks to (300 + 100) / 2 = 200, then back to 100 for another
        // blow.
        var from = enemyTwoCombatant.Node.Position.X;
        yield return Advance(enemyTwoCombatant, (enemyTwoCombatant.startingPos.X + from) / 2, 2.5f);
        yield return Advance(enemyTwoCombatant, from, 3.5f);
        yield return Wait.Seconds(0.4f);
        yield return Wait.For(KnockOver(Direction.SOUTH));
        Advance(enemyTwoCombatant, enemyTwoCombatant.startingPos.X, 3.5f);
        yield return Wait.For(StepUp(enemyOneCombatant));
    }

    IEnumerator<Wait> Combat_FirstFight()
    {
        Battle.View.SlideBoardIn();
        Board.FadeOutAllGems();
        yield return Wait.Seconds(0.6f);
        Battle.RunPickNextTurn(false);
        Report(12, "FirstBattleFirstMove");
        // Move comes back when a turn change reports at least one move left. A report of 0 does
        // not release it, so the next hint waits until the player has the turn again.
        yield return Wait.For(Move(turn1move1));
        Report(13, "FirstBattleSecondMove");
        yield return Wait.For(Move(turn1move2));
        Report(14, "FirstBattleLastMove");
        yield return Wait.For(Move(turn1move3));
        Board.FadeInAllGems();
        Board.StopHint();
    }

    IEnumerator<Wait> Combat_IntroSecondFight()
    {
        Battle.BringForward(bossCombatant);
        (bossCombatant.unit!.direction, enemyTwoCombatant.unit!.direction) = (Direction.WEST, Direction.WEST);
        Battle.View.SlideBoardOut();
        yield return Battle.RunScrollToNextEnemy(fromLoad: false);
        yield return Wait.For(Say(rightDialogue, enemyBoss, $"Sigh, never leave a crab to do a chicken's work. Take him out {enemyTwo.DisplayName}.", "P2TutBig"));

        Report(15, "SecondBattleEnemyBossTaunt");
        for (var hops = 0; hops < 2; hops++) yield return Hop(enemyTwoCombatant);
        Advance(bossCombatant, bossCombatant.startingPos.X, 2.5f);
        yield return Wait.For(StepUp(enemyTwoCombatant));
    }

    IEnumerator<Wait> Combat_SecondFightPartOne()
    {
        Battle.View.SlideBoardIn(isNew: false);
        Board.FadeOutAllGems();
        yield return Wait.Seconds(0.4f);
        Battle.RunPickNextTurn(false);
        Report(16, "SecondBattleFirstMove");
        yield return Wait.For(Move(turn2move1));
        Report(17, "SecondBattleSecondMove");
        yield return Wait.For(Move(turn2move2));
        Report(18, "SecondBattleThirdMove");
        // This one is survived, and paid back.
        yield return Wait.For(Move(turn2move3));
        Board.FadeInAllGems();
    }

    IEnumerator<Wait> Combat_BringInZiro()
    {
        Board.StopHint();
        Report(19, "SecondBattleSwap");
        var swap = Battle.View.swap;
        swap.Show();
        yield return Wait.For(DoUIStep(swap.Node, Direction.WEST));
        // Relies on a second member in the team who has a card in the popup; without one this step
        // throws.
        var helper = Battle.View.deployPopup.CardOf(TQMonsterManager.instance!.userTeam[1]!)!;
        yield return Wait.For(DoUIStep(helper.Node, Direction.SOUTH));
        swap.Hide();
        // The board is still closed here, as the last Move left GemToMovePos at Nowhere. The first
        // move of the new fighter is shown only after the turn has come back.
        yield return Wait.For(WaitForTurn());

        Report(20, "SecondBattleKillEnemy");
        Board.FadeOutAllGems();
        yield return Wait.For(Move(turn1move1_ziro));
        ReportBlow(1);
        yield return Wait.For(Move(turn1move2_ziro));
        ReportBlow(2);
        yield return Wait.For(Move(turn1move3_ziro));
        ReportBlow(3);
    }

    IEnumerator<Wait> Combat_ZiroFights()
    {
        // Should the enemy still stand, the player goes on by himself.
        if (Battle.activeEnemy.alive)
        {
            // Null frees the whole board, whereas Move would open one cell and close it again
            // afterwards.
            GemToMovePos = null;
            Board.StartHint();
        }
        // Being beaten is not enough: the damage must have played out too, or the cheer would cut
        // into it.
        yield return Wait.Until(static () => Battle.activeEnemy is { alive: false, takingDamage: false });
        userCombatant.unit!.Cheer();
        yield return Wait.Seconds(0.8f);
    }

    /// <summary>
    /// The three blows share step 20 and differ by their sub-step, so the second is recorded as
    /// "20.2_SecondBattleKillEnemy".
    /// </summary>
    void ReportBlow(int number)
    {
        TQAnalyticsManager.instance?.LogTutorialSubStep(20, number, didSkip, "step");
        TQSolvaneManager.instance?.RecordFTUEStepCompleteEvent($"20.{number}_SecondBattleKillEnemy");
    }

    static Routine Hop(PZCombatUnit fighter) => fighter.unit!.DoJump(TutorialValues.hopHeight * TutorialValues.puzzlePixelMod, TutorialValues.hopTime);

    /// <summary>
    /// Returns the running walk, and the caller decides whether to wait for it. Speed is a multiple
    /// of the background's scrolling: at a scrollSpeed of 40, a haste of 2.5 gives 100.
    /// </summary>
    static Routine Advance(PZCombatUnit fighter, float x, float haste)
    {
        var land = PZScrollingBackground.instance!;
        return fighter.RunAdvanceTo(x, -land.direction, land.scrollSpeed * haste, idleAfter: true, waitForAnim: false);
    }

    /// <summary>The second minion strikes the first one.</summary>
    IEnumerator<Wait> KnockOver(Direction from)
    {
        enemyTwoCombatant.unit!.direction = from;
        // Waits for the blow to land before the victim reacts. Both fighters are set back to idle
        // at the end, so the scene can be played again, as the intro does.
        yield return Wait.For(WaitForFlinch(enemyTwoCombatant));
        enemyOneCombatant.unit!.direction = Direction.NORTH;
        enemyOneCombatant.unit.animat = AnimationType.FLINCH;
        Battle.View.Impact(enemyOneCombatant.Node.Place + new System.Numerics.Vector2(0, 60), Element.Rock, 0.5f, 1);
        yield return Wait.Seconds(0.4f);
        enemyOneCombatant.unit.animat = enemyTwoCombatant.unit.animat = AnimationType.IDLE;
    }

    /// <summary>Somebody who stood behind comes to fight.</summary>
    static IEnumerator<Wait> StepUp(PZCombatUnit fighter)
    {
        Battle.BringForward(fighter);
        fighter.unit!.direction = Direction.WEST;
        yield return Wait.For(fighter.MoveTo(Battle.View.EnemySpot, 150, idleAfter: true));
    }
}
