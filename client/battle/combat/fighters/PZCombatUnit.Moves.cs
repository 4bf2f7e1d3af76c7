using System.Numerics;
using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// Its ways over the field.
public sealed partial class PZCombatUnit
{
    const float EvadeBy = 80, EvadeTakes = 0.25f, FlinchTakes = 0.25f, GathersBy = 26, GathersIn = 0.13f;

    /// <summary>Off the screen, where it comes from.</summary>
    public Vector3 startingPos;

    public bool moving { get; private set; }

    /// <summary>Where it stands in the fight.</summary>
    public Vector3 Spot { get; private set; }

    /// <summary>The window has changed, and its place with it.</summary>
    public void StandAt(Vector3 spot)
    {
        if (Node.Position == Spot) Node.Position = spot;
        Spot = spot;
    }

    /// <summary>Takes over the other one's place on the field, with the size and the plate that go with it.</summary>
    public void ChangePlaces(PZCombatUnit other)
    {
        (Spot, other.Spot) = (other.Spot, Spot);
        (plate, other.plate) = (other.plate, plate);
        (OnDeath, other.OnDeath) = (other.OnDeath, OnDeath);
        (depth, other.depth) = (other.depth, depth);
        foreach (var fighter in (PZCombatUnit[])[this, other])
        {
            fighter.Node.ScaleTo(fighter.FullScale, Grows);
            if (fighter is not { alive: true, monster: { } zindle }) continue;
            fighter.plate?.Show(zindle);
            fighter.plate?.Alpha = 1;
            fighter.Run(fighter.FitToPicture());
        }
    }

    public void GoToStartPos() => Node.Position = startingPos;

    /// <param name="idleAfter">Whether it stands still at the end, or goes on running on the spot.</param>
    public IEnumerator<Wait> MoveTo(Vector3 position, float speed, bool idleAfter)
    {
        moving = true;
        unit!.animat = AnimationType.RUN;
        var from = Node.Position;
        var seconds = (position - from).Length() / speed;
        for (var share = 0f; share < 1;)
        {
            share = seconds > 0 ? Math.Min(1, share + Time.Delta / seconds) : 1;
            Node.Position = Vector3.Lerp(from, position, share);
            if (share < 1) yield return Wait.Frame;
        }
        if (idleAfter) unit.animat = AnimationType.IDLE;
        moving = false;
    }

    /// <summary>Rushes at the other one: at first the feet only kick up dust.</summary>
    public IEnumerator<Wait> Charge(Vector3 position, float speed)
    {
        moving = true;
        unit!.animat = AnimationType.RUN;
        battle.View.Dust(this);
        var away = Vector3.Normalize(Node.Position - position) * GathersBy;
        yield return Node.MoveTo(Node.Position + away, GathersIn).With(Ease.OutQuad);
        yield return Wait.For(MoveTo(position, speed, idleAfter: true));
        battle.View.Dust(this);
    }

    /// <summary>Runs along the battle line until it stands at x, and looks where it goes.</summary>
    /// <param name="direction">Along the line, to the right.</param>
    /// <param name="waitForAnim">Does not set out before it has its picture.</param>
    public IEnumerator<Wait> AdvanceTo(float x, Vector3 direction, float speed, bool idleAfter, bool waitForAnim)
    {
        moving = true;
        if (waitForAnim) yield return Wait.Until(() => unit!.hasSprite);
        var way = x - Node.Position.X;
        unit!.direction = way >= 0 ? Direction.EAST : Direction.WEST;
        yield return Wait.For(MoveTo(Node.Position + direction * (way / direction.X), speed, idleAfter));
    }

    public Routine RunAdvanceTo(float x, Vector3 direction, float speed, bool idleAfter, bool waitForAnim) =>
        Run(AdvanceTo(x, direction, speed, idleAfter, waitForAnim));

    /// <summary>Back to where it came from.</summary>
    public IEnumerator<Wait> Retreat(Vector3 direction, float speed) => AdvanceTo(startingPos.X, direction, speed, idleAfter: true, waitForAnim: false);

    public IEnumerator<Wait> PlayFlinchAndReturnToIdle()
    {
        unit!.animat = AnimationType.FLINCH;
        yield return Wait.Seconds(FlinchTakes);
        unit.animat = AnimationType.IDLE;
    }

    /// <summary>Steps aside and back, once.</summary>
    public Routine EvadeIncomingAttack() => Run(DoEvadeAttack());

    public IEnumerator<Wait> DoEvadeAttack()
    {
        yield return Wait.Frame;
        var place = Node.Position;
        yield return Node.MoveTo(place + new Vector3(EvadeBy, 0, 0), EvadeTakes);
        yield return Wait.Seconds(EvadeTakes);
        yield return Node.MoveTo(place, EvadeTakes);
        shouldEvade = false;
    }
}
