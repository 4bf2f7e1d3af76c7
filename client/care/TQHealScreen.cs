namespace Brindlecove;

/// <summary>The hospital's page of the Zindle screen.</summary>
[Pending("all; the list of pages in TQGoonScreen waits for it")]
public sealed class TQHealScreen : TQFunctionalScreen
{
    public static TQHealScreen? instance;

    public override bool IsAvailable => false;

    /// <summary>Offers a Zindle to the hospital that is shown; the answer may come later.</summary>
    public void AddZindleToCurrentQueue(PZMonster zindle, Action<QueueAddStatus>? callback) { }

    public void Add(TQGoonCard card) { }

    /// <summary>Takes a card out of the queue: back into its pool, or into the list.</summary>
    public void Remove(TQGoonCard card, bool pool) { }
}
