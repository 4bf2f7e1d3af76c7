using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("showing a single sale")]
public sealed class TQSoloSalePackAlertPopup : Component, TQHudNotification
{
    public SalesPackageProto? salesPackProto;

    public NotificationLocationType locationType => NotificationLocationType.FullScreen;
    public NotificationPriority priority => NotificationPriority.First;
    string TQHudNotification.Name => "Solo Sales Pack";

    public void Show(Action done) => done();
    public void EndAbruptly() { }
}
