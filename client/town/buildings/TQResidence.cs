/*
 * Puts the number of surplus monsters in a bubble over the residence, and reckons it anew when the
 * list changes, a booster is bought or the building is enabled.
 */
namespace Brindlecove;

/// <summary>Tells when more Zindles have moved in than there are places.</summary>
public sealed class TQResidence : TQBuildingFrame
{
    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnMonsterListChanged, CheckTag);
        Hear(ref TQActionManager.Gacha.OnPurchaseBoosterSucces, CheckTag);
    }

    protected override void OnEnable() => CheckSoon();

    public override void CheckTag()
    {
        // Hidden first, so an old count goes when nothing is over. Three too many show
        // sellbubble3, ten or more the exclamation mark.
        bubbleIcon.Node.Active = false;
        var over = TQWhiteboard.currentlyUsedInventorySlots - TQWhiteboard.maxInventorySlots;
        if (over > 0 && Precheck()) ShowBubble(over > 9 ? "sellbubbleexclamation" : $"sellbubble{over}");
    }
}
