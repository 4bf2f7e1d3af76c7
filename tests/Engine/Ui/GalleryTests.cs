/*
 * Holds the gallery page against the layout rules on several screen sizes, and checks that a page
 * at rest asks for no new drawing.
 */
using Brindlecove.App;
using Engine;
using SkiaSharp;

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

    [Fact]
    public void A_still_page_is_not_drawn_again()
    {
        Game.Root.Children.Add(Gallery.Page());
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        Step(times: 3);
        Picture.Draw(surface);
        // Taken and thrown away, so that the later answer speaks only of the 60 still frames.
        Frame.TakeChanged();

        Step(times: 60);
        Assert.False(Frame.TakeChanged());
        Press(-280, 100);
        Assert.True(Frame.TakeChanged());
    }
}
