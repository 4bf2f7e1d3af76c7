using System.Numerics;

namespace Engine;

/// <summary>
/// A line to type in, on a picture. A tap gives it the keys; Enter hands the text in, Tab goes to the next field, Escape and a
/// tap elsewhere leave it.
/// </summary>
public class InputField : Sprite, IPress, IClick, IDrag, IUpdate
{
    const float BlinkSeconds = 0.53f, DoubleClickSeconds = 0.35f;

    readonly TextEdit edit = new();
    readonly Panel window;
    readonly ColorBox caret, selection;
    double blinkedAt, clickedAt;
    string placeholder = "";

    public InputField(string background = "", TextStyle? style = null) : base(background)
    {
        var look = style ?? TextStyle.Default;
        Label = new Label("", look) { Pivot = Pivots.Left, HasMarkup = false };
        selection = new ColorBox(Color.Hex(0x2ba3ea, 0.45f)) { Pivot = Pivots.Left, Active = false };
        caret = new ColorBox(look.Color) { Size = new Vector2(2, look.Size * 1.2f), Active = false };
        window = new Panel { Clips = true, Inset = 12, Top = 0, Bottom = 0, Children = { selection, Label, caret } };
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

    public string Placeholder { get => placeholder; set { placeholder = value; Refresh(); } }

    /// <summary>The colour of typed text; the placeholder has its own.</summary>
    public Color ActiveTextColor { get; set { field = value; Refresh(); } }

    public Color PlaceholderColor { get; set { field = value; Refresh(); } }

    /// <summary>How many characters it takes; 0 for any number.</summary>
    public int CharacterLimit { get; set; }

    /// <summary>Whether it can be typed in.</summary>
    public bool Usable { get; set; } = true;

    /// <summary>The room between the picture's edge and the text.</summary>
    public float Padding { get => window.Left ?? 0; set => window.Left = window.Right = value; }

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

    bool IDrag.KeepsDrag => true;

    void IPress.OnPress(bool pressed)
    {
        if (!pressed || !IsSelected) return;
        edit.MoveTo(IndexAt(UiInput.CurrentPoint), Input.IsDown(Key.Shift));
        Refresh();
    }

    void IDrag.OnDrag(Vector2 delta)
    {
        if (!IsSelected) return;
        edit.MoveTo(IndexAt(UiInput.CurrentPoint), true);
        Refresh();
    }

    void IClick.OnClick()
    {
        if (!IsSelected)
        {
            Select();
            edit.MoveTo(edit.Text.Length, false);
        }
        else if (Time.RealNow - clickedAt < DoubleClickSeconds) edit.SelectWord(edit.Caret);
        clickedAt = Time.RealNow;
        Refresh();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Refresh();
    }

    protected override void OnResize() => Refresh();

    protected override void OnDisable()
    {
        if (IsSelected) UiInput.Focus = null;
    }

    void IUpdate.Update()
    {
        if (!IsSelected || Time.RealNow - blinkedAt < BlinkSeconds) return;
        blinkedAt = Time.RealNow;
        caret.Active = !caret.Active;
    }

    /// <summary>The keys came here, or went.</summary>
    internal void FocusChanged()
    {
        if (!IsSelected) edit.MoveTo(0, false);
        Refresh();
    }

    /// <summary>Takes what was typed in this frame.</summary>
    internal void Type()
    {
        var (before, caretBefore, anchorBefore) = (edit.Text, edit.Caret, edit.Anchor);
        Edit();
        if (Input.Typed.Length > 0) edit.Insert(OneLine(Input.Typed), CharacterLimit);
        if (edit.Text != before) Changed();
        else if ((edit.Caret, edit.Anchor) != (caretBefore, anchorBefore) || Label.Text != Shown) Refresh();

        if (Input.Take(Key.Escape)) UiInput.Focus = null;
        else if (Input.Take(Key.Tab)) FocusNext();
        else if (Input.Take(Key.Enter)) Submit();
    }

    void Edit()
    {
        var (select, control) = (Input.IsDown(Key.Shift), Input.IsDown(Key.Control));
        if (Input.Take(Key.Left)) edit.MoveTo(edit.HasSelection && !select ? edit.Start : edit.Previous(control), select);
        if (Input.Take(Key.Right)) edit.MoveTo(edit.HasSelection && !select ? edit.End : edit.Next(control), select);
        if (Input.Take(Key.Home) | Input.Take(Key.Up)) edit.MoveTo(0, select);
        if (Input.Take(Key.End) | Input.Take(Key.Down)) edit.MoveTo(edit.Text.Length, select);
        if (Input.Take(Key.Backspace)) edit.Delete(edit.Previous(control));
        if (Input.Take(Key.Delete)) edit.Delete(edit.Next(control));
        if (!control) return;
        if (Input.Take(Key.A)) edit.SelectAll();
        var cuts = Input.Take(Key.X);
        if ((Input.Take(Key.C) || cuts) && edit.HasSelection) TextInput.WriteClipboard(edit.Selected);
        if (cuts && edit.HasSelection) edit.Insert("");
        if (Input.Take(Key.V)) edit.Insert(OneLine(TextInput.ReadClipboard()), CharacterLimit);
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

    /// <summary>The text with what an input method is putting together in it.</summary>
    string Shown => IsSelected && TextInput.Composition.Length > 0 ? edit.Text.Insert(edit.Caret, TextInput.Composition) : edit.Text;

    void Refresh()
    {
        var isEmpty = Shown.Length == 0;
        Label.Text = isEmpty ? placeholder : Shown;
        Label.Color = isEmpty ? PlaceholderColor : ActiveTextColor;
        blinkedAt = Time.RealNow;
        caret.Active = IsSelected;
        selection.Active = IsSelected && edit.HasSelection;
        if (IsRunning) Scroll();
    }

    // Places text, caret and selection so that the caret can be seen.
    void Scroll()
    {
        var (left, right) = (window.Area.X, window.Area.Right);
        var at = WidthTo(edit.Caret) + (IsSelected ? Label.WidthOf(TextInput.Composition) : 0);
        var start = Label.Place.X;
        if (!IsSelected || start + at < left) start = left - (IsSelected ? at : 0);
        if (start + at > right - 2) start = right - 2 - at;
        if (start > left || Label.Width <= right - left) start = left;
        Label.Place = new Vector2(start, 0);
        caret.Place = new Vector2(start + at + 1, 0);
        if (IsSelected) TextInput.Field = OnScreen();
        if (!selection.Active) return;
        selection.Place = new Vector2(start + WidthTo(edit.Start), 0);
        selection.Size = new Vector2(WidthTo(edit.End) - WidthTo(edit.Start), caret.Height);
    }

    Box OnScreen()
    {
        var corner = Ui.ToPixels(ToScreen(new Vector2(Area.X, Area.Y)));
        return new Box(corner.X, corner.Y, Width * Screen.Scale, Height * Screen.Scale);
    }

    float WidthTo(int index) => Label.WidthOf(edit.Text[..index]);

    int IndexAt(Vector2 point)
    {
        var x = Label.FromScreen(point).X;
        var (index, best) = (0, MathF.Abs(x));
        for (var next = 0; next < edit.Text.Length;)
        {
            next += System.Globalization.StringInfo.GetNextTextElementLength(edit.Text, next);
            var away = MathF.Abs(WidthTo(next) - x);
            if (away > best) break;
            (index, best) = (next, away);
        }
        return index;
    }

    static string OneLine(string text) => string.Concat(text.Select(letter => char.IsControl(letter) ? ' ' : letter));
}
