/*
 * Draws one row of the log and collects its reward. The constructor builds the widgets once, Init
 * fills them from an achievement, and OnResize spreads them over the width. Redeem asks the
 * achievement manager for the reward and, when it is paid, hands the row to the log to be
 * replaced. Init must come before Redeem or Achievement, since both rely on the achievement it
 * stores.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One achievement in the log: what to do, how far the player is, and the gems to collect once it is done.</summary>
public sealed class TQAchievementEntry : Sprite
{
    public const float High = 92;
    const int Ranks = 4;
    const float Slides = 0.3f;

    readonly Label rankNumber = new("", Styles.White(20)) { Place = new(0, 1) }, achName = Line(Styles.Name, 8), achDescription = Line(Styles.Small, 39);
    readonly Sprite[] stars = [.. Enumerable.Range(0, Ranks).Select(static _ => new Sprite("emptyachievementstar") { Size = new(34, 34) })];
    readonly IconText gemNumber = new("gemicon", "", Styles.Dark(26), 36) { Pivot = Pivots.Left };
    readonly Stack rankStars;
    readonly Bar fillBar = new() { Right = 16, Height = 36 };
    readonly MenuButton collect = new("green", "COLLECT") { Right = 16, Height = 62 };
    readonly TQLoadLock loadLock = new();

    TQFullAchievement? fullAchievement;

    public TQAchievementEntry() : base("listrow")
    {
        (Name, Size) = ("Achievement", new(996, High));
        rankStars = new Stack { Gap = 0, Pivot = Pivots.Left, Children = { stars } };
        // The spinner starts hidden and is handed to the lock, as is the button below, so that
        // both follow the state of the request.
        var spinner = new Spinner { Right = 120, Size = new(44, 44), Active = false };
        (loadLock.loadingSprite, collect.OnClick) = (spinner.Node, Redeem);
        loadLock.disableWhileLocked.Add(collect.Node);
        Components.Add(loadLock);
        (achDescription.Wraps, achDescription.Align, achDescription.Height, achDescription.Pivot) = (true, TextAlign.Left, 42, Pivots.Left);
        foreach (var part in (Widget[])
        [
            new Sprite("achievementmedal") { Left = 16, Height = 70 }, new Sprite("bluenotificationbubble") { Left = 58, Bottom = 8, Size = new(32, 32), Children = { rankNumber } },
            achName, achDescription, rankStars, gemNumber, fillBar, collect, spinner,
        ]) Children.Add(part);
    }

    public TQFullAchievement Achievement => fullAchievement!;

    public void Init(TQFullAchievement mine)
    {
        fullAchievement = mine;
        var (achievement, record) = (mine.achievement, mine.userAchievement);
        (Name, Alpha) = (achievement.Name, 1);
        (achName.Text, achDescription.Text, gemNumber.Text, rankNumber.Text) = (achievement.Name, achievement.Description, TQUtil.CommafyNumber(achievement.GemReward), $"{achievement.Lvl - 1}");
        // At least 1 is divided by, so a quantity of 0 does no harm, and the cast keeps the
        // fraction: 3 of 12 gives 0.25.
        fillBar.Value = record.IsRedeemed ? 1 : record.Progress / (float)Math.Max(1, achievement.Quantity);
        fillBar.Text = record.IsRedeemed ? "Complete" : $"{TQUtil.CommafyNumber(record.Progress)} / {TQUtil.CommafyNumber(achievement.Quantity)}";
        // The rank on show has a full star only once it is redeemed. At level 2 of 3, not
        // redeemed, the first star is full, the next two are empty and the fourth is hidden.
        var (full, ranks) = (record.IsRedeemed ? achievement.Lvl : achievement.Lvl - 1, RanksOf(mine));
        for (var i = 0; i < Ranks; i++) (stars[i].SpriteName, stars[i].Active) = (i < full ? "fullachievementstar" : "emptyachievementstar", i < ranks);
        (collect.Active, fillBar.Active) = (mine.IsWaiting, !mine.IsWaiting);
    }

    // Once it is paid the next rank takes its place. A refusal leaves it where it is.
    public void Redeem()
    {
        // A second press while the first request still runs is dropped.
        if (loadLock.locked) return;
        // The achievement is remembered, because the row may show another one by the time the
        // answer comes.
        var (goals, asked) = (TQAchievementManager.instance!, fullAchievement!);
        goals.Run(goals.RedeemAchievement(asked, loadLock, isPaid =>
        {
            // Without this check a late answer would play its effects on, and replace, a row that
            // has moved on or is gone.
            if (!isPaid || fullAchievement != asked || !Node.IsLive) return;
            TQSoundManager.instance?.PlayOneShot(TQSoundManager.collectGems);
            CoinFlight.Instance.LaunchFrom(gemNumber.Icon, ResourceType.Gems);
            TQQuestLog.instance?.Replace(this);
        }));
    }

    public IEnumerator<Wait> SlideOut()
    {
        collect.Active = false;
        // The way is the row's own width and 60 more: 1056 to the left for a row 996 wide. The
        // routine goes on when the move is over.
        yield return Node.MoveTo(Place with { X = Place.X - Width - 60 }, Slides).With(Ease.InQuad);
    }

    public void SlideIn()
    {
        // The resting place is read before the row is put to the right of it, or the move would
        // have no end to go to.
        var place = Place;
        Place = place with { X = place.X + Width + 60 };
        Node.MoveTo(place, Slides).With(Ease.OutQuad);
    }

    protected override void OnResize()
    {
        base.OnResize();
        // What to do needs a third of the row, what comes of it the rest.
        var middle = Width * 0.45f;
        // The texts start at 100, so they end 10 before the stars. In a row 996 wide the middle is
        // 448.2 and they get 338.2.
        achName.Width = achDescription.Width = middle - 110;
        rankStars.Left = middle;
        gemNumber.Left = middle + Ranks * 34 + 14;
        // Needs the gem's place from the step before. Bar and button share one spot, as Init shows
        // only one of them.
        fillBar.Width = collect.Width = Width - gemNumber.Left.Value - 116;
    }

    /// <summary>
    /// Follows the successors to the last rank and takes its level as the number of ranks, so the
    /// chain must have an end.
    /// </summary>
    static int RanksOf(TQFullAchievement mine)
    {
        var last = mine;
        while (last.successor is { } next) last = next;
        return last.achievement.Lvl;
    }

    static Label Line(TextStyle style, float top) => new("", style) { Left = 100, Top = top, Pivot = Pivots.TopLeft };
}
