using System.Text.Json;
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What a receipt of the store says: which order it is, who has paid, and for what.</summary>
readonly record struct Receipt(string Order, string Player, string Product)
{
    const int Longest = 1000;

    /// <summary>Ours has no signature, as it is worth nothing: what a player has left to spend is checked in any case. That of a store which takes money would be checked here.</summary>
    public static Receipt Read(string text)
    {
        Refusal.If(text.Length > Longest, ResponseStatus.FailOther);
        try
        {
            using var json = JsonDocument.Parse(text);
            var receipt = new Receipt(Text("orderId"), Text("userId"), Text("productId"));
            Refusal.If(!Guid.TryParse(receipt.Order, out _), ResponseStatus.FailOther);
            return receipt;

            string Text(string name) => json.RootElement.GetProperty(name).GetString() ?? "";
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            throw new Refusal(ResponseStatus.FailOther);
        }
    }
}
