/*
 * Asks whether to spend play money on one product and passes the answer to Answered. The
 * constructor compares the price with what the store says is left, and either enables the buy
 * button or names the day on which there will be enough. Buy answers true; OnDisable answers false
 * if the dialog goes away without a purchase. Both rely on isBought.
 */
using Engine;

namespace Brindlecove;

/// <summary>Asks whether the player wants to spend play money, and tells how much of it is left.</summary>
public sealed class PlayMoneyDialog : PopupWindow
{
    readonly MenuButton buy;
    bool isBought;

    public PlayMoneyDialog(PlayMoneyStore store, StoreProduct product) : base(product.title, new(480, 348))
    {
        // The price has to be a whole number written as text; int.Parse throws on "1.99".
        var price = int.Parse(product.price);
        var (left, canPay) = (store.Left, store.Left >= price);
        buy = new MenuButton("green", "Buy") { Right = 40, Bottom = 64, Width = 190, Usable = canPay, Alpha = canPay ? 1 : 0.45f, OnClick = Buy };
        foreach (var part in (Widget[])
                 [
                     new Label(product.description, Styles.Body.In(Styles.Plum)) { Top = 56, Width = 400 },
                     new Label($"{product.currencyCode} {price}", Styles.Dark(54)) { Top = 82 },
                     new Label(canPay ? $"You have {product.currencyCode} {left}" : $"You have {product.currencyCode} {left}. There will be enough on {DayOf(store.EnoughAt(price))}.", Styles.Body.In(canPay ? Styles.Green : Styles.Red)) { Top = 160, Width = 400 },
                     new MenuButton("grey", "Cancel") { Left = 40, Bottom = 64, Width = 190, OnClick = Leave }, buy,
                     new Label("Play money. Nobody pays anything.", Styles.Small.In(Styles.Grey)) { Bottom = 28 },
                 ]) Children.Add(part);
    }

    /// <summary>Told once, however the player leaves.</summary>
    public required Action<bool> Answered { get; init; }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (!isBought) Answered(false);
    }

    void Buy()
    {
        // A second tap must not answer, and so order, twice.
        if (isBought) return;
        // Set before Leave, because closing leads to OnDisable, which would otherwise answer false
        // for a purchase.
        isBought = true;
        Leave();
        Answered(true);
    }

    void Leave() => TQPopupManager.instance.ClosePopupIfTop(Popup);

    /// <summary>
    /// Takes milliseconds since 1970 in UTC and gives the day in the player's own time zone, with
    /// the month in English, such as "March 5".
    /// </summary>
    static string DayOf(long time) => DateTimeOffset.FromUnixTimeMilliseconds(time).ToLocalTime().ToString("MMMM d", System.Globalization.CultureInfo.InvariantCulture);
}
