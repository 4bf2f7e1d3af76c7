/*
 * Builds a row once from the squad it is given and does not update it; the list makes new rows for
 * new results. Only the join button inside keeps following the game state.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One squad in the list. A tap shows it from nearby.</summary>
public sealed class TQClanListEntry : Button
{
    public const float High = 94;

    static readonly Color open = Color.Hex(0x4f8200), closed = Color.Hex(0xde0000);

    public TQClanListEntry(FullClanProtoWithClanSize squad) : base("listrow")
    {
        var (clan, join) = (squad.Clan, new TQClanJoinButton { Right = 12, Size = new(112, 56) });
        (Name, Height, PressedColor) = (clan.Name, High, Color.White);
        Children.Add(new ClanBadge(68, clan.ClanIconId) { Left = 14 });
        Children.Add(new Label(clan.Name, Styles.Dark(22)) { HasMarkup = false, Left = 88, Right = 198, Top = 19, Pivot = Pivots.TopLeft });
        Children.Add(new Label(clan.RequestToJoinRequired ? "By Request Only" : "Anyone Can Join", Styles.Small.In(clan.RequestToJoinRequired ? closed : open)) { Left = 88, Bottom = 20, Pivot = Pivots.BottomLeft });
        Children.Add(join);
        // Must run before the size label is made: Init decides whether the button is visible, and
        // the label stands 132 from the right beside it, or 20 without it.
        join.Init(squad);
        Children.Add(new Label($"{squad.ClanSize}/{TQWhiteboard.constants!.ClanConstants.MaxClanSize}", Styles.Dark(22).In(Styles.Plum)) { Right = join.Active ? 132 : 20, Pivot = Pivots.Right });
    }
}
