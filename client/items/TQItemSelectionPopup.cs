using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Offers items and gems for what the player lacks.</summary>
[Pending("the popup; until then it says that it is to come")]
public sealed class TQItemSelectionPopup
{
    public static TQItemSelectionPopup Instance { get; } = new();

    public void Init(ResourceType resourceType, int resourceNeeded, bool fillToMax, string userDataUuid, Action? onActionComplete, Action? onGemActionFinshed,
        Sprite? clickedButton) => TQActionManager.Popup.DisplayBlueError?.Invoke("Coming soon");
}
