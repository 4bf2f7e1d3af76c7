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
        Assert.Equal(lines, MathF.Round(layout.Size.Y / style.LineHeight));
    }

    [Theory]
    [InlineData("[ff0000]red[-] word", "red word")]
    [InlineData("[2663E9FF]L12[-]", "L12")]
    [InlineData("[b]+5[/b]", "+5")]
    [InlineData("[CF] : 1 [x] [12]", null)]
    public void Codes_take_no_room(string text, string? seen) =>
        Assert.Equal(Make(seen ?? text, hasMarkup: false).Size, Make(text).Size);

    [Fact]
    public void What_a_player_wrote_changes_no_colour()
    {
        const string name = "[ff0000]Bob[-]";
        Assert.Equal(Make(name, hasMarkup: false).Size.X, Make(TextLayout.Escape(name)).Size.X, 0.01f);
    }

    [Fact]
    public void Codes_give_their_letters_a_colour_and_take_it_back()
    {
        using var canvas = new Canvas(200, 26);
        var text = TextLayout.Make("███[ff0000]███[0000ff]███[-]███[-]███", style with { Size = 10 }, 0, TextAlign.Left);
        canvas.Paint(1, painter => painter.Draw(text, Vector2.Zero, Color.White));
        var seen = string.Concat(canvas.Row(7).Where(letter => letter is 'w' or 'r' or 'b'));
        Assert.Equal("wrbrw", string.Concat(seen.Where((letter, i) => i == 0 || letter != seen[i - 1])));
    }

    [Fact]
    public void The_place_of_a_caret_is_the_width_before_it() =>
        Assert.Equal(Make("Hello wor", hasMarkup: false).Size.X, TextLayout.WidthOf("Hello wor", style), 0.01f);
}
