/*
 * Lays out a card for one package of gems and fills it from the package's data. The constructor
 * builds the widgets once; Init may run again for another package, since it overwrites the amount,
 * the picture, the button's product and the title.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Gems to be bought in the store.</summary>
public sealed class TQGemsIAPCard : Sprite
{
    public const float High = 206;

    public static readonly TQPrefab Template = new(static () => new TQGemsIAPCard().Node);

    readonly Label title = new("", Styles.Dark(19)) { Top = 9, Left = 8, Right = 8 }, amountLabel = new("", Styles.White(25).In(Color.Hex(0xf9a8e4)));
    readonly Sprite icon = new() { Place = new(0, 24) };
    readonly TQIAPButton buy = new() { Left = 16, Right = 16, Bottom = 12, Height = 46 };

    public TQGemsIAPCard() : base("panel-inset")
    {
        Size = new(202, High);
        foreach (var part in (Widget[])[icon, title, new Stack { Bottom = 58, Gap = 6, Children = { new Sprite("gemicon") { Height = 30 }, amountLabel } }, buy]) Children.Add(part);
    }

    /// <summary>
    /// The title is cut at the first bracket and trimmed, so "Pile of Gems (Game)" becomes "Pile of
    /// Gems". If the store has no such product, the title stays empty.
    /// </summary>
    public void Init(InAppPurchasePackageProto package)
    {
        amountLabel.Text = TQUtil.CommafyNumber(package.CurrencyAmount);
        icon.SpriteName = TQUtil.StripExtensions(package.ImageName);
        icon.Within(130, 88);
        buy.InitWithIAPProduct(package.IapPackageId, "");
        // What the store has to say in brackets is not for the player.
        title.Text = TQIAPManager.GetProductById(package.IapPackageId)?.product.title.Split('(')[0].Trim() ?? "";
    }
}
