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

    // What could be chosen before may not be possible any more.
    void TurnChange(int left)
    {
        Turn(left > 0);
        TQActionManager.Popup.CloseAllPopups?.Invoke();
    }

    void HideThis() => Turn(false);

    void Turn(bool usable)
    {
        Usable = usable;
        Node.FadeTo(usable ? 1 : 0, Fades);
    }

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
