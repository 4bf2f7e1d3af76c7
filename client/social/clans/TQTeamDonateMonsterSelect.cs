using Engine;

namespace Brindlecove;

/// <summary>One of the player's Zindles, to be picked by its portrait.</summary>
[Pending("what a Zindle needs to be lent to a squad mate")]
public sealed class TQTeamDonateMonsterSelect : Button
{
    public const float Side = 112;

    readonly Sprite monsterImage = new() { Alpha = 0 };

    public TQTeamDonateMonsterSelect()
    {
        Size = new(Side, Side);
        PressedColor = Color.White;
        Children.Add(monsterImage);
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
        TQSpriteUtil.instance?.SetSprite(bundle, picture, monsterImage, after: () => monsterImage.Within(Side - 20, Side - 20));
    }
}
