/*
 * Shows one job with its team, in one of three states: closed while job is null, picking, or away.
 * Open sets the state and fills it, Pick and Remove move cards between the grid and the team, and
 * Start hands the team to the manager. The cards list holds the team in both open states, and
 * Calculate derives the bars, the free places and the start button from it, so it has to run after
 * a change of the team. While away, Update keeps the clock going from the manager's time left.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The team for a job, against what the job asks for: being picked, or away already.</summary>
public sealed class MiniJobTeamView : Widget, IUpdate
{
    const float CardRoom = 104, Roomy = 330;

    readonly Label hint = new("", Styles.Heading.In(Styles.Plum));
    readonly Widget empty = new() { Inset = 0 }, open = new() { Inset = 0, Active = false };
    readonly Grid teamGrid = new() { CellWidth = CardRoom, CellHeight = 92, AnimateSmoothly = true };
    readonly Label allSlotsLabel = new("", Styles.Heading.In(Styles.Plum));
    readonly SlotsSign slots = new() { Right = 8 };
    readonly Bar reqHpBar = new("timersgreen") { Bottom = 22, Height = 36 }, reqAtkBar = new("bar-fill-red") { Bottom = 22, Height = 36 };
    readonly IconText time = new("icon-clock", "", Styles.Dark(26), 36);
    readonly MenuButton engageButton = new("green", "Start!", "engagearrow") { Right = 20, Top = 70, Size = new(168, 64) };
    readonly TQTimerButton timerButton = new() { Right = 20, Top = 70, Size = new(168, 64) };
    readonly Sprite head = new("itemsquare") { Left = 0, Right = 0, Top = 0, Height = 212 }, picker = new("itemsquare") { Left = 0, Right = 0, Top = 224, Bottom = 0 };
    readonly Sprite away = new("itemsquare") { Left = 0, Right = 0, Top = 224, Bottom = 0 };
    readonly Stack prizes = new() { Gap = 14 };
    readonly TQMobsterGrid grid = new() { Left = 20, Right = 16, Top = 18, Bottom = 18, EmptyText = "Nobody has time for this right now" };
    readonly List<TQGoonCard> cards = [];
    UserMiniJobProto? job;
    /// <summary>
    /// isLeaving holds from the tap on start until the answer, and locks the team meanwhile.
    /// </summary>
    bool isAway, isLeaving;
    /// <summary>
    /// Open sets this to -1, so that the first update writes the clock even at 0 seconds.
    /// </summary>
    long shownSeconds;

    public MiniJobTeamView()
    {
        empty.Children.Add(new Sprite("itemsquare")
        {
            Inset = 0,
            Children = { new Stack(Arrangement.Vertical) { Gap = 14, Children = { new Sprite("minijobsbuilding") { Height = 120 }, hint } } },
        });
        head.Children.Add(new Sprite("panel-inset") { Left = 20, Right = 204, Top = 20, Height = 120, Children = { teamGrid, allSlotsLabel, slots } });
        head.Children.Add(new Widget { Right = 20, Top = 22, Size = new(168, 40), Children = { time } });
        foreach (var part in (Widget[])[engageButton, timerButton, reqHpBar, reqAtkBar]) head.Children.Add(part);
        picker.Children.Add(grid);
        away.Children.Add(new Stack(Arrangement.Vertical) { Gap = 20, Children = { new Label("They will bring you", Styles.Heading.In(Styles.Plum)), prizes } });
        open.Children.Add(away);
        open.Children.Add(head);
        open.Children.Add(picker);
        Children.Add(empty);
        Children.Add(open);
        engageButton.OnClick = Start;
    }

    static TQMiniJobManager Manager => TQMiniJobManager.instance!;

    int Health => cards.Sum(card => card.monster!.currHP);

    /// <summary>
    /// Each damage loses its fraction before the sum: 10.7 and 10.7 give 20, not 21.
    /// </summary>
    int Attack => cards.Sum(card => (int)card.monster!.totalDamage);

    public void Open(UserMiniJobProto wanted, UserMiniJobProto? running)
    {
        // Comes first because it still reads the old isAway to tell which cards to pool.
        Clear();
        (job, isAway, shownSeconds) = (running ?? wanted, running is not null, -1);
        (empty.Active, open.Active, picker.Active, away.Active) = (false, true, !isAway, isAway);
        engageButton.Active = !isAway;
        if (isAway) ShowRunning();
        else
        {
            timerButton.Active = false;
            time.Text = TQUtil.TimeStringShort(MiniJobs.Milliseconds(job));
            grid.Init(GoonScreenMode.MINIJOB, recycle: true);
        }
        Calculate();
    }

    public void Close()
    {
        Clear();
        job = null;
        (empty.Active, open.Active) = (true, false);
        hint.Text = Manager.currActiveJob is null ? "Pick a job, then who does it" : "Your team is at work!";
    }

    /// <summary>The card flies into the team.</summary>
    public void Pick(TQGoonCard card)
    {
        // While a request is under way the team must stay as it was sent.
        if (job is null || isLeaving || cards.Contains(card)) return;
        if (cards.Count >= job.MiniJob.MaxNumMonstersAllowed)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("You can't send any more Heroes on this mini job.");
            return;
        }
        grid.TakeOut(card);
        card.SetParent(teamGrid.Node);
        card.ShiftJobToSmall();
        cards.Add(card);
        Calculate();
    }

    /// <summary>And back to its place in the list.</summary>
    public void Remove(TQGoonCard card)
    {
        // List.Remove doubles as the test whether the card is in the team, so a card from
        // elsewhere is not put into the grid.
        if (isAway || isLeaving || !cards.Remove(card)) return;
        card.ShiftSmallToJob();
        grid.PutBack(card);
        Calculate();
    }

    void Clear()
    {
        grid.RecycleCards();
        // The cards of a running team were fetched by this view itself, in ShowRunning; picked
        // ones came out of the grid.
        if (isAway)
            foreach (var card in cards) card.Pool();
        cards.Clear();
        (isAway, isLeaving) = (false, false);
    }

    void ShowRunning()
    {
        foreach (var uuid in job!.UserMonsterUuids)
        {
            // An id without a monster is skipped, so there may be fewer cards than ids.
            if (TQMonsterManager.instance?.GetMonsterByMonsterUUID(uuid) is not { } zindle) continue;
            var card = TQMobsterGrid.GetNewGoonCard(zindle, GoonCardMode.MINI_JOB, teamGrid.Node);
            card.ShowSmall();
            cards.Add(card);
        }
        MiniJobCollection.ShowRewards(prizes, job.MiniJob);
        timerButton.Init(Manager.jobTimer, Manager.SpeedUpActiveMinijob);
    }

    // What they bring together, and whether that is enough.
    void Calculate()
    {
        var (wanted, free) = (job!.MiniJob, job.MiniJob.MaxNumMonstersAllowed - cards.Count);
        PlaceTeam(wanted.MaxNumMonstersAllowed);
        Fill(reqHpBar, "REQ. HP", Health, wanted.HpRequired);
        Fill(reqAtkBar, "REQ. ATK", Attack, wanted.AtkRequired);
        allSlotsLabel.Text = $"{wanted.MaxNumMonstersAllowed} Slot{(wanted.MaxNumMonstersAllowed > 1 ? "s" : "")} Available";
        (allSlotsLabel.Active, slots.Active) = (cards.Count == 0, cards.Count > 0);
        // A team that is away shows no free places, even if it went out with fewer than allowed.
        slots.Show(isAway ? 0 : free, "SLOTS", blank: "");
        engageButton.Usable = !isLeaving && MiniJobs.IsEnough(wanted, TQWhiteboard.records.Benefits, [.. cards.Select(card => (card.monster!.growth, card.monster.currHP))]);
    }

    // In narrow windows the places get smaller, and stand in two lines, so that all of them fit beside the sign.
    void PlaceTeam(int places)
    {
        // 224 is what the inset panel leaves free at both sides, 20 and 204.
        var room = head.Width - 224;
        var (isNarrow, isTwo) = (room < Roomy, room < Roomy && places > 3);
        slots.Scale = isNarrow ? 0.8f : 1;
        teamGrid.MaxPerLine = isTwo ? (places + 1) / 2 : places;
        // The largest scale that fits beside the sign, up to 1, or up to 0.6 in two lines, where
        // two rows of 92 take about 110 of the panel's 120. With a room of 276, five places and a
        // sign 60 wide there are three places per line: 208 / 312 is 0.67, so 0.6 holds.
        var size = Math.Min(isTwo ? 0.6f : 1, (room - slots.Width * slots.Scale - 20) / (teamGrid.MaxPerLine * CardRoom));
        (teamGrid.Scale, teamGrid.Place) = (size, new(10 - room / 2, 5 + (isTwo ? 79 : 33) * size));
        teamGrid.Reposition();
    }

    /// <summary>
    /// A need of 0 counts as met, which also avoids a division by zero. The bar stops at full while
    /// the text keeps the true figures: 150 of 100 fills 1 and reads 150/100.
    /// </summary>
    static void Fill(Bar bar, string name, int has, int needs) => (bar.Value, bar.Text) = (needs == 0 ? 1 : Math.Min(1, (float)has / needs), $"{name}: {has}/{needs}");

    void Start()
    {
        isLeaving = true;
        Calculate();
        // ConvertAll makes a new list, so clearing the cards later leaves the sent team whole.
        Manager.BeginJob(job!, cards.ConvertAll(card => card.monster!), hasLeft =>
        {
            isLeaving = false;
            // The answer may come after the view was closed, and Calculate can't run without a
            // job.
            if (!hasLeft && job is not null) Calculate();
        });
    }

    protected override void Listen() => Hear(ref TQActionManager.Goon.OnMonsterListChanged, OnMonsterListChanged);

    // Somebody may have got well, and have time now.
    void OnMonsterListChanged()
    {
        if (job is not null && !isAway) grid.RefreshSoon();
    }

    void IUpdate.Update()
    {
        if (!isAway) return;
        // Whole seconds, cut off: 59,999 ms shows as 59. The text is rebuilt when this number
        // changes, not on each frame.
        var left = Math.Max(0, Manager.timeLeft) / 1000;
        if (left == shownSeconds) return;
        shownSeconds = left;
        time.Text = TQUtil.TimeStringShort(left * 1000);
    }

    protected override void OnResize()
    {
        // For the bars below, margins of 20 at both sides and 12 between them make 52: a width of
        // 652 gives two bars of 300.
        base.OnResize();
        (reqHpBar.Left, reqHpBar.Width) = (20, (Width - 52) / 2);
        (reqAtkBar.Right, reqAtkBar.Width) = (20, (Width - 52) / 2);
        if (job is not null) Calculate();
    }
}
