/*
 * Makes the shop's card for the gem mine and fills it with the picture, daily yield, lifetime and
 * prices of a building. The constructor arranges the widgets once, with empty texts, so Init has
 * to follow before the card has anything to tell. The purchase itself is left to the TQIAPButton,
 * which gets the product id.
 */
using Engine;

namespace Brindlecove;

/// <summary>The gem mine among the buildings of the shop. It is bought in the store.</summary>
public sealed class MoneyTreeCard : TitleCard
{
    public static readonly TQPrefab Template = new(static () => new MoneyTreeCard().Node);

    readonly BuildingPicture picture = new("", 184, 140) { Place = new(0, 52) };
    readonly Label
        producesLabel = new("", Styles.Dark(20)), daysLabel = new("", Styles.Small) { Bottom = 104 },
        priceWithNoSale = new("", Styles.Dark(19).In(Styles.Red)), limitedTime = new("Limited time!", Styles.Dark(17).In(Styles.Red));
    readonly TQIAPButton iapButton = new() { Bottom = 24, Height = 56 };

    public MoneyTreeCard() : base("")
    {
        PressedColor = Color.White;
        priceWithNoSale.Children.Add(new ColorBox(Styles.Red) { Name = "stroke", Left = -3, Right = -3, Height = 3, Place = new(0, 0) });
        foreach (var part in (Widget[])[picture, new Stack { Bottom = 122, Gap = 6, Children = { producesLabel, new Sprite("gemicon") { Height = 28 }, new Label("a day", Styles.Dark(20)) } }, daysLabel, new Stack { Bottom = 82, Gap = 8, Children = { limitedTime, priceWithNoSale } }, iapButton]) Children.Add(part);
    }

    public void Init(TQFullBuildingProto building)
    {
        // Only a building with moneyTree data may come here; without it, reading the rate below
        // throws.
        var mine = building.moneyTree!;
        Node.Name = "1MoneyTree";
        Title = building.structInfo.Name;
        picture.Building = Path.GetFileNameWithoutExtension(building.structInfo.ImgName);
        // The rate times 24 is cut and not rounded: 0.23 gives 5.52 and shows 5.
        producesLabel.Text = $"Produces {(int)(mine.ProductionRate * 24)}";
        daysLabel.Text = $"Lasts for {mine.DaysOfDuration} Days.";
        // The price struck out in red belongs to a second product. If that is not found, the label
        // keeps the text it had, which is empty on a new card.
        if (TQIAPManager.GetProductById(mine.FakeIAPProductId) is { product: var dearer }) priceWithNoSale.Text = dearer.currencyCode + dearer.price;
        iapButton.InitWithIAPProduct(mine.IapProductId, "");
    }
}
