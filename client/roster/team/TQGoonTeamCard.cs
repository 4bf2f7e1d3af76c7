using Engine;

namespace Brindlecove;

public enum TeamCardPosition { LEFT, RIGHT }

/// <summary>
/// One of the three places of the team: who has it, or an invitation to fill it. While a squad mate's Zindle is shown beside the team there is
/// room for the details of one place only, and the others slide together.
/// </summary>
public sealed class TQGoonTeamCard : Sprite
{
    const string EMPTY_SLOT_BOTTOM_LABEL = "Tap to Add", HEALING_BOTTOM_LABEL = "Slot Open", NOT_AVAILABLE_STATE_LABEL = "Tap Hero To Add";
    const float TextLeft = 148, TextRight = 6, FadeSeconds = 0.2f;

    /// <summary>Wider places have room for names in their full size, or nearly so.</summary>
    const float Roomy = 320, Tight = 250;

    readonly Label
        nameLabel = new("", Styles.Name) { Wraps = true, Left = TextLeft, Right = TextRight, Top = 18, Pivot = Pivots.TopLeft },
        bottomLabel = new("", Styles.Body) { Left = TextLeft, Right = TextRight, Bottom = 22, Pivot = Pivots.BottomLeft },
        emptyLabel;
    readonly Button number = new() { Name = "Add", Inset = 0, Children = { new Sprite("teamemptysquare") { Left = 14, Size = new(108, 108), Children = { new Sprite("icon-plus") { Size = new(56, 56) } } } } };
    readonly Stack details = new() { Left = 0, Pivot = Pivots.Left, Children = { new Sprite("buildinginfo") { Height = 36 }, new Label("Details", Styles.Body) } };
    readonly Button zindleDetails = new() { Name = "Details", Left = TextLeft - 4, Bottom = 14, Size = new(130, 44) };
    readonly TweenPosition moveTween = new() { Duration = 0.25f, Curve = Ease.InOutSine };

    (float Open, float Closed) widths;

    /// <summary>The parts that the place shows now beside the portrait.</summary>
    readonly List<Widget> activeHelpers = new(5);

    public TQGoonTeamCard(int slot) : base("panel-inset")
    {
        Name = $"Slot {slot}";
        Pivot = Pivots.Left;
        emptyLabel = new Label(slot > 0 ? $"Slot {slot}" : "", Styles.Heading.In(Styles.Plum)) { Left = TextLeft, Right = TextRight, Top = 26, Pivot = Pivots.TopLeft };
        zindleDetails.Children.Add(details);
        zindleDetails.OnClick = ZindleDetailsOnTap;
        Components.Add(moveTween);
        moveTween.OnFinished = () => cardPosition = moveTween.Progress > 0.5f ? TeamCardPosition.LEFT : TeamCardPosition.RIGHT;
        foreach (var part in (Widget[])[number, nameLabel, emptyLabel, bottomLabel, zindleDetails]) Children.Add(part);
        Children.Add(new Widget { Left = 14, Size = new(108, 108), Children = { CardPlace } });
    }

    /// <summary>Where the card of its Zindle stands.</summary>
    public Node CardPlace { get; } = new("Card") { Place = new(0, -17) };

    public TeamCardPosition cardPosition { get; private set; } = TeamCardPosition.RIGHT;

    public PZMonster? goon { get; private set; }

    /// <summary>What a tap on the empty place does.</summary>
    public Action OnAdd { set => number.OnClick = value; }

    static TQTeamScreen Screen => TQTeamScreen.instance!;

    public void Init(PZMonster? goon)
    {
        this.goon = goon;
        activeHelpers.Clear();
        if (goon is { monster.MonsterId: > 0 }) ShowZindle(goon);
        else ShowEmpty();
        SetAsFirstEmpty(this == Screen.firstOpenCard);
    }

    /// <summary>The place of a Zindle that a squad mate lends.</summary>
    public void InitForClan(PZMonster? goon, string userName)
    {
        Init(goon);
        zindleDetails.Active = false;
        if (goon is not null)
        {
            bottomLabel.Text = $"From: {TextLayout.Escape(userName)}";
            Show(bottomLabel, true);
            return;
        }
        foreach (var part in (Widget[])[bottomLabel, nameLabel, emptyLabel]) Show(part, false);
    }

