using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Strikes follow one another: whoever wants to strike waits until the last hit has been taken. The dead neither strike nor are hit.
public sealed partial class PZCombatManager
{
    /// <summary>Strikes out of turn that run or wait; the turns go on when there are none left.</summary>
    int strikes;

    /// <summary>Who is striking; everybody else waits.</summary>
    public PZCombatUnit? currInterruptingGoon;

    /// <summary>The strike that runs is out of turn.</summary>
    public bool quickAttack;

    /// <summary>The player's last strike out of turn has beaten the enemy.</summary>
    public bool quickAttackEnemyDeath;

    /// <summary>A strike of the player's Zindle out of turn; the routine ends when the hit has been taken.</summary>
    public Routine InteruptWithPlayerTurn(int damage)
    {
        strikes++;
        return View.Run(OutOfTurn(PlayerAttackAnimationSequence(damage, Element.NoElement, isOutOfTurn: true)));
    }

    public Routine InteruptWithEnemyTurn(int damage)
    {
        strikes++;
        return View.Run(OutOfTurn(EnemyShoot(damage, Element.NoElement, isOutOfTurn: true)));
    }

    IEnumerator<Wait> OutOfTurn(IEnumerator<Wait> strike)
    {
        try { yield return Wait.For(strike); }
        finally { strikes = Math.Max(0, strikes - 1); }
        if (strikes == 0 && isPlayersChoice && BothStand) GiveBoardBack();
    }

    /// <summary>One strike from the first step to the last, alone on the field.</summary>
    IEnumerator<Wait> Strike(PZCombatUnit striker, PZCombatUnit target, bool isOutOfTurn, Func<IEnumerator<Wait>> steps)
    {
        while (currInterruptingGoon is not null || target.takingDamage) yield return Wait.Frame;
        if (!striker.alive || !target.alive) yield break;
        (currInterruptingGoon, quickAttack) = (striker, isOutOfTurn);
        try
        {
            HoldBoard();
            yield return Wait.For(steps());
        }
        finally { (currInterruptingGoon, quickAttack) = (null, false); }
    }
}
