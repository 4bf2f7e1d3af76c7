using Engine;

namespace Brindlecove;

/// <summary>A value and what it would become: blue is what there is, lime what comes on top, night what is left to reach.</summary>
public sealed class StatRow : Sprite
{
    public StatRow(string name) : base("listrow")
    {
        Name = name;
        Size = new(576, 64);
        Value = new Label("", Styles.Dark(24)) { Pivot = Pivots.Right };
        Gain = new Label("", Styles.Dark(24).In(Styles.Green)) { Pivot = Pivots.Right };
        Bar = new Bar("speedupbar") { Left = 16, Right = 56, Bottom = 9 };
        Title = new Label(name, Styles.Body) { Left = 16, Top = 7 };
        Children.Add(Title);
        Children.Add(new Stack { Right = 56, Top = 4, Pivot = Pivots.Right, Children = { Value, Gain } });
        Children.Add(Bar);
        Children.Add(new Sprite("engagegrayarrow") { Right = 12, Width = 28 });
    }

    public Label Title { get; }
    public Label Value { get; }
    public Label Gain { get; }
    public Bar Bar { get; }

    /// <summary>Shows an amount, how much is gained, and the most there is.</summary>
    public void Show(float have, float gain, float most, string unit = "")
    {
        Value.Text = $"{have:0.#}{unit}";
        Gain.Text = gain == 0 ? "" : $"{gain:+0.#;-0.#}{unit}";
        Bar.Value = most > 0 ? have / most : 0;
        Bar.Gain = most > 0 ? gain / most : 0;
    }
}
