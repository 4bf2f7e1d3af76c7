/*
 * Checks the stack of popup layers and what is built on it: pages, windows, message boxes and the
 * back key. Stack is the one manager behind it; popups enter it through Open or CreatePopup and
 * leave it through the events of TQActionManager.Popup or the Escape key. The number of layers
 * changes at once, but nodes slide, fade and die over the following frames. That is why tests let
 * Robot run before they ask whether a node is live or where it stands.
 */
using Brindlecove.App;
using Engine;
using Events = Brindlecove.TQActionManager.Popup;

namespace Brindlecove.Tests;

public class PopupTests : GameTest
{
    readonly List<int> closed = [];

    static TQPopupManager Stack => TQPopupManager.instance;

    public PopupTests()
    {
        GameState.Reset();
        // A tutorial left by another test would otherwise still be found through this static
        // field.
        TQTutorialManager.instance = null;
        _ = Stack;
    }

    static TQPopup Open(TQPopup popup, string name = "Popup")
    {
        // A popup that already has a node keeps it, so the same one can be opened a second time.
        if (!popup.HasNode) _ = new Node(name) { Components = { popup } };
        TQPopupManager.Open(popup);
        return popup;
    }

    [Fact]
    public void Layers_close_from_the_top_and_are_numbered_from_below()
    {
        Events.OnPopupLayerClosed += closed.Add;
        var (a, b) = (Open(new TQPopup()), Open(new TQPopup()));
        Assert.True(Stack.IsThisTopLayer(b));
        Assert.False(Stack.ClosePopupIfTop(a));
        Events.CloseTopPopupLayer!();
        Events.CloseTopPopupLayer();
        // One call more than there are layers: it must do nothing and report no number, so closed
        // stays at 2 and 1.
        Events.CloseTopPopupLayer();
        Assert.Equal([2, 1], closed);
        // The stack is empty by now, and even so null does not count as its top.
        Assert.False(Stack.IsThisTopLayer(null));
        Robot.Frames(2);
        Assert.False(a.Node.IsLive || b.Node.IsLive);
    }

    [Fact]
    public void Layers_above_a_number_close_together()
    {
        var popups = Enumerable.Range(0, 3).Select(_ => Open(new TQPopup())).ToList();
        // The number is that of the layer which stays: 1 closes layers 3 and 2.
        Events.ClosePopupLayer!(1);
        Robot.Frames(2);
        Assert.Equal([true, false, false], popups.Select(popup => popup.Node.IsLive));
        Assert.Equal(1, Stack.topLayer);
    }

    [Fact]
    public void A_popup_opened_again_while_it_closes_stays_open()
    {
        var window = new PopupWindow("Window", PopupWindow.Small);
        window.Open();
        Robot.Run(0.3f);
        Events.CloseTopPopupLayer!();
        // Two frames are enough to start the closing but not to finish it. Opening again must call
        // it off, or the window would be removed a moment later.
        Robot.Frames(2);
        window.Open();
        Robot.Run(0.5f);
        Assert.True(window.Node.IsLive);
        // The shade had begun to fade as well and must be back at its full strength.
        Assert.Equal(1, window.Shade.Color.A / Styles.Shade.A, 3);
    }

    [Fact]
    public void A_popup_opened_twice_closes_at_once()
    {
        var (a, b) = (Open(new TQPopup()), Open(new TQPopup()));
        // The popup moves to the top without adding a layer: the count stays 2, and a single close
        // leaves b alone as layer 1.
        Open(a);
        Assert.Equal((2, a), (Stack.topLayer, Stack.top));
        Events.CloseTopPopupLayer!();
        Assert.Equal((1, b), (Stack.topLayer, Stack.top));
    }

