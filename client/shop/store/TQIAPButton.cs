/*
 * Keeps a product id and an offer id and passes both to TQIAPManager on a tap. The label comes
 * from the manager's list, and is read again when the store's answer arrives.
 */
using Engine;

namespace Brindlecove;

/// <summary>Buys something in the store, for the price that it shows.</summary>
public sealed class TQIAPButton : MenuButton
{
    string productId = "", salesUuid = "";

    public TQIAPButton() : base("green", "") => OnClick = OnIAPButtonClick;

    public void InitWithIAPProduct(string id, string offer)
    {
        (productId, salesUuid) = (id, offer);
        if (TQIAPManager.GetProductById(id) is { } sold) Text = sold.Price;
    }

    void OnIAPButtonClick()
    {
        if (productId.Length > 0) TQIAPManager.PurchaseProduct(productId, salesUuid);
    }

    protected override void Listen() => Hear(ref TQIAPManager.ProductListReceived, ShowPrice);

    void ShowPrice()
    {
        // The list can arrive before InitWithIAPProduct has given the button its product.
        if (productId.Length > 0) InitWithIAPProduct(productId, salesUuid);
    }
}
