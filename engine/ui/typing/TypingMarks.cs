namespace Engine;

/// <summary>The caret and what is selected, drawn behind the letters.</summary>
sealed class TypingMarks : Widget
{
    readonly List<Box> selected = [];
    Box caret;
    bool isCaretSeen;

    public Color SelectionColor { get; init; } = Color.Hex(0x2ba3ea, 0.45f);

    public bool IsCaretSeen
    {
        get => isCaretSeen;
        set { if (isCaretSeen != value) { isCaretSeen = value; LookChanged(); } }
    }

    /// <summary>Boxes are around the node, y up.</summary>
    public void Show(in Box caretBox, IEnumerable<Box> selection)
    {
        caret = caretBox;
        selected.Clear();
        selected.AddRange(selection);
        LookChanged();
    }

    protected internal override void Paint(Painter painter, in Box box, Color tint)
    {
        foreach (var line in selected) painter.Fill(Ui.Down(line), SelectionColor);
        if (isCaretSeen) painter.Fill(Ui.Down(caret), tint);
    }
}
