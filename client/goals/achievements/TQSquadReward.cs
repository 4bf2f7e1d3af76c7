/*
 * Draws one squad goal as a card and lets the player collect it or be led to it. The popup calls
 * Init on the same card again after each change, so Init sets every part that depends on the goal.
 * Collecting runs through the achievement manager under loadLock, and the message sent at the end
 * makes the popup call Init once more.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One of the steps that lead into squads: done, the one to do now, or still to come.</summary>
public sealed class TQSquadReward : Sprite
{
    static readonly Color GREY_TEXT_COLOR = Styles.Grey, DARK_GREY_TEXT_COLOR = Styles.Ink, PURPLE_TEXT_COLOR = Styles.Plum;

    readonly Sprite descriptionIcon = new() { Top = 34, Height = 132 }, circleImage = new("darksquadrewardcircle") { Left = 12, Top = 12, Size = new(56, 56) }, numberIcon = new() { Size = new(34, 34) };
    readonly Sprite checkMark = new("greencheck") { Bottom = 28, Height = 56 };
    readonly Label achName = new("", Styles.Dark(24)) { Top = 178, Width = 250 }, progressLabel = new("", Styles.Dark(24));
    readonly IconText gemNumber = new("gemicon", "", Styles.Dark(26), 34);
    readonly MenuButton collectButton = new("green", "COLLECT") { Bottom = 22, Size = new(220, 72) }, goButton = new("green", "GO") { Bottom = 22, Size = new(200, 72) };
    readonly TQLoadLock loadLock = new();

    /// <summary>
    /// Filled by Init, which must have run before either button is tapped, as both rely on it.
    /// </summary>
    TQFullAchievement? fullAchievement;

    public TQSquadReward(TQSquadRewardPopup popup) : base("squadrewardbg")
    {
        Size = new(276, 352);
        circleImage.Children.Add(numberIcon);
        var spinner = new Spinner { Bottom = 34, Active = false };
        loadLock.loadingSprite = spinner.Node;
        loadLock.disableWhileLocked.Add(collectButton.Node);
        Components.Add(loadLock);
        collectButton.OnClick = Redeem;
        goButton.OnClick = () =>
        {
            // The popup goes first, because the route points at things in the town behind it.
            popup.Leave();
            TQAchievementManager.instance!.ShowTutorialArrowFor(fullAchievement!.achievement);
        };
        foreach (var part in (Widget[])
        [
            descriptionIcon, circleImage, achName, new Stack { Top = 214, Gap = 26, Pivot = Pivots.Top, Children = { gemNumber, progressLabel } }, checkMark, collectButton, goButton, spinner,
        ]) Children.Add(part);
    }

    /// <param name="greyScale">It is not what the player should do now.</param>
    public void Init(TQFullAchievement mine, bool greyScale)
    {
        fullAchievement = mine;
        var (achievement, record) = (mine.achievement, mine.userAchievement);
        Name = achievement.Name;
        SpriteName = greyScale ? "squadrewardbggrey" : "squadrewardbg";
        circleImage.SpriteName = greyScale ? "lightsquadrewardcircle" : "darksquadrewardcircle";
        // The rank picks the picture: Lvl 2 gives "greysquadreward2" on a grey card and
        // "greensquadreward2" on the current one.
        numberIcon.SpriteName = $"{(greyScale ? "grey" : "green")}squadreward{achievement.Lvl}";
        (achName.Text, gemNumber.Text, progressLabel.Text) = (achievement.Name, $"{achievement.GemReward}", $"{record.Progress}/{achievement.Quantity}");
        (achName.Color, progressLabel.Color, gemNumber.Label.Color) = greyScale ? (GREY_TEXT_COLOR, GREY_TEXT_COLOR, GREY_TEXT_COLOR) : (DARK_GREY_TEXT_COLOR, DARK_GREY_TEXT_COLOR, PURPLE_TEXT_COLOR);
        // The description is used as the name of a picture here, not as text to read.
        var picture = TQUtil.StripExtensions(achievement.Description);
        // The height is set again in the callback, so that a new picture keeps to the 132 the
        // layout leaves for it.
        TQSpriteUtil.instance?.SetSprite(picture, picture, descriptionIcon, greyScale ? 0.5f : 1, () => descriptionIcon.Height = 132);
        checkMark.Active = record.IsRedeemed;
        // At most one of tick and buttons shows. At 3/5 the current card has GO, at 5/5 COLLECT,
        // and once collected the tick; a grey card that is not collected has none of them.
        collectButton.Active = mine.IsWaiting && !greyScale;
        goButton.Active = !record.IsComplete && !greyScale;
    }

    // The popup shows anew whatever has come of it.
    void Redeem()
    {
        // A second tap while the server is being asked must not send a second request.
        if (loadLock.locked) return;
        var goals = TQAchievementManager.instance!;
        // Run on the manager rather than on this card, so the request does not hang on the popup
        // staying open.
        goals.Run(goals.RedeemAchievement(fullAchievement!, loadLock, isPaid =>
        {
            // The card may be gone by the time the answer comes, and then there is no icon for the
            // gems to fly from.
            if (isPaid && Node.IsLive)
            {
                TQSoundManager.instance?.PlayOneShot(TQSoundManager.collectGems);
                CoinFlight.Instance.LaunchFrom(gemNumber.Icon, ResourceType.Gems);
            }
            // Sent after a failure too. After a success the goal is already marked as redeemed, so
            // the popup moves on to the next one.
            Talcor.MessageBroker.Publish(Talcor.Messages.ACHIEVEMENTS_CHANGED_NOTIFICATION);
        }));
    }
}
