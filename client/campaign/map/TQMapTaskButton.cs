/*
 * Shows one level of the map as a button whose pictures follow its Status. Select raises the map's
 * click event, which every listening button hears: the chosen one grows, the others shrink and
 * lose their glow. The glow ring is no child of the button, because the map keeps it in a layer of
 * its own, so PlaceGlow has to carry it along whenever a glowing button moves.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One level on the map. A tap tells who listens which one was chosen; all others become a little smaller.</summary>
public sealed class TQMapTaskButton : Button
{
    public enum TaskStatusType { Locked, Completed, Undefeated }

    const float Quiet = 0.86f;

    /// <summary>Where a boss stands.</summary>
    static readonly Vector2 plate = new(0, -20);

    readonly Sprite glowRing = new("mapglowring") { Active = false }, bossSprite = new() { Place = plate - new Vector2(0, 4), Pivot = Pivots.Bottom, Active = false }, tick = new("whitecheck") { Size = new(26, 26), Active = false };
    readonly Label buttonLabel = new("", Styles.White(24)) { Place = new(0, -3) };

    public TQMapTaskButton(TaskMapElementProto task) : base("openearth")
    {
        mapTask = task;
        Name = $"Level {task.MapElementId}";
        buttonLabel.Text = $"{task.MapElementId}";
        // A skill's icon, or the boss himself.
        if (task.Boss && task.BossImgName is not ("" or "NULL"))
            bossSprite.SpriteName = TQUtil.StripExtensions(task.BossImgName) + (task.BossImgName.StartsWith("task") ? "@2x" : "Character");
        tick.Place = task.Boss ? new(42, -14) : new(26, 12);
        glowRing.Components.Add(new TweenScale { From = Vector3.One * (task.Boss ? 1.2f : 1), To = Vector3.One * (task.Boss ? 1.3f : 1.1f), Duration = 0.7f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong, Enabled = true });
        foreach (var part in (Widget[])[bossSprite, buttonLabel, tick]) Children.Add(part);
        OnClick = Select;
    }

    public TaskMapElementProto mapTask { get; }

    /// <summary>Lies below all buttons.</summary>
    public Sprite Glow => glowRing;

    /// <summary>Where the player's face stands: above the number, but beside a boss.</summary>
    public Vector2 Stand => Place + (mapTask.Boss ? new Vector2(-58, 36) : new Vector2(0, 64));

    /// <summary>To call when the level has another place.</summary>
    public void PlaceGlow() => glowRing.Place = Place + (mapTask.Boss ? plate : Vector2.Zero);

    /// <summary>
    /// Starts as Locked, but the pictures follow only once it is set, so set it before the button
    /// is shown. An open boss shows his figure in place of the number, and a locked level shows
    /// neither.
    /// </summary>
    public TaskStatusType Status
    {
        get;
        set
        {
            field = value;
            var isOpen = value != TaskStatusType.Locked;
            NormalSprite = isOpen ? mapTask.Boss ? "bossplate" : "openearth" : mapTask.Boss ? "lockedboss" : "lockedcity";
            MakePixelPerfect();
            buttonLabel.Active = isOpen && !mapTask.Boss;
            bossSprite.Active = isOpen && mapTask.Boss;
            if (bossSprite.Active) bossSprite.Within(84, 84);
            tick.Active = value == TaskStatusType.Completed;
        }
    }

    public void Select()
    {
        // A locked level is announced as well, so its popup opens and the other rings go out, but
        // the player's face stays where it is and no ring lights up here.
        TQActionManager.Map.OnMapTaskClicked?.Invoke(mapTask, Status);
        if (Status != TaskStatusType.Locked)
        {
            TQMapAvatar.Instance?.MoveToNewTask(this);
            glowRing.Active = true;
            PlaceGlow();
        }
        Node.ScaleTo(1.12f, 0.25f).With(Ease.OutBack);
    }

    /// <summary>Another one was chosen.</summary>
    void Deselect(TaskMapElementProto task, TaskStatusType status)
    {
        // The chosen button hears its own event too and must keep its size and ring. After a tap
        // on level 7, button 7 returns here and the rest go down to 0.86.
        if (task.MapElementId == mapTask.MapElementId) return;
        glowRing.Active = false;
        Node.ScaleTo(Quiet, 0.5f).With(Ease.OutQuad);
    }

    protected override void Listen() => Hear(ref TQActionManager.Map.OnMapTaskClicked, Deselect);
}
