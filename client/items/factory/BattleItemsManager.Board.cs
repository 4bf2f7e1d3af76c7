using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// The items in battle. Some work at once; tools of the board wait for the gem that the player picks.
public sealed partial class BattleItemsManager
{
    /// <summary>The tap that has chosen an item must not put it away again.</summary>
    const float SameTap = 0.2f;

    double selectedAt;
    int turnBeforeSwap;
    bool isOnGem;
    PZGem? freed;

    /// <summary>The tool that the player holds. It is not spent yet.</summary>
    public UserBattleItem? currentlySelectedBattleItem { get; private set; }

    static PZCombatManager Battle => PZCombatManager.instance!;

    static PZPuzzleManager Board => PZPuzzleManager.instance!;

    /// <summary>What to do with it in battle.</summary>
    public static string GetBattleItemUseText(BattleItemProto item) => item.BattleItemType switch
    {
        BattleItemType.OrbHammer => "Tap an orb to destroy it.",
        BattleItemType.HandSwap => "Swipe any two orbs to swap.",
        BattleItemType.Putty => "Tap a hole to fill it.",
        _ => item.Description,
    };

    public static bool IsTool(BattleItemProto item) => item.BattleItemType is BattleItemType.OrbHammer or BattleItemType.HandSwap or BattleItemType.Putty;

    /// <summary>Where an item that works at once does so: on the board, or on the Zindle that fights.</summary>
    public static Vector3 PlaceOfUse(BattleItemProto item) =>
        item.BattleItemType == BattleItemType.BoardShuffle ? Board.puzzleParent.ToWorld(new(PZUtil.BoardCenter(), 0)) : Battle.activePlayer.unit!.Node.WorldPosition + new Vector3(0, 120, 0);

    /// <summary>Why an item would be wasted now; none when it would not.</summary>
    public static string? WhyNot(BattleItemProto item) => item.BattleItemType switch
    {
        BattleItemType.HealingPotion when Battle.activePlayer is { monster: { } zindle } && zindle.currHP >= zindle.maxHP => "Your Hero already is at full Health",
        BattleItemType.ChillAntidote when !Battle.activePlayer.isChill => "Your Hero must be Chilled to use this Antidote",
        BattleItemType.BoardShuffle when !Board.Puzzle.CanShuffleHelp() => "Stirring does not help here. Try another item!",
        BattleItemType.PoisonAntidote when PZSkillManagerNew.Instance?.IsInPoisonedList(Battle.activePlayer.monster?.monsterUUID ?? "", out _) != true => "Your Hero must be Poisoned to use this Antidote",
        _ => null,
    };

    /// <summary>The player has chosen an item. What he has none of he can buy.</summary>
    public void OnBattleItemSelected(UserBattleItem owned)
    {
        if (owned.quantity > 0) Use(owned);
        else After(0.1f, () => OfferToBuy(owned));
    }

    void OfferToBuy(UserBattleItem owned)
    {
        var item = owned.staticBattleItem!;
        TQPopupManager.CreatePopup($"Purchase {item.Name}?", $"Would you like to purchase a {item.Name} for {item.InBattleGemCost} Gems?", [$"(g) {item.InBattleGemCost}"], ["purplemenuoption"], [Agree],
            "purple", b_localiseText: false, topCloseButton: true);

        void Agree()
        {
            TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
            if (TQResourceManager.instance!.IsGemsAvaialable(item.InBattleGemCost)) Use(owned);
        }
    }

    void Use(UserBattleItem owned)
    {
        var item = owned.staticBattleItem!;
        PutAway();
        TQActionManager.BattleItems.OnBattleItemAnimate?.Invoke(owned);
        if (IsTool(item))
        {
            (currentlySelectedBattleItem, selectedAt) = (owned, Time.Now);
            return;
        }
        // What cannot be stirred costs nothing.
        if (item.BattleItemType == BattleItemType.BoardShuffle && !Board.Shuffle()) return;
        RemoveItem(owned);
        switch (item.BattleItemType)
        {
            case BattleItemType.HealingPotion: Battle.activePlayer.IncreaseCurrentHP(item.Amount); break;
            case BattleItemType.ChillAntidote: PZSkillManagerNew.Instance?.CureChill(); break;
            case BattleItemType.PoisonAntidote: PZSkillManagerNew.Instance?.CurePoison(); break;
        }
        Run(CountMove());
    }

