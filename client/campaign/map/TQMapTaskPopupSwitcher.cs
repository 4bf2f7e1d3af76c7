using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The room beside the map: two popups take turns, so that one slides out while the other slides in.</summary>
public sealed class TQMapTaskPopupSwitcher : Widget
{
    public enum Popup { NONE, A, B, EVO, ENHANCE }

    const float SlideSeconds = 0.3f;

    public TQMapTaskPopupSwitcher()
    {
        (Right, Top, Bottom) = (0, 0, 0);
        foreach (var popup in (TQMapTaskPopup[])[mapTaskA, mapTaskB])
        {
            popup.Active = false;
            popup.OnClose = Close;
            Children.Add(popup);
        }
    }

    public TQMapTaskPopup mapTaskA { get; } = new();
    public TQMapTaskPopup mapTaskB { get; } = new();

    public Popup curPopup { get; private set; }

    public Popup GetActivePopup() => curPopup;

    public void clickedMapTask(TaskMapElementProto task, TQMapTaskButton.TaskStatusType status)
    {
        var (comes, goes) = curPopup == Popup.A ? (mapTaskB, mapTaskA) : (mapTaskA, mapTaskB);
        curPopup = curPopup == Popup.A ? Popup.B : Popup.A;
        comes.init(task, status);
        Slide(comes, isIn: true);
        Slide(goes, isIn: false);
    }

    public void Close()
    {
        curPopup = Popup.NONE;
        Slide(mapTaskA, isIn: false);
        Slide(mapTaskB, isIn: false);
    }

    protected override void Listen() => Hear(ref TQActionManager.Map.OnMapTaskClicked, clickedMapTask);

    protected override void OnDisable()
    {
        base.OnDisable();
        curPopup = Popup.NONE;
        foreach (var popup in (TQMapTaskPopup[])[mapTaskA, mapTaskB])
        {
            popup.Node.StopTweens();
            popup.Active = false;
        }
    }

    static void Slide(TQMapTaskPopup popup, bool isIn)
    {
        if (!isIn && !popup.Active) return;
        var away = new System.Numerics.Vector2(TQMapTaskPopup.Room + 40, 0);
        if (isIn)
        {
            popup.Node.StopTweens();
            (popup.Active, popup.Place) = (true, away);
        }
        var slide = popup.Node.MoveTo(isIn ? default : away, SlideSeconds).With(isIn ? Ease.OutBack : Ease.InQuad);
        if (!isIn) slide.Then(() => popup.Active = false);
    }
}
