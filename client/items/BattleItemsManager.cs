/*
 * Makes itself reachable through instance when it is created, and turns the type of a battle item
 * into the hint for its use, with the item's own description for types that have no fixed text.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("battle items")]
public sealed class BattleItemsManager : Component
{
    /// <summary>
    /// Null until OnCreate has run, which is why callers check it.
    /// </summary>
    public static BattleItemsManager? instance;

    public TQBuilding? currentBattleItemFactory;

    /// <summary>" ({0}/{1} POWER)" of all items, those being made too.</summary>
    public string powerLimitString => "";

    public readonly List<UserBattleItemProto> battleItemsOwned = [];

    /// <summary>What to do with it in battle.</summary>
    public string GetBattleItemUseText(BattleItemProto item) => item.BattleItemType switch
    {
        BattleItemType.OrbHammer => "Tap an orb to destroy it.",
        BattleItemType.HandSwap => "Swipe any two orbs to swap.",
        BattleItemType.Putty => "Tap a hole to fill it.",
        _ => item.Description,
    };

    public void Init(StartupResponseProto response) { }
    public void onApplicationQuit() { }

    protected override void OnCreate() => instance = this;
}
