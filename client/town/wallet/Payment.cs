using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>
/// What the player paid before the server was asked. It is filed under the request's tag, and given back when the server refuses:
/// <c>Payment.File(tag, type, amount, gems)</c>, then <c>Payment.Settle(tag, succeeded)</c>.
/// </summary>
sealed class Payment(ResourceType type) : GameStateUpdate
{
    int takenOver;

    public static void File(string tag, ResourceType type, int amount, int gems)
    {
        var network = UWSNetworkManager.Instance;
        if (amount > 0) network.AddToUnrespondedUpdate(new Payment(type) { tag = tag, change = amount });
        if (gems > 0) network.AddToUnrespondedUpdate(new Payment(ResourceType.Gems) { tag = tag, change = gems });
    }

    public static void Settle(string tag, bool succeeded)
    {
        if (succeeded) UWSNetworkManager.Instance.RemoveAllUpdatesForTag(tag);
        else UWSNetworkManager.Instance.RemoveAndUndoAllUpdatesForTag(tag);
    }

    /// <summary>What so much of a price that the player lacks costs in gems.</summary>
    public static int GemsFor(int missing) => GemPrices.AtPlainRate(TQWhiteboard.constants!, missing);

    public override void Update() => takenOver = TQResourceManager.TakenOver;

    /// <summary>Once the server has told the amounts, nothing of this is missing any more.</summary>
    public override void Undo()
    {
        if (takenOver == TQResourceManager.TakenOver) TQResourceManager.instance?.ResourceStateUpdate(type, change, enforceMax: false, updateUI: true);
    }
}