    [Fact]
    public void A_page_slides_over_another_one_and_back()
    {
        var (a, b) = (new Page("A"), new Page("B"));
        a.Open();
        Robot.Run(0.5f);
        Assert.Equal(0, a.Node.Position.X);
        Assert.True(TQMenuTopper.instance!.Node.IsLive);
        b.Open();
        // A page starts one screen width to the right. While it slides in, the page below moves
        // the same way out to the left, and closing takes both back.
        Assert.Equal(Screen.UnitsWide, b.Node.Position.X);
        Robot.Run(0.5f);
        Assert.Equal((-Screen.UnitsWide, 0), (a.Node.Position.X, b.Node.Position.X));
        Robot.Press(Key.Escape);
        Robot.Run(0.5f);
        Assert.Equal((0, false), (a.Node.Position.X, b.Node.IsLive));
        Events.CloseAllPopups!();
        Robot.Run(0.5f);
        // The bar at the top belongs to the pages together: it stays while one of them is open and
        // goes with the last.
        Assert.False(a.Node.IsLive || TQMenuTopper.instance.Node.IsLive);
    }

    [Fact]
    public void What_moves_behind_a_page_is_not_painted()
    {
        // The spinner never rests, so the picture changes in each frame in which it is painted.
        Show(new Panel { Children = { new Spinner() } }.Node);
        var page = new Page("Page");
        Assert.True(IsPainted());
        page.Open();
        Robot.Run(1);
        Assert.False(IsPainted());
        Events.CloseAllPopups!();
        Robot.Run(1);
        Assert.True(IsPainted());
    }

    /// <summary>
    /// A small window leaves the town moving, a large one stops it. A change of cash must be
    /// painted all the same while the large window is open, and the town must go on after that is
    /// closed.
    /// </summary>
    [Fact]
    public void The_town_stands_still_behind_a_large_window_but_not_the_purse()
    {
        Show(Pages.Make("Town"));
        new PopupWindow("Small", PopupWindow.Small).Open();
        Robot.Run(1);
        Assert.True(IsPainted());
        new PopupWindow("Large", PopupWindow.Large).Open();
        Robot.Run(1);
        Assert.False(IsPainted());
        TQActionManager.UI.OnChangeResource[Com.Sorvik.Proto.ResourceType.Cash]!(5000);
        Assert.True(IsPainted());
        Events.CloseTopPopupLayer!();
        Robot.Run(1);
        Assert.True(IsPainted());
    }

    static bool IsPainted()
    {
        // The answer is thrown away: it only clears what was painted earlier, so that the result
        // speaks of the next ten frames alone.
        Frame.TakeChanged();
        Robot.Frames(10);
        return Frame.TakeChanged();
    }

    /// <summary>
    /// The buttons are 190 apart and their places add up to 0: one stands at 0, two at -95 and 95,
    /// three at -190, 0 and 190.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Buttons_of_a_message_stand_side_by_side_around_its_middle(int count)
    {
        var labels = Enumerable.Range(1, count).Select(i => $"Button {i}").ToArray();
        var popup = TQPopupManager.CreatePopup("Title", "Text", labels, [.. labels.Select(_ => "greenmenuoption")], labels.Select(_ => (Action)(() => { })).ToArray(), "purple");
        Assert.Equal("purplenotificationheader", popup.topper.SpriteName);
        // Buttons the message does not use are switched off and have to be left out.
        Assert.Equal(labels.Select((_, i) => (i + 0.5f) * 190 - count * 95), popup.buttons.Where(button => button.gameObj.Active).Select(button => button.trans.Place.X));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(30)]
    [InlineData(300)]
    public void A_message_of_any_length_has_room_above_its_button(int words)
    {
        TQPopupManager.CreatePopup("Title", string.Concat(Enumerable.Repeat("something ", words)));
        var popup = Robot.Wait("GenericPopup").Get<TQGenericPopup>()!;
        // Places are middles and y grows upwards: the lower edge of the text is its place minus
        // half its height, the upper edge of the button its place plus half its height.
        var (text, button) = (popup.label.Place.Y - popup.label.PrintedSize.Y / 2, popup.buttons[0].trans.Place.Y + popup.buttons[0].menuButton.Height / 2);
        Assert.True(text >= button, $"{text} {button}");
        Assert.InRange(popup.background.Height, 0, PopupWindow.Large.Y);
    }

