/*
 * Opens the claw machine screen with the pack whose id is boosterId, after the base class has
 * handled the click.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>Leads to a claw machine.</summary>
public sealed class TQTriggerGachaButton : TQTriggerPopupButton
{
    public int boosterId = 1;

    public override void OnClick()
    {
        base.OnClick();
        TQGachaScreen.Instance.Open(TQDataManager.instance.Get<BoosterPackProto>(boosterId));
    }
}
