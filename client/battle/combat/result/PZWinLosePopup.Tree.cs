/*
 * Builds the result window once and plays its entrance anew for each battle. Show sets all parts
 * to their hidden start and runs SwoopIn, which brings the two title words, the box, then the
 * prizes or a sticker, and last the buttons. The Init methods set didWin and noRoom before they
 * call Show, which reads both, and fill prizes straight after it; SwoopIn reads that list only
 * after its first waits.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

// How the result comes in, piece after piece.
public sealed partial class PZWinLosePopup
{
    /// <summary>The outlines of the two words share some room.</summary>
    const float TitleOverlap = 20, ButtonsAt = -122;

    readonly Sprite topTitle = new(), botTitle = new(), ribbon = new() { Place = new(0, 136) };
    readonly Label ribbonLabel = new("", Styles.White(26)) { Place = new(0, 6) }, hint = new("", Styles.Small) { Place = new(0, -62), Width = 470 };
    readonly Node prizeParent = new("Prizes") { Place = new(0, 24) };
    readonly Sprite sticker = new() { Place = new(0, 24), Height = 130 }, spinner = new("lightrays") { Size = new(1700, 1700), Place = new(0, -50), Alpha = 0 };
    readonly ColorBox shade = new(Styles.Ink) { Inset = 0, Solid = true };
    readonly Sprite prizeBG = new("itemsquare") { Size = new(528, 356), Place = new(0, -52) };
    readonly MenuButton doneButton, reviveButton;
    readonly InputField message = new("searchfield", Styles.Small) { Placeholder = "Send a message", PlaceholderColor = Styles.Grey, CharacterLimit = 120, Width = 300, Height = 44 };
    readonly Stack messageBox;
    readonly Label messageSent = new("Message Sent!", Styles.Small) { Place = new(0, -62), Alpha = 0 };
    readonly Particles confetti = new(140), rain = new(150) { Range = 900 }, twinkles = new(12);
    readonly ResultCast cast = new();

    public PZWinLosePopup()
    {
        doneButton = new MenuButton("green", "Hooray!") { Width = 172, OnClick = OnDoneButton };
        // The battle is looked up at the tap, not when the window is built.
        reviveButton = new MenuButton("purple", "", "reviveheart") { Width = 264, Style = Styles.White(22), OnClick = static () => battle.RevivePopup() };
        messageBox = new Stack { Place = new(0, -66), Gap = 10, Children = { message, new MenuButton("green", "Send") { Size = new(96, 46), Style = Styles.White(20), OnClick = OnSendButtonClick } } };
        spinner.Components.Add(new TweenRotation { To = new(0, 0, 360), Duration = 60, Repeat = Repeat.Loop, Enabled = true });
        ribbon.Children.Add(ribbonLabel);
        foreach (var part in (Control[])[new Sprite("panel-inset") { Size = new(476, 138), Place = new(0, 26) }, sticker, hint, messageBox, messageSent, ribbon,
            reviveButton, doneButton])
            prizeBG.Children.Add(part);
        prizeBG.Children.Add(prizeParent);
        // The popup is a component of its own root, so switching the root off also leads to
        // OnDisable, which empties the message and sends a defeat that is still owed.
        Root = new Panel
        {
            Name = "Result", Active = false, Components = { this },
            Children =
            {
                shade, spinner, cast.Node, new Node("Rain") { Components = { rain } },
                new Node("Fit") { Components = { new ShrinkToScreen(580, 560) }, Children = { topTitle, botTitle, prizeBG, new Node("Confetti") { Place = new(0, 250), Components = { confetti } }, new Node("Twinkles") { Place = new(0, 208), Components = { twinkles } } } },
            },
        };
    }

    public Panel Root { get; }

    public Node DoneButton => doneButton.Node;

    public void Hide() => Root.Active = false;

    /// <summary>
    /// Must leave nothing of an earlier result, since the same parts serve for each one. The state
    /// of the revive button set here is also what CanRevive answers.
    /// </summary>
    void Show(bool canRevive)
    {
        Root.Active = true;
        PZCombatScheduler.instance?.ClearTurns();
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        TQSoundManager.instance?.StopMusic();
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.puzzleWinLoseUI);
        // Widgets with PZFadeOnResultScreen fade out on this.
        TQActionManager.Puzzle.OnResultScreen?.Invoke();
        (topTitle.SpriteName, botTitle.SpriteName) = didWin ? ("youwonyou", "youwonwon") : ("youlostyou", "youlostlost");
        ribbon.SpriteName = didWin ? "youfoundribbon" : "youmissoutonribbon";
        ribbonLabel.Text = didWin ? YOU_FOUND : YOU_LOST;
        sticker.SpriteName = didWin ? "wonstickerhead" : "loststickerhead";
        // Asked once for each showing, because a victory moves the count of boasts on by one.
        hint.Text = Hint();
        reviveButton.Active = canRevive;
        if (canRevive) reviveButton.Text = $"CONTINUE (g) {battle.GetReviveCost()}";
        doneButton.Text = didWin ? "Hooray!" : "Done";
        // With both buttons, revive reaches from -232 to 32 and done from 72 to 232, so the pair
        // stands centred with a gap of 40. Alone, done is wider and in the middle.
        doneButton.Width = canRevive ? 160 : 200;
        (reviveButton.Place, doneButton.Place) = (new(-100, ButtonsAt), new(canRevive ? 152 : 0, ButtonsAt));
        // Message box and hint share nearly the same place, so only one of them is active.
        messageBox.Active = battle.pvpMode;
        hint.Active = !messageBox.Active;
        foreach (var part in (Widget[])[shade, topTitle, botTitle, ribbon, spinner, messageSent, hint]) part.Alpha = 0;
        // Sending a message fades the box out; it has to be seen again for the next battle.
        messageBox.Alpha = 1;
        prizeBG.Scale = sticker.Scale = doneButton.Scale = reviveButton.Scale = 0;
        cast.Show(didWin);
        rain.Source = twinkles.Source = null;
        // An entrance that still runs would go on moving the parts just reset, so it ends before
        // the new one starts.
        StopRoutines();
        Run(SwoopIn());
    }

    IEnumerator<Wait> SwoopIn()
    {
        shade.Node.FadeTo(0.5f, 0.3f);
        battle.View.SlideBoardOut();
        yield return Wait.Seconds(0.25f);
        // Centres the two words as one line. Widths 200 and 180 with 20 shared give half = 180:
        // the first stands at -80 and spans -180 to 20, the second at 90 and spans 0 to 180.
        var half = (topTitle.Width + botTitle.Width - TitleOverlap) / 2;
        yield return Swoop(topTitle, new Vector2(topTitle.Width / 2 - half, 208));
        yield return Swoop(botTitle, new Vector2(half - botTitle.Width / 2, 208));
        if (didWin) Celebrate();
        prizeBG.Node.ScaleTo(1, 0.3f).With(Ease.OutBack);
        yield return ribbon.Node.FadeTo(1, 0.3f);
        // The sticker takes the place of the prizes when there are none; otherwise it keeps the
        // scale of 0 from Show.
        yield return Wait.For(prizes.Count > 0 ? SlideInPrizes() : ExpandSticker());
        yield return Wait.For(ZoomButtons());
    }

    void Celebrate()
    {
        for (var side = -1; side <= 1; side++) confetti.Burst(Effects.Confetti, new Vector2(side * 280, side == 0 ? 0 : -120), 40);
        (rain.Source, twinkles.Source) = (Effects.ConfettiRain, Effects.Twinkles);
        spinner.Node.FadeTo(0.35f, 0.4f);
    }

    /// <summary>
    /// Drops a word from 220 above its place. The wait returned is that of the move, so the second
    /// word starts once the first has landed.
    /// </summary>
    static Wait Swoop(Sprite word, Vector2 place)
    {
        word.Place = place + new Vector2(0, 220);
        word.Node.FadeTo(1, 0.15f);
        return word.Node.MoveTo(place, 0.3f).With(Ease.OutBack);
    }

    IEnumerator<Wait> SlideInPrizes()
    {
        // Each prize takes 102 and a gap of 12, less the gap after the last. Four need 444 and
        // keep their size; five need 558 and are scaled to about 0.81. The caller makes sure that
        // there is at least one, so space is positive.
        var space = prizes.Count * (prizeSize + prizeSpacingBuffer) - prizeSpacingBuffer;
        // More than there is room for stand closer together.
        var fit = Math.Min(1, 452f / space);
        prizeParent.Scale = new(fit, fit, 1);
        for (var i = 0; i < prizes.Count; i++)
        {
            if (didWin) TQSoundManager.instance?.PlayOneShot(prizes[i].Sound);
            // Centres of the row around 0: three prizes stand at -114, 0 and 114. The scale of the
            // parent draws them together, not this sum.
            prizes[i].SlideIn(new Vector2(prizeSize / 2f + (prizeSize + prizeSpacingBuffer) * i - space / 2f, 0));
            // Shorter than the slide of 0.25, so the next prize sets off just before this one has
            // settled.
            yield return Wait.Seconds(0.2f);
            if (didWin) confetti.Burst(Effects.Sparks, prizes[i].Node, 7);
        }
    }

    IEnumerator<Wait> ExpandSticker()
    {
        yield return sticker.Node.ScaleTo(1, 0.3f).With(Ease.OutBack);
    }

    IEnumerator<Wait> ZoomButtons()
    {
        doneButton.Node.ScaleTo(1, 0.3f).With(Ease.OutBack);
        // Whoever still taps for the battle spends no gems by it.
        yield return Wait.Seconds(didWin ? 0.2f : 0.7f);
        // Runs for an inactive button too, which stays hidden; the same goes for the hint below.
        reviveButton.Node.ScaleTo(1, 0.3f).With(Ease.OutBack);
        hint.Node.FadeTo(1, 0.3f);
        // After a victory the rays have this strength from Celebrate already; after a defeat they
        // first appear here, fainter.
        spinner.Node.FadeTo(didWin ? 0.35f : 0.16f, 0.5f);
    }

    // Not seen after an attack, whose loot does not wait.
    string Hint() => noRoom != default ? "What found no room waits here for your next victory."
        : didWin ? string.Format(boasts[victories++ % boasts.Length], battle.activePlayer.monster?.monster.DisplayName)
        : ShouldFeed ? "Hint: feed spare Zindles to your best, in the Laboratory."
        : hints[Chance.Range(0, hints.Length)];

    /// <summary>The enemy has grown more than the team, and there is something to be done about it.</summary>
    static bool ShouldFeed => !battle.pvpMode && TQEnhancementManager.instance is { hasEnhancement: false, currLabBuilding.combinedProto.structInfo.Level: > 0 }
        && TQMonsterManager.instance is { } roster && roster.userMonsters.Count > TQMonsterManager.TEAM_SLOTS
        && battle.activeEnemy.monster is { } enemy && battle.playerGoonies.Average(static zindle => zindle.level) < enemy.level;

    /// <summary>Each says something else than the last ones.</summary>
    static int victories = Chance.Range(0, 100);

    /// <summary>
    /// Taken in turn, with the name of the active Zindle for {0}: a count of 98 gives the fourth,
    /// 99 the fifth, 100 the first again. Lines can be added freely, but the list must not be
    /// empty, and a brace meant as text has to be doubled.
    /// </summary>
    static readonly string[] boasts =
    [
        "{0} says it was on purpose.",
        "{0} would like to do that again.",
        "{0} has not even warmed up.",
        "{0} wants this on a postcard.",
        "{0} asks if there was a prize for style.",
    ];

    static readonly string[] hints =
    [
        "Hint: a Zindle that has eaten cake hits harder.",
        "Hint: four in a row make a rocket.",
        "Hint: water puts out fire. Ask any fire.",
        "Hint: heal your Zindles before they go back.",
        "Hint: three good moves are better than one great one.",
    ];
}
