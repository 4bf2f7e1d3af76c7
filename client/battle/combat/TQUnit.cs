using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

/// <summary>The moving picture of one Zindle, in town, in battle, in hospital and in the tutorials.</summary>
public sealed class TQUnit : Component
{
    public enum AnimationType { IDLE, RUN, ATTACK, FLINCH, STAY }

    /// <summary>How fast it usually moves its limbs.</summary>
    public const float Pace = 1.25f;

    /// <summary>The picture, on a node of its own below this one.</summary>
    public required Figure sprite { get; init; }

    /// <summary>Keeps it out of sight after its picture was loaded.</summary>
    public bool ForceInvisible;
    public Label? nameLabel;
    public float unitSize = 1.1f;
    public bool tutorial;
    public MonsterProto? monster;

    /// <summary>False while the picture is on its way.</summary>
    public bool hasSprite = true;

    string _spriteBaseName = "";
    Direction _direction = Direction.NONE;
    AnimationType _animat;
    TQCityUnit? cityUnit;

    Animator anim => sprite.Animator;

    protected override void OnCreate() => cityUnit = Node.Get<TQCityUnit>();

    protected override void OnEnable()
    {
        alpha = 1;
        ResetAnimation();
        // It went out of sight before its picture was ready.
        if (!hasSprite) Run(SetSprite());
    }

    public void Init(PZMonster zindle) => Init(zindle.monster);

    public void Init(FullUserMonsterProto owned) => Init(owned.MonsterId);

    public void Init(int monsterId) => Init(TQDataManager.instance.Get<MonsterProto>(monsterId));

    void Init(MonsterProto? record)
    {
        monster = record;
        if (record is null) return;
        Node.Name = record.DisplayName;
        spriteBaseName = Path.GetFileNameWithoutExtension(record.ImagePrefix).Replace(" ", "");
        Setup();
    }

    public void Setup()
    {
        cityUnit?.Init();
        animat = AnimationType.IDLE;
        if (nameLabel is not null) nameLabel.Text = Node.Name;
        var height = (cityUnit is null ? 2.5f : 0) + (monster?.VerticalPixelOffset ?? 0) / 50f;
        sprite.Node.Position = sprite.Node.Position with { Y = height };
    }

    public string spriteBaseName
    {
        get => _spriteBaseName;
        set
        {
            _spriteBaseName = value;
            Run(SetSprite());
        }
    }

    /// <summary>Puts the Zindle together in the background, and shows it when it is ready.</summary>
    IEnumerator<Wait> SetSprite()
    {
        var name = _spriteBaseName;
        hasSprite = false;
        alpha = shown;
        var loading = Background.Run(() => AnimatorController.Named(name));
        yield return Wait.Until(() => loading.IsCompleted);
        // Another Zindle may have been asked for meanwhile.
        if (name != _spriteBaseName) yield break;
        if (loading.IsFaulted) Engine.Log.Error($"The Zindle {name} cannot be put together", loading.Exception);
        anim.Controller = loading.IsCompletedSuccessfully ? loading.Result : null;
        anim.Speed = Pace;
        hasSprite = true;
        alpha = shown;
        animat = _animat;
    }

    public Direction direction
    {
        get => _direction;
        set
        {
            if (_direction == value) return;
            _direction = value;
            SetDirection();
        }
    }

    public AnimationType animat
    {
        get => _animat;
        set
        {
            _animat = value;
            SetAnimation(value);
        }
    }

    public void ResetAnimation() => SetAnimation(_animat);

    // One set of moves serves all four ways: seen from behind to the north and east, and mirrored to the south and east.
    public void SetDirection()
    {
        if (anim.Controller is null) return;
        anim["Far"] = _direction is Direction.NORTH or Direction.EAST;
        sprite.Node.Scale = new Vector3(_direction is Direction.SOUTH or Direction.EAST ? -1 : 1, 1, 1) * unitSize;
    }

    public void SetAnimation(AnimationType type)
    {
        if (anim.Controller is null) return;
        switch (type)
        {
            case AnimationType.IDLE:
                anim["Running"] = anim["Flinch"] = anim["Attack"] = false;
                if (TQTutorialManager.IsOn) anim["Stay"] = false;
                break;
            case AnimationType.RUN:
                anim["Flinch"] = false;
                anim["Running"] = true;
                break;
            case AnimationType.ATTACK:
                anim["Ranged"] = monster?.AttackAnimationType == MonsterProto.Types.AnimationType.Ranged;
                anim["Attack"] = true;
                break;
            case AnimationType.FLINCH:
                anim["Flinch"] = true;
                anim.Play(anim["Far"] ? "FlinchFarLeft" : "FlinchNearLeft");
                break;
            case AnimationType.STAY:
                anim["Stay"] = true;
                break;
        }
        SetDirection();
    }

    /// <summary>One jump for joy, for whoever has nothing else to do.</summary>
    public void Cheer()
    {
        if (animat == AnimationType.IDLE) anim.Play(anim["Far"] ? "CheerFarLeft" : "CheerNearLeft");
    }

    /// <summary>Bent over and out of breath while it stands.</summary>
    public bool IsTired { set => anim["Tired"] = value; }

    /// <summary>While its picture is on the way, nothing is seen of it.</summary>
    public float alpha
    {
        set
        {
            shown = value;
            sprite.Alpha = hasSprite && !ForceInvisible && anim.Controller is not null ? value : 0;
        }
    }

    float shown = 1;

    /// <summary>Whoever takes it next wants to see it.</summary>
    public void Pool()
    {
        ForceInvisible = false;
        TQPoolManager.instance.Pool(Node);
    }

    public Routine DoJump(float height, float speed) => Run(Jump(height, speed));

    public Routine DoFade(bool fadeIn, float time) => Run(Fade(fadeIn, time));

    public IEnumerator<Wait> Fade(bool fadeIn, float time)
    {
        for (var share = 0f; time > 0 && share < 1; share += Time.Delta / time)
        {
            alpha = fadeIn ? share : 1 - share;
            yield return Wait.Frame;
        }
        alpha = fadeIn ? 1 : 0;
    }

    public IEnumerator<Wait> Jump(float jumpHeight, float time)
    {
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.jump);
        var done = 0f;
        for (var elapsed = 0f; elapsed < time;)
        {
            elapsed = Math.Min(elapsed + Time.Delta, time);
            var half = 2 * elapsed / time - 1;
            var height = jumpHeight * (1 - half * half);
            // Somebody else may lift it meanwhile.
            sprite.Node.Position += new Vector3(0, height - done, 0);
            done = height;
            yield return Wait.Frame;
        }
    }
}
