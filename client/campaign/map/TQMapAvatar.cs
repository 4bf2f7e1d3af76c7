using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>The player's face on the map. It walks to every level that is chosen.</summary>
public sealed class TQMapAvatar : Sprite
{
    const float tweenPositionTime = 0.6f, LongestWalk = 1.4f;

    readonly Sprite face = new() { Place = new(0, 9) };
    TQMapTaskButton? currentGoingTo;

    public TQMapAvatar() : base("mapavatarframe")
    {
        Instance = this;
        Touchable = false;
        Children.Add(face);
        // It nods where it stands.
        face.Components.Add(new TweenPosition { From = new(0, 8, 0), To = new(0, 11, 0), Duration = 0.8f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong, Enabled = true });
    }

    public static TQMapAvatar? Instance { get; private set; }

    /// <summary>The road from one level to another.</summary>
    public required Func<TQMapTaskButton, TQMapTaskButton, IEnumerable<Vector2>> Way { get; init; }

    public bool Stands => currentGoingTo is not null;

    /// <summary>Stands there at once, the first time, and walks there later.</summary>
    public void MoveToNewTask(TQMapTaskButton button)
    {
        if (currentGoingTo == button) return;
        if (currentGoingTo is null) Place = button.Stand;
        else
        {
            TQSoundManager.instance?.PlayOneShot(TQSoundManager.MoveToNextTask);
            Vector3[] way = [.. Way(currentGoingTo, button).Select(place => new Vector3(place + new Vector2(0, 64), 0))];
            way[^1] = new(button.Stand, 0);
            Node.MoveAlong(way, Math.Clamp(way.Length * 0.1f, tweenPositionTime, LongestWalk)).With(Ease.InOutQuad);
        }
        currentGoingTo = button;
    }

    /// <summary>The map has another size: where it stands is elsewhere.</summary>
    public TQMapTaskButton? StandAgain()
    {
        Node.StopTweens();
        if (currentGoingTo is not { } here) return null;
        here.PlaceGlow();
        Place = here.Stand;
        return here;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        var kind = TQDataManager.instance.Get<Com.Sorvik.Proto.MonsterProto>(TQWhiteboard.localUser?.AvatarMonsterId ?? 37);
        face.SpriteName = kind is null ? "nothing" : $"{Path.GetFileNameWithoutExtension(kind.ImagePrefix)}Card";
        face.Within(46, 46);
    }
}
