/*
 * Carries a purchase from the tap to the server's verdict. PurchaseProduct hands the store two
 * callbacks: OnComplete, which clears IsDoingInApp after a failure, and one that starts Verify.
 * VerifyPurchase sends the receipt, has the store consume the purchase once there is a reply, and
 * raises the success or the failure action. RestorePurchase joins the same path at Verify and does
 * not set IsDoingInApp itself.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// From a tap on a price to what it was for.
public sealed partial class TQIAPManager
{
    /// <summary>Lets the player buy something.</summary>
    /// <param name="saleUuid">The offer by which it is bought, if any.</param>
    public static void PurchaseProduct(string productId, string saleUuid = "")
    {
        // A second tap is dropped until OnComplete reports a failure or VerifyPurchase ends.
        if (IsDoingInApp) return;
        if (Billing is not { IsSupported: true } store) Tell("No Account found", "The store account is not set up. Please check your account settings.");
        else if (!_productListReceived)
        {
            // Prices from the cache or the shipped list do not set _productListReceived, so a
            // button can show a price while buying still has to wait for the store.
            Tell("Please Wait", "Getting in app products from the store. Please try again in sometime.");
            RequestProductData(TQWhiteboard.InAppProductList ?? []);
        }
        else if (GetProductById(productId) is { } entry)
        {
            IsDoingInApp = true;
            entry.saleUuid = saleUuid;
            store.Purchase(productId, OnComplete, purchase => instance!.Verify(purchase, saleUuid));
        }
    }

    /// <summary>Sends once more what is paid for, and was not handed out yet.</summary>
    public Routine RestorePurchase(StorePurchase purchase) =>
        Verify(purchase, TQWhiteboard.SalesPackageList.Find(offer => offer.SalesProductId == purchase.productId)?.Uuid ?? "");

    static void OnComplete(bool isDone, string error)
    {
        // After a success the flag stays set, because the verification that follows clears it.
        if (isDone) return;
        IsDoingInApp = false;
        TQUtil.Log($"[TQIAPManager]Error has occured while making purchase: \nError : {error}");
    }

    Routine Verify(StorePurchase purchase, string saleUuid)
    {
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        return Run(VerifyPurchase(purchase, saleUuid));
    }

    IEnumerator<Wait> VerifyPurchase(StorePurchase purchase, string saleUuid)
    {
        // The finally also runs at both yield breaks, so a missing answer does not keep the next
        // purchase locked out.
        try
        {
            // A restored purchase may be of a product that is not in the list. Its price is then
            // sent empty, and a refusal does not raise the failure action, which needs the entry.
            var entry = GetProductById(purchase.productId);
            var price = entry?.product.price ?? "";
            var request = new InAppPurchaseRequestProto { Sender = TQWhiteboard.localMup, Receipt = purchase.receipt, Localcents = price, Locale = price, Uuid = saleUuid };
            yield return UWSNetworkManager.Instance.AskOrLose(request, out Answer<InAppPurchaseResponseProto> answer);
            // Without an answer it stays owed.
            if (answer.Reply is not { } reply) yield break;
            Billing?.Consume(purchase.productId);
            if (reply.Status == ResponseStatus.Success)
            {
                TQActionManager.IAP.OnIAPVerificationSuccess?.Invoke(reply);
                yield break;
            }
            TQUtil.LogError($"[TQIAPManager] Server Side Verification of IAP failed : {reply.Status}");
            if (entry is not null) TQActionManager.IAP.OnIAPVerificationFail?.Invoke(reply, entry);
            Tell("Purchase failed", "That did not work. It has cost you nothing.");
        }
        finally { IsDoingInApp = false; }
    }

    static void Tell(string title, string text) => TQPopupManager.CreatePopup(title, text, ["Okay"], ["greenmenuoption"], [static () => TQActionManager.Popup.CloseTopPopupLayer?.Invoke()]);
}
