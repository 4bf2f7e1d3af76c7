/*
 * Lists the chances of one claw machine, a row for each kind of prize, in a window as tall as its
 * rows need. The caller passes the title and one of the two tables.
 */
using Engine;

namespace Brindlecove;

/// <summary>How often a claw machine gives what. The machines are filled to match.</summary>
public sealed class TQDropRates : PopupWindow
{
    /// <summary>
    /// These are finished texts and decide nothing about the prizes. Each table adds up to 100%: 44
    /// + 11 + 45 and 65 + 25 + 8 + 2.
    /// </summary>
    public static readonly IReadOnlyList<(string Name, string Rate)>
        basicGrabRates = [("[282828]Common[-]", "[282828]44%[-]"), ("[04A1CE]Rare[-]", "[04A1CE]11%[-]"), ("[000000]Items[-]", "[000000]45%[-]")],
        ultimateGrabRates = [("[04A1CE]Rare[-]", "[04A1CE]65%[-]"), ("[0EB983]Super[-]", "[0EB983]25%[-]"), ("[D99E00]Ultra[-]", "[D99E00]8%[-]"), ("[6F10B2]Epic[-]", "[6F10B2]2%[-]")];

    const float RowHeight = 56;

    /// <summary>
    /// Four rows make 96 + 4 * 56 = 320. The last row ends at 276, and 44 stay free below it for
    /// any number of rows.
    /// </summary>
    public TQDropRates(string machine, IReadOnlyList<(string Name, string Rate)> rates) : base(machine, new(Small.X, 96 + rates.Count * RowHeight))
    {
        Ribbon.Tone = "purple";
        for (var i = 0; i < rates.Count; i++)
            Children.Add(new Sprite("listrow")
            {
                Left = 36, Right = 36, Top = 60 + i * RowHeight, Height = RowHeight - 8,
                Children = { new Label(rates[i].Name, Styles.Dark(24)) { Left = 20, Pivot = Pivots.Left }, new Label(rates[i].Rate, Styles.Dark(24)) { Right = 20, Pivot = Pivots.Right } },
            });
    }
}
