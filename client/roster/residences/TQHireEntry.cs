/*
 * Wraps a list row for one bonus level in one of three states: claimed, open to a tap, or locked.
 * TQHirePopup keeps these entries and calls Init or InitLocked again each time it refills its
 * list, so both set the colours, mark, tap and isLocked in full.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One level of more room: whoever is wanted for it, and whether they have come already.</summary>
public sealed class TQHireEntry
{
    readonly ListRow row = new(" ", " ", "jobiconbed") { Size = new(536, 82) };
    readonly Sprite mark = new() { Right = 20 };

    public TQHireEntry()
    {
        row.Icon.Size = new(60, 60);
        row.Note.Width = 370;
        row.Note.Align = TextAlign.Left;
        row.Children.Add(mark);
    }

    public Node Node => row.Node;

    /// <summary>The building level that the row stands for.</summary>
    public int id { get; private set; }

    public bool isLocked { get; private set; }

    public void Init(ResidenceProto level, bool claimed, Action onTap)
    {
        Show(level, $"onjobicon{level.OccupationName.ToLowerInvariant()}", $"Adds {level.NumBonusMonsterSlots} slots to your {level.StructInfo.Name}");
        isLocked = false;
        (row.Title.Color, row.Note.Color) = (Styles.Blue, Styles.Plum);
        Mark(claimed ? "requirementmet" : "openquestarrow");
        row.OnClick = onTap;
    }

    public void InitLocked(ResidenceProto level, string reason)
    {
        // An ImgSuffix of "cook.png" gives the sprite "jobiconcook".
        Show(level, $"jobicon{level.ImgSuffix.Replace(".png", "")}", reason);
        isLocked = true;
        row.Title.Color = row.Note.Color = Styles.Grey;
        Mark("hiringlocked");
        // Clears the tap that an earlier Init may have left on this row.
        row.OnClick = null;
    }

    void Show(ResidenceProto level, string icon, string note)
    {
        // TQHirePopup.FirstOpen compares this with the next level's StructId to find the row.
        id = level.StructInfo.StructId;
        row.Name = row.Title.Text = level.OccupationName;
        row.Note.Text = note;
        row.Icon.SpriteName = icon;
    }

    void Mark(string picture)
    {
        mark.SpriteName = picture;
        mark.Within(44, 44);
    }
}
