/*
 * A button that comes and goes with the player's moves and opens the choice of battle items. The
 * battle drives it through events: OnTurnChange brings the number of moves left, and ForceHideSwap
 * or OnHideUIWhileLoading hide it whatever that number is. The badge is counted again on showing,
 * on a click and when items change.
 */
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
        // With 3 moves a turn and 1 used, left is 2 and the button shows; SwapCharacters sends 0,
        // which hides it.
        if (left > 0) OnNewTurn();
        else Hide();
    }

    public void OnNewTurn()
    {
        // What could be chosen before may not be possible any more.
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        Show();
    }

    public void Show()
    {
        UpdateBattleItemsBadge();
        Usable = true;
        Node.FadeTo(1, Fades);
    }

    public void Hide()
    {
        // Clicks are refused at once, not only when the fade of 0.25 seconds is over.
        Usable = false;
        Node.FadeTo(0, Fades);
        TQActionManager.Popup.CloseAllPopups?.Invoke();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Starts out invisible, until Show fades it in.
        Alpha = 0;
        UpdateBattleItemsBadge();
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Puzzle.OnTurnChange, TurnChange);
        Hear(ref TQActionManager.Puzzle.ForceHideSwap, Hide);
        Hear(ref TQActionManager.Puzzle.OnHideUIWhileLoading, Hide);
        Hear(ref TQActionManager.BattleItems.OnUpdateBattleItemsBadgeCount, UpdateBattleItemsBadge);
        Hear(ref TQActionManager.BattleItems.OnBattleItemsComplete, UpdateBattleItemsBadge);
    }
}
