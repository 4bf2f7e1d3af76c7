/*
 * Shows a cost on a button and hands resource and amount to a trigger when it is tapped. The Init
 * overloads for a research and for a building draw out their figures and end in the general one,
 * which sets state and look together. The button spends nothing itself; that is left to the
 * trigger.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A price in the colour of its resource. As long as something is missing it is grey, and a tap does nothing.</summary>
public sealed class TQBuyButton : MenuButton
{
    Action<ResourceType, int>? buyTrigger;

    public TQBuyButton() : base("green", "0", "icon-cash") => OnClick = OnBuyClicked;

    public ResourceType resourceType { get; private set; }
    public int cost { get; private set; }
    public bool unlocked { get; private set; }

    public void Init(ResearchProto research, Action<ResourceType, int>? trigger) =>
        Init(TQWhiteboard.MissingRequirements(TQWhiteboard.prerequsiteForGameTypeAndId(GameType.Research, research.ResearchId)) == 0, research.CostType, research.CostAmt, trigger);

    public void Init(bool isUnlocked, TQFullBuildingProto building, Action<ResourceType, int>? trigger) =>
        Init(isUnlocked, building.structInfo.BuildResourceType, building.structInfo.BuildCost, trigger);

    public void Init(bool isUnlocked, ResourceType type, int amount, Action<ResourceType, int>? trigger)
    {
        (unlocked, resourceType, cost) = (isUnlocked, type, amount);
        // A locked button forgets its trigger, so OnBuyClicked has only this field to test. An
        // unlocked one given a null trigger is just as silent, but keeps its colour.
        buyTrigger = isUnlocked ? trigger : null;
        Text = TQUtil.CommafyNumber(amount);
        Icon = WalletPlace.IconOf(type);
        Tone = !isUnlocked ? "grey" : type switch { ResourceType.Oil => "yellow", ResourceType.Gems => "purple", _ => "green" };
    }

    public void OnBuyClicked()
    {
        if (buyTrigger is null) return;
        // The sound comes before the trigger runs, so it does not depend on how the purchase ends.
        TQSoundManager.instance?.PlayOneShot(resourceType switch
        {
            ResourceType.Cash => TQSoundManager.useCash,
            ResourceType.Oil => TQSoundManager.useOil,
            ResourceType.Gems => TQSoundManager.useGems,
            _ => TQSoundManager.generalClick,
        });
        buyTrigger(resourceType, cost);
    }
}
