namespace Brindlecove;

/// <summary>Zindles that leave for good, for cash.</summary>
[Pending("all")]
public sealed class TQSellScreen : TQFunctionalScreen
{
    public static TQSellScreen? instance;

    public override bool IsAvailable => true;

    public QueueAddStatus CheckInQueueStatus(TQGoonCard card) => QueueAddStatus.NONE;

    public void Add(TQGoonCard card) { }

    public void Remove(TQGoonCard card) { }
}
