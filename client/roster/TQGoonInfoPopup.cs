/*
 * Answers a request for one Zindle's details with a blue "Coming soon" message.
 */
using Engine;

namespace Brindlecove;

/// <summary>All about one Zindle.</summary>
[Pending("the popup itself")]
public sealed class TQGoonInfoPopup : Component
{
    public static void Open(PZMonster zindle) => TQActionManager.Popup.DisplayBlueError?.Invoke("Coming soon");
}
