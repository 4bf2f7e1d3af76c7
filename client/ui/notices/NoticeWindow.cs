using System.Numerics;

namespace Brindlecove;

/// <summary>A popup that comes by itself, when it is its turn among the notices. The next one follows when it has gone, however it was closed.</summary>
/// <param name="name">For the log.</param>
public abstract class NoticeWindow(string name, string title, Vector2 size) : PopupWindow(title, size), TQHudNotification
{
    Action? completion;

    public NotificationLocationType locationType => NotificationLocationType.FullScreen;
    public NotificationPriority priority => NotificationPriority.First;
    string TQHudNotification.Name => name;

    public virtual void Show(Action done)
    {
        completion = done;
        Open();
    }

    public void EndAbruptly()
    {
        if (!TQPopupManager.instance.ClosePopupIfTop(Popup)) Complete();
    }

    /// <summary>Lets the next notice come.</summary>
    protected virtual void GoOn(Action done) => done();

    protected override void OnDisable()
    {
        base.OnDisable();
        Complete();
    }

    void Complete()
    {
        if (completion is not { } done) return;
        completion = null;
        GoOn(done);
    }
}
