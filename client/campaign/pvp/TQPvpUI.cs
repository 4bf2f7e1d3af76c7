/*
 * Fills a card from one PvpProto, slides it in from the right, and slides it out again or hides it
 * at once. Stand has to be set before Init, because both slides are measured from it. Init writes
 * the texts and pictures first and then calls Slide, which makes the card active; Retract uses the
 * same Slide and makes it inactive at the end. The buttons decide nothing here: they hand over to
 * PZCombatManager, whose battle mode and match cost also settle how they look.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Shows an opponent and what he would bring, with the choice to attack him or to look on. It stands where the board will be.</summary>
public sealed class TQPvpUI : Sprite
{
    const float Slides = 0.45f, Away = 640;

    readonly TQChatAvatar avatar = new(124) { Left = 26, Top = 26 };
    /// <summary>
    /// Markup is off because a player's name must show as it is written. leagueName keeps its
    /// markup, since ShowLeague puts a colour in front of its text.
    /// </summary>
    readonly Label nameLabel = new("", Styles.White(34)) { HasMarkup = false, Left = 164, Top = 26, Pivot = Pivots.Left, Width = 160 };
    readonly Label leagueName = new("", Styles.Dark(24)) { Left = 167, Top = 72, Pivot = Pivots.Left, Width = 156 };
    readonly Sprite leagueIcon = new() { Place = new(0, 28) }, ribbon = new() { Right = 26, Top = -8 };
    readonly Label rank = new("", Styles.White(24)) { Place = new(0, -16), Width = 62 };
    readonly Label defenderStatus = new("", Styles.Body) { HasMarkup = false, Place = new(6, 2), Width = 216, Wraps = true, Align = TextAlign.Center };
    readonly Sprite statusBubble = new("dialoguebubble") { Left = 148, Right = 24, Top = 124, Height = 108 };
    readonly Sprite loot = new("panel-inset") { Left = 28, Right = 28, Height = 100 };
    readonly IconText money = new("moneystack", "", Styles.White(32), 66), oil = new("oilicon", "", Styles.White(32), 66);
    readonly MenuButton
        nextButton = new("grey") { Name = "NextMatch", Left = 28, Bottom = 30, Size = new(176, 84), Style = Styles.White(22), OnClick = static () => PZCombatManager.instance!.SpawnNextPvp() },
        attackButton = new("orange", "Attack!", "icon-sword") { Right = 28, Bottom = 30, Size = new(196, 84), Style = Styles.White(32), OnClick = static () => PZCombatManager.instance!.StartPvp() };

    public TQPvpUI() : base("pvpplayercard")
    {
        (Name, Size, Solid, Active) = ("Opponent", new(436, 500), true, false);
        ribbon.Children.Add(leagueIcon);
        ribbon.Children.Add(rank);
        statusBubble.Children.Add(defenderStatus);
        loot.Children.Add(new Stack { Gap = 24, MaxWidth = 350, Children = { money, oil } });
        foreach (var part in (Widget[])[avatar, nameLabel, leagueName, ribbon, statusBubble, loot, nextButton, attackButton]) Children.Add(part);
    }

    /// <summary>Where it stands; it comes and goes beyond the right edge.</summary>
    public Vector2 Stand
    {
        get;
        set
        {
            // Kept apart from Place, which the slides change, so that Init and Retract still know
            // the resting point.
            field = value;
            Place = value;
        }
    }

    public void Init(PvpProto opponent)
    {
        var user = opponent.Defender;
        avatar.Init(user.AvatarMonsterId);
        nameLabel.Text = user.Name;
        money.Text = TQUtil.CommafyNumber(PvPUtil.CashWinnings(opponent));
        oil.Text = TQUtil.CommafyNumber(PvPUtil.OilWinnings(opponent));
        ShowLeague(opponent.PvpLeagueStats);
        // The bubble ends at 124 + 108 = 232, so the loot below starts at 252; with an empty
        // message the bubble goes and the loot moves up to 206.
        statusBubble.Active = opponent.DefenderMsg.Length > 0;
        defenderStatus.Text = opponent.DefenderMsg;
        // Whoever says nothing leaves no hole.
        loot.Top = statusBubble.Active ? 252 : 206;
        ShowButtons(isSearch: PZCombatManager.instance!.CurrentBattleMode == BATTLE_MODE.PVP);
        Slide(Stand + new Vector2(Away, 0), Stand, Ease.OutBack);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.PvpUISlideIn);
    }

    /// <summary>Out of the way, slowly.</summary>
    public void Retract()
    {
        // Slide makes the card active, so without this a hidden card would appear just to leave.
        if (!Active) return;
        // No tap may count while the card leaves; ShowButtons makes both usable again at the next
        // Init.
        nextButton.Usable = attackButton.Usable = false;
        // Starts from Place, not Stand, so a card caught halfway in turns back from where it is.
        Slide(Place, Stand + new Vector2(Away, 0), Ease.InQuad).Then(() => Active = false);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.PvpUISlideOut);
    }

    /// <summary>Out of sight at once.</summary>
    public void Reset()
    {
        Node.StopTweens();
        Active = false;
    }

    void ShowLeague(UserPvpLeagueProto? place)
    {
        // A player without a league record is shown in league 0 and at rank 100.
        var league = PvPUtil.LeagueOf(place?.LeagueId ?? 0);
        ribbon.SpriteName = $"pvp{league.ImgPrefix}ribbon";
        leagueIcon.SpriteName = $"{league.ImgPrefix}icon";
        leagueName.Text = TQColors.PlayerLeagueColor[league.LeagueId] + league.LeagueName;
        rank.Text = PvPUtil.Place(place?.Rank ?? 100);
    }

    // Whoever takes revenge has nobody else to choose.
    void ShowButtons(bool isSearch)
    {
        // The card is 436 wide: beside the other button attack gets 436 - 212 - 28 = 196, and
        // alone, with 120 on both sides, the same 196 in the middle.
        nextButton.Active = isSearch;
        nextButton.Text = $"{TQUtil.CommafyNumber(PZCombatManager.instance!.pvpMatchCost)} Cash\nNext Match";
        (attackButton.Left, attackButton.Right) = (isSearch ? 212 : 120, isSearch ? 28 : 120);
        nextButton.Usable = attackButton.Usable = true;
    }

    Tween Slide(Vector2 from, Vector2 to, Func<float, float> ease)
    {
        // An older slide has to stop before Place is set, or it would go on pulling the card its
        // own way.
        Node.StopTweens();
        (Active, Place) = (true, from);
        return Node.MoveTo(to, Slides).With(ease);
    }
}
