namespace Brindlecove;

/// <summary>Tells when more Zindles have moved in than there are places.</summary>
public sealed class TQResidence : TQBuildingFrame
{
    protected override void OnEnable()
    {
        TQActionManager.Goon.OnMonsterListChanged += CheckTag;
        TQActionManager.Gacha.OnPurchaseBoosterSucces += CheckTag;
        FirstFrameCheck();
    }

    protected override void OnDisable()
    {
        TQActionManager.Goon.OnMonsterListChanged -= CheckTag;
        TQActionManager.Gacha.OnPurchaseBoosterSucces -= CheckTag;
    }

    public override void CheckTag()
    {
        bubbleIcon.Node.Active = false;
        var over = TQWhiteboard.currentlyUsedInventorySlots - TQWhiteboard.maxInventorySlots;
        if (over > 0 && Precheck()) ShowBubble(over > 9 ? "sellbubbleexclamation" : $"sellbubble{over}");
    }
}
