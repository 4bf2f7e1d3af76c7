namespace Brindlecove;

/// <summary>The laboratory's page on which the player picks whom to enhance.</summary>
[Pending("all; the list of pages in TQGoonScreen waits for it")]
public sealed class TQPickEnhanceScreen : TQFunctionalScreen
{
    public static TQPickEnhanceScreen? instance;

    public override bool IsAvailable => false;

    public void PickMonster(PZMonster zindle) { }
}
