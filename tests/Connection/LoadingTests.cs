/*
 * Tests what holds the player back while something loads: a lock on part of a screen, and the full
 * loading screen. Each case builds its piece by hand, runs frames through Robot, and checks what
 * can be touched or seen before and after the wait ends.
 */
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests.Connection;

public class LoadingTests : GameTest
{
    [Fact]
    public void A_lock_blocks_a_screen_until_its_test_holds()
    {
        var clicks = 0;
        var button = new Button("greenmenuoption") { OnClick = () => clicks++ };
        var (spinner, text) = (new Spinner { Place = new(0, 200), Active = false }, new Label("Text") { Place = new(0, 100) });
        var loadLock = new TQLoadLock { loadingSprite = spinner.Node, disableWhileLocked = { text.Node }, disableColliderWhileLocked = { button } };
        Show(new Panel { Components = { loadLock }, Children = { button, spinner, text } }.Node);
        // The button has no Place of its own, so it is tapped by position, at the centre of the
        // screen.
        var middle = new System.Numerics.Vector2(Screen.Width, Screen.Height) / 2;

        var isDone = false;
        loadLock.Lock(() => isDone);
        Robot.Tap(middle);
        // While locked, the tap does not count, the spinner shows and the text is hidden.
        Assert.Equal((0, true, false), (clicks, spinner.Active, text.Active));
        isDone = true;
        // The lock asks its test as frames go by, so it needs a moment to notice the change.
        Robot.Frames(2);
        Robot.Tap(middle);
        Assert.Equal((1, false, true), (clicks, spinner.Active, text.Active));
    }

    [Fact]
    public void The_loading_screen_stays_until_it_is_told()
    {
        // Read for its effect alone: the screen needs a root to stand under.
        _ = UiRoot.Instance;
        var screen = TQLoadingScreen.Make();
        screen.Init();
        screen.SetLoadingMessage("Looking for trouble");
        Robot.Frames(1);
        Assert.NotNull(Ui.Touched(new(Screen.Width / 2, Screen.Height / 2))); // nobody gets past it, from the first moment on
        Robot.Wait("Looking for trouble");
        Robot.Run(5);
        screen.StopManualWaitScreen();
        Robot.WaitUntilGone("Looking for trouble");
        // The popup layer has to be given back, or later popups would start too high.
        Assert.Equal(0, TQPopupManager.instance.topLayer);
    }

    [Fact]
    public void Pictures_that_cannot_be_had_do_not_keep_the_player()
    {
        var screen = TQLoadingScreen.Make();
        _ = UiRoot.Instance;
        Robot.Frames(1);
        Robot.HasServer = true;
        // There is no such picture; the wait must end all the same and leave the screen hidden.
        var waiting = screen.Init("nowhere");
        Robot.Wait(() => waiting.Done, "the end");
        Robot.HasServer = false;
        Assert.False(screen.Node.Active);
    }
}
