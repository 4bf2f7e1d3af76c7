using Engine;

namespace Brindlecove;

/// <summary>Somebody large at a lower corner of the screen, and what they say. A line that waits for a tap darkens everything else.</summary>
public sealed class TQDialogueUI : Panel
{
    /// <summary>What the speaker and the words take together; in narrower windows both get smaller.</summary>
    const float Wide = 1104;

    const float BesideText = 84;

    /// <param name="Room">From the corner to the words.</param>
    /// <param name="Around">Above and below the words together.</param>
    readonly record struct Format(float PortraitWide, float PortraitHigh, float Room, float TextWide, float Foot, float Around, float LeastHigh);

    static readonly Format Whole = new(620, 390, 500, 520, 124, 92, 168), Beside = new(280, 230, 270, 460, 16, 72, 130);

    readonly bool isRight;
    readonly ColorBox gradient;
    readonly Sprite mobster = new(), dialogueBox = new("dialoguebubble"), nameplate = new("dialoguename");
    readonly Label dialogueLabel = new("", Styles.Text(26)) { Wraps = true, Align = TextAlign.Left }, mobsterNameLabel = new("", Styles.White(26)) { Place = new(0, 1) };
    readonly TweenPosition mobsterTween = new() { Duration = 0.3f, Curve = Ease.OutQuad };
    readonly TweenScale bubbleInTween = new() { From = new(0.8f, 0.8f, 1), To = System.Numerics.Vector3.One, Duration = 0.25f, Curve = Ease.OutBack };
    readonly TweenAlpha dialogueBoxTween = new() { From = 0, To = 1, Duration = 0.15f }, gradientTween = new() { From = 0, To = Styles.Shade.A, Duration = 0.25f };

    Routine? coming, leaving;
    bool isAsked;

    /// <param name="isRight">Who speaks stands at the right, and looks to the left.</param>
    public TQDialogueUI(bool isRight)
    {
        this.isRight = isRight;
        Name = isRight ? "RightDialogue" : "LeftDialogue";
        gradient = new ColorBox(Styles.Shade.WithAlpha(0)) { Inset = 0, Components = { gradientTween } };
        // It grows out of its tail.
        dialogueBox.Pivot = isRight ? new(1, 0.4f) : new(0, 0.4f);
        dialogueBox.Mirrored = isRight;
        nameplate.Height = 56;
        dialogueBox.Children.Add(new Widget { Inset = 0, Children = { dialogueLabel, nameplate } });
        nameplate.Children.Add(mobsterNameLabel);
        dialogueBox.Components.Add(dialogueBoxTween);
        dialogueBox.Components.Add(bubbleInTween);
        mobster.Mirrored = !isRight;
        mobster.Components.Add(mobsterTween);
        var corner = new Node("Corner") { Components = { new ShrinkToScreen(Wide) }, Children = { mobster, dialogueBox } };
        Children.Add(gradient);
        Children.Add(new Widget { Left = isRight ? null : 0, Right = isRight ? 0 : null, Bottom = 0, Size = default, Children = { corner } });
        Children.Add(clickbox);
        ForceOut();
    }

    /// <summary>Small, in its corner, so that the page of which it speaks can be seen.</summary>
    public bool IsBeside { get; set; }

    Format format => IsBeside ? Beside : Whole;

    /// <summary>Takes every tap while a line waits for one.</summary>
    public Widget clickbox { get; } = new() { Name = "Continue", Inset = 0, Solid = true, Active = false };

    /// <summary>Somebody is there, or on the way.</summary>
    public bool IsSeen => mobsterTween.Progress > 0;

    /// <summary>A line waits for a tap.</summary>
    public bool Waits => clickbox.Active;

    /// <summary>For a routine: until the line is there.</summary>
    public Routine RunDialogue(string bundleName, string mobsterImgName, string mobsterName, string dialogue, bool hitbox)
    {
        isAsked = hitbox;
        return coming = Run(BringInMobster(bundleName, mobsterImgName, mobsterName, dialogue, hitbox));
    }

