/*
 * Keeps the work bar and the bubble over the building in step with the battle item queue.
 * Progress, completion and arrival in the town lead to InitBar, which sets the bar and then has
 * CheckTag decide on the bubble; a discard goes to CheckTag alone.
 */
namespace Brindlecove;

/// <summary>Over the Gadget Works: what is being made, or that something could be.</summary>
public sealed class TQItemFactory : TQBuildingFrame
{
    static BattleItemsManager? Manager => BattleItemsManager.instance;

    protected override void Listen()
    {
        Hear(ref TQActionManager.BattleItems.UpdateProgressBar, InitBar);
        Hear(ref TQActionManager.BattleItems.OnBattleItemsComplete, InitBar);
        Hear(ref TQActionManager.BattleItems.OnBattleItemsDiscard, CheckTag);
        HearOfItself();
        Hear(ref TQActionManager.Scene.OnCity, InitBar);
    }

    protected override void LookAnew() => InitBar();

    protected override void OnEnable() => CheckSoon();

    public void InitBar()
    {
        if (Manager is { battleItemTimer: { } timer } && building.userStructProto is { IsComplete: true })
        {
            building.workBar.init(timer, canBeFree: true);
            // The head of the queue is taken as the item being made, so a running timer requires a
            // queue that is not empty.
            building.workBar.SetTaskIcon(null, TQUtil.StripExtensions(BattleItemsManager.Kind(Manager.battleItemQueue[0])?.ImgName ?? ""), "researchtreeicons");
        }
        else building.workBar.Active = false;
        CheckTag();
    }

    public override void CheckTag()
    {
        // Hidden first, so the bubble returns only if the queue is empty, an item can be added,
        // the building is complete and Precheck agrees.
        bubbleIcon.Node.Active = false;
        if (Manager is { battleItemQueue.Count: 0, canAddItemToQueue: true } && building.userStructProto is { IsComplete: true } && Precheck()) ShowBubble("createbubble");
    }
}
