using System.Numerics;

namespace Engine;

/// <summary>
/// Room to type in, on a picture. A tap gives it the keys; Enter hands the text in, Tab goes to the next field, Escape and a
/// tap elsewhere leave it. With <see cref="Multiline"/> the text wraps, and Enter begins a new line.
/// </summary>
public class InputField : Sprite, IPress, IClick, IDrag, IUpdate
{
    const float BlinkSeconds = 0.53f, DoubleClickSeconds = 0.35f;

    readonly TextEdit edit = new();
    readonly TypedLines lines;
    readonly Panel window;
    readonly TypingMarks marks;
    Vector2 scrolled;
    double blinkedAt, clickedAt;

    public InputField(string background = "", TextStyle? style = null) : base(background)
    {
        Still = true;
        var look = style ?? TextStyle.Default;
        Label = new Label("", look) { HasMarkup = false, Pivot = Pivots.TopLeft };
        lines = new TypedLines(Label.WidthOf);
        marks = new TypingMarks { Inset = 0, Color = look.Color };
        window = new Panel { Clips = true, Inset = 0, Left = 12, Right = 12, Children = { marks, Label } };
        Children.Add(window);
        PlaceholderColor = look.Color.WithAlpha(0.5f);
        ActiveTextColor = look.Color;
    }

    /// <summary>The field whose <see cref="OnSubmit"/> is running.</summary>
    public static InputField? Current { get; private set; }

    /// <summary>Shows the text, or the placeholder while there is none.</summary>
    public Label Label { get; }

    public string Value
    {
        get => edit.Text;
        set
        {
            if (edit.Text == value) return;
            edit.Set(value);
            Changed();
        }
    }

    public string Placeholder { get; set { field = value; Refresh(); } } = "";

    /// <summary>The colour of typed text; the placeholder has its own.</summary>
    public Color ActiveTextColor { get; set { field = value; Refresh(); } }

    public Color PlaceholderColor { get; set { field = value; Refresh(); } }

    /// <summary>How many characters it takes; 0 for any number. A whole book, pasted by mistake, would hold up the game.</summary>
    public int CharacterLimit { get; set; } = 1000;

    public bool Multiline { get; set { field = value; Refresh(); } }

    /// <summary>Whether it can be typed in.</summary>
    public bool Usable { get; set; } = true;

    /// <summary>The room left and right of the text; several lines have a little less above and below.</summary>
    public float Padding { get => window.Left ?? 0; set => window.Left = window.Right = value; }

    float Rim => Padding * 0.7f;

    public Action<string>? OnChange { get; set; }

    /// <summary>Called with the text when Enter is pressed.</summary>
    public Action<string>? OnSubmit { get; set; }

    /// <summary>Whether it gets what is typed.</summary>
    public bool IsSelected => UiInput.Focus == this;

    /// <summary>Gives it the keys.</summary>
    public void Select()
    {
        if (Usable && IsRunning) UiInput.Focus = this;
    }

    /// <summary>The keys came here, or went.</summary>
    internal void FocusChanged() => Refresh();

    /// <summary>Takes what was typed in this frame.</summary>
    internal void Type()
    {
        var (text, caret, anchor, shown) = (edit.Text, edit.Caret, edit.Anchor, Label.Text);
        Edit();
        if (Input.Typed.Length > 0) Insert(Input.Typed);
        if (edit.Text != text) Changed();
        else if ((edit.Caret, edit.Anchor) != (caret, anchor) || TextInput.Composition.Length > 0 || shown != Label.Text) Refresh();

        if (Input.Take(Key.Escape)) UiInput.Focus = null;
        else if (Input.Take(Key.Tab)) FocusNext();
        else if (!Multiline && Input.Take(Key.Enter)) Submit();
    }

    void Edit()
    {
        var (select, control) = (Input.IsDown(Key.Shift), Input.IsDown(Key.Control));
        if (Input.Take(Key.Left)) edit.MoveTo(edit.HasSelection && !select ? edit.Start : edit.Previous(control), select);
        if (Input.Take(Key.Right)) edit.MoveTo(edit.HasSelection && !select ? edit.End : edit.Next(control), select);
        if (Input.Take(Key.Up)) edit.MoveTo(LineFromCaret(-1), select);
        if (Input.Take(Key.Down)) edit.MoveTo(LineFromCaret(1), select);
        if (Input.Take(Key.Home)) edit.MoveTo(lines.IndexAt(lines.Place(edit.Caret).Line, 0), select);
        if (Input.Take(Key.End)) edit.MoveTo(lines.IndexAt(lines.Place(edit.Caret).Line, float.MaxValue), select);
        if (Input.Take(Key.Backspace)) edit.Delete(edit.Previous(control));
        if (Input.Take(Key.Delete)) edit.Delete(edit.Next(control));
        if (Multiline && Input.Take(Key.Enter)) Insert("\n");
        if (!control) return;
        if (Input.Take(Key.A)) edit.SelectAll();
        if (Input.Take(Key.C) && edit.HasSelection) TextInput.WriteClipboard(edit.Selected);
        if (Input.Take(Key.V)) Insert(TextInput.ReadClipboard());
        if (!Input.Take(Key.X) || !edit.HasSelection) return;
        TextInput.WriteClipboard(edit.Selected);
        edit.Insert("");
    }

