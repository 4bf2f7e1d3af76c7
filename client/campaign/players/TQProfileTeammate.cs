/*
 * A row for one place of a team, with picture, name and level, or the word Empty when it is given
 * null. It keeps the Zindle it was filled with, so that the profile card can pass it to the large
 * view on selection.
 */
using Engine;

namespace Brindlecove;

/// <summary>One place of a player's team.</summary>
public sealed class TQProfileTeammate : Button
{
    readonly TQMobsterIcon mobster = new() { Left = 12, Size = new(62, 62) };
    readonly Label nameLabel = new("", Styles.Small) { Left = 82, Top = 24, Pivot = Pivots.Left, Width = 108, Align = TextAlign.Left }, levelLabel = new("", Styles.Dark(17).In(Styles.Blue)) { Left = 82, Top = 52, Pivot = Pivots.Left };

    public TQProfileTeammate() : base("listrow")
    {
        Size = new(200, 106);
        foreach (var part in (Widget[])[mobster, nameLabel, levelLabel]) Children.Add(part);
    }

    /// <summary>None for an empty place.</summary>
    public PZMonster? monster { get; private set; }

    /// <summary>
    /// Changes only the look; the card sets it on all rows at once, so that one is lit.
    /// </summary>
    public bool Selected { set => NormalSprite = value ? "listrowselected" : "listrow"; }

    public void Init(PZMonster? zindle)
    {
        monster = zindle;
        mobster.Init(zindle);
        nameLabel.Text = zindle?.monster.DisplayName ?? "Empty";
        levelLabel.Text = zindle is null ? "" : $"LEVEL {zindle.level}";
    }
}
