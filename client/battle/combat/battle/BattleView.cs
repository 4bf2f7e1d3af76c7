using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using MonsterType = Com.Sorvik.Proto.TaskStageMonsterProto.Types.MonsterType;

namespace Brindlecove;

/// <summary>
/// The screen of a battle: the land, the fighters on it, and the board beside them; on a tall screen below them. What moves in a battle runs
/// here, so that it ends when the battle is left.
/// </summary>
public sealed partial class BattleView : Component
{
    public const float TintTakes = 0.3f;

    public static readonly Color RageColor = Color.Hex(0xff7a5c);

    // Where they stand

    public readonly Vector3 PlayerSpot = new(-128, 0, 0), EnemySpot = new(146, 108, 0);
    public readonly Vector3[]
        AllySpots = [new(-246, 132, 0), new(-150, 172, 0), new(-276, 70, 0)],
        RivalSpots = [new(24, 196, 0), new(256, 190, 0), new(262, 56, 0)];

    /// <summary>Everybody who may be on the field, from back to front.</summary>
    public PZCombatUnit[] Fighters { get; private set; } = [];

    /// <summary>Somebody new leaps into the player's place from where he stands.</summary>
    public IEnumerator<Wait> Enter(PZCombatUnit fighter)
    {
        fighter.unit!.direction = TQValues.Direction.EAST;
        while (!fighter.unit.hasSprite) yield return Wait.Frame;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.jump);
        over.Burst(Effects.Dust, fighter.Node);
        var leap = fighter.Node.MoveTo(PlayerSpot, 0.36f);
        leap.Height = 110;
        yield return leap;
        over.Burst(Effects.Dust, fighter.Node, 12);
        Shake(0.3f, 0, fighter.Node.Place);
    }

    /// <summary>An enemy stands at his place, and shows that he is there. Bosses are felt.</summary>
    public void Arrive(PZCombatUnit enemy)
    {
        enemy.unit!.Cheer();
        if (enemy.monster!.taskMonster?.MonsterType is not (MonsterType.Boss or MonsterType.MiniBoss)) return;
        over.Burst(Effects.Dust, enemy.Node, 12);
        Shake(0.6f, 0, enemy.Node.Place);
    }

    // What lies on the way

    /// <summary>What the last enemy has left, until it is picked up.</summary>
    public PZCrate? crate;

    public void DropCrate(TaskStageMonsterProto enemy, PZCombatUnit fallen)
    {
        // One that was never reached is not lost.
        crate?.Collect();
        crate = TQPoolManager.instance.Get<PZCrate>(PZCrate.Template, loot);
        crate.Node.Position = new(fallen.Node.Position.X - 40, PlayerSpot.Y + 14, 0);
        crate.InitCrate(enemy);
    }

    /// <summary>Tells between the two what their elements have made of a hit.</summary>
    public void ShowEffectiveness(string sign)
    {
        effectiveness.SpriteName = sign;
        Run(effectiveness.Flash(0.8f));
    }

    // The board

    /// <param name="isNew">Its gems fall into it while the first enemy comes. Otherwise the player may go on at once.</param>
    public void SlideBoardIn(bool isNew = true)
    {
        // Boards are not all of one size.
        Arrange();
        boardMove.ResetToBeginning();
        boardMove.PlayForward();
        if (isNew) PZPuzzleManager.instance?.PourIn();
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.boardSlideIn);
    }

    public void SlideBoardOut() => boardMove.PlayReverse();

    /// <summary>The fight is seen again after a result.</summary>
    public void ShowFight() => field.Alpha = hud.Alpha = 1;

    /// <summary>Nothing is left of the battle before.</summary>
    public void Reset()
    {
        ShowFight();
        Prizes.Count = 0;
        crate?.Forget();
        crate = null;
        Intro.Active = false;
        QuitPvpButton.Active = Waiting.Active = false;
        over.Clear();
        boardMove.Sample(0);
    }
}
