namespace Brindlecove;

/// <summary>The evolution chamber's page on which the player picks whom to evolve.</summary>
[Pending("all; the list of pages in TQGoonScreen waits for it")]
public sealed class TQPickEvolveScreen : TQFunctionalScreen
{
    public static TQPickEvolveScreen? instance;

    public override bool IsAvailable => false;

    /// <summary>Completes the card of one that could evolve.</summary>
    public void SetUp(TQGoonCard card) { }

    public TQEvoItem? GetEvoItem(string uuid) => null;
}