    /// <summary>Why a member cannot fight.</summary>
    public void SetBottomLabel()
    {
        if (goon is not { } zindle) return;
        if (zindle.isHealing)
        {
            nameLabel.Text += "([ff0000]Healing[-])";
            bottomLabel.Text = HEALING_BOTTOM_LABEL;
        }
        else if (IsBusy(zindle)) bottomLabel.Text = NOT_AVAILABLE_STATE_LABEL;
    }

    /// <summary>Only the first free place invites the player to fill it.</summary>
    public void SetAsFirstEmpty(bool isFirst)
    {
        if (goon is null) Show(bottomLabel, isFirst, instant: false);
    }

    /// <summary>While a squad mate's Zindle needs the room, shows or hides what stands beside the portrait.</summary>
    public void HideRightSideDetails(bool on, bool instant)
    {
        if (!Screen.showsClanDonateZindleSection) return;
        foreach (var part in activeHelpers) Show(part, on, instant);
        Node.WidthTo(on ? widths.Open : widths.Closed, instant ? 0 : moveTween.Duration).With(Ease.InOutSine);
        if (instant) Width = on ? widths.Open : widths.Closed;
    }

    public void MoveLeft()
    {
        if (cardPosition != TeamCardPosition.LEFT) moveTween.PlayForward();
    }

    public void MoveRight()
    {
        if (cardPosition != TeamCardPosition.RIGHT) moveTween.PlayReverse();
    }

    public void ZindleDetailsOnTap()
    {
        if (goon is not null) TQGoonInfoPopup.Open(goon);
    }

    /// <summary>Its two places in the row, and how wide it is with and without its details.</summary>
    internal void LayOut(float left, float right, float open, float closed, bool isOpen)
    {
        (moveTween.From, moveTween.To, widths) = (new(right, 0, 0), new(left, 0, 0), (open, closed));
        moveTween.Stop();
        moveTween.Sample(cardPosition == TeamCardPosition.LEFT ? 1 : 0);
        Width = isOpen ? open : closed;
    }

    /// <summary>Back to where it stands while the first place shows its details.</summary>
    internal void SnapRight()
    {
        moveTween.Stop();
        moveTween.Sample(0);
        cardPosition = TeamCardPosition.RIGHT;
    }

    void ShowZindle(PZMonster zindle)
    {
        nameLabel.Text = $"[111111]{zindle.monster.DisplayName}[-] [2663E9FF]L{zindle.level}[-]";
        var isBusy = zindle.isHealing || IsBusy(zindle);
        bottomLabel.Text = " ";
        if (isBusy) SetBottomLabel();
        Show(bottomLabel, isBusy);
        Show(nameLabel, true);
        Show(emptyLabel, false);
        number.Active = false;
        Show(zindleDetails, !isBusy);
        activeHelpers.AddRange(isBusy ? [bottomLabel, nameLabel] : [nameLabel, zindleDetails]);
    }

    void ShowEmpty()
    {
        bottomLabel.Text = EMPTY_SLOT_BOTTOM_LABEL;
        Show(bottomLabel, true);
        Show(nameLabel, false);
        Show(emptyLabel, true);
        number.Active = true;
        Show(zindleDetails, false);
        activeHelpers.AddRange([bottomLabel, emptyLabel]);
    }

    static bool IsBusy(PZMonster zindle) => zindle.isEnhancing || zindle.isSacrificing || zindle.isEvolving || zindle.isOnAMiniJob;

    static void Show(Widget part, bool on, bool instant = true)
    {
        if (on) part.Active = true;
        part.Node.FadeTo(on ? 1 : 0, instant ? 0 : FadeSeconds);
        if (instant) part.Node.Get<TweenAlpha>()!.Sample(1);
    }

    // In narrow windows all three names get smaller together.
    protected override void OnResize()
    {
        nameLabel.Style = Styles.Dark(Width < Tight ? 17 : Width < Roomy ? 20 : 24);
        details.MaxWidth = Math.Max(1, Width - TextLeft - TextRight);
    }
}
