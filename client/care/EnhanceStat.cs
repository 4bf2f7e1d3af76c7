using Engine;

namespace Brindlecove;

/// <summary>A picture, what it stands for, what there is, and what the next level brings.</summary>
sealed class EnhanceStat : Sprite
{
    readonly Label value = new("", Styles.Dark(24)), gain = new("", Styles.Dark(24).In(Styles.Green));

    public EnhanceStat(string icon, string name) : base("listrow")
    {
        Height = 44;
        Children.Add(new Sprite(icon) { Left = 10, Height = 34 });
        Children.Add(new Label(name, Styles.Body) { Left = 54, Pivot = Pivots.Left });
        Children.Add(new Stack { Right = 14, Pivot = Pivots.Right, Children = { value, gain } });
    }

    /// <param name="now">None where only the gain counts.</param>
    public void Show(int? now, int more)
    {
        value.Text = now is { } amount ? TQUtil.CommafyNumber(amount) : "";
        gain.Text = more > 0 ? $"+ {TQUtil.CommafyNumber(more)}" : "";
    }
}
