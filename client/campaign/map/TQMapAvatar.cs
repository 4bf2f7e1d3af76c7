using Engine;

namespace Brindlecove;

/// <summary>The player's face on the map. It walks to every level that is chosen.</summary>
public sealed class TQMapAvatar : Sprite
{
    const float tweenPositionTime = 0.6f, Raised = 64;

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

    /// <summary>Stands there at once, the first time, and walks there later.</summary>
    public void MoveToNewTask(TQMapTaskButton button)
    {
        if (currentGoingTo == button) return;
        var to = button.Place + new System.Numerics.Vector2(0, Raised);
        if (currentGoingTo is null) Place = to;
        else
        {
            TQSoundManager.instance?.PlayOneShot(TQSoundManager.MoveToNextTask);
            Node.MoveTo(to, tweenPositionTime).With(Ease.InOutQuad);
        }
        currentGoingTo = button;
    }

    /// <summary>The map has another size: where it stands is elsewhere.</summary>
    public TQMapTaskButton? StandAgain()
    {
        Node.StopTweens();
        if (currentGoingTo is not { } here) return null;
        here.Glow.Place = here.Place;
        Place = here.Place + new System.Numerics.Vector2(0, Raised);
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
