/*
 * Celebrates a finished quest on the full screen and tells the notice queue when it is through.
 * The constructor builds the parts and the prizes, Show opens the popup and starts SlideIn, which
 * brings them in one after the other. The queue's callback is held in completionBlock until the
 * popup is disabled or ended abruptly, or until the player continues. In that last case it is
 * called at once if another quest completes, and otherwise passed to the quest log, which calls it
 * on closing.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A quest is done: its name, and what it has brought, one thing after the other. It waits for its turn among the notices.</summary>
public sealed class TQQuestCompletePopup : Panel, TQHudNotification
{
    const float Between = 0.2f;

    readonly Label questWord = new("QUEST", Styles.White(68)), completeWord = new("COMPLETE!", Styles.White(68));
    readonly Ribbon questName;
    readonly Widget titles = new() { Place = new(0, 170) };
    readonly ColorBox itemZone = new(Styles.Ink) { Left = 0, Right = 0, Height = 150, Place = new(0, -50) };
    readonly Stack prizeParent = new() { Place = new(0, -50), Gap = 14, Components = { new ShrinkToScreen(700) } };
    readonly Sprite checkBox = new("requirementmet") { Place = new(-180, -196), Size = new(72, 72) };
    readonly MenuButton continueButton = new("green", "Continue") { Place = new(0, -196), Size = new(270, 78), Style = Styles.White(30) };
    readonly Sprite spinner = new("lightrays")
    {
        Size = new(860, 860), Place = new(0, 150), Alpha = 0, Components = { new TweenRotation { To = new(0, 0, -360), Duration = 40, Repeat = Repeat.Loop, Enabled = true } },
    };
    readonly Particles confetti = new(96);
    readonly TQPopup popup;

    /// <summary>
    /// The queue's callback, null before Show and once it is used. Whoever takes it clears it
    /// first, so it runs no more than once.
    /// </summary>
    Action? completionBlock;

    public TQQuestCompletePopup(FullQuestProto quest)
    {
        Name = "QuestComplete";
        questName = new(quest.Name) { Place = new(0, 84) };
        continueButton.OnClick = ClickContinueButton;
        var (darken, brighten) = (new TweenAlpha { From = 0, To = 1, Duration = 0.2f }, new TweenAlpha { From = 1, To = 0, Duration = 0.15f });
        foreach (var part in (Component[])[darken, brighten, popup = new TQPopup { inTweens = { darken }, outTweens = { brighten } }, new TQCloseOnBackButton()]) Components.Add(part);
        // Both words stand around the middle of the line.
        var (first, second) = (questWord.WidthOf(questWord.Text), completeWord.WidthOf(completeWord.Text));
        (questWord.Place, completeWord.Place) = (new(-(second + 18) / 2, 0), new((first + 18) / 2, 0));
        titles.Children.Add(questWord);
        titles.Children.Add(completeWord);
        foreach (var part in (Control[])[new ColorBox(Styles.Shade) { Inset = 0, Solid = true }, spinner, titles, questName, itemZone, prizeParent, continueButton, checkBox, confetti]) Children.Add(part);
        AddPrizes(quest);
    }

    public NotificationLocationType locationType => NotificationLocationType.FullScreen;
    public NotificationPriority priority => NotificationPriority.Regular;
    string TQHudNotification.Name => "Quest Complete";

    public void Show(Action done)
    {
        completionBlock = done;
        TQPopupManager.Open(popup);
        Run(SlideIn());
    }

    /// <summary>
    /// Closing the popup leads to OnDisable, which completes. When it is not on top nothing is
    /// closed, so the callback must be called here or the queue would go on waiting.
    /// </summary>
    public void EndAbruptly()
    {
        if (!TQPopupManager.instance.ClosePopupIfTop(popup)) Complete();
    }

    /// <summary>On to the next quest that is done, or into the log, where the one that follows stands. Other notices wait until the player is through.</summary>
    public void ClickContinueButton()
    {
        // Taken out before closing, because OnDisable would otherwise call it and let the next
        // notice in ahead of the log.
        var done = completionBlock;
        completionBlock = null;
        TQPopupManager.instance.ClosePopupIfTop(popup);
        // TryCompleteNextQuest comes before the callback, so the next quest is dealt with before
        // the queue is told to go on.
        if (TQQuestManager.instance!.TryCompleteNextQuest()) done?.Invoke();
        else TQQuestLog.Show(done, atQuests: true);
    }

    // However it was closed.
    protected override void OnDisable()
    {
        base.OnDisable();
        Complete();
    }

    /// <summary>
    /// Reached from both OnDisable and EndAbruptly. A second call finds null and does nothing.
    /// </summary>
    void Complete()
    {
        var done = completionBlock;
        completionBlock = null;
        done?.Invoke();
    }

    /// <summary>
    /// A reward of 0 adds no prize, and the order here is the order in which SlideIn reveals them.
    /// </summary>
    void AddPrizes(FullQuestProto quest)
    {
        if (quest.GemReward > 0) Add(prize => prize.InitDiamond(quest.GemReward));
        if (quest.MonsterIdReward > 0) Add(prize => prize.InitEnemy(quest.MonsterIdReward, isWhole: quest.IsCompleteMonster));
        if (quest.CashReward > 0) Add(prize => prize.InitCash(quest.CashReward));
        if (quest.OilReward > 0) Add(prize => prize.InitOil(quest.OilReward));
        if (quest.ExpReward > 0) Add(prize => prize.InitXP(quest.ExpReward));

        void Add(Action<PZPrize> init)
        {
            // Starts invisible, since SlideIn fades each prize in at its turn.
            var prize = new PZPrize { Alpha = 0 };
            init(prize);
            prizeParent.Children.Add(prize);
        }
    }

    /// <summary>
    /// The waits set the pace: 0.3 seconds, then 0.2 for each of three words, so the fanfare comes
    /// at about 0.9. With three prizes at 0.12 each and a pause of 0.2, the check mark follows at
    /// about 1.46 and the button at 1.66.
    /// </summary>
    IEnumerator<Wait> SlideIn()
    {
        Widget[] words = [questWord, completeWord, questName];
        foreach (var hidden in (Widget[])[.. words, checkBox, continueButton]) hidden.Alpha = 0;
        // Flattened to no height, so that the band later unfolds from its middle line.
        itemZone.Node.Scale = new(1, 0, 1);
        yield return 0.3f;
        foreach (var word in words)
        {
            word.Node.Scale = new(1.8f, 1.8f, 1);
            word.Node.ScaleTo(1, 0.25f).With(Ease.OutBack);
            word.Node.FadeTo(1, 0.12f);
            yield return Between;
        }
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.enhanceLevelUp);
        spinner.Node.FadeTo(0.7f, 1);
        confetti.Burst(Effects.Confetti, questName.Node, 60);
        itemZone.Node.ScaleTo(Vector3.One, 0.2f);
        foreach (var prize in prizeParent.Node.Children)
        {
            prize.FadeTo(1, 0.1f);
            prize.Scale = new(0.6f, 0.6f, 1);
            prize.ScaleTo(1, 0.25f).With(Ease.OutBack);
            // The prize is there on every child, as AddPrizes is what fills this stack and adds
            // nothing else.
            TQSoundManager.instance?.PlayOneShot(prize.Get<PZPrize>()!.Sound);
            yield return 0.12f;
        }
        yield return 0.2f;
        Enter(checkBox);
        yield return Between;
        Enter(continueButton);

        static void Enter(Widget part)
        {
            // The resting place is read before the part is moved. The check mark rests at -196, so
            // it starts at -236 and rises 40 while it fades in.
            var place = part.Place;
            part.Place = place - new Vector2(0, 40);
            part.Node.MoveTo(place, 0.2f).With(Ease.OutBack);
            part.Node.FadeTo(1, 0.15f);
        }
    }
}
