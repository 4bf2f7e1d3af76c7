namespace Brindlecove;

/// <summary>
/// Shows what both fighters suffer from, on themselves and on the cards of their coming turns, for just as long as they do: however it came, and
/// whatever ended it.
/// </summary>
public sealed class AfflictionView
{
    /// <summary>One kind of suffering of one side, as it was shown last.</summary>
    sealed class Line(TurnIconOwner side)
    {
        string effect = "", uuid = "";
        int turns;

        public void Show(PZCombatUnit unit, string wanted, int left)
        {
            var who = unit.monster?.monsterUUID ?? "";
            if (wanted == effect && left == turns && who == uuid) return;
            if (effect.Length > 0 && (wanted != effect || left < 1))
            {
                SkillAuras.On(unit).Hide(effect);
                // Whoever has left the field has it still.
                if (who == uuid) Announce(0);
            }
            (effect, uuid, turns) = (wanted, who, left);
            if (left < 1 || wanted.Length == 0) return;
            SkillAuras.On(unit).Show(effect);
            Announce(left);
        }

        void Announce(int forTurns) => TQActionManager.Skill.OnSkillShowIconEffect?.Invoke(new(side, forTurns, effect["skill".Length..], uuid));
    }

    readonly Line poisoned = new(TurnIconOwner.PLAYER), confused = new(TurnIconOwner.PLAYER), stunned = new(TurnIconOwner.PLAYER);
    readonly Line enemyPoisoned = new(TurnIconOwner.ENEMY), enemyConfused = new(TurnIconOwner.ENEMY), enemyStunned = new(TurnIconOwner.ENEMY);

    /// <summary>What the enemy was poisoned and confused with last.</summary>
    public string EnemyPoison = Itch, EnemyConfusion = Dizziness;

    public const string Itch = "skillpoisonpowder", Dizziness = "skillconfusion";

    public void Update(PZSkillManagerNew skills)
    {
        if (PZCombatManager.instance is not { combatActive: true } combat) return;
        if (combat.activePlayer is { } player)
        {
            var uid = player.alive ? player.monster?.monsterUUID ?? "" : "";
            Show(poisoned, player, skills.IsInPoisonedList(uid, out var poison) ? poison : null);
            Show(confused, player, skills.IsInConfusedList(uid, out var confusion) ? confusion : null);
            Show(stunned, player, skills.IsInStunnedList(uid, out var stun) ? stun : null);
        }
        if (combat.activeEnemy is not { } enemy) return;
        enemyPoisoned.Show(enemy, EnemyPoison, enemy is { alive: true, isPoisoned: true } ? enemy.PoisonedForTurns : 0);
        enemyConfused.Show(enemy, EnemyConfusion, enemy is { alive: true, isConfused: true } ? enemy.ConfusedForTurns : 0);
        enemyStunned.Show(enemy, "skillstun", enemy is { alive: true, isStunned: true } ? enemy.StunnedForTurns : 0);
    }

    static void Show(Line line, PZCombatUnit player, PZAffliction? entry) => line.Show(player, entry?.animBundleName ?? "", entry?.turns ?? 0);
}
