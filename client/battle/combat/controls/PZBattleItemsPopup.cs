using Engine;

namespace Brindlecove;

/// <summary>Opens the player's battle items, while he has moves left.</summary>
public sealed class PZBattleItemsPopup : IconButton
{
    const float Fades = 0.25f;

    public PZBattleItemsPopup() : base("potion1", "purple", 58)
    {
        OnClick = OnClickBattleItem;
        Alpha = 0;
    }

    void OnClickBattleItem()
    {
        // While gems fall it is not clear yet whose turn comes next.
        if (PZPuzzleManager.instance is not { CanMoveGems: true }) return;
        UpdateBattleItemsBadge();
        ItemSelectionPopup.Instance.InitBattleItemsCombat();
    }

    void UpdateBattleItemsBadge() => Badge.notifications = BattleItemsManager.instance?.NumberOfItems ?? 0;

    void TurnChange(int left)
    {
        Usable = left > 0;
        Node.FadeTo(Usable ? 1 : 0, Fades);
        // What could be chosen before may not be possible any more.
        TQActionManager.Popup.CloseAllPopups?.Invoke();
    }

    void HideThis() => TurnChange(0);

    protected override void OnEnable()
    {
        base.OnEnable();
        Alpha = 0;
        UpdateBattleItemsBadge();
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Puzzle.OnTurnChange, TurnChange);
        Hear(ref TQActionManager.Puzzle.ForceHideSwap, HideThis);
        Hear(ref TQActionManager.Puzzle.OnHideUIWhileLoading, HideThis);
        Hear(ref TQActionManager.BattleItems.OnUpdateBattleItemsBadgeCount, UpdateBattleItemsBadge);
        Hear(ref TQActionManager.BattleItems.OnBattleItemsComplete, UpdateBattleItemsBadge);
    }
}
