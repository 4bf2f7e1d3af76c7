/*
 * Fills and runs the page for the evolution that TQEvolutionManager holds as prepared or running.
 * Init reads the monster, its partner and the professor from the manager, works out what is there,
 * and fills the figures, texts and buttons; it runs again when an evolution starts. While one
 * runs, Update pulses the result and counts the time down. The page has no evolution of its own:
 * Init needs the manager's tempEvolution to be set, and Back sets it to null.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One evolution, prepared or running: the pair, the professor, who comes of them, what is missing, and one button for what can be done.</summary>
public sealed class TQDoEvolveScreen : TQFunctionalScreen, IUpdate
{
    /// <summary>
    /// Between is the width that no figure takes: two gaps of 28 for the plus signs and 80 for the
    /// arrow. OnResize writes those numbers out again, so they must change together.
    /// </summary>
    const float Foot = 116, FinalShare = 1.5f, Between = 136;

    readonly Part first = new(), second = new(), scientist = new(), finalProduct = new();
    readonly Sprite plus = new("icon-plus") { Size = new(36, 36) }, otherPlus = new("icon-plus") { Size = new(36, 36) }, arrow = new("hospitalopenarrow") { Size = new(60, 60) };
    readonly Sprite frame = new("itemsquare") { Left = 16, Right = 16, Top = 12, Bottom = 12 }, foot = new("enhancenextbg1"), check = new("readyforupgradebigcheck") { Left = 20, Size = new(60, 60) };
    readonly Label bigBottomLabel = new("", Styles.Small) { Wraps = true, Pivot = Pivots.Left, Align = TextAlign.Left };
    readonly IconText totalTime = new("icon-clock", "", Styles.Dark(26), 38), strengthLabel = new("icon-star", "", Styles.Dark(26).In(Styles.Green), 38);
    readonly TQBuyButton buyButton = new() { Name = "Evolve" };
    readonly TQTimerButton timerButton = new();
    readonly TQLoadLock loadLock = new();
    readonly WaitingCover waiting = new();

    PZMonster? monster;
    bool isReady;
    long shownSeconds;

    public TQDoEvolveScreen()
    {
        loadLock.loadingSprite = waiting.Node;
        Components.Add(loadLock);
        foreach (var part in (Widget[])[first, second, scientist, finalProduct, plus, otherPlus, arrow, foot]) frame.Children.Add(part);
        foreach (var part in (Widget[])[check, bigBottomLabel, new Stack(Arrangement.Vertical) { Right = 256, Gap = 4, Pivot = Pivots.Left, Children = { totalTime, strengthLabel } }]) foot.Children.Add(part);
        foreach (var button in (Widget[])[buyButton, timerButton])
        {
            (button.Right, button.Size, button.Active) = (22, new(212, 84), false);
            foot.Children.Add(button);
        }
        // The price stands below what it is for.
        buyButton.Children.First().Place = new(0, -13);
        buyButton.Children.Add(new Label("Evolve", Styles.Button) { Place = new(0, 20) });
        Children.Add(frame);
        Children.Add(waiting);
    }

    static TQEvolutionManager Manager => TQEvolutionManager.instance!;

    public override bool IsAvailable => TQEvolutionManager.instance is { hasEvolution: true };

    public override void Init()
    {
        (monster, shownSeconds) = (Manager.tempEvoMonster, -1);
        // Without a monster, a next form or a known professor the page stays as it was, buttons
        // included.
        if (monster is not { monster: { } kind } || Evolving.Next(TQDataManager.instance, kind) is not { } final || TQDataManager.instance.Get<MonsterProto>(kind.EvolutionCatalystMonsterId) is not { } professor) return;
        var (leveled, hasBuddy, hasSci) = (Evolving.HasLevel(monster.growth), Manager.tempBuddy is not null, Manager.tempEvolution!.CatalystUserMonsterUuid.Length > 0);
        isReady = leveled && hasBuddy && hasSci;
        first.Show(kind, $"{kind.DisplayName} [2465c2]L{kind.MaxLevel}", leveled);
        second.Show(kind, kind.DisplayName, hasBuddy);
        scientist.Show(professor, $"{professor.DisplayName} (Evo {professor.EvolutionLevel})", hasSci);
        finalProduct.Show(final, final.DisplayName, false);
        check.Alpha = isReady ? 1 : 0.25f;
        bigBottomLabel.Text = Manager.isEvolving ? $"Already Evolving {final.DisplayName}"
            : isReady ? $"You have all the pieces to create {Colored(final.DisplayName, true)}\n{Colored($"{kind.DisplayName} L{kind.MaxLevel}", true)} another {Colored(kind.DisplayName, true)} and a {Colored($"{professor.DisplayName}(Evo {professor.EvolutionLevel}).", true)}"
            : $"To create {final.DisplayName}, you need to combine a {Colored($"{kind.DisplayName} L{kind.MaxLevel}", leveled)} another {Colored(kind.DisplayName, hasBuddy)} and a {Colored($"{professor.DisplayName} (Evo {professor.EvolutionLevel})", hasSci)}.";
        totalTime.Text = TQUtil.TimeStringMed(Evolving.Milliseconds(kind));
        strengthLabel.Text = $"+{TQUtil.CommafyNumber(new Zindle(final, 1).Strength - monster.totalStrength)}";
        TQGoonScreen.instance?.SetSubScreenTitle($"Evolve {kind.DisplayName} to {final.DisplayName}");
        // isReady has to be settled before this, as the price button is set up with it. FitText
        // follows because its width depends on whether an evolution runs, which may have changed
        // without a resize.
        CheckButtons();
        FitText();
    }

    /// <summary>Back to all pairs.</summary>
    public void Back()
    {
        Manager.tempEvolution = null;
        if (TQGoonScreen.instance is not { } screen || screen.currentScreenComponent != this) return;
        screen.SetSubScreenTitle(null);
        screen.DoShiftLeft(doIcon: false);
    }

    static string Colored(string text, bool isThere) => $"[{(isThere ? "22705a" : "c4262e")}]{text}[-]";

    void IUpdate.Update()
    {
        if (!Manager.isEvolving) return;
        // Swings between 0 and 0.8, once in about 2.4 seconds (Tau / 2.6). The remainder is taken
        // before the cast to float, so the angle stays small and keeps its precision however long
        // the clock has run.
        finalProduct.Dawn = (1 - MathF.Cos((float)(Time.RealNow * 2.6 % Math.Tau))) * 0.4f;
        // The text is rewritten when the whole second has changed: 5400 and 5100 ms both count as
        // 5, and 4900 brings 4. An overdue timer stays at 0.
        if (Math.Max(0, Manager.timeLeftMillis) / 1000 == shownSeconds) return;
        shownSeconds = Math.Max(0, Manager.timeLeftMillis) / 1000;
        totalTime.Text = TQUtil.TimeStringMed(shownSeconds * 1000);
    }

    void CheckButtons()
    {
        buyButton.Active = !Manager.isEvolving;
        timerButton.Init(Manager.isEvolving ? Manager.evoTimer : null, Manager.SpeedUpCurrentEvolution);
        if (buyButton.Active) buyButton.Init(isReady, ResourceType.Oil, Manager.oilCost, (_, _) => Evolve());
    }

    void Evolve()
    {
        // StartEvolution holds this lock until the server has answered, so further taps meanwhile
        // do nothing.
        if (!loadLock.locked) Manager.StartEvolution(loadLock);
    }

    protected override void Listen()
    {
        // The manager has pointed tempEvolution at the running record before this is heard, so
        // Init can read it and CheckButtons trades the price for the timer.
        Hear(ref TQActionManager.Goon.OnEvolutionStart, Init);
        Hear(ref TQActionManager.Goon.OnEvolutionComplete, OnEvoComplete);
    }

    void OnEvoComplete(PZMonster evolved) => Back();

    protected override void OnDisable()
    {
        base.OnDisable();
        // What is prepared outlives a disable in one case: this page is still the current one and
        // the goon screen is running. Otherwise it is dropped, also when there is no goon screen.
        if (TQGoonScreen.instance?.currentScreenComponent != this || !TQGoonScreen.instance.IsRunning) Manager.tempEvolution = null;
        TQGoonScreen.instance?.SetSubScreenTitle(null);
    }

    // As large as the width allows, in the middle of the height.
    protected override void OnResize()
    {
        var room = frame.Width - 48;
        // Three equal figures and one of 1.5 shares split what is left. A frame 1084 wide gives a
        // room of 1036, figures of (1036 - 136) / 4.5 = 200 and a result of 300. A room of 900 or
        // less gets the taller foot.
        var (part, footHeight) = ((room - Between) / (3 + FinalShare), room > 900 ? Foot : 172);
        // 92 is what the height needs besides figures and foot: 20 above, 48 between and 24 below.
        var high = Math.Min(frame.Height - footHeight - 92, part * 1.75f);
        var top = Math.Max(20, (frame.Height - high - footHeight - 60) / 2);
        Place(first, 24, part);
        Place(second, 24 + part + 28, part);
        Place(scientist, 24 + 2 * (part + 28), part);
        Place(finalProduct, frame.Width - 24 - FinalShare * part, FinalShare * part);
        Middle(plus, 24 + part + 14);
        Middle(otherPlus, 24 + 2 * part + 42);
        Middle(arrow, 24 + 3 * part + 56 + 40);
        (foot.Left, foot.Top, foot.Size) = (20, top + high + 48, new(frame.Width - 40, footHeight));
        FitText();

        // The 40 below the figure are for the name; Part.OnResize takes them off again for the
        // podium.
        void Place(Part widget, float left, float width) => (widget.Left, widget.Top, widget.Size) = (left, top, new(width, high + 40));
        void Middle(Widget sign, float x) => (sign.Left, sign.Top) = (x - sign.Width / 2, top + (high - sign.Height) / 2);
    }

    // Beside the time, which is told to the second while it runs.
    void FitText() => (bigBottomLabel.Left, bigBottomLabel.Width) = (94, foot.Width - 94 - (Manager.isEvolving ? 516 : 410));

    /// <summary>One of those that it takes, on its ground. One that is missing is only a shape.</summary>
    sealed class Part : Widget
    {
        readonly Podium podium = new(200, 300) { Left = 0, Top = 0 };
        readonly Label name = new("", Styles.Dark(21)) { Bottom = 4 };

        public Part()
        {
            Children.Add(podium);
            Children.Add(name);
        }

        public float Dawn { set => podium.Dawn = value; }

        public void Show(MonsterProto kind, string text, bool isThere)
        {
            podium.Show(kind);
            podium.Dark = !isThere;
            name.Text = text;
        }

        /// <summary>
        /// The name may be 16 wider than its figure, which still fits into the 28 between
        /// neighbours.
        /// </summary>
        protected override void OnResize() => (podium.Size, name.Width) = (new(Width, Height - 40), Width + 16);
    }
}
