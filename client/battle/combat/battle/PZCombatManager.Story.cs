using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;

namespace Brindlecove;

// What the story of the player's first battle does with the fighters.
public sealed partial class PZCombatManager
{
    /// <summary>An enemy who has waited fights now, in place of the other one, who waits where he did.</summary>
    public void BringForward(PZCombatUnit next)
    {
        var place = Array.IndexOf(backupPvPEnemies, next);
        if (place < 0) return;
        (activeEnemy, backupPvPEnemies[place]) = (next, activeEnemy);
        next.ChangePlaces(backupPvPEnemies[place]);
    }

    /// <summary>One blow at somebody of whom only the story knows. It ends as it lands.</summary>
    public IEnumerator<Wait> PlayBlow(PZCombatUnit striker)
    {
        striker.events.totalAttacks = 1;
        striker.unit!.animat = AnimationType.ATTACK;
        yield return Wait.Frame;
        yield return striker.events.Shot(1);
        View.Run(Flinch(striker, activePlayer, 0.4f));
    }
}
