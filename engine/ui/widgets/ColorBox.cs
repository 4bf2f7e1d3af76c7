namespace Engine;

/// <summary>A plain coloured rectangle, with round corners if wanted: a dimmed background, a line, a caret.</summary>
public class ColorBox : Widget
{
    public ColorBox() { }

    public ColorBox(Color color) => Color = color;

    public float Radius { get; set { if (field != value) { field = value; LookChanged(); } } }

    protected internal override void Paint(Painter painter, in Box box, Color tint) => painter.Fill(box, tint, Radius);
}
