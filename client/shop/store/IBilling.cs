namespace Brindlecove;

/// <summary>Something that the store sells, as the store describes it.</summary>
public sealed record StoreProduct(string productId, string title, string price, string description, string currencyCode);

/// <summary>Something that was paid for.</summary>
/// <param name="purchaseState">0 once it is paid.</param>
/// <param name="receipt">What the store says of it, for the server to check.</param>
public sealed record StorePurchase(string productId, int purchaseState, string receipt);

/// <summary>A store that takes the payment. Whatever it calls back, it does on the main thread.</summary>
public interface IBilling
{
    void SetUp();

    /// <summary>Whether the player can buy anything here.</summary>
    bool IsSupported { get; }

    void QueryProducts(IReadOnlyList<string> productIds, Action<IReadOnlyList<StoreProduct>> completion);

    /// <summary>What is paid and not used up.</summary>
    IReadOnlyList<StorePurchase> Unconsumed { get; }

    /// <summary>Lets the player pay. Each purchase stays until it is used up.</summary>
    /// <param name="completion">Told how it went, and in words what went wrong.</param>
    /// <param name="verification">Told what was paid for, only when it was.</param>
    void Purchase(string productId, Action<bool, string> completion, Action<StorePurchase> verification);

    /// <summary>Uses up what was paid for, so that it can be bought again.</summary>
    void Consume(string productId);
}
