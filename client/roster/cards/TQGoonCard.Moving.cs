using System.Numerics;
using Engine;

namespace Brindlecove;

// How the card gets from one list to another, and how it changes its size on the way.
public sealed partial class TQGoonCard
{
    const float ShiftSeconds = 0.3f, FadeSeconds = 0.2f, FlightStrength = 12, FarthestWay = 240;

    Routine? shifting;

    public bool IsFlying => body.Parent is { } parent && parent != Node;

    /// <summary>Moves the card to another list. It stands there at once, and is seen on its way over everything in between.</summary>
    public void SetParent(Node parent, bool fly = true)
    {
        if (fly) TakeOff();
        Node.Get<SpringPosition>()?.Enabled = false;
        Node.Parent = parent;
        Node.Place = Vector2.Zero;
    }

    public void ShiftBigToMedium() => Shift(big, medium);
    public void ShiftMediumToBig() => Shift(medium, big);
    public void ShiftBigToSmall() => Shift(big, small);
    public void ShiftSmallToBig() => Shift(small, big);
    public void ShiftJobToSmall() => Shift(job!, small);
    public void ShiftSmallToJob() => Shift(small, job!);
    public void ShiftMediumToSmall() => Shift(medium, small);
    public void ShiftToSmallToMedium() => Shift(small, medium);

    /// <summary>Lets the card disappear where it is, and gives it back.</summary>
    public void DoPhaseOut() => PhaseOutTowards(body.WorldPosition);

    /// <summary>Lets it disappear on its way to a place that is not seen.</summary>
    public void PhaseOutTowards(Vector3 place)
    {
        var (seen, sky) = (body.WorldPosition, Node.GetAbove<TQGoonScreen>()?.Flights);
        Land();
        if (sky is not null) Node.Parent = sky;
        Node.WorldPosition = seen;
        var way = place - seen;
        if (way.Length() > 1) Node.MoveTo(Node.Position + way * Math.Min(1, FarthestWay / way.Length()), ShiftSeconds);
        Run(PhaseOut());
    }

    public IEnumerator<Wait> PhaseOut()
    {
        Touchable = false;
        yield return Node.FadeTo(0, ShiftSeconds);
        Pool();
    }

    void ShowAtOnce(GoonFace face)
    {
        shifting?.Stop();
        foreach (var one in faces)
        {
            one.Node.StopTweens();
            (one.Scale, one.Alpha, one.Active) = (1, 1, one == face);
        }
        Become(face);
    }

    // The new size begins as large as the old one, and both grow or shrink together while one fades into the other.
    void Shift(GoonFace from, GoonFace to)
    {
        shifting?.Stop();
        if (!IsRunning)
        {
            ShowAtOnce(to);
            return;
        }
        Become(to);
        speedUpButton.Active = false;
        shifting = Run(Steps());

        IEnumerator<Wait> Steps()
        {
            var ratio = from.Side / to.Side;
            (to.Alpha, to.Scale, to.Active) = (0, ratio, true);
            to.Node.FadeTo(1, FadeSeconds);
            to.Node.ScaleTo(1, ShiftSeconds).With(Ease.InOutSine);
            from.Node.FadeTo(0, ShiftSeconds);
            yield return from.Node.ScaleTo(1 / ratio, ShiftSeconds).With(Ease.InOutSine);
            (from.Active, from.Scale, from.Alpha) = (false, 1, 1);
        }
    }

    void Become(GoonFace face)
    {
        Face = face;
        Size = face.Size;
    }

    // Over the lists, so that none of them cuts it off.
    void TakeOff()
    {
        if (IsFlying || !IsRunning || Node.GetAbove<TQGoonScreen>()?.Flights is not { } sky) return;
        var seen = body.WorldPosition;
        body.Parent = sky;
        body.WorldPosition = seen;
    }

    void Glide()
    {
        if (!IsFlying) return;
        body.WorldPosition = Spring.Towards(body.WorldPosition, Node.WorldPosition, FlightStrength, Time.RealDelta);
        if (Vector3.Distance(body.WorldPosition, Node.WorldPosition) < 0.5f) Land();
    }

    void Land()
    {
        if (IsFlying) body.Parent = Node;
        body.Position = default;
    }
}
