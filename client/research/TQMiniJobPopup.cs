/*
 * Reports itself as not available, and removing a card from the team changes nothing here.
 */
namespace Brindlecove;

/// <summary>The page of the mini jobs.</summary>
[Pending("all; the list of pages in TQGoonScreen waits for it")]
public sealed class TQMiniJobPopup : TQFunctionalScreen
{
    public static TQMiniJobPopup? instance;

    public override bool IsAvailable => false;

    public void RemoveFromTeam(TQGoonCard card) { }
}
