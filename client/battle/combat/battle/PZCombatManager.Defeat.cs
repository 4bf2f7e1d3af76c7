using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Running away, and losing.
public sealed partial class PZCombatManager
{
    const float FORFEIT_START_CHANCE = 1, FORFEIT_GAIN_RATE = 0.25f;

    /// <summary>Against the ground's own speed.</summary>
    const float RunsOff = 3;

    /// <summary>The chance that running away succeeds. It grows with each try.</summary>
    public float forfeitChance = FORFEIT_START_CHANCE;

    bool isRunningAway;

    public bool CanRunAway => combatActive && !isOver;

    /// <summary>Whoever wants to run away does so as soon as nobody strikes.</summary>
    public void RunPlayerForfeit()
    {
        if (CanRunAway) isRunningAway = true;
    }

    IEnumerator<Wait> OnPlayerForfeit()
    {
        isRunningAway = false;
        HoldBoard();
        var succeeds = TQUtil.GetRandom() <= forfeitChance;
        if (succeeds) RunOff();
        else forfeitChance = Math.Min(forfeitChance + FORFEIT_GAIN_RATE, 1);
        yield return Wait.For(View.ForfeitWords.Animate(succeeds));
        if (succeeds) yield return Wait.For(ActivateLoseMenu(blackOut: false));
    }

    /// <summary>The whole team takes to its heels.</summary>
    void RunOff()
    {
        foreach (var fighter in backupPvPAllies.Append(activePlayer))
            if (fighter.alive) View.Run(fighter.Retreat(-background.direction, background.scrollSpeed * RunsOff));
    }

    /// <param name="blackOut">The whole team has fallen; otherwise it ran away.</param>
    IEnumerator<Wait> ActivateLoseMenu(bool blackOut)
    {
        EndFight();
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.task_lose);
        // In a task the team may get up again, so the server hears of its fall when the player has given up.
        if (pvpMode || !blackOut) SendLoseMessage();
        revives++;
        if (pvpMode)
        {
            if (blackOut && TQWhiteboard.clanAvenging is { } avenging)
                TellAvenged(avenging, $"I have attacked {avenging.attacker.Name} but was unable to avenge you");
            yield return Wait.For(PvpEndReply());
            if (endPvPBattleResponse is null) yield break;
        }
        if (!blackOut) winLosePopup!.InitLose(endPvPBattleResponse);
        else if (pvpMode) winLosePopup!.InitBlackOut(0, PvPUtil.CashWinnings(defender!), PvPUtil.OilWinnings(defender!), [], [], endPvPBattleResponse);
        else ShowWhatIsLost();
    }

    void ShowWhatIsLost()
    {
        var (xp, cash, oil) = (0, 0, 0);
        foreach (var enemy in defeatedEnemies)
        {
            if (enemy.taskMonster is not { } record) continue;
            (xp, cash, oil) = (xp + record.ExpReward, cash + record.CashReward, oil + record.OilReward);
        }
        winLosePopup!.ToggleSendDefeatRequest(true);
        winLosePopup.InitBlackOut(xp, cash, oil, [.. defeatedEnemies.Select(PieceOf).OfType<MonsterProto>()], [.. defeatedEnemies.Select(ItemOf).OfType<ItemProto>()], null);
    }
}
