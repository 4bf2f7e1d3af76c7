using Com.Sorvik.Proto;
using Engine;
using Kind = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

/// <summary>One place of the claw machine's wheel: the ball that a Zindle of some rarity comes in, or an item.</summary>
public sealed class TQGachaItem : Widget
{
    public const float Wide = 118, High = 80;

    public readonly TQLoopingElement looper = new() { useParent = true, width = Wide };

    readonly Sprite icon = new() { Place = new(0, 11) }, itemIcon = new() { Place = new(0, 11) };
    readonly Label label = new("", Styles.White(17)) { Bottom = 0, Width = Wide - 12 };
    readonly Label itemAmount = new("", Styles.White(17)) { Bottom = 0, Width = Wide - 12 }, itemQuantity = new("", Styles.White(18)) { Right = 8, Top = 2 };
    readonly Widget monsterContainer = new() { Inset = 0 }, itemContainer = new() { Inset = 0 };
    readonly ColorBox glow = new(Color.Hex(0x8b55d8)) { Inset = 0, Alpha = 0, Depth = -1 };

    TQGachaSpinner? spinner;

    public TQGachaItem()
    {
        Size = new(Wide, High);
        foreach (var part in (Widget[])[icon, label]) monsterContainer.Children.Add(part);
        foreach (var part in (Widget[])[itemIcon, itemAmount, itemQuantity]) itemContainer.Children.Add(part);
        Children.Add(glow);
        Children.Add(new ColorBox(Styles.Ink) { Place = new(Wide / 2, 0), Size = new(4, High), Children = { new Node("Peg") { Place = new(0, High / 2), Components = { new Contact { Radius = 6 } } } } });
        Children.Add(monsterContainer);
        Children.Add(itemContainer);
        Components.Add(looper);
        looper.onLoop = OnLoop;
    }

    public BoosterPackProto? pack { get; private set; }

    /// <summary>It shows what was won, and keeps it wherever the wheel goes.</summary>
    public bool setAsReward
    {
        get;
        set
        {
            field = value;
            if (!value) glow.Node.FadeTo(0, 0.3f);
        }
    }

    public void Init(TQGachaSpinner owner, BoosterPackProto machine)
    {
        (spinner, pack) = (owner, machine);
        TQGachaSpinner.currentIndex = 0;
    }

    public void Setup(BoosterDisplayItemProto item)
    {
        if (!setAsReward) Show(item.Reward);
    }

    /// <summary>Shows what was won.</summary>
    public void Setup(BoosterItemProto prize)
    {
        setAsReward = true;
        Show(prize.Reward);
    }

    /// <summary>The wheel stands here.</summary>
    public void LightUp() => glow.Node.FadeTo(1, 0.15f);

    /// <summary>The picture of what a ball of this reward looks like, or of the reward itself.</summary>
    public static string PictureOf(RewardProto reward) => new TQReward(reward) is var shown && shown.GetMonsterProto is { } kind ? BallOf(kind.Quality) : shown.imageName;

    public static string BallOf(Quality quality) => $"gacha{quality}ball".ToLowerInvariant();

    void Show(RewardProto reward)
    {
        var shown = new TQReward(reward);
        var kind = shown.GetMonsterProto;
        (monsterContainer.Active, itemContainer.Active) = (kind is not null, kind is null);
        if (kind is not null)
        {
            icon.SpriteName = BallOf(kind.Quality);
            icon.Within(62, 58);
            label.Text = TQLocalizationManager.Get($"{kind.Quality}");
            label.Color = Color.Mix(TQColors.qualityColors[kind.Quality], Color.White, 0.55f);
            return;
        }
        itemIcon.SpriteName = shown.imageName;
        itemIcon.Within(68, 56);
        itemAmount.Text = shown.shorterName;
        itemQuantity.Text = reward.Typ == Kind.Item && reward.Amt > 1 ? $"{reward.Amt}x" : "";
    }

    // What comes in again at the other side is the next one of all that can be won.
    void OnLoop(bool left)
    {
        if (setAsReward || pack is not { DisplayItems: { Count: > 0 } shown } || spinner is null) return;
        spinner.lastToLoop = this;
        Setup(shown[TQGachaSpinner.currentIndex % shown.Count]);
        TQGachaSpinner.currentIndex = (TQGachaSpinner.currentIndex + (left ? shown.Count - 1 : 1)) % shown.Count;
    }
}
