using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Offers to pay in gems for what the player lacks, or does not want to wait for.</summary>
[Pending("the items that do the same")]
public sealed class TQItemSelectionPopup
{
    public static TQItemSelectionPopup Instance { get; } = new();

    public void Init(ResourceType resourceType, int resourceNeeded, bool fillToMax, string userDataUuid, Action? onActionComplete, Action? onGemActionFinshed,
        Sprite? clickedButton)
    {
        if (onGemActionFinshed is null) TQActionManager.Popup.DisplayBlueError?.Invoke("Coming soon");
        else Offer($"Not enough {resourceType}!", $"Pay the rest with (g) {Payment.GemsForRest(resourceType, resourceNeeded)}?", "Pay", onGemActionFinshed);
    }

    public void Init(GameActionType action, TQTimer timer, Action onGems) =>
        Offer("Speed Up!", $"Finish it now for (g) {TQMath.GemsForTime(timer.timeLeft, action != GameActionType.RemoveObstacle)}?", "Speed Up", onGems);

    static void Offer(string title, string question, string yes, Action pay)
    {
        TQPopupManager.CreatePopup(title, question, ["Cancel", yes], ["greymenuoption", "purplemenuoption"], [CloseTop, Pay], "purple", b_localiseText: false,
            topCloseButton: false);

        static void CloseTop() => TQActionManager.Popup.CloseTopPopupLayer?.Invoke();

        void Pay()
        {
            CloseTop();
            pay();
        }
    }
}
