/*
 * Shows a wish for a lent Zindle: open, with the power limit and a Donate button, or fulfilled,
 * with the Zindle and its lender. UpdateForTeamDonation sets the wish, the height and the section
 * to be seen, and ShowLent fills in the lent one. Donate passes the same wish on to
 * ItemSelectionPopup, so it has to be set before a tap.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A squad mate wants a Zindle for one battle: how strong it may be, or who has lent which one.</summary>
public sealed class TQChatTeamDonateCell : TQChatCell
{
    public static readonly TQPrefab Template = new(static () => new TQChatTeamDonateCell().Node);

    readonly Label
        powerLimitLabel = new("", Styles.Dark(20)) { Left = 0, Pivot = Pivots.Left },
        monsterLabel = new("", Styles.Dark(22)) { Left = 84, Top = 8, Pivot = Pivots.TopLeft },
        donatorNameLabel = new("", Styles.Body.In(Styles.Grey)) { Left = 84, Top = 38, Pivot = Pivots.TopLeft, HasMarkup = false },
        evoLabel = new("", Styles.White(16));
    /// <summary>
    /// The star hangs 6 over the corner of the 72 square. ShowLent shows it from evolution level 2
    /// on, so a first form has none.
    /// </summary>
    readonly Sprite monsterBackground = new() { Left = 0, Size = new(72, 72) }, monsterImage = new(), evoBadge = new("icon-star") { Right = -6, Bottom = -6, Size = new(30, 30) };
    readonly MenuButton donateButton = new("green", "Donate") { Right = 0, Size = new(150, 52) };
    readonly Widget emptySection, filledSection;

    ClanMemberTeamDonationProto? donationProto;

    TQChatTeamDonateCell() : base(420, 54)
    {
        donateButton.OnClick = DonateButtonOnTap;
        evoBadge.Children.Add(evoLabel);
        monsterBackground.Children.Add(monsterImage);
        monsterBackground.Children.Add(evoBadge);
        Children.Add(emptySection = new() { Inset = 0, Children = { powerLimitLabel, donateButton } });
        Children.Add(filledSection = new() { Inset = 0, Children = { monsterBackground, monsterLabel, donatorNameLabel } });
    }

    public void UpdateForTeamDonation(ClanMemberTeamDonationProto wish)
    {
        donationProto = wish;
        // The height follows the section: 74 holds the 72 square of the lent Zindle, 54 the 52 of
        // the button.
        Height = wish.IsFulfilled ? 74 : 54;
        (emptySection.Active, filledSection.Active) = (!wish.IsFulfilled, wish.IsFulfilled);
        // The first donation alone is shown. The list pattern does not match an empty list, so
        // ShowLent is not called without one.
        if (wish is { IsFulfilled: true, Donations: [var lent, ..] }) ShowLent(lent);
        powerLimitLabel.Text = $"Power up to {TQUtil.CommafyNumber(wish.PowerAvailability)}";
        // Players cannot donate to themselves, so their own wish has no button.
        donateButton.Active = !TQWhiteboard.IsMe(wish.Solicitor);
        donateButton.Waits = TQClanManager.instance?.IsLendingTo(wish) == true;
    }

    void ShowLent(UserMonsterSnapshotProto lent)
    {
        // A monster the data manager does not have ends this before anything is changed.
        if (TQDataManager.instance.Get<MonsterProto>(lent.MonsterId) is not { } zindle) return;
        monsterBackground.SpriteName = GoonCardArt.mediumBackgrounds[zindle.MonsterElement];
        var (bundle, picture) = GoonCardArt.PortraitOf(zindle);
        // The picture is fitted into 60 by 60 in the callback, after its sprite is set, which
        // leaves the coloured square to be seen around it.
        TQSpriteUtil.instance?.SetSprite(bundle, picture, monsterImage, after: () => monsterImage.Within(60, 60));
        (evoBadge.Active, evoLabel.Text) = (zindle.EvolutionLevel > 1, $"{zindle.EvolutionLevel}");
        // This label takes markup, as the colour of the level needs it. The one with the lender's
        // name has it turned off, so brackets in a name stay plain text.
        monsterLabel.Text = $"{zindle.DisplayName} [2663E9]L{lent.CurrentLvl}[-]";
        donatorNameLabel.Text = $"From: {lent.User?.Name}";
    }

    void DonateButtonOnTap() => ItemSelectionPopup.Instance.InitWithDonation(donationProto!);
}
