using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One level on the map. A tap tells who listens which one was chosen; all others become a little smaller.</summary>
public sealed class TQMapTaskButton : Button
{
    public enum TaskStatusType { Locked, Completed, Undefeated }

    const float Quiet = 0.86f;

    readonly Sprite glowRing = new("mapglowring") { Active = false }, bossSprite = new() { Place = new(0, 20), Active = false }, tick = new("whitecheck") { Place = new(26, 12), Size = new(26, 26), Active = false };
    readonly Label buttonLabel = new("", Styles.White(24)) { Place = new(0, -3) };

    public TQMapTaskButton(TaskMapElementProto task) : base("openearth")
    {
        mapTask = task;
        Name = $"Level {task.MapElementId}";
        buttonLabel.Text = $"{task.MapElementId}";
        if (task.Boss && task.BossImgName.Length > 0) bossSprite.SpriteName = $"{TQUtil.StripExtensions(task.BossImgName)}Card";
        foreach (var part in (Widget[])[bossSprite, buttonLabel, tick]) Children.Add(part);
        OnClick = Select;
    }

    public TaskMapElementProto mapTask { get; }

    /// <summary>Lies below all buttons.</summary>
    public Sprite Glow => glowRing;

    public TaskStatusType Status
    {
        get;
        set
        {
            field = value;
            var isOpen = value != TaskStatusType.Locked;
            NormalSprite = isOpen ? mapTask.Boss ? "openboss" : "openearth" : mapTask.Boss ? "lockedboss" : "lockedcity";
            MakePixelPerfect();
            buttonLabel.Active = isOpen && !mapTask.Boss;
            bossSprite.Active = isOpen && mapTask.Boss;
            if (bossSprite.Active) bossSprite.Within(60, 60);
            tick.Active = value == TaskStatusType.Completed;
        }
    }

    public void Select()
    {
        TQActionManager.Map.OnMapTaskClicked?.Invoke(mapTask, Status);
        if (Status != TaskStatusType.Locked)
        {
            TQMapAvatar.Instance?.MoveToNewTask(this);
            (glowRing.Active, glowRing.Place) = (true, Place);
        }
        Node.ScaleTo(1.12f, 0.25f).With(Ease.OutBack);
    }

    /// <summary>Another one was chosen.</summary>
    void Deselect(TaskMapElementProto task, TaskStatusType status)
    {
        if (task.MapElementId == mapTask.MapElementId) return;
        glowRing.Active = false;
        Node.ScaleTo(Quiet, 0.5f).With(Ease.OutQuad);
    }

    protected override void Listen() => Hear(ref TQActionManager.Map.OnMapTaskClicked, Deselect);
}
