/*
 * Draws one line of a squad war's ranking and opens the squad's details on a tap. Init can be
 * called again on the same row, since it sets whatever depends on the line, and it keeps the
 * squad's id for OnClanClicked.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A squad in the ranking of a war. The first three places shine; a tap shows who belongs to it.</summary>
public sealed class TQClanEventLeaderboardItem : Button
{
    public const float Wide = 580;

    /// <summary>
    /// Indexed by the rank itself, so index 0 just fills the gap. Rank 2 leads to 2ndplacebg and
    /// 2ndplaceicon; ranks outside 1 to 3 get neither picture.
    /// </summary>
    static readonly string[] places = ["", "1stplace", "2ndplace", "3rdplace"];

    readonly Sprite RankBG = new() { Left = 8, Size = new(50, 50) }, StarImage = new("icon-star") { Right = 124, Size = new(36, 36) };
    readonly Label RankLabel = new("", Styles.Dark(22)) { Width = 50 }, NameLabel = new("", Styles.Body) { HasMarkup = false, Left = 126, Pivot = Pivots.Left, Width = Wide - 294, Align = TextAlign.Left }, ScoreLabel = new("", Styles.Dark(24)) { Right = 18, Pivot = Pivots.Right };
    readonly ClanBadge ClanLogo = new(46) { Left = 72 };

    string clan = "";

    public TQClanEventLeaderboardItem() : base("")
    {
        (Size, PressedColor, OnClick) = (new(Wide, 60), Color.White, OnClanClicked);
        foreach (var part in (Widget[])[RankBG, RankLabel, ClanLogo, NameLabel, StarImage, ScoreLabel]) Children.Add(part);
    }

    public void Init(LimitedLeaderboardClanProto line)
    {
        var (rank, squad) = (line.Rank, line.ClanInfo ?? new());
        var place = rank is > 0 and <= 3 ? places[rank] : "";
        (Name, clan) = (squad.Name, squad.ClanUuid);
        (NormalSprite, RankBG.SpriteName) = place.Length > 0 ? ($"{place}bg", $"{place}icon") : ("", "");
        (RankLabel.Text, RankLabel.Place) = (TQUtil.CommafyNumber(rank), new(-Wide / 2 + 33, place.Length > 0 ? 2 : 0));
        (NameLabel.Text, ScoreLabel.Text) = ($"{squad.Name} [{squad.Tag}]", TQUtil.CommafyNumber(line.LatestScore));
        // The length test keeps a line without a squad id from matching a player without one.
        StarImage.Active = clan.Length > 0 && clan == TQWhiteboard.localMup?.Clan?.ClanUuid;
        ClanLogo.Show(squad.ClanIconId);
    }

    void OnClanClicked()
    {
        // Closing comes first, since it would take the details away again.
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        TQClanPopup.Instance.ShowClanDetails(clan);
    }
}
