/*
 * Lays out a skill's name and text on a panel and plays its opening and closing. Show only fills
 * and places the panel, so it comes before Open. Open and Close then work on the node's scale and
 * active flag, from which IsOpen is read.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What a skill does, in full, on a panel of its element's colour. It opens out of the corner where its meter stands.</summary>
public sealed class SkillDescription : Widget
{
    const float Wide = 300, Edge = 20, OpenTime = 0.22f;

    readonly Sprite background;
    readonly Label skillName, description;
    long openedAt;

    public SkillDescription()
    {
        skillName = new Label("", Styles.Name) { Left = Edge, Top = 14, Pivot = Pivots.Left, Width = Wide - 2 * Edge };
        description = new Label("", Styles.Text(19)) { Left = Edge, Top = 46, Pivot = Pivots.TopLeft, Width = Wide - 2 * Edge, Wraps = true };
        background = new Sprite { Inset = 0 };
        Width = Wide;
        Children.Add(background);
        Children.Add(skillName);
        Children.Add(description);
        Node.Active = false;
    }

    /// <summary>
    /// A panel less than half grown counts as closed, so it can be opened again while it still
    /// shrinks.
    /// </summary>
    public bool IsOpen => Node.Active && Node.Scale.X > 0.5f;

    public void Show(SkillProto skill, string elementPrefix, bool isPlayers, bool toTheRight)
    {
        background.SpriteName = $"{(elementPrefix == "inactive" ? "rock" : elementPrefix)}skilldescription";
        skillName.Text = skill.Name;
        description.Text = SkillTexts.Readable(skill, isPlayers ? skill.OffDesc : skill.DefDesc);
        // The text must be set before it is measured here. It begins at 46, so a text 100 high
        // makes a panel of 170.
        Height = 46 + description.PrintedSize.Y + Edge + 4;
        Pivot = new(toTheRight ? 0 : 1, 1);
        Place = new(toTheRight ? -32 : 32, -50);
    }

    public void Open()
    {
        if (IsOpen) return;
        openedAt = Time.Frames;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.defaultPopupIn);
        Node.Active = true;
        Node.Scale = new(0, 0, 1);
        Node.ScaleTo(1, OpenTime).With(Ease.OutBack);
    }

    public void Close()
    {
        // The tap that opened it is heard everywhere.
        if (!IsOpen || Time.Frames - openedAt < 2) return;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.defaultPopupOut);
        Node.ScaleTo(0, OpenTime).With(Ease.InBack).Then(HideAtOnce);
    }

    /// <summary>
    /// The scale stays as it was; Open sets it to 0 itself before it grows the panel.
    /// </summary>
    public void HideAtOnce() => Node.Active = false;
}
