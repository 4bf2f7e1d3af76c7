using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A Zindle's portrait before the rays of its element, in one of the sizes of its card.</summary>
public abstract class GoonFace : Widget
{
    readonly IReadOnlyDictionary<Element, string> backgrounds;
    readonly string darkBackground;
    readonly float room;

    protected GoonFace(IReadOnlyDictionary<Element, string> backgrounds, string darkBackground, float side, float portrait)
    {
        (this.backgrounds, this.darkBackground) = (backgrounds, darkBackground);
        (Side, room) = (side, portrait);
        Portrait = new Sprite { Alpha = 0, Place = new(0, 1) };
        Background = new Sprite { Top = 0, Size = new(side, side), Children = { Portrait } };
    }

    /// <summary>The square with the portrait, which the other sizes are compared with.</summary>
    public Sprite Background { get; }
    public Sprite Portrait { get; }
    public EvoBadge Badge { get; } = new();
    public float Side { get; }

    /// <summary>The line at the foot; a blank for none.</summary>
    public abstract Label BottomText { get; }

    string figure = "";
    Art? portrait;
    bool isDark;

    /// <summary>A partner stands at its right, so that it moves to the left and is smaller.</summary>
    public bool HasPartner
    {
        get;
        set
        {
            field = value;
            FitPortrait();
        }
    }

    public virtual void Show(PZMonster zindle)
    {
        figure = TQUtil.StripExtensions(zindle.monster.ImagePrefix);
        Background.SpriteName = backgrounds[zindle.monster.MonsterElement];
        Badge.Level = zindle.monster.EvolutionLevel;
        // A card that told what an evolution lacks may tell anything next.
        BottomText.Color = BottomText.Style.Color;
    }

    /// <summary>The grey background stays until the card is filled anew.</summary>
    public virtual void Darken(bool dark)
    {
        isDark = dark;
        Portrait.Silhouette = dark ? Styles.Ink : null;
        if (dark) Background.SpriteName = darkBackground;
        ShowPortrait(portrait);
    }

    public void ShowPortrait(Art? picture)
    {
        portrait = picture;
        Portrait.Art = picture is not null && isDark ? Art.Find(figure + "CardShape") : picture;
        Portrait.Alpha = picture is null ? 0 : 1;
        FitPortrait();
    }

    public void FitPortrait()
    {
        var share = HasPartner ? 0.66f : 1;
        if (Portrait.Art is not null) Portrait.Within(room * share, room * share);
        Portrait.Place = new(HasPartner ? -room * 0.23f : 0, 1);
    }
}

/// <summary>The full card of the lists.</summary>
public sealed class BigGoonFace : GoonFace
{
    public const float PortraitSide = 112;

    const float Wide = 144, High = 202, CostRoom = 26;

    readonly Sprite mark = new() { Left = 2, Top = 3, Size = new(34, 34) };

    public BigGoonFace() : base(GoonCardArt.backgroundsForElements, "greysquare", 132, PortraitSide)
    {
        Size = new(Wide, High);
        Background.Top = 5;
        (Badge.Left, Badge.Top) = (5, 40);
        Children.Add(new Sprite("listrow") { Inset = 0 });
        // A long name becomes smaller, and stays level with the others.
        var name = new Widget { Left = 8, Top = 161, Size = default, Children = { Name } };
        foreach (var part in (Widget[])[Background, mark, Badge, Ribbon, Lock, name, Level, Health, BottomText, Cost, Info]) Children.Add(part);
    }

    public RarityRibbon Ribbon { get; } = new() { Top = 112 };
    public Sprite Lock { get; } = new("icon-lock") { Top = 40, Size = new(58, 58), Active = false };
    public new Label Name { get; } = new("", Styles.Small) { Width = 90, Pivot = Pivots.Left };
    public Label Level { get; } = new("", Styles.Small.In(Styles.Blue)) { Right = 8, Top = 150, Pivot = Pivots.TopRight };
    public Bar Health { get; } = new() { Left = 7, Right = 7, Top = 175, Height = 20, Style = Styles.White(14) };
    public override Label BottomText { get; } = new(" ", Styles.Small) { Top = 174, Width = 130 };

