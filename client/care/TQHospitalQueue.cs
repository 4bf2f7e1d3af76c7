/*
 * Draws one hospital's strip: its picture and level, the cards of its patients, the free slots,
 * the time left and the button that shortens it. Init fills the strip from a hospital's queue;
 * after that the heal screen moves single cards with Add and Remove, and the frame update keeps
 * the time going while there are cards. The list of cards decides whether the queue or the note
 * for an empty hospital is seen, so it must change before ShowQueue and RepositionGrid are called.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One hospital: who lies there, how much room is left, how long it takes, and one button for whatever can shorten that now.</summary>
public sealed class TQHospitalQueue : Widget, IUpdate
{
    const float CardRoom = 108, SlideSeconds = 0.3f;

    readonly QueueGrid grid = new() { CellWidth = CardRoom, CellHeight = 140, AnimateSmoothly = true };
    readonly ScrollView queueScrollView = new() { Movement = Movement.Horizontal, Left = 0, Right = 106, Top = 0, Bottom = 0, Margin = 11 };
    /// <summary>
    /// Both lie over the same strip, and ShowQueue fades one in while the other fades out.
    /// </summary>
    readonly Widget emptyQueueRoot = new() { Inset = 0 }, queueRoot = new() { Inset = 0 };
    readonly BuildingPicture hospitalLevelSprite = new("Queuehospital1", 106, 96) { Left = 66, Top = 20 };
    readonly Label levelLabel = new("", Styles.Dark(20)) { Left = 66, Width = 106, Bottom = 20 };
    readonly SlotsSign slots = new() { Right = 10 };
    readonly IconText timeLeftLabel = new("icon-clock", "", Styles.Dark(26), 36) { MaxWidth = 168 };
    readonly TQTimerButton timerButton = new() { Right = 18, Bottom = 20, Size = new(172, 64) };

    TQTimer? healQueueTimer;
    long shownSeconds;

    public TQHospitalQueue()
    {
        Inset = 0;
        var time = new Widget { Right = 18, Top = 22, Size = new(172, 44), Children = { timeLeftLabel } };
        queueScrollView.Children.Add(grid);
        queueRoot.Children.Add(new Sprite("panel-inset") { Left = 232, Right = 206, Top = 16, Bottom = 18, Children = { queueScrollView, slots } });
        foreach (var part in (Widget[])[time, timerButton]) queueRoot.Children.Add(part);
        emptyQueueRoot.Children.Add(new Sprite("panel-inset")
        {
            Left = 232, Right = 18, Top = 16, Bottom = 18, Children = { new Stack { Gap = 14, MaxWidth = 520, Children = { new Sprite("buildingheal") { Height = 64 }, new Label("Who needs a doctor?", Styles.Heading.In(Styles.Plum)) } } },
        });
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = 16, Top = 12, Height = 174, Children = { hospitalLevelSprite, levelLabel, emptyQueueRoot, queueRoot } });
    }

    /// <summary>Ends the healing that the tutorial shows.</summary>
    public bool breakTimerLoop;

    static TQNewHospitalManager Manager => TQNewHospitalManager.instance!;

    public HospitalQueue? hospital { get; private set; }

    /// <summary>The cards of those who lie here.</summary>
    public List<TQGoonCard> currHeals { get; } = [];

    public TQSpeedUpButton speedUpButton => timerButton.speedUpButton;

    /// <summary>
    /// Goes by the cards shown here, not by the timer.
    /// </summary>
    public bool HealDone => currHeals.Count == 0;

    /// <summary>
    /// Without a hospital or its level it only logs, and the strip stays as it was.
    /// </summary>
    public void Init(HospitalQueue? shown, TQMobsterGrid bigGrid)
    {
        if (shown?.level is not { } level)
        {
            TQUtil.LogWarning("Houston, we have a problem");
            return;
        }
        // Only the references go; whoever reuses the strip has to give the old cards back to the
        // big grid beforehand.
        currHeals.Clear();
        (hospital, healQueueTimer, shownSeconds) = (shown, null, -1);
        hospitalLevelSprite.Building = $"Queue{TQUtil.StripExtensions(level.StructInfo.ImgName)}";
        levelLabel.Text = $"LEVEL {level.StructInfo.Level}";
        foreach (var item in shown.healingItems)
        {
            // An item whose Zindle is not found gets no card, so there may be fewer cards than
            // healing items.
            if (item.userMonster is not { } zindle) continue;
            var card = bigGrid.AddCard(zindle, GoonCardMode.HEAL);
            card.SetParent(grid.Node, fly: false);
            card.ShowSmall();
            currHeals.Add(card);
        }
        ShowQueue(instant: true);
        RepositionGrid(smooth: false);
        ShowTimer();
    }

    public void Add(TQGoonCard card)
    {
        card.SetParent(grid.Node);
        card.ShiftBigToSmall();
        currHeals.Add(card);
        // Only the first card has to replace the note for an empty hospital.
        if (currHeals.Count == 1) ShowQueue(instant: false);
        RepositionGrid(smooth: false);
        // Comes after the layout, so that the view scrolls over a grid that already has room for
        // the new card.
        queueScrollView.SetDragAmount(Vector2.UnitX);
    }

    /// <summary>The tutorial heals somebody whom the server does not know: for nothing, as soon as it says so.</summary>
    public void AddTutorialMonster(TQGoonCard card)
    {
        Add(card);
        // Lowered before the routine starts, because a flag left up by an earlier lesson would end
        // the healing at once.
        breakTimerLoop = timeLeftLabel.Active = false;
        timerButton.Init(null, static () => { });
        timerButton.Active = true;
        speedUpButton.Init(null, isFree: true);
        Run(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Until(() => breakTimerLoop);
            currHeals.Clear();
            ShowQueue(instant: false);
        }
    }

    /// <summary>
    /// Takes the card off the list only. The caller still has to move its node elsewhere and then
    /// call RepositionGrid, which also corrects the free slots.
    /// </summary>
    public void Remove(TQGoonCard card)
    {
        currHeals.Remove(card);
        if (currHeals.Count == 0) ShowQueue(instant: false);
    }

    public void RepositionGrid(bool smooth)
    {
        grid.AnimateSmoothly = smooth;
        grid.Reposition();
        // With a queue size of 5 and 2 cards it shows 3; the tutorial always shows 1.
        slots.Show(TQTutorialManager.IsOn ? 1 : (hospital?.queueSize ?? 0) - currHeals.Count, "HOSPITAL");
    }

    /// <summary>
    /// The hospital stays set, but with no cards left the frame update does nothing.
    /// </summary>
    public void Reset() => currHeals.Clear();

    /// <summary>Moves it in from the side, or out to it.</summary>
    public Tween Slide(float from, float to)
    {
        // The holder is moved and not the strip itself. For the next hospital on a page 1000 wide,
        // one holder goes from 0 to -1000 while the other comes from 1000 to 0.
        var holder = Node.Parent!;
        // An earlier slide that is still running would pull the same holder elsewhere.
        holder.StopTweens();
        (holder.Active, holder.Place) = (true, new(from, 0));
        return holder.MoveTo(new Vector2(to, 0), SlideSeconds).With(Ease.OutQuad);
    }

    void SpeedUp()
    {
        if (hospital is not null) Manager.SpeedUp(hospital);
    }

    void IUpdate.Update()
    {
        if (hospital is not null && !HealDone) ShowTimer();
    }

    void ShowTimer()
    {
        // The timer is fetched once and kept until the queue changes; while there is none, each
        // call asks the manager again.
        if (hospital is null || (healQueueTimer ??= Manager.getHealQueueTimer(hospital)) is not { } timer) return;
        var seconds = Math.Max(0, timer.timeLeft) / 1000;
        // Text and button are renewed once a second and not every frame: 61,900 ms and 61,200 ms
        // both count as 61.
        if (seconds == shownSeconds) return;
        shownSeconds = seconds;
        (timeLeftLabel.Active, timeLeftLabel.Text) = (true, TQUtil.TimeStringShort(seconds * 1000));
        timerButton.Init(timer, SpeedUp);
    }

    void ShowQueue(bool instant)
    {
        Fade(queueRoot, currHeals.Count > 0);
        Fade(emptyQueueRoot, currHeals.Count == 0);

        void Fade(Widget part, bool on)
        {
            // Touch changes at once, so a part that is still fading out takes no more taps.
            part.Touchable = on;
            if (on) part.Active = true;
            var fade = part.Node.FadeTo(on ? 1 : 0, instant ? 0 : 0.25f);
            // Puts the end of the fade in place right now, so a freshly filled strip does not show
            // the old state first.
            if (instant) fade.Sample(1);
        }
    }

    protected override void Listen() => Hear(ref TQActionManager.Goon.OnHealQueueChanged, OnHealQueueChanged);

    /// <summary>
    /// The kept timer may no longer fit the queue; dropping it makes the next ShowTimer fetch
    /// another, and -1 makes it write even if the seconds are equal.
    /// </summary>
    void OnHealQueueChanged() => (healQueueTimer, shownSeconds) = (null, -1);

    /// <summary>In the order in which they are healed.</summary>
    sealed class QueueGrid : Grid
    {
        protected override void Sort(List<Node> children) => children.Sort(static (a, b) => PriorityOf(a) - PriorityOf(b));

        /// <summary>
        /// A card without a healing item, such as one the server does not know, goes to the end.
        /// The subtraction above stays in range as long as no priority is negative.
        /// </summary>
        static int PriorityOf(Node node) => node.Get<TQGoonCard>()?.monster?.healingItem?.priority ?? int.MaxValue;
    }
}
