/*
 * Brings the team and the next enemy to their places and readies the fight between them. In
 * ScrollToNextEnemy the team walks in, the ground scrolls until the board is set up, CallEnemy
 * takes a PZMonster off the queue, and the ground carries it to its spot; then MeetEnemy starts
 * the skills and schedules the turns. A saved battle takes the same path, but its fighters and
 * skills are restored after CallEnemy has cleared the enemy's place. WalkInForTutorial brings
 * whole rows in at once and sets the turns itself.
 */
using Com.Sorvik.Proto;
using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// The ground runs past under the team, and brings the next enemy.
public sealed partial class PZCombatManager
{
    /// <summary>Against the ground's own speed.</summary>
    const float WalkIn = 2;

    /// <param name="fromLoad">The enemy of a saved battle, as it was.</param>
    IEnumerator<Wait> ScrollToNextEnemy(bool fromLoad)
    {
        HoldBoard();
        board.StopHint();
        if (turnDisplay is not null) View.Run(turnDisplay.DoMoveOut());
        TQActionManager.Puzzle.OnHideUIWhileLoading?.Invoke();
        TintBoard();
        yield return Wait.For(WalkTeamIn());
        while (waiting || !board.setUpBoard) yield return Scrolled();
        if (boardMove is { Progress: 0, IsPlaying: false }) View.SlideBoardIn();
        if (enemies.Count == 0) yield break;

        // A save that holds turns goes on from them, so MeetEnemy is passed over and nothing is
        // scheduled anew. A save without turns still goes through it.
        var stands = fromLoad && save is { turns.Count: > 0 };
        CallEnemy(enemies.Dequeue());
        if (!fromLoad)
        {
            SaveWithBoardSnapshot();
            Run(TellOfArrival());
        }
        while (!activeEnemy.unit!.hasSprite) yield return Scrolled();
        // Must follow CallEnemy, whose Init and zeroed skill points would otherwise wipe out what
        // is restored.
        if (fromLoad) RestoreFighters();
        activeEnemy.unit.direction = Direction.WEST;
        activeEnemy.unit.animat = AnimationType.IDLE;
        // The enemy has already left the queue, so the count begins at 1: of 3 enemies the first
        // leaves 2 behind, and 3 - 2 = 1.
        View.Intro.Init(activeEnemy.monster!, totalEnemies - enemies.Count, totalEnemies);
        View.Intro.PlayAnimation();
        View.EnemyCounter.Init(totalEnemies - enemies.Count, totalEnemies);
        while (activeEnemy.Node.Position.X > View.EnemySpot.X)
        {
            background.Scroll(activeEnemy.unit);
            yield return Wait.Frame;
        }
        // The last step of the ground may carry it past the spot, so it is put there exactly.
        activeEnemy.Node.Position = View.EnemySpot;
        View.Arrive(activeEnemy);
        activeEnemy.OnClick();
        TeamStands();
        InitEnemyMeter();
        enemySkillIndicator?.SetPoints(enemySkillPoints);

        if (fromLoad) RestoreSkills();
        if (!stands) yield return Wait.For(MeetEnemy());
        if (turnDisplay is not null) yield return turnDisplay.RunInit(activePlayer.monster!, activeEnemy.monster!, isTurnRunning: scheduler.currInd > 0);
        isStripAhead = true;
        if (!fromLoad && IsSkillTutorial) PZSkillTutorial.Instance?.TriggerSkillTutorial(activeEnemy.monster!.monster);
    }

    /// <summary>Whoever comes next gets the enemy's place, and begins with nothing.</summary>
    void CallEnemy(PZMonster next)
    {
        activeEnemy.GoToStartPos();
        activeEnemy.Init(next);
        scheduler.ClearTurns();
        b_CanUpdateEnemySkillPoints = true;
        enemySkillPoints = 0;
        if (!pvpMode && StageOf(next) is { } stage) UpdateUserTaskStage(stage.StageId);
        if (next.isDonatedMonster && defender?.Cmtd is { } asked) TQClanManager.instance?.InvalidateSolicitation(asked);
    }

