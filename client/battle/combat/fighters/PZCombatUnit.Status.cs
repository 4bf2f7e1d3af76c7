using Engine;

namespace Brindlecove;

// What skills have done to it. How long the player's Zindles suffer is known to the skills; here it is only shown.
public sealed partial class PZCombatUnit
{
    const float Tinting = 0.5f;

    static readonly Color Sick = Color.Hex(0xff5a4a);

    public bool isConfused, isChill, isPoisoned, isStunned;

    /// <summary>Its next attack misses; it steps out of the way of the next one that meets it.</summary>
    public bool shouldMiss, shouldEvade;

    /// <summary>1 or more is health, less than 1 a share of it.</summary>
    public float PoisonDamage;
    public int PoisonedForTurns, ConfusedForTurns, StunnedForTurns;
    public float PoisonChance, ConfusionChance, StunnedChance;

    /// <summary>Pops up over its head while poison or confusion hurts it.</summary>
    public StatusSign? sign;

    string uuid => monster?.monsterUUID ?? "";

    // Poison

    public void SetPoisonDamageDetails(float damage, int damageForTurns, float probability) =>
        (isPoisoned, PoisonDamage, PoisonedForTurns, PoisonChance) = (true, damage, damageForTurns, probability);

    /// <param name="damage">What it will lose.</param>
    public bool ShouldDoPoison(out int damage)
    {
        damage = PoisonNow;
        return isPoisoned && TQUtil.GetRandom() <= PoisonChance;
    }

    int PoisonNow => (int)(PoisonDamage >= 1 ? PoisonDamage : PoisonDamage * health);

    /// <summary>One hurt of its poison.</summary>
    /// <param name="damage">0 for what it is poisoned with.</param>
    public Routine TakePoisonDamage(bool isPlayer, int damage) => Run(TakePosionDamageRoutine(isPlayer, damage));

    public IEnumerator<Wait> TakePosionDamageRoutine(bool isPlayer, int damage)
    {
        if (isPlayer) (isPoisoned, PoisonedForTurns) = (true, 2);
        if (isPoisoned && PoisonedForTurns > 0)
        {
            yield return Wait.For(Show("poisonicon"));
            TweenSpriteColor(Sick, Tinting, keepOriginalAlpha: true);
            yield return Wait.For(TakeDamage(damage > 0 ? damage : PoisonNow, canDie: true, isPlayer, isShield: false));
            if (alive) TweenSpriteColor(Color.White, Tinting, keepOriginalAlpha: true);
            yield return Wait.For(Hide());
            PoisonedForTurns--;
        }
        if (isPoisoned && IsOver(PoisonedForTurns, isPlayer, PZSkillManagerNew.Instance?.IsInPoisonedList(uuid, out _))) isPoisoned = false;
    }

    // Confusion

    public void SetConfusionDamageDetails(int turns, float probability) =>
        (isConfused, ConfusedForTurns, ConfusionChance) = (true, turns, probability);

    /// <summary>Whether it hits itself this time.</summary>
    public bool CheckIfSelfDamage() => isConfused && TQUtil.GetRandom() < ConfusionChance;

    public Routine DoConfusion(int damage, bool isPlayer) => Run(TakeConfusionSelfDamage(damage, isPlayer));

    public IEnumerator<Wait> TakeConfusionSelfDamage(int damage, bool isPlayer)
    {
        if (isPlayer) (isConfused, ConfusedForTurns) = (true, 2);
        if (isConfused && ConfusedForTurns > 0)
        {
            yield return Wait.For(Show("confusionicon"));
            yield return Wait.For(TakeDamage(damage, canDie: true, isPlayer, isShield: false));
            yield return Wait.For(Hide());
            ConfusedForTurns--;
        }
        if (isConfused && IsOver(ConfusedForTurns, isPlayer, PZSkillManagerNew.Instance?.IsInConfusedList(uuid, out _))) isConfused = false;
    }

    // Stun

    public void SetStunnedInfo(int stunnedforTurns, float stunnedChance) =>
        (isStunned, StunnedForTurns, StunnedChance) = (true, stunnedforTurns, stunnedChance);

    /// <summary>Whether it sleeps through this turn.</summary>
    public bool ShouldSkipTurn() => isStunned && TQUtil.GetRandom() <= StunnedChance;

    /// <summary>One turn of its sleep has passed.</summary>
    public void TakeStunnedEffect(bool isPlayer)
    {
        if (isPlayer) (isStunned, StunnedForTurns) = (true, 2);
        if (StunnedForTurns > 0) StunnedForTurns--;
        if (isStunned && IsOver(StunnedForTurns, isPlayer, PZSkillManagerNew.Instance?.IsInStunnedList(uuid, out _))) isStunned = false;
    }

    // An enemy counts for itself; of the player's Zindles the skills know.
    static bool IsOver(int turns, bool isPlayer, bool? isListed) => turns == 0 || isPlayer && isListed != true;

    IEnumerator<Wait> Show(string icon) => sign?.Show(icon) ?? Nothing();

    IEnumerator<Wait> Hide() => sign?.Hide() ?? Nothing();

    void ClearStatus()
    {
        isConfused = isChill = isPoisoned = isStunned = shouldMiss = shouldEvade = false;
        PoisonDamage = PoisonChance = ConfusionChance = StunnedChance = 0;
        PoisonedForTurns = ConfusedForTurns = StunnedForTurns = 0;
    }

    static IEnumerator<Wait> Nothing() { yield break; }
}