    /// <summary>What it costs or brings; the card is longer where it has one.</summary>
    public Label Cost { get; } = new(" ", Styles.Dark(20)) { Top = 197, Width = 130 };

    public Button Info { get; } = new("buildinginfo") { Right = 3, Top = 3, Size = new(32, 32), TouchMargin = 6 };

    public static float HeightWith(bool cost) => High + (cost ? CostRoom : 0);

    public bool HasCost { set => (Size, Cost.Active) = (new(Wide, HeightWith(value)), value); }

    public override void Show(PZMonster zindle)
    {
        base.Show(zindle);
        mark.SpriteName = GoonCardArt.SignOf(zindle.monster.MonsterElement);
        Ribbon.Quality = zindle.monster.Quality;
        Name.Text = zindle.monster.ShorterName is { Length: > 0 } shorter ? shorter : zindle.monster.DisplayName;
        Level.Text = $"L{zindle.level}";
    }

    public override void Darken(bool dark)
    {
        base.Darken(dark);
        Ribbon.Color = dark ? Color.Hex(0xa4a4b8) : Color.White;
    }
}

/// <summary>For the places of the team, and for those that could be fed to another.</summary>
public sealed class MediumGoonFace : GoonFace
{
    readonly Sprite paper = new("listrow") { Inset = 0 };

    public MediumGoonFace() : base(GoonCardArt.mediumBackgrounds, "greymediumsquare", 106, 90)
    {
        Size = new(108, 142);
        (Badge.Left, Badge.Top) = (-4, -4);
        foreach (var part in (Widget[])[paper, Background, Ribbon, Lock, Health, BottomText, Badge, RemoveButton]) Children.Add(part);
    }

    public RarityRibbon Ribbon { get; } = new() { Top = 82, Width = 110 };
    public Sprite Lock { get; } = new("icon-lock") { Top = 22, Size = new(50, 50), Active = false };
    public Bar Health { get; } = new() { Left = -1, Right = -1, Top = 96, Height = 22, Style = Styles.White(14) };
    public override Label BottomText { get; } = new(" ", Styles.Dark(20)) { Bottom = 1, Width = 100 };
    public RemoveButton RemoveButton { get; } = new();

    /// <summary>The paper below the portrait, for a word about it.</summary>
    public bool HasPaper { set => paper.Active = Ribbon.Active = value; }

    public override void Show(PZMonster zindle)
    {
        base.Show(zindle);
        Ribbon.Quality = zindle.monster.Quality;
    }
}

/// <summary>For queues: a bar below the portrait tells the time left.</summary>
public sealed class SmallGoonFace : GoonFace
{
    public SmallGoonFace() : base(GoonCardArt.smallBackgrounds, "greysmallsquare", 88, 70)
    {
        Size = new(88, 114);
        (Badge.Left, Badge.Top) = (-4, -4);
        foreach (var part in (Widget[])[Background, Bar, BottomText, Done, Badge, RemoveButton]) Children.Add(part);
    }

    public Bar Bar { get; } = new() { Left = -2, Right = -2, Bottom = 2, Height = 24, Style = Styles.White(15) };
    public override Label BottomText { get; } = new(" ", Styles.Small) { Bottom = 2, Width = 88 };
    public Sprite Done { get; } = new("requirementmet") { Top = 22, Size = new(48, 48), Active = false };
    public RemoveButton RemoveButton { get; } = new();
}

/// <summary>The red minus at a corner.</summary>
public sealed class RemoveButton : Button
{
    public RemoveButton() : base("redsmallbutton")
    {
        (Right, Top, Size) = (-13, -9, new(44, 38));
        Children.Add(new Sprite("icon-minus") { Size = new(26, 26), Place = new(0, 2) });
    }
}

/// <summary>How rare a Zindle is.</summary>
public sealed class RarityRibbon : Sprite
{
    readonly Label word = new("", Styles.White(17)) { Place = new(0, 6) };

    public RarityRibbon() => Children.Add(word);

    public Quality Quality
    {
        set
        {
            SpriteName = GoonCardArt.ribbonsForRarity.GetValueOrDefault(value, "commonband");
            word.Text = GoonCardArt.ShortRarity(value);
        }
    }
}
