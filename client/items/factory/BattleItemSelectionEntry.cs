/*
 * Shows one stock item as a row and turns taps on it into actions, which the popup's mode decides.
 * Outside battle a tap opens the popup's info view. In battle it first passes the refusals here,
 * then goes out as OnBattleItemUse, where BattleItemsManager spends the item or offers to sell
 * one. Throwing away goes through a question and then straight to the manager's stock.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One battle item of the player's. In battle a tap uses it, or offers to buy one; in the town it can be looked at or thrown away.</summary>
public sealed class BattleItemSelectionEntry : Button
{
    readonly UserBattleItem owned;
    readonly BattleItemProto item;
    readonly ItemSelectionPopup parentPopup;
    readonly Sprite icon = new() { Left = 18, Size = new(60, 60) };
    readonly Label amount = new("", Styles.Heading) { Right = 22, Pivot = Pivots.Right };
    readonly Button discardButton;

    /// <summary>
    /// The popup's screenMode must be set before this runs, because text widths and the battle
    /// button are chosen here once. The item's static data must exist too.
    /// </summary>
    public BattleItemSelectionEntry(UserBattleItem owned, ItemSelectionPopup parentPopup) : base("listrow")
    {
        (this.owned, this.parentPopup, item) = (owned, parentPopup, owned.staticBattleItem!);
        (Name, Size, PressedColor, OnClick) = (item.Name, new(440, 88), Color.White, OnInfoClick);
        TQSpriteUtil.instance?.SetSprite("researchtreeicons", TQUtil.StripExtensions(item.ImgName), icon, dontMakePixelPerfect: true);
        discardButton = new Button("redsmallbutton")
        {
            Name = "Discard", Right = -6, Top = -8, Size = new(48, 42), Active = false, OnClick = OnDiscardClick, Children = { new Sprite("icon-minus") { Size = new(28, 28), Place = new(0, 2) } },
        };
        Children.Add(icon);
        Children.Add(new Stack(Arrangement.Vertical)
        {
            Left = 92, Gap = -4, Pivot = Pivots.Left,
            Children = { new Label(item.Name, Styles.Dark(22)) { Width = IsInBattle ? 212 : 270, Align = TextAlign.Left }, new Label(item.Description, Styles.Small.In(Styles.Plum)) { Width = IsInBattle ? 212 : 270, Height = 46, Wraps = true, Pivot = Pivots.TopLeft } },
        });
        Children.Add(amount);
        if (IsInBattle) OfferUse();
        Children.Add(discardButton);
        ShowAmount();
    }

    // As in the other windows with items: what one has is used, and the rest has its price on a plate.
    void OfferUse()
    {
        (amount.Right, amount.Left, amount.Bottom, amount.Style) = (null, 46, 4, Styles.White(22));
        // The quantity is read only now: 2 owned gives a green "Use", while 0 owned at a cost of 5
        // gives a purple "5" with a diamond. Both lead to the same handler as the row.
        Children.Add(new MenuButton(owned.quantity > 0 ? "green" : "purple", owned.quantity > 0 ? "Use" : $"{item.InBattleGemCost}", owned.quantity > 0 ? "" : "diamond") { Right = 12, Size = new(112, 56), OnClick = OnInfoClick });
    }

    bool IsInBattle => parentPopup.screenMode == ItemPopupSelectionMode.BATTLE_ITEMS_COMBAT;

    /// <summary>Whether it can be thrown away.</summary>
    public bool Discards { set => discardButton.Active = value; }

    public void OnInfoClick()
    {
        // The order decides which message shows: an empty stock in PvP is refused before WhyNot
        // looks at the battle.
        if (!IsInBattle) parentPopup.SwitchToInfoMode(item);
        else if (owned.quantity < 1 && PZCombatManager.instance is { pvpMode: true }) TQActionManager.Popup.DisplayRedError?.Invoke("Can't buy item in PvP. Use Item Factory to create items.");
        else if (BattleItemsManager.WhyNot(item) is { } reason) TQActionManager.Popup.DisplayRedError?.Invoke(reason);
        else
        {
            // Only an owned item that works at once flies off. A tool still waits for a gem, and
            // an unowned item for the player's consent to buy.
            if (owned.quantity > 0 && !BattleItemsManager.IsTool(item)) Flight.Send(icon, BattleItemsManager.PlaceOfUse(item));
            TQActionManager.BattleItems.OnBattleItemUse?.Invoke(owned);
        }
    }

    public void OnDiscardClick() => TQPopupManager.Ask($"Discard {item.Name}?", $"Would you like to discard 1 {item.Name} from your inventory?", "Discard", Discard, tone: "orange");

    void Discard()
    {
        // Lowers the stock by one and notes the unit for the server, which hears of it in a later
        // message. With nothing left it returns false and the row stays unchanged.
        if (!BattleItemsManager.instance!.UpdateBattleItemQuantity(owned.battleItemId)) return;
        ShowAmount();
        // Going from 1 to 0 removes the row, though the manager keeps its record at zero.
        if (owned.quantity < 1)
        {
            Node.Destroy();
            parentPopup.ToggelEditMode();
        }
        parentPopup.RepositionList();
        TQActionManager.UI.UpdateTopIcon?.Invoke(GoonScreenMode.MAKE_ITEM);
    }

    void ShowAmount() => amount.Text = $"x{owned.quantity}";
}
