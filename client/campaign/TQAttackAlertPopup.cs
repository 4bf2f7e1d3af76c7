/*
 * Hangs an alert on a node of its own under the given parent and presents it as a full-screen
 * notification of first priority. Show calls done immediately, so whoever waits for it goes on.
 */
using Engine;

namespace Brindlecove;

[Pending("showing who attacked meanwhile")]
public sealed class TQAttackAlertPopup : Component, TQHudNotification
{
    public static TQAttackAlertPopup Make(Node parent)
    {
        var popup = new TQAttackAlertPopup();
        parent.Children.Add(new Node("AttackedAlert") { Components = { popup } });
        return popup;
    }

    public NotificationLocationType locationType => NotificationLocationType.FullScreen;
    public NotificationPriority priority => NotificationPriority.First;
    string TQHudNotification.Name => "Attacked Alert";

    public void Show(Action done) => done();
    public void EndAbruptly() { }
}
