using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using MonsterType = Com.Sorvik.Proto.TaskStageMonsterProto.Types.MonsterType;

namespace Brindlecove;

/// <summary>One fighter on the field: the Zindle it is, its moving picture, and its health on the screen.</summary>
public sealed partial class PZCombatUnit : Component
{
    const float Grows = 0.3f;

    /// <summary>How large it is drawn, and who is drawn neither larger nor smaller than that.</summary>
    const float Usual = 1.1f, FullGrown = 330, MostFar = 0.85f, MostNear = 1.5f, Boss = 1.12f;

    /// <summary>Nobody who waits takes more room than this.</summary>
    const float MostWaiting = 350;

    /// <summary>How high the two who fight may grow, and by how much everybody does.</summary>
    const float RoomNear = 430, RoomFar = 330, LeastGrown = 1.06f;

    /// <summary>It stands on the enemy's side.</summary>
    public bool isEnemy { get; init; }

    /// <summary>Its moving picture, on the same node.</summary>
    public TQUnit? unit { get; private set; }

    /// <summary>None while the place is empty.</summary>
    public PZMonster? monster;

    public bool alive;

    /// <summary>It has fallen, and everything that belongs to it is over.</summary>
    public Action? OnDeath;

    /// <summary>Its health on the screen. Those who wait behind have none.</summary>
    public HealthPlate? plate;

    /// <summary>By how much skills change what it deals.</summary>
    public float damageMultiplier = 1;

    /// <summary>How many have met it, so that each of them knows whether it is still the last one.</summary>
    public int Blows;

    /// <summary>Drops that fly off its forehead.</summary>
    public Particles? sweat { get; init; }

    /// <summary>What the moves of a turn have gathered rises around it.</summary>
    public Particles? power { get; init; }

    /// <summary>Where it can be tapped, if there is something to tell about it.</summary>
    public Widget? touch { get; set; }

    /// <param name="score">How strong its next attack will be; 0 for none.</param>
    public void ShowPower(float score) => power?.Source = score <= 0 || monster is null ? null
        : Effects.Power(monster.monster.MonsterElement, score > AttackScore.HammerTime ? 2 : score > AttackScore.Ballin ? 1 : 0);

    /// <summary>A rage shows on it: it is larger, and glows. It ends when this is taken back.</summary>
    public bool roiding;

    public int health
    {
        get => monster?.currHP ?? 0;
        set
        {
            if (monster is null) return;
            monster.currHP = value;
            plate?.Show(value, monster.maxHP);
        }
    }

    public void Init(PZMonster zindle)
    {
        monster = zindle;
        alive = true;
        Init();
    }

    /// <summary>One of another player's; without one the place is empty.</summary>
    public void Init(MinimumUserMonsterProto? zindle)
    {
        if (zindle is { MonsterId: > 0 }) Init(new PZMonster(zindle));
        else DeInit();
    }

    public void Init(PvpMonsterProto zindle) => Init(zindle.DefenderMonster);

    /// <summary>Shows its Zindle anew, free of all that skills have done to it.</summary>
    public void Init()
    {
        takingDamage = false;
        (roiding, damageMultiplier) = (false, 1);
        SkillAuras.On(this).Clear();
        ShowPower(0);
        TweenSpriteColor(Color.White, 0, keepOriginalAlpha: true);
        Grow(1);
        ClearStatus();
        unit!.monster = monster!.monster;
        unit.spriteBaseName = TQUtil.StripExtensions(monster.monster.ImagePrefix);
        alpha = 1;
        plate?.Show(monster);
        CheckBleed();
        Run(FitToPicture());
    }

    /// <summary>Among the two who fight the young ones come nearer, so that a fight of two chicks is one, too, and the widest hide nobody; what is shown over it goes by its size.</summary>
    IEnumerator<Wait> FitToPicture()
    {
        while (!unit!.hasSprite) yield return Wait.Frame;
        if (unit.sprite.Animator.Controller is not CreatureController creature) yield break;
        unit.unitSize = Usual * (plate is null ? Math.Min(1, MostWaiting / Math.Max(creature.Height, creature.Width)) : Nearer(creature));
        unit.SetDirection();
        CheckBleed();
        Room = new Vector2(creature.Width, creature.Height) * unit.unitSize;
        SkillAuras.On(this).Room = Room;
        sweat?.Node.Place = new(0, Room.Y * 0.75f);
        power?.Node.Place = new(0, Room.Y * 0.45f);
        if (touch is not null) (touch.Size, touch.Place) = (Room, new(0, Room.Y / 2));
        PlaceNumber();
        if (sign is not null) sign.Place = new(0, Room.Y + 40);
    }

