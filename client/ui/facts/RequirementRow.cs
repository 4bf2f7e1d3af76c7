/*
 * Shows a requirement as a list row whose sign and text colour both follow IsMet, which has no
 * field of its own and reads its answer back from the sign's sprite name.
 */
using Engine;

namespace Brindlecove;

/// <summary>Something that has to be there first, with a tick or a cross.</summary>
public class RequirementRow : Sprite
{
    readonly Sprite mark = new() { Left = 10, Size = new(32, 32) };
    readonly Label label;

    public RequirementRow(string text, bool isMet) : base("listrow")
    {
        Size = new(576, 48);
        label = new Label(text, Styles.Body) { Left = 56, Right = 16, Pivot = Pivots.Left };
        Children.Add(mark);
        Children.Add(label);
        // Comes after the label is made, because the setter colours it as well as choosing the
        // sign.
        IsMet = isMet;
    }

    public string Text { get => label.Text; set => label.Text = value; }

    public bool IsMet
    {
        get => mark.SpriteName == "requirementmet";
        set
        {
            mark.SpriteName = value ? "requirementmet" : "requirementfailed";
            label.Color = value ? Styles.Green : Styles.Red;
        }
    }
}
