/*
 * Holds the game-wide flag for a purchase under way, which the special offer at the start polls
 * before it lets the game go on.
 */
using Engine;

namespace Brindlecove;

[Pending("the store")]
public sealed class TQIAPManager : Component
{
    public static TQIAPManager? instance;

    /// <summary>Whether a purchase is under way.</summary>
    public static bool IsDoingInApp;

    public void Init() { }

    public void RequestProductData(IReadOnlyList<string> productIds) { }

    protected override void OnCreate() => instance = this;
}
