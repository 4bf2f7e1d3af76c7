using Engine;

namespace Brindlecove;

/// <summary>One of the three places of the team.</summary>
public sealed class TQGoonTeamCard : Sprite
{
    const float TextLeft = 150;

    readonly Label
        nameLabel = new("", Styles.Name) { Left = TextLeft, Top = 16, Pivot = Pivots.TopLeft },
        emptyLabel, bottomLabel = new("", Styles.Body) { Left = TextLeft, Bottom = 26, Pivot = Pivots.BottomLeft };
    readonly Sprite empty = new("teamemptysquare") { Left = 12, Top = 14, Size = new(108, 108), Children = { new Sprite("icon-plus") { Size = new(56, 56) } } };
    readonly Button zindleDetails = new("") { Left = TextLeft, Bottom = 14, Size = new(130, 44), Children = { new Stack { Pivot = Pivots.Left, Left = 0, Children = { new Sprite("buildinginfo") { Height = 34 }, new Label("Details", Styles.Body) } } } };

    public TQGoonTeamCard(int number) : base("panel-inset")
    {
        Name = $"Slot {number}";
        (Top, Bottom) = (0, 0);
        emptyLabel = new Label($"Slot {number}", Styles.Heading.In(Styles.Plum)) { Left = TextLeft, Top = 30, Pivot = Pivots.TopLeft };
        zindleDetails.OnClick = ZindleDetailsOnTap;
        CardPlace = new Node("Card") { Place = default };
        var corner = new Widget { Left = 12, Top = 14, Size = new(108, 142), Children = { CardPlace } };
        foreach (var part in (Widget[])[empty, nameLabel, emptyLabel, bottomLabel, zindleDetails, corner]) Children.Add(part);
    }

    /// <summary>Where the card of its Zindle stands.</summary>
    public Node CardPlace { get; }

    public PZMonster? goon { get; private set; }

    public void Init(PZMonster? goon, bool instant)
    {
        this.goon = goon;
        var isTaken = goon is not null;
        (nameLabel.Active, zindleDetails.Active, emptyLabel.Active, empty.Active, bottomLabel.Active) = (isTaken, isTaken, !isTaken, !isTaken, !isTaken);
        if (isTaken) nameLabel.Text = $"{goon!.monster.DisplayName} [2465c2]L{goon.level}[-]";
        bottomLabel.Text = "Tap to Add";
    }

    public void ZindleDetailsOnTap()
    {
        if (goon is not null) TQGoonInfoPopup.Open(goon);
    }

    protected override void OnResize() => nameLabel.Width = bottomLabel.Width = Width - TextLeft - 12;
}
