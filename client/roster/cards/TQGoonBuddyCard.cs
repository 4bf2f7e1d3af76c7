/*
 * Shows an evolution partner as a small portrait on its element's background. SetBuddyFor keeps
 * the partner and requests the picture, which reaches Show through a callback. TintElement is
 * called after it to darken the result, and Disable hides the card and drops the pair.
 */
using Engine;

namespace Brindlecove;

/// <summary>The partner in an evolution, beside the other one with a plus between them.</summary>
public sealed class TQGoonBuddyCard : Widget
{
    readonly Sprite goonPose = new() { Place = new(0, 1), Alpha = 0 }, BG = new() { Size = new(58, 58) };
    PZMonster? monster;

    public TQGoonBuddyCard()
    {
        Size = new(58, 58);
        BG.Children.Add(goonPose);
        Children.Add(BG);
        Children.Add(new Sprite("icon-plus") { Place = new(-27, 0), Size = new(24, 24) });
    }

    public TQEvoItem? BuddyEvoItem { get; private set; }

    public void SetBuddyFor(PZMonster zindle, TQEvoItem evoItem)
    {
        (monster, BuddyEvoItem, Active) = (zindle, evoItem, true);
        BG.SpriteName = GoonCardArt.smallBackgrounds[zindle.monster.MonsterElement];
        var (bundle, picture) = GoonCardArt.PortraitOf(zindle.monster);
        TQSpriteUtil.instance?.SetSprite(bundle, picture, zindle.monster.MonsterId, Show);
    }

    public void TintElement(bool darken)
    {
        goonPose.Silhouette = darken ? Styles.Ink : null;
        // Passing false leaves a grey background as it is; the element's sprite returns with the
        // next SetBuddyFor.
        if (darken) BG.SpriteName = "greysmallsquare";
    }

    public void Disable() => (BuddyEvoItem, Active) = (null, false);

    void Show(int monsterId, Art? picture)
    {
        // A picture can arrive after the partner has changed, so one with another id is dropped.
        if (monster?.monster.MonsterId != monsterId || picture is null) return;
        (goonPose.Art, goonPose.Alpha) = (picture, 1);
        goonPose.Within(46, 46);
    }
}
