/*
 * Shows the squad goals side by side and marks the first uncollected one as current. The
 * constructor makes the cards once; Init then fills them, places the arrow and sets the ribbon,
 * and runs again on each achievement message while the popup is enabled.
 */
using Engine;
using Talcor;

namespace Brindlecove;

/// <summary>The steps that lead into squads, with an arrow at the one that comes now.</summary>
public sealed class TQSquadRewardPopup : PopupWindow
{
    readonly Stack questViews = new() { Bottom = 36, Gap = 20, Pivot = Pivots.Bottom };
    readonly Sprite squadRewardArrow = new("arrow-pointer")
    {
        Width = 56, Components = { new TweenPosition { Duration = 0.6f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong, Enabled = true } },
    };

    public TQSquadRewardPopup() : base("", new(960, 500))
    {
        (Name, Ribbon.Tone) = ("SquadGoals", "purple");
        // One card for each id, in the order of the list, which Init relies on when it pairs goals
        // with cards.
        foreach (var _ in TQAchievementManager.instance!.clanRewardAchievementIds) questViews.Children.Add(new TQSquadReward(this));
        Children.Add(questViews);
        Children.Add(squadRewardArrow);
        Init();
    }

    /// <summary>Makes way for what the player is shown next.</summary>
    public void Leave() => TQPopupManager.instance.ClosePopupIfTop(Popup);

    protected override void OnEnable()
    {
        base.OnEnable();
        MessageBroker.Subscribe(Messages.ACHIEVEMENTS_CHANGED_NOTIFICATION, OnChanged);
        TQBuildingManager.instance?.FullDeselect();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        MessageBroker.UnSubscribe(Messages.ACHIEVEMENTS_CHANGED_NOTIFICATION, OnChanged);
    }

    void OnChanged(string path, Dictionary<string, object?>? values) => Init();

    // The first one that is not collected is what the player should do now.
    void Init()
    {
        var goals = TQAchievementManager.instance!;
        // Ids that no achievement is known for drop out here; the rest keep their order.
        var steps = goals.clanRewardAchievementIds.Select(goals.Of).OfType<TQFullAchievement>().ToList();
        var now = steps.Find(static step => !step.userAchievement.IsRedeemed);
        // Zip stops at the shorter side, so cards beyond the last known goal are not filled. With
        // everything collected, now is null and all the filled cards are grey.
        foreach (var (step, view) in steps.Zip(questViews.Node.Children.Select(static node => node.Get<TQSquadReward>()!))) view.Init(step, greyScale: step != now);
        questViews.Reposition();
        squadRewardArrow.Active = now is not null;
        Ribbon.Text = now is null ? "ALL DONE!" : $"{now.achievement.Name.ToUpperInvariant()} TO EARN FREE (g)";
        if (now is null) return;
        var nod = squadRewardArrow.Node.Get<TweenPosition>()!;
        // 296 is the card's width of 276 plus the gap of 20, and must change with them. Three
        // goals give -296, 0 and 296; four give -444, -148, 148 and 444.
        var x = (steps.IndexOf(now) - (steps.Count - 1) / 2f) * 296;
        (nod.From, nod.To) = (new(x, 190, 0), new(x, 200, 0));
    }
}