    void OnGemPressed(PZGem gem)
    {
        if (currentlySelectedBattleItem is not { staticBattleItem: { } item } owned) return;
        isOnGem = true;
        if (!Board.CanMoveGems) return;
        switch (item.BattleItemType)
        {
            case BattleItemType.OrbHammer when !gem.isHole && !gem.isDropable && gem.gemType != GemType.NONE:
                RemoveItem(owned);
                PutAway();
                Flight.Strike(TQUtil.StripExtensions(item.ImgName), gem.Node.WorldPosition);
                gem.CheckDestroy();
                break;
            case BattleItemType.Putty when gem.isHole:
                RemoveItem(owned);
                PutAway();
                Flight.Strike(TQUtil.StripExtensions(item.ImgName), gem.Node.WorldPosition);
                Board.boardBG[gem.boardX, gem.boardY]?.FillupHole();
                Board.ReDrawAllBoundries();
                break;
            case BattleItemType.HandSwap:
                // Only the gem in the player's hand goes where it likes.
                freed?.b_PerformReturnSwapCheck = true;
                (freed, turnBeforeSwap) = (gem, Battle.currTurn);
                gem.b_PerformReturnSwapCheck = false;
                break;
        }
    }

    void OnGemSwapped()
    {
        if (currentlySelectedBattleItem is not { staticBattleItem.BattleItemType: BattleItemType.HandSwap } owned) return;
        RemoveItem(owned);
        PutAway();
        // A swap that matched something was a move already.
        if (Battle.currTurn == turnBeforeSwap) Run(CountMove());
    }

    // A tap beside the board puts the tool away.
    void OnTap(TCKTouchData touch)
    {
        if (!isOnGem && Time.Now > selectedAt + SameTap) PutAway();
        isOnGem = false;
    }

    public void PutAway()
    {
        if (currentlySelectedBattleItem is null) return;
        freed?.b_PerformReturnSwapCheck = true;
        (currentlySelectedBattleItem, freed) = (null, null);
        TQActionManager.BattleItems.OnBattleItemHideAnimate?.Invoke();
    }

    // Takes a unit out of the stock or, when there is none, its price.
    void RemoveItem(UserBattleItem owned)
    {
        var (item, gems) = (owned.staticBattleItem!, 0);
        TQSolvaneManager.instance?.RecordBattleItemUsage(owned, usedGems: owned.quantity < 1);
        if (UpdateBattleItemQuantity(owned.battleItemId)) sendDiscardBattleItemsMessage();
        else
        {
            gems = item.InBattleGemCost;
            if (TQResourceManager.instance!.Spend(ResourceType.Gems, gems)) TQResourceManager.instance.TrySendUpdateUserCurrencySpend(0, 0, gems, BattleItemMaking.BoughtInBattle(item));
        }
        if (Battle.pvpMode) Battle.itemUsedInPvP[owned.battleItemId] = Battle.itemUsedInPvP.GetValueOrDefault(owned.battleItemId) + 1;
        TQAnalyticsManager.instance?.LogItemConsumed(item.Name, gems, item.BattleItemType == BattleItemType.HealingPotion);
        TQActionManager.BattleItems.OnUpdateBattleItemsBadgeCount?.Invoke();
    }

    // The item was the player's move.
    static IEnumerator<Wait> CountMove()
    {
        Board.swapLock++;
        while (!Board.Puzzle.IsResting) yield return Wait.Frame;
        Board.swapLock--;
        Board.ForceCheckTurnEnd();
    }
}