    /// <summary>The number of a hit stands over the head, but where the plates do not hide it.</summary>
    public void PlaceNumber() => PZDamage?.StandsAt = new(0, Math.Min(Room.Y + 30, ((PZCombatManager.instance?.View?.BelowPlates ?? 400) - Spot.Y) / (depth * size)));

    float Nearer(CreatureController creature) =>
        Math.Clamp(MathF.Sqrt(FullGrown / Math.Max(creature.Height, creature.Width)), MostFar, MostNear) * (monster?.taskMonster?.MonsterType == MonsterType.Boss ? Boss : 1);

    /// <summary>Width and height of its picture.</summary>
    public Vector2 Room { get; private set; } = new(200, 260);

    /// <summary>Empties the place.</summary>
    public void DeInit()
    {
        (monster, alive, damageMultiplier) = (null, false, 1);
        alpha = 0;
        unit!.hasSprite = true;
    }

    // How it is seen

    public float alpha
    {
        set
        {
            tinting?.Stop();
            unit!.alpha = value;
            SetHPAlpha(value);
        }
    }

    public void SetHPAlpha(float alpha)
    {
        if (plate is not null) plate.Alpha = alpha;
    }

    Routine? tinting;

    /// <summary>Changes its colour over some time, in place of a change that still runs.</summary>
    public Routine TweenSpriteColor(Color color, float time, bool keepOriginalAlpha)
    {
        tinting?.Stop();
        return tinting = Run(TweenColor(color, time, keepOriginalAlpha));
    }

    IEnumerator<Wait> TweenColor(Color color, float time, bool keepOriginalAlpha)
    {
        var sprite = unit!.sprite;
        var from = sprite.Color;
        if (keepOriginalAlpha) color = color.WithAlpha(from.A);
        for (var share = 0f; time > 0 && share < 1; share += Time.Delta / time)
        {
            sprite.Color = Color.Mix(from, color, share);
            yield return Wait.Frame;
        }
        sprite.Color = color;
    }

    /// <summary>Flashes up, and is himself again in a blink.</summary>
    /// <param name="light">From 0 to 1, which is all white.</param>
    public void Shine(float light)
    {
        tinting?.Stop();
        tinting = Run(Flash(light));
    }

    IEnumerator<Wait> Flash(float light)
    {
        unit!.sprite.Color = new(1 + light, 1 + light, 1 + light, unit.sprite.Alpha);
        yield return Wait.Seconds(0.05f * light);
        yield return Wait.For(TweenColor(Color.White, 0.04f, keepOriginalAlpha: true));
    }

    float size = 1, depth = 1;
    bool isMirrored;

    /// <summary>Those farther away are smaller.</summary>
    public float Depth { get => depth; set { depth = value; Node.Scale = FullScale; } }

    /// <summary>It has turned its back on the other one, and strikes at nothing.</summary>
    public bool IsMirrored { get => isMirrored; set { isMirrored = value; Node.Scale = FullScale; } }

    /// <summary>How far it has grown into its larger size, from 0 to 1.</summary>
    public float grown => size == 1 ? 0 : Math.Clamp((Math.Abs(Node.Scale.X) / depth - 1) / (size - 1), 0, 1);

    Vector3 FullScale => new Vector3(isMirrored ? -1 : 1, 1, 1) * depth * size;

    /// <summary>Grows to so many times its size, or as far as there is room below the plates, and stays so until it is told to be 1 again.</summary>
    public void Grow(float size)
    {
        if (size > 1) size = Math.Clamp((isEnemy ? RoomFar : RoomNear) / (Room.Y * depth), Math.Min(size, LeastGrown), size);
        if (this.size == size) return;
        this.size = size;
        PlaceNumber();
        Node.ScaleTo(FullScale, Grows);
    }

    /// <summary>A tap on it, or its first sight.</summary>
    public void OnClick()
    {
        if (alive) plate?.ShowInfo();
    }

    /// <summary>What its moves call out.</summary>
    public TQAnimationEvents events { get; private set; } = null!;

    protected override void OnCreate() => (unit, events) = (Node.Get<TQUnit>(), Node.Get<TQAnimationEvents>()!);
}
