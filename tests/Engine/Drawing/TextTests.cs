/*
 * Checks the layout of text: its lines, its colour codes, its writing direction and its measures.
 * Most tests compare the size of two layouts, one of them made from text whose result is plain.
 * Those about colour paint the layout and read the canvas by columns, so the order of the colours
 * shows the order of the letters.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.Tests.Engine.Drawing;

public class TextTests : GameTest
{
    static readonly TextStyle style = new("Nunito", 20);

    static TextLayout Make(string text, float width = 0, bool hasMarkup = true) => TextLayout.Make(text, style, width, TextAlign.Left, hasMarkup);

    [Theory]
    [InlineData("one two three four five six", 3)]
    [InlineData("one\ntwo", 2)]
    [InlineData("", 1)]
    [InlineData("one\n\nthree", 3)]
    [InlineData("httpsomeaddressthatnobodybrokeintowordsatanyplaceatall", 7)]
    [InlineData("一二三四五六七八九十", 2)]
    public void Lines_are_no_wider_than_their_room(string text, int lines)
    {
        var layout = Make(text, 100);
        Assert.True(layout.Size.X <= 100, $"{layout.Size.X} wide");
        // Lines are counted by their height, so the empty text still has one and an empty line
        // counts too.
        Assert.Equal(lines, MathF.Round(layout.Size.Y / style.LineHeight));
    }

    /// <summary>
    /// Where no other text is given, the text is compared with itself without markup: brackets that
    /// are no code must stay as letters.
    /// </summary>
    [Theory]
    [InlineData("[ff0000]red[-] word", "red word")]
    [InlineData("[2663E9FF]L12[-]", "L12")]
    [InlineData("[b]+5[/b]", "+5")]
    [InlineData("[CF] : 1 [x] [12]", null)]
    public void Codes_take_no_room(string text, string? seen) =>
        Assert.Equal(Make(seen ?? text, hasMarkup: false).Size, Make(text).Size);

    /// <summary>
    /// Both characters come from Unicode's private use area and must take no room, with or without
    /// markup. The escape ends after four digits, so the last b is a letter.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_can_write_a_picture(bool hasMarkup) => Assert.Equal(Make("Bob").Size, Make("B\ue000o\ue0ffb", hasMarkup: hasMarkup).Size);

    [Fact]
    public void What_a_player_wrote_changes_no_colour()
    {
        const string name = "[ff0000]Bob[-]";
        // Escaped text read with markup must be as wide as the raw name read without it, brackets
        // included.
        Assert.Equal(Make(name, hasMarkup: false).Size.X, Make(TextLayout.Escape(name)).Size.X, 0.01f);
    }

    [Theory]
    [InlineData("███[ff0000]███[0000ff]███[-]███[-]███", "wrbrw")]                // codes give their letters a colour and take it back
    [InlineData("[ff0000]ששש[0000ff]ששש", "br")]                                  // Hebrew runs to the left
    [InlineData("[ff0000]אבג[00ff00]12[0000ff]34 [ffffff]דהו", "wgbr")]           // but its numbers to the right
    [InlineData("[ff0000]███ Ab[00ff00]ששש[0000ff]ששש[ffffff]███ cd", "rbgw")]    // and it keeps its place in another text
    [InlineData("[ff0000]ששש[ffffff] AAA [00ff00](([0000ff]BBB[00ff00]))", "wgbgr")] // a bracket stays with the other half
    public void Letters_are_seen_in_their_order(string text, string colors)
    {
        using var canvas = new Canvas(400, 60);
        canvas.Paint(1, painter => painter.Draw(Make(text), Vector2.Zero, Color.White));
        // Takes the first pure colour in each column from left to right; columns without one give
        // the character 0 and are dropped.
        var seen = string.Concat(Enumerable.Range(0, 400).Select(x => canvas.Column(x).FirstOrDefault(letter => letter is 'w' or 'r' or 'g' or 'b')).Where(letter => letter != 0));
        // Runs of one colour become one letter, so "wwrrw" is compared as "wrw".
        Assert.Equal(colors, string.Concat(seen.Where((letter, i) => i == 0 || letter != seen[i - 1])));
    }

    /// <summary>
    /// A joined letter has another shape than a lone one, so three together must differ by more
    /// than a unit from three times one.
    /// </summary>
    [Fact]
    public void Arabic_letters_join() => Assert.NotEqual(3 * Make("ه").Size.X, Make("ههه").Size.X, 1f);

    [Fact]
    public void The_colour_goes_over_into_another_from_head_to_foot_in_each_line()
    {
        using var canvas = new Canvas(20, 80);
        var fading = TextLayout.Make("█\n█", style with { Size = 30, Foot = Color.Hex(0x0000ff) }, 0, TextAlign.Left);
        canvas.Paint(1, painter => painter.Draw(fading, Vector2.Zero, Color.Hex(0xff0000)));
        // Mixed pixels between head and foot are left out. Pure red and then pure blue remain for
        // each of the two lines, so the fade must begin again in the second.
        var seen = canvas.Column(8).Replace("?", "").Replace(".", "");
        Assert.Equal("rbrb", string.Concat(seen.Where((letter, i) => i == 0 || letter != seen[i - 1])));
    }

    [Fact]
    public void The_place_of_a_caret_is_the_width_before_it() =>
        Assert.Equal(Make("Hello wor", hasMarkup: false).Size.X, TextLayout.WidthOf("Hello wor", style), 0.01f);
}
