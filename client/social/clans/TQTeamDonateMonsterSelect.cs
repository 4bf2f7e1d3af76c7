using Engine;

namespace Brindlecove;

/// <summary>One of the player's Zindles, to be picked by its portrait: as a face, or to be lent to a squad mate.</summary>
public sealed class TQTeamDonateMonsterSelect : Button
{
    public const float Side = 112;

    readonly Sprite monsterImage = new() { Alpha = 0 };
    readonly EvoBadge evoLabel = new() { Left = 4, Top = 4 };
    readonly Label statusLabel = new("", Styles.White(16)) { Bottom = 8, Width = Side - 12, Active = false };
    readonly Bar healthBar = new() { Left = 8, Right = 8, Bottom = 6, Height = 20, Style = Styles.White(12), Active = false };

    bool isDark;

    public TQTeamDonateMonsterSelect()
    {
        Size = new(Side, Side);
        PressedColor = Color.White;
        foreach (var part in (Widget[])[monsterImage, evoLabel, healthBar, statusLabel]) Children.Add(part);
        OnClick = () => OnMonsterSelect?.Invoke(currMonster!);
    }

    public Action<PZMonster>? OnMonsterSelect { get; set; }

    public PZMonster? currMonster { get; private set; }

    /// <summary>The portrait alone.</summary>
    public void InitAvatarMode(PZMonster zindle)
    {
        currMonster = zindle;
        Name = zindle.monster.DisplayName;
        NormalSprite = GoonCardArt.mediumBackgrounds[zindle.monster.MonsterElement];
        var (bundle, picture) = GoonCardArt.PortraitOf(zindle.monster);
        TQSpriteUtil.instance?.SetSprite(bundle, picture, monsterImage, after: Fit);
    }

    /// <summary>With what keeps it from being lent, if anything does; then it is dark.</summary>
    public void Init(PZMonster zindle, int powerLimit)
    {
        InitAvatarMode(zindle);
        evoLabel.Level = zindle.monster.EvolutionLevel;
        var isTooStrong = zindle.teamCost > powerLimit;
        statusLabel.Text = !zindle.isAvailable || zindle.restricted ? zindle.statusString : isTooStrong ? $"Power: [ff9494]{TQUtil.CommafyNumber(zindle.teamCost)}[-]" : "";
        statusLabel.Active = statusLabel.Text.Length > 0;
        healthBar.Active = !statusLabel.Active;
        (healthBar.Value, healthBar.Text) = ((float)zindle.currHP / Math.Max(1, zindle.maxHP), $"{zindle.currHP}/{zindle.maxHP}");
        TintElements(Lending.WhyNot(zindle, powerLimit) is not null);
    }

    /// <summary>As in all lists, whoever cannot serve is a whole figure in black.</summary>
    public void TintElements(bool darken)
    {
        isDark = darken;
        monsterImage.Silhouette = darken ? Styles.Ink : null;
        if (darken) NormalSprite = "greysquare";
        Fit();
    }

    void Fit()
    {
        if (isDark) monsterImage.Art = Art.Find($"{TQUtil.StripExtensions(currMonster!.monster.ImagePrefix)}Character");
        if (monsterImage.Art is not null) monsterImage.Within(Side - (isDark ? 30 : 20), Side - (isDark ? 38 : 20));
        monsterImage.Place = new(0, isDark ? 7 : 0);
    }
}
