namespace Brindlecove;

/// <summary>The laboratory's page on which Zindles are fed to another one.</summary>
[Pending("all; the list of pages in TQGoonScreen waits for it")]
public sealed class TQDoEnhanceScreen : TQFunctionalScreen
{
    public static TQDoEnhanceScreen? instance;

    /// <summary>The result is being shown.</summary>
    public bool collectAnimationStarted;

    public override bool IsAvailable => false;

    /// <summary>Takes a card out of the list into the queue of feeders, and back.</summary>
    public void AddMonster(TQGoonCard card) { }
    public void RemoveMonster(TQGoonCard card) { }

    public void CheckIfTextShouldBeActive() { }
}
