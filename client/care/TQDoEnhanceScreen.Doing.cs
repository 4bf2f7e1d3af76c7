/*
 * Chooses which button the feeding panel offers, sends the requests behind them and plays the show
 * after collecting. CheckForButtons derives the choice from the manager's state and
 * collectAnimationStarted, so it has to run whenever one of them changes. Collect notes experience
 * and gains, asks the manager, and on success runs DoCollectAnimation, which takes one feeder at a
 * time through SpinInMobster and FillUpBar. A tap on skip and the natural end both go through
 * SkipAnimation, whose Init cleans up with EndCollecting and builds the page anew.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// One button at a time for what can be done now, and what is seen when the result is collected. That only shows: the Zindle has grown already.
public sealed partial class TQDoEnhanceScreen
{
    const float spinTime = 0.8f, Turns = 1.5f;

    readonly TQBuyButton buyButton = new() { Name = "Feed" };
    readonly TQTimerButton timerButton = new();
    readonly MenuButton collectButton = new("green", "Collect"), skipButton = new("orange", "Skip");
    readonly TQLoadLock loadLock = new();
    readonly WaitingCover waiting = new();
    readonly TQLevelUpAnimation levelUpAnim = new();

    Routine? currCollectAnim;
    /// <summary>
    /// The card in flight. It has left feederCards and the queue, so this is what lets PoolSpinning
    /// give it back if the show stops midway.
    /// </summary>
    TQGoonCard? spinning;
    long shownSeconds = -1;

    public Node DoEnhanceButton => buyButton.Node;
    public Node FreeEnhanceButton => timerButton.Node;
    public Node CollectButton => collectButton.Node;

    /// <summary>The result is being shown.</summary>
    public bool collectAnimationStarted { get; private set; }

    void AddButtons()
    {
        loadLock.loadingSprite = waiting.Node;
        Components.Add(loadLock);
        foreach (var button in (Widget[])[buyButton, timerButton, collectButton, skipButton])
        {
            (button.Right, button.Bottom, button.Size) = (18, 20, new(172, 64));
            // All four share one spot, so CheckForButtons has to keep them from showing together.
            feeding.Children.Add(button);
        }
        (collectButton.OnClick, skipButton.OnClick) = (Collect, SkipAnimation);
    }

    void CheckForButtons()
    {
        buyButton.Active = !Manager.hasEnhancement && !collectAnimationStarted && Manager.feeders.Count > 0;
        timerButton.Init(Manager is { hasEnhancement: true, finished: false } ? Manager.enhanceQueueTimer : null, Manager.SpeedUpCurrentEnhancement);
        (collectButton.Active, skipButton.Active) = (Manager.finished, collectAnimationStarted);
        if (buyButton.Active) buyButton.Init(true, ResourceType.Oil, TQWhiteboard.calculateTotalOilCostForEnhancement(Manager.enhancementMonster!), (_, _) => BuyEnhance());
        // Forces ShowTime to write even if the second is the same: \"Complete!\" and the show both
        // count as 0, yet differ in text and visibility.
        shownSeconds = -1;
        ShowTime();
    }

    void IUpdate.Update() => ShowTime();

    void ShowTime()
    {
        // Before feeding starts this is the time that the chosen feeders would take; once it runs,
        // what is left of it, not below 0.
        var left = collectAnimationStarted ? 0 : Manager.finished ? 0 : Manager.hasEnhancement ? Math.Max(0, Manager.timeLeft) : Manager.potentialTime;
        // Called each frame, but writes just when the whole second changes: 5400 and 5100
        // milliseconds both give 5.
        if (left / 1000 == shownSeconds) return;
        shownSeconds = left / 1000;
        timeLeft.Active = !collectAnimationStarted && (Manager.hasEnhancement || Manager.feeders.Count > 0);
        (timeLeft.Text, timeLeft.Label.Color) = Manager.finished ? ("Complete!", Styles.Green) : (TQUtil.TimeStringShort(left), Styles.Ink);
    }

    /// <summary>Oil, or items or gems for what is missing of it.</summary>
    void BuyEnhance()
    {
        // Checked here again because Pay is handed BuyEnhance itself too; a call from there goes
        // through the same tests and works out the cost afresh.
        if (loadLock.locked || Manager.hasEnhancement || Manager.enhancementMonster is not { } fed || Manager.feeders.Count == 0) return;
        TQResourceManager.instance!.Pay(ResourceType.Oil, TQWhiteboard.calculateTotalOilCostForEnhancement(fed), BuyEnhance, (oil, gems) => Manager.DoSendStartEnhanceRequest(oil, gems, loadLock));
    }

    // Collecting

    void Collect()
    {
        if (loadLock.locked || Manager.enhancementMonster is not { } fed) return;
        loadLock.Lock();
        // Experience and gains are read before the request, and ToList works them out at once,
        // because collecting changes the Zindle and the show has to start from the old level.
        var before = fed.currentXp;
        // As they were eaten.
        var eaten = feederCards.OrderBy(card => card.monster!.enhancement?.ExpectedStartTimeMillis).Select(card => (card, TQWhiteboard.calculateExperienceIncrease(fed, card.monster!))).ToList();
        Manager.DoCollectEnhancement(hasAgreed =>
        {
            loadLock.Unlock();
            // The answer can come after the page was closed; then the lock is released but no show
            // starts.
            if (!hasAgreed || !IsRunning) return;
            collectAnimationStarted = true;
            // The list stays still while feeders fly; EndCollecting makes it touchable again.
            grid.Touchable = false;
            currCollectAnim = Run(DoCollectAnimation(fed, before, eaten));
            CheckForButtons();
        });
    }

    /// <summary>Right to the result.</summary>
    public void SkipAnimation()
    {
        if (!collectAnimationStarted) return;
        Init();
        TQGoonScreen.instance?.CheckIfBackButtonShouldBeActive(GoonScreenMode.DO_ENHANCE);
    }

    IEnumerator<Wait> DoCollectAnimation(PZMonster fed, int experience, List<(TQGoonCard Card, int Gain)> eaten)
    {
        // The feeders leave the player's list now.
        yield return Wait.Frame;
        foreach (var (card, gain) in eaten)
        {
            yield return Wait.For(SpinInMobster(card));
            glow.Node.ScaleTo(1.15f, 0.12f).Then(() => glow.Node.ScaleTo(1, 0.3f));
            // Arguments are worked out from left to right: the level comes from the old
            // experience, the last argument from the new. From 100 with gains of 40 and 60, the
            // bar runs from 100 to 140, then from 140 to 200.
            yield return Wait.For(FillUpBar(fed, fed.LevelForMonster(experience), experience += gain));
        }
        // Leads to EndCollecting, which stops this very routine, so no further step should follow.
        SkipAnimation();
    }

    // In a spiral to the Zindle that eats it.
    IEnumerator<Wait> SpinInMobster(TQGoonCard card)
    {
        // The world position is read before the parent changes and written back after, so the card
        // does not jump.
        var (node, seen) = (card.Node, card.Node.WorldPosition);
        feederCards.Remove(card);
        node.Parent = Node.GetAbove<TQGoonScreen>()?.Flights ?? Node;
        node.WorldPosition = seen;
        spinning = card;
        // Smooth for this one closing of the gap; other calls of Reposition place the cards at
        // once.
        enhanceQueue.AnimateSmoothly = true;
        enhanceQueue.Reposition();
        enhanceQueue.AnimateSmoothly = false;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.enhanceFeed);
        var target = mobsterPose.Node.WorldPosition;
        var way = seen - target;
        for (var time = 0f; time < spinTime; time += Time.Delta)
        {
            var share = Ease.InOutSine(time / spinTime);
            // The way from the target is turned and shortened together: at a share of 0.5 the card
            // has made 0.75 of a turn and is at half the distance and half its size.
            node.WorldPosition = target + Vector3.Transform(way, Matrix4x4.CreateRotationZ(share * Turns * MathF.Tau)) * (1 - share);
            card.Scale = 1 - share;
            yield return Wait.Frame;
        }
        PoolSpinning();
    }

    // A level a second, and a moment for each that is reached.
    IEnumerator<Wait> FillUpBar(PZMonster fed, float level, int experience)
    {
        var end = fed.LevelForMonster(experience);
        while (level < end)
        {
            var next = Math.Min(level + Time.Delta, end);
            var isUp = (int)next > (int)level;
            // Stops exactly on a level that is reached: 4.98 + 0.03 would be 5.01 but is set to 5,
            // so the bar stands empty while the level-up plays.
            level = isUp ? (int)next : next;
            ShowLevel(fed, level, experience);
            if (isUp)
            {
                levelUpAnim.Play((int)level);
                yield return Wait.Seconds(1);
            }
            else yield return Wait.Frame;
        }
    }

    void EndCollecting()
    {
        // The routine stops first, so that it cannot move a card that is already back in the pool.
        // With no show running these steps change nothing that is seen.
        currCollectAnim?.Stop();
        PoolSpinning();
        levelUpAnim.Hide();
        (currCollectAnim, collectAnimationStarted, grid.Touchable) = (null, false, true);
    }

    void PoolSpinning()
    {
        if (spinning is not { } card) return;
        spinning = null;
        // The flight shrank it, and whoever gets this card next needs it at full size.
        card.Scale = 1;
        grid.PoolCard(card);
    }
}
