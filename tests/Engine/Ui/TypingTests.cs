/*
 * Checks typing into text fields: selection, editing keys, clipboard, limits, line breaks and
 * which keys a field keeps for itself. The constructor shows two fields, the first at the middle
 * and the second 100 above it. A field has to be tapped before Type or Hit reaches it; both feed
 * input and then run one frame.
 */
using Engine;

namespace Brindlecove.Tests;

public class TypingTests : UiFixture
{
    readonly InputField field, next;
    readonly List<string> sent = [];

    public TypingTests() => Show(
        field = new InputField { Size = new(200, 48), Placeholder = "Search", OnSubmit = text => sent.Add(text) },
        next = new InputField { Size = new(200, 48), Place = new(0, 100) });

    static void Type(string text)
    {
        Input.FeedText(text);
        Step();
    }

    /// <summary>
    /// Held keys go down first, so they are in force when the key arrives. The releases wait for
    /// the next frame, so a test can still ask what went down in this one.
    /// </summary>
    static void Hit(Key key, params Key[] held)
    {
        foreach (var other in held) Input.FeedKey(other, true);
        Input.FeedKey(key, true);
        Step();
        Input.FeedKey(key, false);
        foreach (var other in held) Input.FeedKey(other, false);
    }

    [Fact]
    public void Only_a_field_that_was_tapped_gets_what_is_typed()
    {
        Type("lost");
        Tap(0, 0);
        Type("found");
        Assert.Equal(("found", "found", field.ActiveTextColor), (field.Value, field.Label.Text, field.Label.Color));

        Tap(0, -200);
        Type(" not");
        Assert.Equal("found", field.Value);

        field.Value = "";
        Assert.Equal(("Search", field.PlaceholderColor), (field.Label.Text, field.Label.Color));
    }

    [Fact]
    public void Colour_marks_that_players_type_stay_visible()
    {
        var (typed, marked) = (new Label("[ff0000]red[-]") { HasMarkup = false }, new Label("[ff0000]red[-]"));
        Assert.Equal(new Label("red").Width, marked.Width);
        // With markup off, the marks are letters and take up room. The field measures its text in
        // the same way.
        Assert.True(typed.Width > 2 * marked.Width);
        Assert.Equal(typed.Width, field.Label.WidthOf(typed.Text));
    }

    [Fact]
    public void Letters_that_join_can_be_typed_up_to_the_edge()
    {
        Tap(0, 0);
        foreach (var letter in "Schifffahrt مرحبا يا أصدقائي Schifffahrt ffi ffl") Type($"{letter}");
        // The text has 48 characters, so this walks the caret back through joined letters to the
        // start. Passing means that nothing throws.
        for (var i = 0; i < 48; i++) Hit(Key.Left);
    }

    [Fact]
    public void Keys_edit_as_players_expect()
    {
        Tap(0, 0);
        Type("one two");
        // Selects "two", which is then cut and pasted in front of "one ".
        Hit(Key.Left, Key.Shift, Key.Control);
        Hit(Key.X, Key.Control);
        Assert.Equal("one ", field.Value);
        Hit(Key.Home);
        Hit(Key.V, Key.Control);
        Assert.Equal("twoone ", field.Value);
        Hit(Key.A, Key.Control);
        Type("🐿️é");
        Hit(Key.Left);
        // The squirrel is three chars in UTF-16, but one press removes it whole.
        Hit(Key.Backspace);
        Assert.Equal("é", field.Value);
    }

    [Fact]
    public void The_limit_holds_for_typed_and_pasted_text_and_never_halves_a_letter()
    {
        field.CharacterLimit = 5;
        TextInput.WriteClipboard("ab\ncd🐿️");
        Tap(0, 0);
        Hit(Key.V, Key.Control);
        // The line break became a space, and the five characters fill the limit, so the squirrel
        // is left out.
        Assert.Equal("ab cd", field.Value);
        Hit(Key.Backspace);
        Type("🐿️");
        // One place is free, too few for the squirrel, which is refused whole.
        Assert.Equal("ab c", field.Value);
    }

    [Fact]
    public void A_field_of_several_lines_wraps_and_moves_between_them()
    {
        next.Multiline = true;
        // Just wide enough for "one two t", so "three" has to wrap.
        next.Size = new(next.Label.WidthOf("one two t") + 2 * next.Padding, 100);
        Tap(0, 100);
        Type("one two three");
        Hit(Key.Enter);
        Type("four");
        // The label holds the break made by wrapping as well as the typed one; the value below
        // holds only the typed one.
        Assert.Equal("one two \nthree\nfour", next.Label.Text);

        Hit(Key.Up);
        // Home goes to the start of the wrapped line, not of the whole paragraph.
        Hit(Key.Home);
        Type("!");
        Assert.Equal("one two !three\nfour", next.Value);
    }

    [Fact]
    public void Enter_tab_and_escape_belong_to_the_field_while_it_has_the_keys()
    {
        // No field is selected yet, so the game sees the key; at the end the selected field uses
        // it up and lets go.
        Hit(Key.Escape);
        Assert.True(Input.WentDown(Key.Escape));

        Tap(0, 0);
        Type("hi");
        Hit(Key.Enter);
        Assert.Equal(["hi"], sent);
        Hit(Key.Tab);
        Assert.True(next.IsSelected);
        Hit(Key.Escape);
        Assert.False(next.IsSelected || Input.WentDown(Key.Escape));
    }
}
