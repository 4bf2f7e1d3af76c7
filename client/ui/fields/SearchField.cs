/*
 * Sets up an input field for searching, with padding of 52 to keep text clear of the icon.
 */
using Engine;

namespace Brindlecove;

public sealed class SearchField : InputField
{
    public SearchField(string placeholder = "Search") : base("searchfield", Styles.Body)
    {
        Placeholder = placeholder;
        PlaceholderColor = Styles.Grey;
        Size = new(352, 48);
        Padding = 52;
        Children.Add(new Sprite("searchicon") { Left = 12 });
    }
}
