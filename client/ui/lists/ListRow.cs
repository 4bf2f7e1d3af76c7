using Engine;

namespace Brindlecove;

/// <summary>A row of a list: a picture, a name with a note below it, and at the right whatever is written among its Children.</summary>
public sealed class ListRow : Button
{
    public ListRow(string name, string note = "", string icon = "") : base("listrow")
    {
        Name = name;
        Size = new(536, 88);
        PressedColor = Color.White;
        Icon = new Sprite(icon) { Size = new(64, 64), Active = icon.Length > 0 };
        Title = new Label(name, Styles.Name);
        Note = new Label(note, Styles.Body.In(Styles.Plum)) { Active = note.Length > 0 };
        Children.Add(new Stack
        {
            Left = 16, Gap = 16,
            Children = { Icon, new Stack(Arrangement.Vertical) { Gap = -2, Pivot = Pivots.Left, Children = { Title, Note } } },
        });
    }

    public Sprite Icon { get; }
    public Label Title { get; }
    public Label Note { get; }

    public bool Selected
    {
        get => NormalSprite == "listrowselected";
        set => NormalSprite = value ? "listrowselected" : "listrow";
    }
}