    /// <summary>Both get their skills for this fight, and the speeds say who begins.</summary>
    IEnumerator<Wait> MeetEnemy()
    {
        skills.InitEnemySkill(enemyDefSkill);
        skills.InitPlayerSkill(playerOffSkill);
        yield return Wait.For(EnemySkillOnBegin());
        // The stage's AttackerAlwaysHitsFirst counts only outside PvP; the other two count in
        // either mode.
        var playerBegins = IsSkillTutorial || enemyViziRer || !pvpMode && StageOf(activeEnemy.monster) is { AttackerAlwaysHitsFirst: true };
        scheduler.Schedule(activePlayer.monster!, activeEnemy.monster!, playerBegins ? 1 : 0);
    }

    static bool IsSkillTutorial => PZSkillTutorial.isSkillTutorialUnlocked(TQWhiteboard.loadedDungeon);

    /// <summary>To their places, where they run on the spot.</summary>
    IEnumerator<Wait> WalkTeamIn()
    {
        while (!activePlayer.unit!.hasSprite) yield return Scrolled();
        for (var i = 0; i < backupPvPAllies.Length; i++)
        {
            if (!backupPvPAllies[i].alive) continue;
            backupPvPAllies[i].unit!.direction = Direction.EAST;
            // Nobody waits for these walks: the routine ends when the active Zindle has arrived.
            View.Run(backupPvPAllies[i].MoveTo(backupPvPAllies[i].Spot, background.scrollSpeed * WalkIn, idleAfter: false));
        }
        activePlayer.unit.direction = Direction.EAST;
        yield return Wait.For(activePlayer.MoveTo(View.PlayerSpot, background.scrollSpeed * WalkIn, idleAfter: false));
    }

    /// <summary>
    /// Ends the running that WalkTeamIn leaves on with idleAfter: false.
    /// </summary>
    void TeamStands()
    {
        activePlayer.unit!.animat = AnimationType.IDLE;
        foreach (var ally in backupPvPAllies)
            if (ally.alive) ally.unit!.animat = AnimationType.IDLE;
        TQSoundManager.instance?.StopLoop();
    }

    /// <summary>
    /// The ground moves as soon as this is called, so call it once for each frame that is yielded.
    /// </summary>
    Wait Scrolled()
    {
        background.Scroll();
        return Wait.Frame;
    }

    // The story of the first battle says itself when a turn begins.
    IEnumerator<Wait> WalkInForTutorial()
    {
        var tutorial = TQTutorialManager.instance!;
        View.Run(WalkTeamIn());
        PZCombatUnit[] coming = [activeEnemy, .. backupPvPEnemies.Where(static enemy => enemy.alive)];
        // Each in the row in which it will stand.
        foreach (var enemy in coming) enemy.Node.Position = enemy.Spot with { X = enemy.startingPos.X + enemy.Spot.X - View.EnemySpot.X };
        if (tutorial.firstCombat)
        {
            background.StartScroll();
            // The active enemy is first in the array and so comes last here. Only its arrival is
            // waited for; in front, it would hold back the start of the others.
            foreach (var enemy in coming.Reverse())
            {
                var arriving = enemy.RunAdvanceTo(enemy.Spot.X, -background.direction, background.scrollSpeed * 1.5f, idleAfter: true, waitForAnim: true);
                if (enemy == activeEnemy) yield return arriving;
            }
            background.StopScroll();
            tutorial.firstCombat = false;
        }
        else
        {
            while (activeEnemy.Node.Position.X > View.EnemySpot.X)
            {
                background.Scroll([.. coming.Select(static enemy => enemy.unit!)]);
                yield return Wait.Frame;
            }
            foreach (var enemy in coming) enemy.Node.Position = enemy.Spot;
        }
        // Equal speeds, and the same 1 that MeetEnemy passes when the player begins.
        scheduler.Schedule(1, 1, 1);
        TeamStands();
    }
}