    /// <summary>
    /// Two labels but one picture and one action. It must be refused before a layer is opened, or
    /// an empty popup would remain.
    /// </summary>
    [Fact]
    public void A_message_with_too_few_buttons_is_refused()
    {
        Assert.Contains("Length mismatch.", Assert.Throws<ArgumentException>(() => TQPopupManager.CreatePopup("Text", ["A", "B"], ["greenmenuoption"], [() => { }])).Message);
        Assert.Equal(0, Stack.topLayer);
    }

    [Fact]
    public void A_second_tap_on_a_button_does_not_reach_the_popup_below()
    {
        TQPopupManager.CreatePopup("Below");
        Robot.Run(0.3f);
        TQPopupManager.CreatePopup("Above");
        Robot.Run(0.3f);
        // The first tap closes the upper popup. The second arrives at the same spot, where the
        // button of the lower one is, and must not close that too.
        Robot.DoubleTap(Robot.Reach("Okay#2"));
        Assert.Equal(1, Stack.topLayer);
    }

    [Fact]
    public void The_back_key_closes_only_what_has_a_cross()
    {
        // Without a cross Escape changes nothing; the popup above it has one and closes. The event
        // below closes the first one regardless of its cross.
        TQPopupManager.CreatePopup("Sure?", "", ["No"], ["greymenuoption"], [() => { }], topCloseButton: false);
        Robot.Press(Key.Escape);
        Assert.Equal(1, Stack.topLayer);
        TQPopupManager.CreatePopup("Sure?", "", ["No"], ["greymenuoption"], [() => { }], topCloseButton: true);
        Robot.Press(Key.Escape);
        Assert.Equal(1, Stack.topLayer);
        TQActionManager.Popup.CloseTopPopupLayer!();
        Robot.Run(1);
        // Both windows are used again.
        for (var i = 0; i < 2; i++) TQPopupManager.CreatePopup("Done.");
        // One of these windows was last shown without a cross. The count reaches 0 only if that
        // does not stick to it.
        for (var i = 0; i < 2; i++) Robot.Press(Key.Escape);
        Assert.Equal(0, Stack.topLayer);
    }

    [Fact]
    public void With_nothing_open_the_back_key_asks_before_leaving_the_town()
    {
        Robot.Press(Key.Escape);
        Robot.Wait("Quit Game?");
        var left = false;
        Game.QuitRequested += () => left = true;
        Robot.Tap("Yes");
        Assert.True(left);
    }

    [Fact]
    public void A_tutorial_stands_still_while_the_player_is_asked()
    {
        // It has a currUi to begin with, so the test can see it being put aside for the question
        // and given back after "No".
        Game.Root.Children.Add(new Node("Tutorial") { Components = { new TQTutorialManager { inTutorial = true, currUi = new Node() } } });
        TQUIManager.instance!.ShowCloseGamePopupInTutorial();
        Assert.Equal(0, Time.Scale);
        Assert.Null(TQTutorialManager.instance!.currUi);
        Robot.Tap("No");
        Assert.Equal(1, Time.Scale);
        Assert.NotNull(TQTutorialManager.instance.currUi);
    }

    [Fact]
    public void The_icons_of_squads_are_there_once_each_time()
    {
        var picked = 0;
        TQActionManager.UI.OnChangeClanIcon += icon => picked = icon;
        var picker = TQPickIconPopup.Make();
        foreach (var icon in (int[])[5, 12])
        {
            picker.Open();
            Robot.Tap($"Icon#{icon}");
            Assert.Equal(icon, picked);
            var entries = new List<TQPickIconEntry>();
            picker.Node.GetAllBelow(entries, alsoInactive: false);
            // Entries of the first opening must not pile up: a second set would make 36.
            Assert.Equal(18, entries.Count);
            Events.CloseAllPopups!();
            Robot.Run(0.5f);
        }
    }

    [Fact]
    public void The_choice_of_a_language_stays_until_it_is_made()
    {
        var choice = TQLanguageSelectPopup.Instance;
        choice.Popup();
        // Closing all popups must spare this one. The tap on a language two lines on can only
        // succeed if it is still open.
        Events.CloseAllPopups!();
        Robot.Run(0.5f);
        Robot.Tap(LanguageType.ENGLISH_US);
        Robot.Run(0.5f);
        Assert.False(choice.Node.IsLive);
    }
}
