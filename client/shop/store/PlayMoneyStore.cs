using System.Text.Json;
using Engine;

namespace Brindlecove;

/// <summary>
/// A store without real money: everybody has a little play money each month. What is bought is kept in a file until it is used up, so that
/// nothing is lost however the game ends.
/// </summary>
public sealed class PlayMoneyStore : IBilling
{
    sealed record Order(string orderId, string userId, string productId, int purchaseState);

    // The game's first picture does not wait for them.
    PriceList prices => field ??= PriceList.Read();
    List<Order> orders => field ??= Read();

    static string File => Path.Combine(Folders.Persistent, "store-orders.json");

    public bool IsSupported => prices.Products.Count > 0;

    public IReadOnlyList<StorePurchase> Unconsumed => [.. Mine.Select(static order => new StorePurchase(order.productId, order.purchaseState, JsonSerializer.Serialize(order)))];

    /// <summary>What the player has not spent, or owed, yet.</summary>
    internal int Left => PlayMoney.Left(prices.PlayMoneyPerMonth, TQWhiteboard.localUser!, Owed, TQUtil.timeNowMillis);

    internal long EnoughAt(int price) => PlayMoney.EnoughAt(prices.PlayMoneyPerMonth, TQWhiteboard.localUser!, Owed, price);

    public void SetUp() { }

    public void QueryProducts(IReadOnlyList<string> productIds, Action<IReadOnlyList<StoreProduct>> completion) =>
        completion([.. prices.Products.Where(product => productIds.Contains(product.ProductId)).Select(static product => product.AsSold)]);

    public void Purchase(string productId, Action<bool, string> completion, Action<StorePurchase> verification)
    {
        if (prices.Products.FirstOrDefault(product => product.ProductId == productId)?.AsSold is not { } product) completion(false, $"There is no {productId}");
        else if (Mine.Any(order => order.productId == productId))
        {
            TQActionManager.Popup.DisplayBlueError?.Invoke("You have paid for this already. It is on its way.");
            completion(false, "It is owed");
        }
        else new PlayMoneyDialog(this, product) { Answered = isBought => Finish(product, isBought, completion, verification) }.Open();
    }

    public void Consume(string productId)
    {
        if (orders.RemoveAll(order => order.productId == productId && order.userId == Player) == 0) return;
        // One that stays on the disk is sent again after the next start, and the server gives nothing twice.
        try { Save(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { TQUtil.LogError(error.Message); }
    }

    IEnumerable<Order> Mine => orders.Where(static order => order.userId == Player);

    int Owed => Mine.Sum(order => int.Parse(prices.Products.FirstOrDefault(product => product.ProductId == order.productId)?.Price ?? "0"));

    static string Player => TQWhiteboard.localUser?.UserUuid ?? "";

    void Finish(StoreProduct product, bool isBought, Action<bool, string> completion, Action<StorePurchase> verification)
    {
        if (!isBought)
        {
            completion(false, "Cancelled");
            return;
        }
        orders.Add(new($"{Guid.NewGuid()}", Player, product.productId, 0));
        try { Save(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // What is not on the disk could get lost, so it is not sold.
            orders.RemoveAt(orders.Count - 1);
            TQActionManager.Popup.DisplayRedError?.Invoke("The store is closed. Try again!");
            completion(false, error.Message);
            return;
        }
        completion(true, "");
        verification(Unconsumed.First(purchase => purchase.productId == product.productId));
    }

    void Save() => Files.Write(File, JsonSerializer.Serialize(orders));

    static List<Order> Read()
    {
        if (!System.IO.File.Exists(File)) return [];
        try { return JsonSerializer.Deserialize<List<Order>>(System.IO.File.ReadAllText(File)) ?? []; }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Files.SetAside(File, error);
            return [];
        }
    }
}
