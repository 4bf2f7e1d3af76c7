using System.Numerics;
using Engine;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// Small things it does besides walking: it greets whom it meets, and rejoices over what was built near by.
public partial class TQCityUnit
{
    const int Near = 2, InSight = 7;

    /// <summary>It has seen something good, and will tell so when it stands.</summary>
    bool isGlad;
    bool sleeps;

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
        else if (Chance.Next() < 0.1f) Run(Nap());
    }

    IEnumerator<Wait> Nap()
    {
        const float Breath = CreatureMoves.NapSeconds / 2;
        rest = Breath * Chance.Range(3, 7);
        Show("Nap");
        // A tap wakes it, and so does good news.
        for (sleeps = true; sleeps && moving && rest > Breath;)
        {
            TownEffects.Snore(Head);
            yield return Wait.Seconds(Breath);
        }
    }

    /// <summary>Somebody who stands near by.</summary>
    TQCityUnit? Acquaintance()
    {
        foreach (var other in strolling)
            if (other != this && other is { moving: true, sleeps: false, rest: > 0.5f } && IsNear(other.target, target!, Near)) return other;
        return null;
    }

    Vector3 Head => unit.sprite.Node.WorldPosition + TownScene.Above((unit.sprite.Animator.Controller as CreatureController)?.Height * unit.unitSize ?? 0);

    void Show(string gesture)
    {
        FacePlayer();
        sleeps = false;
        unit.sprite.Animator.Play($"{gesture}NearLeft");
    }

    void FacePlayer() => unit.direction = unit.direction switch { Direction.NORTH => Direction.WEST, Direction.EAST => Direction.SOUTH, var way => way };
}