    void Insert(string text) => edit.Insert(
        string.Concat(text.ReplaceLineEndings("\n").Select(letter => letter == '\n' && Multiline || !char.IsControl(letter) ? letter : ' ')),
        CharacterLimit);

    int LineFromCaret(int way)
    {
        var (line, x) = lines.Place(edit.Caret);
        return line + way < 0 ? 0 : line + way >= lines.Count ? edit.Text.Length : lines.IndexAt(line + way, x);
    }

    void Submit()
    {
        Current = this;
        try { OnSubmit?.Invoke(Value); }
        finally { Current = null; }
    }

    void FocusNext()
    {
        var fields = new List<InputField>();
        (Panel ?? window).Node.GetAllBelow(fields, alsoInactive: false);
        fields.RemoveAll(field => !field.Usable);
        if (fields.Count > 1) fields[(fields.IndexOf(this) + 1) % fields.Count].Select();
    }

    void Changed()
    {
        Refresh();
        OnChange?.Invoke(Value);
    }

    void Refresh()
    {
        if (!IsRunning)
        {
            // Without a place on the screen there are no lines yet, but whoever asks can read the text.
            (Label.Text, Label.Color) = edit.Text.Length > 0 ? (edit.Text, ActiveTextColor) : (Placeholder, PlaceholderColor);
            return;
        }
        var composing = IsSelected ? TextInput.Composition : "";
        lines.Break(edit.Text.Insert(edit.Caret, composing), Multiline ? window.Width : 0);
        var isEmpty = edit.Text.Length + composing.Length == 0;
        (Label.Text, Label.Color) = isEmpty ? (Placeholder, PlaceholderColor) : (lines.Shown, ActiveTextColor);
        blinkedAt = Time.RealNow;
        marks.IsCaretSeen = IsSelected;
        Scroll(edit.Caret + composing.Length);
    }

    // Puts the text where the caret can be seen, and the marks behind it.
    void Scroll(int caretIndex)
    {
        var (area, lineHeight) = (window.Area, Label.LineHeight);
        var (line, x) = lines.Place(caretIndex);
        scrolled.X = IsSelected ? Follow(scrolled.X, x, 3, area.Width, Label.Width + 3) : 0;
        scrolled.Y = IsSelected && Multiline ? Follow(scrolled.Y, line * lineHeight, lineHeight, area.Height - 2 * Rim, lines.Count * lineHeight) : 0;
        var corner = new Vector2(area.X - scrolled.X, (Multiline ? area.Top - Rim : lineHeight / 2) + scrolled.Y);
        if (IsSelected) TextInput.Field = OnScreen();
        Label.Place = corner;
        marks.Show(MarkAt(caretIndex, 2), IsSelected && edit.HasSelection ? SelectedLines() : []);

        Box MarkAt(int index, float width)
        {
            var (row, left) = lines.Place(index);
            return new Box(corner.X + left, corner.Y - (row + 1) * lineHeight, width, lineHeight);
        }

        IEnumerable<Box> SelectedLines()
        {
            var (first, last) = (lines.Place(edit.Start).Line, lines.Place(edit.End).Line);
            for (var row = first; row <= last; row++)
            {
                var from = row == first ? lines.Place(edit.Start).X : 0;
                var to = row == last ? lines.Place(edit.End).X : lines.Place(lines.IndexAt(row, float.MaxValue)).X;
                yield return new Box(corner.X + from, corner.Y - (row + 1) * lineHeight, to - from, lineHeight);
            }
        }
    }

    // Moves no further than it takes to see something of this size, and not beyond the end. Where letters join, a part of a text can be wider than all of it.
    static float Follow(float scrolled, float at, float size, float room, float all) =>
        Math.Max(Math.Max(0, at + size - room), Math.Min(scrolled, Math.Min(at, all - room)));

    Box OnScreen()
    {
        var corner = Ui.ToPixels(ToScreen(new Vector2(Area.X, Area.Y)));
        return new Box(corner.X, corner.Y, Width * Screen.Scale, Height * Screen.Scale);
    }

    int IndexUnderFinger()
    {
        var at = Label.FromScreen(UiInput.CurrentPoint);
        return lines.IndexAt((int)MathF.Floor(-at.Y / Label.LineHeight), at.X);
    }

    bool IDrag.KeepsDrag => IsSelected;

    void IPress.OnPress(bool pressed)
    {
        if (!pressed || !IsSelected) return;
        edit.MoveTo(IndexUnderFinger(), Input.IsDown(Key.Shift));
        Refresh();
    }

    void IDrag.OnDrag(Vector2 delta)
    {
        if (!IsSelected) return;
        edit.MoveTo(IndexUnderFinger(), true);
        Refresh();
    }

    void IClick.OnClick()
    {
        if (!IsSelected)
        {
            edit.MoveTo(edit.Text.Length, false);
            Select();
        }
        else if (Time.RealNow - clickedAt < DoubleClickSeconds) edit.SelectWord(edit.Caret);
        clickedAt = Time.RealNow;
        Refresh();
    }

    void IUpdate.Update()
    {
        if (!IsSelected || Time.RealNow - blinkedAt < BlinkSeconds) return;
        blinkedAt = Time.RealNow;
        marks.IsCaretSeen = !marks.IsCaretSeen;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Refresh();
    }

    protected override void OnDisable()
    {
        if (IsSelected) UiInput.Focus = null;
    }

    protected override void OnResize() => Refresh();
}
