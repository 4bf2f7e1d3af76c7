using Engine;

namespace Brindlecove;

/// <summary>
/// The strip at the foot of a popup that says whether one can go on: green and ticked, or red with what is missing. The button that
/// goes on is written among its Children.
/// </summary>
public class ActionStrip : Sprite
{
    readonly Sprite sign = new() { Size = new(60, 60) };
    readonly Label title, note;

    public ActionStrip(string title, string note, bool isReady = true)
    {
        (Left, Right, Bottom, Height) = (32, 32, 16, 100);
        this.title = new Label(title, Styles.Heading);
        this.note = new Label(note, Styles.Small);
        Children.Add(new Stack
        {
            Left = 24, Gap = 18,
            Children = { sign, new Stack(Arrangement.Vertical) { Gap = -3, Pivot = Pivots.Left, Children = { this.title, this.note } } },
        });
        IsReady = isReady;
    }

    public string Title { get => title.Text; set => title.Text = value; }
    public string Note { get => note.Text; set => note.Text = value; }

    public bool IsReady
    {
        get => SpriteName == "enhancenextbg1";
        set
        {
            SpriteName = value ? "enhancenextbg1" : "researchmissingrequirements1";
            sign.SpriteName = value ? "readyforupgradebigcheck" : "woopsalertsign";
            title.Color = value ? Styles.Green : Styles.Red;
        }
    }
}
