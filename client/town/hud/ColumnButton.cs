using Engine;

namespace Brindlecove;

/// <summary>One of the buttons at the right edge of the town: a picture over a word or a time, and a count on its corner.</summary>
public sealed class ColumnButton : Button
{
    public const float Step = 90;
    const float Fade = 0.2f;

    readonly Label label;

    public ColumnButton(string name, Widget picture, string text = "") : base("nothing")
    {
        (Name, Size, PressedShift) = (name, new(88, Step - 6), new(0, -4));
        label = new Label(text, Styles.White(16)) { Width = 80 };
        Picture = picture;
        picture.Place = new(0, 10);
        Children.Add(picture);
        Children.Add(new ColorBox(Styles.Ink) { Bottom = 0, Size = new(86, 26), Radius = 10, Children = { label } });
        Children.Add(Annex = Badge = new TQBadge { Right = -4, Top = -4 });
    }

    public Widget Picture { get; }

    public TQBadge Badge { get; }

    public string Text { get => label.Text; set => label.Text = value; }

    /// <summary>Fades over to another text, which is then kept up to date for so long.</summary>
    public IEnumerator<Wait> Tell(Func<string> text, int seconds)
    {
        yield return label.Node.FadeTo(0, Fade);
        label.Text = text();
        yield return label.Node.FadeTo(1, Fade);
        for (var second = 0; second < seconds; second++)
        {
            yield return 1;
            label.Text = text();
        }
    }
}
