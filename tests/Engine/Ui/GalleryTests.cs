using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

public class GalleryTests : UiFixture
{
    [Fact]
    public void Every_widget_stays_in_its_place_on_every_screen()
    {
        var page = Gallery.Page();
        Game.Root.Children.Add(page);
        LayoutCheck.FitsEveryScreen(page.Node);
    }
}
