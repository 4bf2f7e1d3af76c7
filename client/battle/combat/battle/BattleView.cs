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

    public Vector3 PlayerSpot => battle.activePlayer.Spot;
    public Vector3 EnemySpot => battle.activeEnemy.Spot;

    /// <summary>In the narrowest field, which reaches so far to both sides. In a wider one they stand farther apart.</summary>
    const float Narrow = 289, MostApart = 1.4f, Outside = 170;

    /// <summary>In a field higher than the lowest one the enemy stands farther away, and those who wait look over the shoulders of him who fights.</summary>
    const float Low = 560, Higher = 0.16f, MostHigher = 46, WaitHigher = 0.4f, WaitMostHigher = 80;

    /// <summary>In a field that reaches so far there is room for them beside him.</summary>
    const float Wide = 620, FromEdge = 72;

    static readonly Vector3 playerSpot = new(-128, 0, 0), enemySpot = new(146, 108, 0);

    /// <summary>Of those who wait, from the one who fights.</summary>
    static readonly Vector3[] allySpots = [new(-112, 146, 0), new(-30, 172, 0), new(-140, 70, 0)], besideSpots = [new(-330, 40, 0), new(-220, 84, 0), new(-410, -16, 0)],
        rivalSpots = [new(-92, 98, 0), new(88, 92, 0), new(116, -52, 0)], storySpots = [new(330, -16, 0), new(170, -34, 0), new(470, 0, 0)];

    /// <summary>From the middle to the edge of what is seen of the field.</summary>
    float reach = Narrow;

    void PlaceFighters(float wide, float high)
    {
        reach = wide / 2;
        var apart = Math.Clamp(reach / Narrow, 1, MostApart);
        battle.activePlayer.StandAt(playerSpot with { X = playerSpot.X * apart });
        battle.activeEnemy.StandAt(new(enemySpot.X * apart, enemySpot.Y + Math.Clamp((high - Low) * Higher, 0, MostHigher), 0));
        var higher = new Vector3(0, Math.Clamp((high - Low) * WaitHigher, 0, WaitMostHigher), 0);
        var beside = Math.Clamp((reach - Narrow) / (Wide - Narrow), 0, 1);
        for (var i = 0; i < allySpots.Length; i++)
        {
            var ally = PlayerSpot + Vector3.Lerp(allySpots[i] + higher, besideSpots[i], beside);
            battle.backupPvPAllies[i].StandAt(ally with { X = Math.Max(ally.X, FromEdge - reach) });
            battle.backupPvPEnemies[i].StandAt(EnemySpot + (TQTutorialManager.IsFirstRun ? storySpots : rivalSpots)[i]);
        }
        // Whoever comes in waits just beside what is seen.
        var edge = TQTutorialManager.IsFirstRun ? ScreenEdge : reach + Outside;
        foreach (var fighter in Fighters) fighter.startingPos = new(fighter.isEnemy ? edge : -reach - Outside, fighter.isEnemy ? EnemySpot.Y : PlayerSpot.Y, 0);
    }

    /// <summary>Before the board comes, enemies have the whole screen: so far on the right nothing is seen of them.</summary>
    public float ScreenEdge => (Screen.UnitsWide / 2 - this.field.Place.X) / this.field.Scale + Outside;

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
        Shake(0.3f, 0);
    }

    /// <summary>An enemy stands at his place, and shows that he is there. Bosses are felt.</summary>
    public void Arrive(PZCombatUnit enemy)
    {
        enemy.unit!.Cheer();
        if (enemy.monster!.taskMonster?.MonsterType is not (MonsterType.Boss or MonsterType.MiniBoss)) return;
        if (enemy.monster.taskMonster.MonsterType == MonsterType.Boss) TQSoundManager.instance?.LoopMusic(TQSoundManager.bossMusic);
        over.Burst(Effects.Dust, enemy.Node, 12);
        Shake(0.6f, 0);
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
    /// <param name="isPlayer">Who was hit has the number over his head, so the sign is on the other side.</param>
    public void ShowEffectiveness(string sign, bool isPlayer)
    {
        effectiveness.Place = new(isPlayer ? 140 : -120, 300);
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
        if (isNew) PZPuzzleManager.instance?.PourIn(CloudCurtain.OpensIn);
        TQSoundManager.instance?.After(CloudCurtain.OpensIn, static () => TQSoundManager.instance?.PlayOneShot(TQSoundManager.boardSlideIn));
    }

    public void SlideBoardOut() => boardMove.PlayReverse();

    /// <summary>The fight is seen again after a result.</summary>
    public void ShowFight()
    {
        field.Alpha = hud.Alpha = 1;
        Arrange();
    }

    /// <summary>Nothing is left of the battle before.</summary>
    public void Reset()
    {
        ShowFight();
        Prizes.Count = 0;
        crate?.Forget();
        crate = null;
        Intro.Active = false;
        EnemyCounter.ShutOff();
        // In the first battle there is nothing to choose.
        foreach (var part in (Widget[])[retreat, items, elements, EnemyCounter, Prizes]) part.Active = !TQTutorialManager.IsOn;
        QuitPvpButton.Active = Waiting.Active = false;
        over.Clear();
        boardMove.Sample(0);
    }
}
