using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Offers to pay in gems for what the player lacks, has room for, or does not want to wait for.</summary>
[Pending("the items that do the same")]
public sealed class TQItemSelectionPopup
{
    public static TQItemSelectionPopup Instance { get; } = new();

    /// <param name="fillToMax">Offers all that the storages have room for.</param>
    /// <param name="gemsForRest">What the caller takes for the missing part, where that is not the usual price.</param>
    public void Init(ResourceType resourceType, int resourceNeeded, bool fillToMax, string userDataUuid, Action? onActionComplete, Action? onGemActionFinshed,
        Sprite? clickedButton, int? gemsForRest = null)
    {
        var missing = resourceNeeded - TQResourceManager.resources[resourceType];
        if (missing < 1)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("Storage is too full");
            return;
        }
        var name = resourceType switch { ResourceType.Cash => "Cash", ResourceType.Oil => "OIL", _ => "Tokens" };
        var gems = gemsForRest ?? TQWhiteboard.calculateGemConversionForResourceType(resourceType, missing);
        if (fillToMax) Offer($"FILL {name.ToUpperInvariant()}", $"Get {TQResourceManager.resourcesFontTags[resourceType]} {TQUtil.CommafyNumber(missing)} more?", gems, Fill);
        else Offer($"MISSING {TQUtil.CommafyNumber(missing)} {name}", "Pay the rest in gems?", gems, () => onGemActionFinshed?.Invoke());

        void Fill() => TQResourceManager.instance!.SpendGemsForOtherResource(resourceType, missing);
    }

    public void Init(GameActionType action, TQTimer timer, Action onGems) =>
        Offer("SPEED UP COMPLETION", "Finish it now?", TQMath.GemsForTime(timer.timeLeft, action != GameActionType.RemoveObstacle), onGems);

    static void Offer(string title, string question, int gems, Action pay)
    {
        TQPopupManager.CreatePopup(title, question, ["Cancel", $"(g) {TQUtil.CommafyNumber(gems)}"], ["greymenuoption", "purplemenuoption"], [CloseTop, Pay], "purple",
            b_localiseText: false, topCloseButton: true);

        static void CloseTop() => TQActionManager.Popup.CloseTopPopupLayer?.Invoke();

        void Pay()
        {
            CloseTop();
            pay();
        }
    }
}
