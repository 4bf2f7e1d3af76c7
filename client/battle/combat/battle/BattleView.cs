using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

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
        RivalSpots = [new(206, 168, 0), new(268, 124, 0), new(262, 60, 0)];

    /// <summary>Everybody who may be on the field, from back to front.</summary>
    public PZCombatUnit[] Fighters { get; private set; } = [];

    // Blows

    const float KnockedBack = 24, KnockTakes = 0.07f, HoldsFor = 0.08f, RecoversIn = 0.25f, ShotHeight = 0.45f;

    /// <summary>
    /// A blow lands: a star where it meets, sparks, and everything holds its breath for a moment; then the one who was hit is thrown back.
    /// </summary>
    public IEnumerator<Wait> Blow(PZCombatUnit striker, PZCombatUnit target)
    {
        var place = target.isEnemy ? EnemySpot : PlayerSpot;
        target.unit!.animat = TQUnit.AnimationType.FLINCH;
        var meets = Chest(target) + new Vector2((target.isEnemy ? -0.2f : 0.2f) * target.Room.X * target.Depth, 0);
        if (!PZCombatManager.IsMelee(striker)) over.Burst(Effects.Shot(striker.monster!.monster.MonsterElement), Chest(striker), meets);
        Bang.Show("hit", bangs, meets, 1.8f);
        over.Burst(Effects.Sparks, meets);
        shake.RunShake();
        var (first, second) = (striker.unit!.sprite.Animator, target.unit.sprite.Animator);
        (first.Speed, second.Speed) = (0, 0);
        yield return Wait.Seconds(HoldsFor);
        (first.Speed, second.Speed) = (TQUnit.Pace, TQUnit.Pace);
        yield return target.Node.MoveTo(place + new Vector3(target.isEnemy ? KnockedBack : -KnockedBack, 0, 0), KnockTakes).With(Ease.OutQuad);
        if (!target.alive) yield break;
        yield return target.Node.MoveTo(place, RecoversIn).With(Ease.InOutQuad);
        if (target.alive && !target.moving) target.unit.animat = TQUnit.AnimationType.IDLE;
    }

    /// <summary>Falls over, lies there for a moment, and goes up in smoke.</summary>
    public IEnumerator<Wait> Fall(PZCombatUnit fighter)
    {
        var anim = fighter.unit!.sprite.Animator;
        anim["Defeat"] = true;
        yield return Wait.Seconds(0.36f);
        over.Burst(Effects.Dust, fighter.Node, 10);
        shake.RunShake();
        yield return Wait.Seconds(0.5f);
        over.Burst(Effects.Poof, fighter.Node.Place + new Vector2(0, 40 * fighter.Depth));
        yield return Wait.For(fighter.unit.Fade(fadeIn: false, 0.15f));
        anim["Defeat"] = anim["Flinch"] = false;
    }

    public void Explode(PZCombatUnit fighter)
    {
        Bang.Show("explosion", bangs, Chest(fighter), 3.4f);
        over.Burst(Effects.Shatter(Element.Fire), Chest(fighter), 24);
        over.Burst(Effects.Poof, Chest(fighter));
        shake.RunShake();
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.gemExplode);
    }

    static Vector2 Chest(PZCombatUnit fighter) => fighter.Node.Place + new Vector2(0, fighter.Room.Y * ShotHeight * fighter.Depth);

    /// <summary>Somebody new takes the player's place.</summary>
    public void Enter(PZCombatUnit fighter)
    {
        fighter.Node.Position = PlayerSpot;
        fighter.unit!.direction = TQValues.Direction.EAST;
        over.Burst(Effects.Dust, fighter.Node);
        fighter.unit.DoJump(60, 0.35f);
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

    public void SlideBoardIn()
    {
        // Boards are not all of one size.
        Arrange();
        boardMove.ResetToBeginning();
        boardMove.PlayForward();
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
