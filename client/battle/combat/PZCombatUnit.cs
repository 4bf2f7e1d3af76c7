using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One fighter on the field: the Zindle it is, its moving picture, and its health on the screen.</summary>
public sealed partial class PZCombatUnit : Component
{
    /// <summary>It stands on the enemy's side.</summary>
    public bool isEnemy { get; init; }

    /// <summary>Its moving picture, on the same node.</summary>
    public TQUnit? unit;

    /// <summary>None while the place is empty.</summary>
    public PZMonster? monster;

    public bool alive, moving;

    /// <summary>A hit is still being counted, or it is falling over.</summary>
    public bool takingDamage { get; private set; }

    /// <summary>It has fallen, and everything that belongs to it is over.</summary>
    public Action? OnDeath;

    /// <summary>The effect of a skill that lies over it.</summary>
    public readonly Animator skillAnim = new();

    /// <summary>The effect that is shown; empty when there is none.</summary>
    public string currentAnimName = "";

    public PZTweenShield? tweenShield;
    public PZShieldLabel? shieldLabel;
    public int shieldHealth;

    /// <summary>By how much skills change what it deals.</summary>
    public float damageMultiplier = 1;

    /// <summary>A rage shows on it: it is larger, and glows. It ends when this is taken back.</summary>
    public bool roiding;

    /// <summary>How far it has grown into its larger size, from 0 to 1.</summary>
    [Pending("growing")]
    public float grown => 0;

    public int health
    {
        get => monster?.currHP ?? 0;
        set { if (monster is not null) monster.currHP = value; }
    }

    /// <summary>The effect over it, from nothing to fully seen. It is forgotten in any case.</summary>
    [Pending("the effect over a fighter")]
    public float skillSpriteAlpha { set => currentAnimName = ""; }

    public bool skillActive => shieldHealth > 0 || roiding || damageMultiplier > 1;

    [Pending("its looks")]
    public void Init(PZMonster zindle)
    {
        monster = zindle;
        alive = true;
        ClearStatus();
    }

    /// <summary>Empties the place.</summary>
    public void DeInit()
    {
        (monster, alive, damageMultiplier) = (null, false, 1);
    }

    /// <summary>Grows to so many times its size, and stays so until it is told to be 1 again.</summary>
    [Pending("growing")]
    public void Grow(float size) { }

    // Hits

    /// <summary>What a move deals.</summary>
    /// <param name="gems">The broken gems of each colour.</param>
    public void DealDamage(int[] gems, out int damage, out Element element)
    {
        damage = 0;
        for (var i = 0; i < gems.Length; i++) damage += (int)(monster!.attackDamages[i] * gems[i]);
        damage = (int)(damageMultiplier * damage);
        element = monster!.monster.MonsterElement;
    }

    /// <summary>A hit as it arrives, with what the two elements make of it.</summary>
    public int CalculateDamage(int damage, Element element) =>
        (int)(TQUtil.GetTypeDamageMultiplier(monster!.monster.MonsterElement, element) * damage);

    public int HealthAfterDamage(int damage, Element element) => Math.Max(0, health - CalculateDamage(damage, element));

    /// <summary>The hit of an attack, until it has been counted and, if need be, the fighter has fallen.</summary>
    /// <param name="isPlayer">Whether the player's Zindle is the one that is hit.</param>
    [Pending("hits")]
    public IEnumerator<Wait> TakeDamage(int damage, Element element, bool isPlayer) { yield break; }

    /// <param name="canDie">Otherwise it stays where it is at no health, and whoever called sees to its end.</param>
    [Pending("hits")]
    public IEnumerator<Wait> TakeDamage(int damage, bool canDie, bool isPlayer, bool isShield) { yield break; }

    [Pending("healing")]
    public void IncreaseCurrentHP(int amount) { }

    /// <param name="callOnDeath">Whether the battle hears of it.</param>
    [Pending("its end")]
    public IEnumerator<Wait> Die(bool callOnDeath) { yield break; }
}
