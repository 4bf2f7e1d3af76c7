/*
 * Answers no to both questions about showing a rating prompt, and publishes the component created
 * last through instance.
 */
using Engine;

namespace Brindlecove;

[Pending("asking for a review")]
public sealed class TQRateUsManager : Component
{
    public static TQRateUsManager? instance;

    public string reviewPageURL = "";

    public bool ShowSessionRateUs() => false;
    public bool ShowWeeklyRateUsDisplay() => false;

    protected override void OnCreate() => instance = this;
}