    /// <summary>Everything leaves.</summary>
    public Routine RunPushOut() => Leave(PushOut());

    /// <summary>The words leave, and who has said them stays for the next line.</summary>
    public Routine RunDialogueOut() => Leave(DialogueOut());

    public void DoPushOut() => RunPushOut();

    public void ForceOut()
    {
        coming?.Stop();
        leaving?.Stop();
        clickbox.Active = false;
        foreach (var tween in (Tween[])[gradientTween, dialogueBoxTween, mobsterTween, bubbleInTween]) Set(tween, 0);
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.UI.OnDialogueClicked, DoPushOut);
        Hear(ref TQActionManager.Puzzle.OnGemMatch, LeaveToPlay);
    }

    /// <summary>The player has heard what he needs. A line that waits for a tap stays, even if the board has not come to rest yet.</summary>
    void LeaveToPlay()
    {
        if (!isAsked) DoPushOut();
    }

    IEnumerator<Wait> BringInMobster(string bundle, string picture, string name, string line, bool waits)
    {
        // What still leaves would take the new line along.
        while (leaving is { Done: false }) yield return Wait.Frame;
        TQSpriteUtil.instance?.SetSprite(bundle, picture, mobster, after: Fit);
        mobsterTween.PlayForward();
        gradientTween.Play(waits);
        while (mobsterTween.Progress < 1) yield return Wait.Frame;
        yield return Wait.For(BringInDialogue(name, line));
        clickbox.Active = waits;
    }

    IEnumerator<Wait> BringInDialogue(string name, string line)
    {
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.dialogueBox);
        (dialogueLabel.Text, mobsterNameLabel.Text) = (line, name);
        LayOut();
        foreach (var tween in (Tween[])[dialogueBoxTween, bubbleInTween])
        {
            tween.ResetToBeginning();
            tween.PlayForward();
        }
        while (dialogueBoxTween.Progress < 1) yield return Wait.Frame;
    }

    // Also who is still coming in.
    Routine Leave(IEnumerator<Wait> steps)
    {
        coming?.Stop();
        leaving?.Stop();
        clickbox.Active = false;
        return leaving = Run(steps);
    }

    IEnumerator<Wait> PushOut()
    {
        yield return Wait.For(DialogueOut());
        gradientTween.PlayReverse();
        mobsterTween.PlayReverse();
        while (mobsterTween.Progress > 0) yield return Wait.Frame;
    }

    IEnumerator<Wait> DialogueOut()
    {
        dialogueBoxTween.PlayReverse();
        bubbleInTween.PlayReverse();
        while (dialogueBoxTween.Progress > 0) yield return Wait.Frame;
    }

    /// <summary>The speaker stands at the words, whatever their size.</summary>
    void Fit()
    {
        mobster.Height = format.PortraitHigh;
        if (mobster.Width > format.PortraitWide) mobster.Size *= format.PortraitWide / mobster.Width;
        var at = format.Room - 8 - mobster.Width / 2;
        mobsterTween.To = new(isRight ? -at : at, mobster.Height / 2 - 28, 0);
        mobsterTween.From = mobsterTween.To with { X = (isRight ? 1 : -1) * (mobster.Width / 2 + 40) };
        mobsterTween.Sample(mobsterTween.Progress);
    }

    void LayOut()
    {
        dialogueLabel.Width = format.TextWide;
        var (wide, high) = (format.TextWide + BesideText, Math.Max(format.LeastHigh, dialogueLabel.PrintedSize.Y + format.Around));
        dialogueBox.Size = new(wide, high);
        dialogueBox.Place = new(isRight ? -format.Room : format.Room, format.Foot + high * 0.4f);
        nameplate.Width = Math.Max(220, mobsterNameLabel.WidthOf(mobsterNameLabel.Text) + 72);
        nameplate.Place = new((isRight ? -1 : 1) * (nameplate.Width / 2 + 36 - wide / 2), high / 2);
        dialogueLabel.Place = new(0, -8);
    }

    static void Set(Tween tween, float at)
    {
        tween.Enabled = false;
        tween.Sample(at);
    }
}
