/*
 * Takes its turn as a full-screen notice of first priority without showing anything: Show calls
 * done before it returns.
 */
using Engine;

namespace Brindlecove;

[Pending("the offer to connect")]
public sealed class TQFacebookPopup : Component, TQHudNotification
{
    public NotificationLocationType locationType => NotificationLocationType.FullScreen;
    public NotificationPriority priority => NotificationPriority.First;
    string TQHudNotification.Name => "Facebook popup";

    public void Show(Action done) => done();
    public void EndAbruptly() { }
}
