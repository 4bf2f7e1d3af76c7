/*
 * Draws the gift button from the manager's state, looked at on every Update. The time left is
 * boiled down to one number of seconds, and the button is redrawn only when that number changes; a
 * tap opens the gift or tells that it is too early.
 */
using Engine;

namespace Brindlecove;

/// <summary>The gift in the town: counts down, and hops when it can be opened.</summary>
public sealed class TQHomeScreenSecretGift : Button, IUpdate
{
    readonly Label timer = new("", Styles.White(16)) { Width = 78 };
    readonly Sprite gift = new("secretgiftwaiting") { Size = new(84, 84) };
    readonly Widget timerBg;
    readonly TweenPosition hop = new() { From = default, To = new(0, 12, 0), Duration = 0.35f, Curve = Ease.OutQuad, Repeat = Repeat.PingPong };
    /// <summary>
    /// Starts at -1, which is neither "no gift" (-2) nor a countdown, so the first Update draws.
    /// </summary>
    long shownSeconds = -1;

    public TQHomeScreenSecretGift() : base("nothing")
    {
        (Name, Size, OnClick) = ("Gift", new(88, 88), OpenGift);
        gift.Components.Add(hop);
        timerBg = new ColorBox(Styles.Ink) { Bottom = -6, Size = new(84, 26), Radius = 10, Children = { timer } };
        Children.Add(gift);
        Children.Add(timerBg);
    }

    static TQItemManager? Manager => TQItemManager.instance;

    void OpenGift()
    {
        if (Manager is { CanGiftBeRedeemed: true }) TQGiftPopup.Instance.InitCurrentGift();
        else TQActionManager.Popup.DisplayRedError?.Invoke("Your secret Gift is not yet available.");
    }

    void IUpdate.Update()
    {
        var isThere = Manager?.nextRedeemGift is not null;
        gift.Active = isThere;
        // Rounds up, so that 1 ms still shows as 1 second and 0 means the wait is truly over; 1001
        // ms give 2.
        var left = isThere ? (Manager!.SecretGiftTimeLeft + 999) / 1000 : -2;
        if (left == shownSeconds) return;
        shownSeconds = left;
        timerBg.Active = left > 0;
        hop.Enabled = left == 0;
        // The hop may have been stopped in mid-air, so the picture is put back on the ground.
        if (left != 0) gift.Place = default;
        gift.SpriteName = left == 0 ? "secretgiftready" : "secretgiftwaiting";
        if (left > 0) timer.Text = TQUtil.TimeStringShort(left * 1000);
    }
}
