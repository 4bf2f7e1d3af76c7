/*
 * Builds the feeding page from TQEnhancementManager, which holds the fed Zindle, the feeders and
 * whether feeding runs; the page itself keeps just cards and what is drawn. Init rebuilds
 * everything, while Refresh renews the hint, numbers and buttons and leaves the cards alone.
 * AddMonster and RemoveMonster move a card between list and queue, but leave the manager's feeders
 * as they are, so those must be changed before the call for order, cost and result to be right.
 * ShowLevel draws level and bar both for a planned feeding and for each frame of the collecting
 * show.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The laboratory's page on which a Zindle is fed: who it is and what it gains, the queue of those that it eats, and all others that it could.
/// The other parts hold the button and what is seen when the result is collected.
/// </summary>
public sealed partial class TQDoEnhanceScreen : TQFunctionalScreen, IUpdate
{
    const float FeedingHeight = 234, Flat = 236, Gap = 10;

    public static TQDoEnhanceScreen? instance;

    readonly TQMobsterGrid grid = new() { Left = 22, Right = 18, Top = 18, Bottom = 20, EmptyText = "There is nobody else to feed" };
    readonly FeederGrid enhanceQueue = new() { CellWidth = 108, CellHeight = 132 };
    readonly ScrollView enhanceScrollView = new() { Movement = Movement.Horizontal, Left = 0, Right = 0, Top = 0, Bottom = 0, Margin = 8 };
    readonly Label selectZindleLabel = new("", Styles.Heading.In(Styles.Plum));

    readonly Sprite portrait = new("itemsquare"), feeding = new("itemsquare"), others = new("itemsquare"), glow = new();
    readonly Creature mobsterPose = new(300, 290);
    readonly EnhanceStat hpLabel = new("icon-heart", "Health"), attackLabel = new("icon-sword", "Attack"), strengthLabel = new("icon-star", "Strength");

    readonly Label levelLabel = new("", Styles.Name) { Left = 24, Top = 20, Pivot = Pivots.TopLeft }, resultLevel = new("", Styles.Name) { Right = 24, Top = 20, Pivot = Pivots.TopRight };
    readonly Label neededForLevel = new("", Styles.Body), currExpNeeded = new("", Styles.Name);
    readonly Bar bar = new("timersyellow") { Left = 136, Right = 130, Top = 20, Height = 30 };
    readonly IconText costLabel = new("oilicon", "", Styles.Name, 26) { Gap = 6 };
    readonly IconText timeLeft = new("icon-clock", "", Styles.Dark(26), 36) { MaxWidth = 168 };

    public TQDoEnhanceScreen()
    {
        instance = this;
        foreach (var part in (Widget[])[glow, mobsterPose, hpLabel, attackLabel, strengthLabel, levelUpAnim]) portrait.Children.Add(part);
        enhanceScrollView.Children.Add(enhanceQueue);
        foreach (var part in (Widget[])
        [
            levelLabel, resultLevel, bar, new Stack { Left = 24, Top = 56, Pivot = Pivots.TopLeft, Gap = 6, Children = { new Label("Each", Styles.Body), costLabel } },
            new Stack { Right = 24, Top = 56, Pivot = Pivots.TopRight, Children = { neededForLevel, currExpNeeded } },
            new Sprite("panel-inset") { Left = 20, Right = 206, Bottom = 18, Height = 126, Children = { selectZindleLabel, enhanceScrollView } },
            new Widget { Right = 18, Bottom = 92, Size = new(172, 44), Children = { timeLeft } },
        ]) feeding.Children.Add(part);
        AddButtons();
        others.Children.Add(grid);
        foreach (var part in (Widget[])[portrait, feeding, others, waiting]) Children.Add(part);
    }

    static TQEnhancementManager Manager => TQEnhancementManager.instance!;

    public TQMobsterGrid Grid => grid;

    /// <summary>The cards of those that are eaten.</summary>
    public List<TQGoonCard> feederCards { get; } = [];

    /// <summary>
    /// A missing manager, laboratory, Zindle or monster makes the pattern fail, so the answer is no
    /// without a null check for each.
    /// </summary>
    public override bool IsAvailable => TQEnhancementManager.instance is { currLabBuilding: not null, enhancementMonster.monster.MonsterId: > 0 };

    public override void Init()
    {
        if (Manager.enhancementMonster is not { } fed) return;
        // Comes before the grid is filled, because it may still hand a flying card back to that
        // grid.
        EndCollecting();
        // Has to be empty before the grid is filled: cards are recycled, and AddMonster passes
        // over one that is still in here.
        feederCards.Clear();
        // The cards of those that are being eaten find their own way into the queue.
        grid.Init(GoonScreenMode.DO_ENHANCE, recycle: true);
        mobsterPose.Show(fed.monster);
        glow.SpriteName = GlowOf(fed.monster.MonsterElement);
        TQGoonScreen.instance?.SetSubScreenTitle(Manager.hasEnhancement ? null : $"Enhance {fed.monster.DisplayName}");
        enhanceScrollView.SetDragAmount(Manager.hasEnhancement ? System.Numerics.Vector2.UnitX : default);
        Refresh();
    }

    public override void Reset()
    {
        // First the card in flight goes back to the grid, then the grid recycles its cards.
        EndCollecting();
        feederCards.Clear();
        grid.RecycleCards();
        TQGoonScreen.instance?.SetSubScreenTitle(null);
    }

    /// <summary>Takes a card out of the list into the queue of feeders.</summary>
    public void AddMonster(TQGoonCard card)
    {
        if (feederCards.Contains(card)) return;
        feederCards.Add(card);
        // Tells a card tapped in the list from one that goes straight into the queue. The first is
        // taken out, flies and shrinks; the second is shown small at once. Read before TakeOut,
        // since the steps after it still depend on the answer.
        var isListed = card.Node.Get<UIGridWrapItem>() is { grid: not null };
        if (isListed) grid.TakeOut(card);
        card.SetParent(enhanceQueue.Node, fly: isListed);
        if (isListed) card.ShiftMediumToSmall();
        else card.ShowSmall();
        enhanceQueue.Reposition();
        enhanceScrollView.ResetPosition();
        Refresh();
    }

    /// <summary>And back to its place in the list.</summary>
    public void RemoveMonster(TQGoonCard card)
    {
        // A card that is not in the queue is left alone, so a second call does no harm.
        if (!feederCards.Remove(card)) return;
        card.ShiftToSmallToMedium();
        grid.PutBack(card);
        enhanceQueue.Reposition();
        enhanceScrollView.ResetPosition();
        Refresh();
    }

    /// <summary>
    /// Goes by the cards in the queue, as the hint fills the room that they leave empty.
    /// </summary>
    public void CheckIfTextShouldBeActive() =>
        (selectZindleLabel.Active, selectZindleLabel.Text) = (feederCards.Count == 0, Manager.IsCurrentMonsterMax ? "All grown up!" : "Tap the Heroes to feed");

    void Refresh()
    {
        CheckIfTextShouldBeActive();
        RefreshStats();
        CheckForButtons();
    }

    void RefreshStats()
    {
        if (Manager.enhancementMonster is not { } fed) return;
        costLabel.Text = TQUtil.CommafyNumber(fed.enhanceCost);
        // The first number is the level now, with its fraction; the second is the experience after
        // all feeders, from which ShowLevel works out the level to come.
        ShowLevel(fed, fed.LevelForMonster(fed.currentXp), fed.ExpWithFeeders(Manager.feeders));
    }

    /// <param name="now">With the way to the next level as its fraction.</param>
    /// <param name="experience">What it will have with all that it is given.</param>
    void ShowLevel(PZMonster fed, float now, float experience)
    {
        // Levels carry their progress as a fraction. From 4.25 to 4.75 the bar shows 0.25 and a
        // gain of 0.5; from 4.25 to 6.1 the gain is 1, as the rest of this level will be filled.
        // At the highest level the bar is full.
        var (level, future, most) = ((int)now, fed.LevelForMonster(experience), fed.monster.MaxLevel);
        levelLabel.Text = $"{TQLocalizationManager.Get("Level")} {level}:";
        (bar.Value, bar.Gain) = (level >= most ? 1 : now % 1, (int)now < (int)future ? 1 : Math.Max(0, future - now));
        (resultLevel.Text, resultLevel.Color) = ($"Level {(int)future}", (int)future > level ? Color.Hex(0xde0006) : Styles.Ink);
        // Counted from the level to come, not the present one: at 6.1 the label speaks of level 7
        // and of the experience still missing after this feeding. If 10 is the highest, a result
        // of 10 gives 11, and \"Max Level!\" takes the number's place.
        var next = (int)future + 1;
        neededForLevel.Active = next <= most;
        neededForLevel.Text = $"{TQLocalizationManager.Get("Needed for level")} {next}";
        currExpNeeded.Text = next > most ? "Max Level!" : $"{fed.XpRequiredForLevel(next) - (int)experience}xp";
        // FillUpBar comes here each frame, so the stats are worked out again just when the Zindle
        // or its whole level changes.
        if (shownLevel != (fed, level)) ShowStats(fed, level);
    }

    (PZMonster?, int) shownLevel;

    void ShowStats(PZMonster fed, int level)
    {
        shownLevel = (fed, level);
        var (research, now) = (TQWhiteboard.records.Benefits, new Zindle(fed.monster, level));
        // At the highest level the next one is the same, so each gain is 0 and EnhanceStat leaves
        // it blank.
        var next = level < fed.monster.MaxLevel ? now with { Level = level + 1 } : now;
        hpLabel.Show(now.Health(research), next.Health(research) - now.Health(research));
        attackLabel.Show(now.Attack(research), next.Attack(research) - now.Attack(research));
        // Strength shows one number at a time: going from 200 to 230 it reads just \"+ 30\", and
        // at the highest level just \"200\".
        strengthLabel.Show(next == now ? now.Strength : null, next.Strength - now.Strength);
    }

    /// <summary>
    /// The range follows the order of the enum, and the picture's name is made from the element's:
    /// Fire gives \"fireenhancebg\". An element put between Fire and Rock needs a picture named
    /// that way; those outside, except Dark, get the one for rock.
    /// </summary>
    static string GlowOf(Element element) => element switch
    {
        Element.Dark => "nightenhancebg",
        >= Element.Fire and <= Element.Rock => $"{element.ToString().ToLowerInvariant()}enhancebg",
        _ => "rockenhancebg",
    };

    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnStartEnhance, OnEnhanceStart);
        // The cards stay as they are until the result is collected, so numbers and buttons are
        // enough here.
        Hear(ref TQActionManager.Goon.OnEnhanceComplete, Refresh);
        Hear(ref TQActionManager.Goon.OnMonsterListChanged, OnMonsterListChanged);
    }

    void OnEnhanceStart()
    {
        // A Zindle with a place in the team is taken out of the town as soon as its feeding
        // starts.
        if (Manager.enhancementMonster is { teamSlot: > 0 } fed && TQBuildingManager.instance is { } town) town.RemoveMonsterFromScene(fed, town.playerUnits);
        Init();
        TQGoonScreen.instance?.CheckIfBackButtonShouldBeActive(GoonScreenMode.DO_ENHANCE);
    }

    // Those that were eaten are still seen for a moment.
    void OnMonsterListChanged()
    {
        // The show still needs the cards of the eaten; the Init at its end fills the list again.
        if (!collectAnimationStarted) grid.RefreshSoon();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // Drops the unfinished choice when another page is current or the whole screen has closed.
        // If this page is merely switched off while still current on a running screen, the choice
        // is kept.
        if (TQGoonScreen.instance?.currentScreenComponent != this || !TQGoonScreen.instance.IsRunning) Manager.ClearTemp();
    }

    // Below one another in a tall window, else beside one another.
    protected override void OnResize()
    {
        // In a wide window 900 across, the side is 900 - 560 = 340: the portrait runs from 16 to
        // 356, and the feeding panel from 368 to 884, which leaves 16 at the right. The clamp
        // keeps the side between 290 and 368.
        var (isWide, side) = (Width > Height * 1.2f, Math.Clamp(Width - 560, 290, 368));
        Place(portrait, 16, 12, isWide ? side : Width - 32, isWide ? Height - 24 : Flat);
        Place(feeding, isWide ? side + 28 : 16, isWide ? 12 : Flat + 12 + Gap, isWide ? Width - side - 44 : Width - 32, FeedingHeight);
        // Reads back what Place has just set, so the feeding panel has to be laid out before the
        // list below it. In a tall window that is 258 + 234 + 10 = 502.
        var top = feeding.Top!.Value + FeedingHeight + Gap;
        Place(others, feeding.Left!.Value, top, feeding.Width, Height - top - 12);

        // The part of the portrait that belongs to the Zindle: all of it in a wide window, while
        // in a tall one the stats take what is right of it.
        var room = isWide ? side : side - 40;
        mobsterPose.Size = isWide ? new(side - 68, Height - 272) : new(room - 60, Flat - 44);
        Place(mobsterPose, (room - mobsterPose.Width) / 2, isWide ? 56 : 22, mobsterPose.Width, mobsterPose.Height);
        // A square around the middle of the pose, up to 50 larger than its height but within the
        // room.
        var size = Math.Min(room - 20, mobsterPose.Height + 50);
        Place(glow, (room - size) / 2, mobsterPose.Top!.Value + (mobsterPose.Height - size) / 2, size, size);
        levelUpAnim.Place = new(isWide ? 0 : (room - portrait.Width) / 2, isWide ? 120 : 40);
        EnhanceStat[] stats = [hpLabel, attackLabel, strengthLabel];
        // Rows of 44, one each 50. In a tall window they begin at (236 - 150) / 2 = 43, then 93
        // and 143.
        for (var i = 0; i < stats.Length; i++)
            Place(stats[i], isWide ? 22 : room, isWide ? portrait.Height - 172 + i * 50 : (Flat - 150) / 2 + i * 50, (isWide ? side : portrait.Width - room) - (isWide ? 44 : 24), 44);

        static void Place(Widget part, float left, float top, float width, float height) => (part.Left, part.Top, part.Size) = (left, top, new(width, height));
    }

    /// <summary>The last one first.</summary>
    sealed class FeederGrid : Grid
    {
        protected override void Sort(List<Node> children) => children.Sort(static (a, b) => PlaceOf(a) - PlaceOf(b));

        /// <summary>
        /// Feeders at 0, 1 and 2 get 0, -1 and -2 while they are being chosen, so the newest stands
        /// first. Once feeding runs they keep 0, 1 and 2, the order of the manager's list.
        /// </summary>
        static int PlaceOf(Node node) => node.Get<TQGoonCard>()?.monster is { } feeder ? Manager.feeders.IndexOf(feeder) * (Manager.hasEnhancement ? 1 : -1) : 0;
    }
}
