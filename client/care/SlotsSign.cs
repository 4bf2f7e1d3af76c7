using Engine;

namespace Brindlecove;

/// <summary>How many more a queue has room for, over an arrow from the list below up into it.</summary>
public sealed class SlotsSign : Widget
{
    const string GREEN_ARROW = "hospitalopenarrow", RED_ARROW = "fullhospitalarrow";

    static readonly Color slotsOpenLabelColor = Styles.Green, slotsFullLabelColor = Styles.Red;

    readonly Label slotsLeftLabel = new("", Styles.Dark(21));
    readonly Widget slotsLeftLabelBg = new ColorBox(Styles.Grass) { Inset = 0, Radius = 12 };
    readonly Sprite arrow = new() { Bottom = 0, Size = new(40, 40), Angle = 90 };

    int? shown;

    public SlotsSign()
    {
        Size = new(92, 100);
        Children.Add(new Widget { Left = 0, Right = 0, Top = 0, Height = 58, Children = { slotsLeftLabelBg, slotsLeftLabel } });
        Children.Add(arrow);
    }

    /// <param name="owner">What is full, when it is.</param>
    /// <param name="blank">Between the number and its word.</param>
    public void Show(int open, string owner, string blank = " ")
    {
        if (shown == open) return;
        shown = open;
        var isFull = open <= 0;
        slotsLeftLabel.Text = isFull ? $"{owner}\nFULL" : $"{open}{blank}SLOT{(open > 1 ? "S" : "")}\nOPEN";
        slotsLeftLabel.Color = isFull ? slotsFullLabelColor : slotsOpenLabelColor;
        slotsLeftLabelBg.Active = !isFull;
        arrow.SpriteName = isFull ? RED_ARROW : GREEN_ARROW;
    }
}
