/*
 * A row of the league list, tied to one league for as long as it lives. The icon is set once in
 * the constructor, while the name, the place and the highlight are set again by each call of
 * UpdateForUserPvPData.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One league in the list of all; the player's own tells his place.</summary>
public sealed class TQPvPLeagueInfo : Sprite
{
    readonly Sprite leagueIcon = new() { Left = 14 };
    readonly Label leagueName = new("", Styles.Dark(22)) { Left = 84, Pivot = Pivots.Left, Width = 260 };
    readonly PvpLeagueProto league;

    public TQPvPLeagueInfo(PvpLeagueProto league) : base("listrow")
    {
        this.league = league;
        Size = new(362, 68);
        leagueIcon.SpriteName = $"{league.ImgPrefix}big";
        leagueIcon.Within(58, 58);
        Children.Add(leagueIcon);
        Children.Add(leagueName);
    }

    public void UpdateForUserPvPData(int leagueId, int rank)
    {
        var isOwn = league.LeagueId == leagueId;
        // In the player's own league a rank of 38 adds " - 38th Place"; the other rows show only
        // the coloured name.
        leagueName.Text = TQColors.PlayerLeagueColor[league.LeagueId] + league.LeagueName + (isOwn ? $" - {PvPUtil.Place(rank)} Place" : "");
        SpriteName = isOwn ? "listrowselected" : "listrow";
    }
}
