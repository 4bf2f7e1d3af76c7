using Engine;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// Small things it does besides walking: it greets whom it meets, and rejoices over what was built near by.
public partial class TQCityUnit
{
    const int Near = 2, InSight = 7;

    /// <summary>It has seen something good, and will tell so when it stands.</summary>
    bool isGlad;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Building.OnBuildingUpgradeComplete, OnBuilt);
        Hear(ref TQActionManager.UI.OnLevelUp, Rejoice);
    }

    void OnBuilt(TQBuilding building)
    {
        if (target is not null && IsNear(target, building.currPos, InSight)) Rejoice();
    }

    void Rejoice()
    {
        if (IsTutorialRunning || target is null) return;
        isGlad = true;
        if (moving && rest > 0) Rest(rest);
    }

    /// <summary>What it does now that it stands.</summary>
    void DoSomething()
    {
        if (isGlad)
        {
            isGlad = false;
            rest = Math.Max(rest, CreatureMoves.CheerSeconds);
            Show("Cheer");
        }
        else if (Chance.Next() < 0.6f && Acquaintance() is { } other)
        {
            rest = Math.Max(rest, CreatureMoves.GreetSeconds);
            Show("Greet");
            other.rest = Math.Max(other.rest, CreatureMoves.GreetSeconds);
            other.Show("Greet");
        }
    }

    /// <summary>Somebody who stands near by.</summary>
    TQCityUnit? Acquaintance()
    {
        foreach (var other in strolling)
            if (other != this && other is { moving: true, rest: > 0.5f } && IsNear(other.target, target!, Near)) return other;
        return null;
    }

    void Show(string gesture)
    {
        FacePlayer();
        unit.sprite.Animator.Play($"{gesture}NearLeft");
    }

    void FacePlayer() => unit.direction = unit.direction switch { Direction.NORTH => Direction.WEST, Direction.EAST => Direction.SOUTH, var way => way };
}
