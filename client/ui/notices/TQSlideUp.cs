/*
 * Shows short messages on one strip at the bottom edge, one after another. Make builds the nodes
 * and hands them to the component, which publishes itself as instance when created. Each Queue
 * call starts its own Slide routine, which waits until isSliding is free, fills the shared labels
 * and pictures, and plays the tween once.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A strip that slides up with a Zindle's card and a line about it, one at a time.</summary>
public sealed class TQSlideUp : Component
{
    /// <summary>
    /// Seen is the whole tween. The curve reaches 1 at an eighth of it, so the strip rises for 0.25
    /// seconds, stays for 1.5 and sinks for 0.25.
    /// </summary>
    const float Seen = 2, Hidden = -52;

    public static TQSlideUp? instance;

    bool isSliding;

    public required Label topLabel { get; init; }
    public required Label bottomLabel { get; init; }
    public required Label progressLabel { get; init; }
    public required Sprite goonBg { get; init; }
    public required Sprite goonSprite { get; init; }
    public required TweenPosition slideTween { get; init; }

    public static Node Make()
    {
        var (top, bottom, progress) = (new Label("", Styles.Small.In(Styles.Lilac)), new Label("", Styles.Button), new Label("", Styles.Number) { Right = 16 });
        var card = new Sprite { Size = new(56, 56) };
        var back = new Sprite("greenmediumsquare") { Left = 12, Size = new(64, 64), Children = { card } };
        // It rises, waits to be read, and sinks again.
        var slide = new TweenPosition { From = new(0, Hidden, 0), To = new(0, 60, 0), Duration = Seen, Curve = static t => Math.Clamp(Math.Min(t, 1 - t) * 8, 0, 1) };
        return new Panel
        {
            Name = "SlideUp",
            Children =
            {
                new Widget
                {
                    Bottom = 0, Size = new(400, 0),
                    Children =
                    {
                        new Sprite("panel-dark")
                        {
                            // Starts at the tween's From, so the strip is already down before the
                            // first message plays.
                            Size = new(400, 88), Place = new(0, Hidden), Components = { slide },
                            Children = { back, new Stack(Arrangement.Vertical) { Left = 92, Gap = -4, Pivot = Pivots.Left, Children = { top, bottom } }, progress },
                        },
                    },
                },
            },
            Components = { new TQSlideUp { topLabel = top, bottomLabel = bottom, progressLabel = progress, goonBg = back, goonSprite = card, slideTween = slide } },
        }.Node;
    }

    /// <summary>
    /// Returns at once; the texts wait inside the routine, not in a list.
    /// </summary>
    public void Queue(string top, string bot, string progress, string bgName, string goonImgPrefix) => Run(Slide(top, bot, progress, bgName, goonImgPrefix));

    public void QueueQuestProgress(UserQuestJobProto userJob, QuestJobProto job, FullQuestProto quest) =>
        Queue("PROGRESS ALERT", quest.Name, $"{userJob.Progress}/{job.Quantity}", "greenmediumsquare", quest.QuestGiverImagePrefix);

    /// <summary>
    /// The element chooses the background: Fire gives "firesmallsquare", while Rock gives
    /// "earthsmallsquare".
    /// </summary>
    public void QueueMonsterFinishHealing(PZMonster monster) =>
        Queue("HEALING COMPLETE", monster.monster.DisplayName, "Done!", SmallBackground(monster.monster.MonsterElement), monster.monster.ImagePrefix);

    protected override void OnCreate() => instance = this;

    IEnumerator<Wait> Slide(string top, string bot, string progress, string bgName, string goonImgPrefix)
    {
        while (isSliding) yield return Wait.Frame;
        (topLabel.Text, bottomLabel.Text, progressLabel.Text, goonBg.SpriteName) = (top, bot, progress, bgName);
        // Without a TQSpriteUtil instance the card keeps the picture it had.
        TQSpriteUtil.instance?.SetSprite(goonImgPrefix, $"{goonImgPrefix}Card", goonSprite, dontMakePixelPerfect: true);
        // A finished run leaves Progress at its end; without this reset the wait below could be
        // over at once.
        slideTween.ResetToBeginning();
        slideTween.PlayForward();
        // No yield lies between seeing the flag free and setting it, so two waiting routines
        // cannot both take the strip.
        isSliding = true;
        while (slideTween.Progress < 1) yield return Wait.Frame;
        // Lets a waiting routine go on when it next checks, with the strip down again.
        isSliding = false;
    }

    // Rock borrows the pictures of earth.
    static string SmallBackground(Element element) => element switch
    {
        Element.Rock => "earthsmallsquare",
        Element.NoElement => "nightsmallsquare",
        _ => $"{element.ToString().ToLowerInvariant()}smallsquare",
    };
}
