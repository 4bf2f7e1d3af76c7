using Engine;

namespace Brindlecove;

/// <summary>The head of the Zindle screen: the sign of a function and its name.</summary>
public sealed class TQFunctionalTopIcon : Widget
{
    public static readonly TQPrefab Template = new(static () => new TQFunctionalTopIcon().Node);

    public static readonly IReadOnlyDictionary<GoonScreenMode, string>
        iconNames = new Dictionary<GoonScreenMode, string>
        {
            [GoonScreenMode.TEAM] = "manageteammenuheader",
            [GoonScreenMode.SELL] = "residencemenuheader",
            [GoonScreenMode.HEAL] = "hospitalmenuheader",
            [GoonScreenMode.PICK_ENHANCE] = "enhancelabmenuheader",
            [GoonScreenMode.DO_ENHANCE] = "enhancelabmenuheader",
            [GoonScreenMode.PICK_EVOLVE] = "evolutionlabmenuheader",
            [GoonScreenMode.MINIJOB] = "minijobsbuilding",
            [GoonScreenMode.SELECT_RESEARCH] = "researchcentermenuheader",
            [GoonScreenMode.MAKE_ITEM] = "itemfactorymenuheader",
            [GoonScreenMode.BOARD_BUILDER] = "itemfactorymenuheader",
        },
        baseWords = new Dictionary<GoonScreenMode, string>
        {
            [GoonScreenMode.TEAM] = "MY TEAM",
            [GoonScreenMode.SELL] = "SELL HEROES",
            [GoonScreenMode.HEAL] = "HEAL HEROES",
            [GoonScreenMode.PICK_ENHANCE] = "ENHANCE HEROES",
            [GoonScreenMode.DO_ENHANCE] = "ENHANCE HEROES",
            [GoonScreenMode.PICK_EVOLVE] = "EVOLVE HEROES",
            [GoonScreenMode.MINIJOB] = "MINI JOBS",
            [GoonScreenMode.SELECT_RESEARCH] = "RESEARCH",
            [GoonScreenMode.MAKE_ITEM] = "ITEM FACTORY",
        };

    /// <summary>From the sign's middle to the name, and to the edge of the arrow behind the sign.</summary>
    const float TextStart = 112;

    /// <summary>How small a name may become before it is broken.</summary>
    const float SmallestShare = 0.62f;

    readonly Sprite icon = new() { Size = new(72, 72) };
    readonly Label label = new("", Styles.Title) { Pivot = Pivots.Left, Place = new(TextStart, 1), Height = 68, Wraps = true, Align = TextAlign.Left };

    TQFunctionalTopIcon()
    {
        Children.Add(icon);
        Children.Add(label);
    }

    public GoonScreenMode mode { get; private set; }

    /// <summary>A long one may break before its bracket, not in it.</summary>
    public string Text
    {
        get;
        set
        {
            field = value;
            label.Text = value.Replace(" POWER)", "\u00a0POWER)");
            Break();
        }
    } = "";

    /// <summary>The room there is from the sign's middle to the right.</summary>
    public float Room
    {
        set
        {
            label.Width = Math.Max(80, value - TextStart);
            Break();
        }
    }

    // Two lines look like a mistake where one that is a little smaller does.
    void Break() => label.Wraps = label.WidthOf(label.Text) * SmallestShare > label.Width;

    public void Init(GoonScreenMode screenMode)
    {
        if (isSubScreen(screenMode)) return;
        icon.SpriteName = iconNames[screenMode];
        Text = AppendBaseWord(screenMode);
        mode = screenMode;
    }

    /// <summary>The words of a function have changed; others leave the head alone.</summary>
    public void UpdateTopIcon(GoonScreenMode screenMode)
    {
        if (screenMode == mode) Init(screenMode);
    }

    /// <summary>An inner page, which leaves the head as it is.</summary>
    public static bool isSubScreen(GoonScreenMode mode) => mode switch
    {
        GoonScreenMode.DO_ENHANCE => TQEnhancementManager.instance is not { hasEnhancement: true },
        GoonScreenMode.DO_EVOLVE => true,
        _ => false,
    };

    public static string AppendBaseWord(GoonScreenMode mode) =>
        baseWords.GetValueOrDefault(mode, "") + (mode == GoonScreenMode.MAKE_ITEM ? BattleItemsManager.instance?.powerLimitString : "");

    protected override void Listen() => Hear(ref TQActionManager.UI.UpdateTopIcon, UpdateTopIcon);
}
