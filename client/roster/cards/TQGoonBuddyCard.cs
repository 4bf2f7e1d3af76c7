using Engine;

namespace Brindlecove;

/// <summary>The partner in an evolution, laid over the card of the other one.</summary>
public sealed class TQGoonBuddyCard : Widget
{
    readonly Sprite goonPose = new() { Place = new(0, 1), Alpha = 0 };
    readonly Sprite BG;
    readonly Label nameLabel = new("", Styles.Small) { Place = new(0, -60), Width = 130 };
    PZMonster? monster;

    public TQGoonBuddyCard()
    {
        Size = new(144, 150);
        BG = new Sprite { Place = new(0, 16), Size = new(132, 132), Children = { goonPose } };
        Children.Add(new Sprite("listrow") { Inset = 0 });
        Children.Add(BG);
        Children.Add(nameLabel);
    }

    public TQEvoItem? BuddyEvoItem { get; private set; }

    public void SetBuddyFor(PZMonster zindle, TQEvoItem evoItem)
    {
        (monster, BuddyEvoItem, Active) = (zindle, evoItem, true);
        BG.SpriteName = GoonCardArt.backgroundsForElements[zindle.monster.MonsterElement];
        nameLabel.Text = $"{zindle.monster.DisplayName} [2465c2]L{zindle.level}[-]";
        var (bundle, picture) = GoonCardArt.PortraitOf(zindle.monster);
        TQSpriteUtil.instance?.SetSprite(bundle, picture, zindle.monster.MonsterId, Show);
    }

    public void TintElement(bool darken)
    {
        goonPose.Silhouette = darken ? Styles.Ink : null;
        if (darken) BG.SpriteName = "greysquare";
    }

    public void Disable() => (BuddyEvoItem, Active) = (null, false);

    void Show(int monsterId, Art? picture)
    {
        if (monster?.monster.MonsterId != monsterId || picture is null) return;
        (goonPose.Art, goonPose.Alpha) = (picture, 1);
        goonPose.Within(114, 114);
    }
}
