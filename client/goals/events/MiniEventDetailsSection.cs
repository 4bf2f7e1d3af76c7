/*
 * Shows an event's three tiers as a bar with marks, a prize list under each third, and above them
 * either the event's description or the offer to collect a reward. Initialize takes the record and
 * the points, rewrites the fixed texts only for a different event, and then settles the bar, the
 * ticks and which upper section is seen. Arrange turns the stored fill into positions; it runs
 * after Initialize and after a resize, because both the points and the width decide where things
 * stand. The bar and its marks share one scale, so that scale must be changed in both places
 * together.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What the event is about, how far the player is on the way to its three marks, and what each of them gives. A reached one is collected here.</summary>
public sealed class MiniEventDetailsSection : Widget
{
    const float Side = 24, Picture = 328, BarTop = 262, PrizesTop = 326, Gap = 12;

    /// <summary>The bar goes on a little behind the last mark.</summary>
    const float kTierPointsProgressBarExtendBy = 1.1f;

    static readonly Color done = Color.Hex(0x469d00);

    readonly Widget EventInfoSection = new() { Left = Side, Right = Side, Top = 24, Height = 180 };
    readonly MiniEventCollectRewardSection CollectRewardSection = new(isTall: false) { Left = Side, Right = Side, Top = 20, Height = 188 };
    readonly Sprite EventInfoImage = new() { Left = 0, Top = 0 };
    readonly Label EventInfoName = new("", Styles.White(34)) { Left = Picture + 20, Top = 2, Pivot = Pivots.TopLeft, Align = TextAlign.Left };
    readonly Label EventInfoDesc = new("", Styles.Body) { Left = Picture + 20, Top = 56, Pivot = Pivots.TopLeft, Wraps = true };
    readonly IconText EventInfoTimeLeft = new("icon-clock", "", Styles.Dark(26), 40) { Right = 0, Top = 4, Pivot = Pivots.TopRight };
    readonly IconText EventInfoPointsEarned = new("icon-star", "", Styles.Dark(28), 40) { Left = Picture + 20, Bottom = 6, Pivot = Pivots.BottomLeft };
    readonly Bar ProgressBar = new("timersyellow") { Left = Side, Right = Side, Top = BarTop, Height = 36 };
    readonly Label PointCounterLabel = new("", Styles.White(22)) { Width = 56 };
    readonly Sprite PointCounterBox = new("bluenotificationbubble") { Top = BarTop - 10, Size = new(68, 56) };
    /// <summary>
    /// The loops run to EventPoints.Tiers and index marks and prizes by tier - 1, and the prize
    /// lists take their heading colour from tierColors in the same way. Another tier needs an entry
    /// in all three.
    /// </summary>
    readonly TierMark[] marks = [new(1), new(2), new(3)];
    readonly MiniEventTierPrizeList[] prizes = [new(1), new(2), new(3)];

    /// <summary>
    /// The share of the bar that is full, from 0 to 1. It is kept so that a resize can place the
    /// bubble again without the record or the points.
    /// </summary>
    float filled;
    int shownEvent;

    public MiniEventDetailsSection()
    {
        (Name, Inset) = ("Event", 0);
        PointCounterBox.Children.Add(PointCounterLabel);
        foreach (var part in (Widget[])[EventInfoImage, EventInfoName, EventInfoDesc, EventInfoTimeLeft, EventInfoPointsEarned]) EventInfoSection.Children.Add(part);
        foreach (var part in (Widget[])[EventInfoSection, CollectRewardSection, ProgressBar, .. marks, PointCounterBox, .. prizes]) Children.Add(part);
    }

    public string TimeLeft { set => EventInfoTimeLeft.Text = value; }

    /// <summary>Nothing more can be had of it.</summary>
    public void End()
    {
        (EventInfoSection.Active, CollectRewardSection.Active) = (true, false);
        TimeLeft = "ENDED";
    }

    public void Initialize(UserMiniEventProto record, int points)
    {
        // Names, picture and prize cells are rebuilt only when the timetable id changes, so a mere
        // gain of points leaves them standing.
        if (shownEvent != record.MiniEventTimetableId) Describe(record);
        shownEvent = record.MiniEventTimetableId;
        EventInfoPointsEarned.Text = PointCounterLabel.Text = TQUtil.CommafyNumber(points);
        var isFull = points >= EventPoints.Wanted(record, EventPoints.Tiers);
        // The last mark stands at 1 / 1.1, about 0.91 of the bar. Reaching it fills the bar to its
        // end instead of stopping at the mark.
        filled = isFull ? 1 : NonLinearPercentageForPointsEarned(record, points);
        ProgressBar.Value = filled;
        for (var tier = 1; tier <= EventPoints.Tiers; tier++) marks[tier - 1].IsReached = prizes[tier - 1].IsReached = points >= EventPoints.Wanted(record, tier);
        // Tiers count from 1, so the 0 that FirstOrDefault gives for an empty sequence can mean
        // that nothing waits. With several waiting, the first is offered.
        var waiting = EventPoints.Waiting(record).FirstOrDefault();
        (EventInfoSection.Active, CollectRewardSection.Active) = (waiting == 0, waiting > 0);
        PointCounterBox.Active = !isFull && waiting == 0;
        // The section wants a plain yes or no, so the reply is reduced to whether its status is
        // Success. The tier number is captured here, which keeps the claim tied to the tier named
        // in the title.
        if (waiting > 0) CollectRewardSection.Show($"Your Tier {waiting} Reward is Ready!", EventPoints.Prizes(record, waiting), answered => TQMiniEventManager.instance!.HandleRedeemMiniEventRewardInitiatedByUserWithCallback(
            reply => answered(reply.Status == ResponseStatus.Success), waiting));
        // The bubble's place depends on filled, so this has to come after it is set.
        Arrange();
    }

    /// <summary>Each tier takes a third of the way, however many points it needs.</summary>
    static float NonLinearPercentageForPointsEarned(UserMiniEventProto record, int points)
    {
        var (share, from) = (0f, 0);
        for (var tier = 1; tier <= EventPoints.Tiers; tier++)
        {
            var to = EventPoints.Wanted(record, tier);
            // With tiers at 100, 300 and 600, 200 points pass the first, leaving share at 1/3 and
            // from at 100. Half of the second stretch is done, so the sum is 1/3 + 0.5/3 = 0.5,
            // and dividing by 1.1 gives about 0.45. The cast keeps the division from being one of
            // whole numbers, which would drop the part within a tier.
            if (points < to) return (share + (points - from) / (float)(to - from) / EventPoints.Tiers) / kTierPointsProgressBarExtendBy;
            (share, from) = (tier / (float)EventPoints.Tiers, to);
        }
        return 1;
    }

    void Describe(UserMiniEventProto record)
    {
        var running = record.MiniEvent;
        (EventInfoName.Text, EventInfoDesc.Text) = (running.Name, running.Desc);
        // The picture is fitted into its 328 by 180 box in the callback, once the sprite has been
        // set.
        TQSpriteUtil.instance?.SetSprite(TQUtil.StripExtensions(running.Icon), TQUtil.StripExtensions(running.Img), EventInfoImage, after: () => EventInfoImage.Within(Picture, 180));
        for (var tier = 1; tier <= EventPoints.Tiers; tier++)
        {
            marks[tier - 1].Text = $"Tier {tier} / {TQUtil.CommafyNumber(EventPoints.Wanted(record, tier))}";
            prizes[tier - 1].UpdateForTier(EventPoints.Prizes(record, tier));
        }
    }

    protected override void OnResize()
    {
        base.OnResize();
        Arrange();
    }

    void Arrange()
    {
        var room = Width - 2 * Side;
        // Without a width yet there is nothing to divide, and the label widths below would come
        // out negative. OnResize calls again when the size changes.
        if (room <= 0) return;
        EventInfoName.Width = room - Picture - 190;
        EventInfoDesc.Width = room - Picture - 40;
        // The bubble is 68 wide, so taking off 34 centres it on the end of the fill. On an empty
        // bar that would be 24 - 34 = -10, and the lower bound holds it at 18.
        PointCounterBox.Left = Math.Max(Side - 6, Side + filled * room - 34);
        // Three lists share the room with two gaps between them: a room of 1000 leaves (1000 - 24)
        // / 3, about 325 for each.
        var wide = (room - 2 * Gap) / EventPoints.Tiers;
        for (var i = 0; i < EventPoints.Tiers; i++)
        {
            // This is the same scale as the fill: in a room of 1100 the first mark is centred 1100
            // / 3 / 1.1, about 333, from the bar's left end, just where the fill stops when that
            // tier is reached. Half of Wide is taken off because Left is the edge.
            marks[i].Left = Side + room * (i + 1) / EventPoints.Tiers / kTierPointsProgressBarExtendBy - TierMark.Wide / 2;
            (prizes[i].Left, prizes[i].Width) = (Side + i * (wide + Gap), wide);
        }
    }

    /// <summary>Where a tier is reached.</summary>
    sealed class TierMark : Widget
    {
        public const float Wide = 200;

        readonly Label label = new("", Styles.Dark(20)) { Top = 8 };
        readonly Sprite tick = new("requirementmet") { Place = new(0, -22), Size = new(44, 44) };
        readonly ColorBox line = new(Styles.Lilac) { Place = new(0, -22), Size = new(5, 28), Radius = 2 };

        public TierMark(int tier)
        {
            (Name, Top, Size) = ($"Tier{tier}", BarTop - 46, new(Wide, 84));
            foreach (var part in (Widget[])[label, line, tick]) Children.Add(part);
        }

        public string Text { set => label.Text = value; }

        /// <summary>
        /// Tick and line stand in the same place, so one replaces the other.
        /// </summary>
        public bool IsReached
        {
            set
            {
                (tick.Active, line.Active) = (value, !value);
                label.Color = value ? done : Styles.Ink;
            }
        }
    }

    /// <summary>What a tier gives.</summary>
    sealed class MiniEventTierPrizeList : Sprite
    {
        static readonly Color[] tierColors = [Color.Hex(0xb56c16), Color.Hex(0x535758), Color.Hex(0x8f6200)];

        readonly Sprite TierCheckMark = new("greencheck") { Right = 20, Top = 8, Height = 30 };
        readonly Stack TierPrizesGrid = new(Arrangement.Vertical) { Top = 46, Gap = 6, Pivot = Pivots.Top };
        /// <summary>
        /// The rewards are kept because their cells must be made anew whenever the width changes.
        /// </summary>
        readonly List<RewardProto> shown = [];

        public MiniEventTierPrizeList(int tier) : base("panel-inset")
        {
            (Name, Top, Height) = ($"Prizes{tier}", PrizesTop, 188);
            Children.Add(new Label($"TIER {tier} PRIZE", Styles.Dark(22).In(tierColors[tier - 1])) { Top = 8 });
            Children.Add(TierCheckMark);
            Children.Add(TierPrizesGrid);
        }

        public bool IsReached { set => TierCheckMark.Active = value; }

        public void UpdateForTier(IEnumerable<RewardProto> rewards)
        {
            shown.Clear();
            shown.AddRange(rewards);
            ShowPrizes();
        }

        protected override void OnResize()
        {
            base.OnResize();
            ShowPrizes();
        }

        void ShowPrizes()
        {
            // The copy lets cells be destroyed without disturbing the walk over the children.
            foreach (var old in TierPrizesGrid.Node.Children.ToArray()) old.Destroy();
            // A cell takes its width when it is constructed. While the list has none, the grid
            // stays empty, and OnResize fills it from shown.
            if (Width > 0) foreach (var prize in shown) TierPrizesGrid.Children.Add(new MiniEventPrizeTierCell(prize, Width - 24));
        }
    }
}
