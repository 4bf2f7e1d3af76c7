/*
 * Lays a grid of buttons over the strolling town, each of which opens or sets off something. Make
 * calls the local Add with a label and an action. The action runs when the button is pressed, so
 * popups are built and managers looked up at that moment and not along with the page.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>Buttons that open what the interface can open, over a town.</summary>
static class PopupsPage
{
    [Page("Popups")]
    public static Node Make()
    {
        var town = StrollPage.Make();
        var buttons = new Grid { Place = new(-410, 300), CellWidth = 150, CellHeight = 60, MaxPerLine = 2, Pivot = Pivots.TopLeft };
        Add("Message", () => TQPopupManager.CreatePopup("Your hospital is full. Your Zindles wait outside and hum."));
        Add("List", () => LongList.Make().Open());
        Add("Title", () => TQPopupManager.CreatePopup("Not Enough Oil", "The drill is thirsty too."));
        // Labels, button pictures and actions belong together by position, so keep the three lists
        // equally long: "Yes" has greenmenuoption and the second CloseTop.
        Add("Question", () => TQPopupManager.CreatePopup("Quit Game?", "Are you sure?", ["No", "Yes"], ["greymenuoption", "greenmenuoption"], [CloseTop, CloseTop], topCloseButton: true));
        Add("Three", () => TQPopupManager.CreatePopup("Speed Up", "There are three ways to wait less, and one of them is to wait. A long text breaks into lines and the popup makes room for it. Nobody has to read it all, but everybody could.",
            ["Wait", "Items", "Gems"], ["greymenuoption", "greenmenuoption", "purplemenuoption"], [CloseTop, CloseTop, CloseTop], "purple"));
        Add("Settings", () => new SettingsWindow().Open());
        Add("Icons", () => TQPickIconPopup.Make().Open());
        Add("Shop", () => Menu("Shop").Open());
        Add("Banner", () => TQActionManager.Popup.DisplayRedError?.Invoke("Max Number Built"));
        Add("Strip", () => TQSlideUp.instance?.Queue("HEALING COMPLETE", "Kerploosh", "Done!", "watersmallsquare", "kerploosh"));
        Add("Language", () => TQLanguageSelectPopup.Instance.Popup());
        Add("Dark", () => TQScreenTransition.instance?.DoFadeInAndOut());
        // If nobody listens to OnPopup, the argument is not evaluated either, and no upgrade popup
        // is built.
        Add("Upgrade", () => TQActionManager.Popup.OnPopup?.Invoke(KitPages.Upgrade().Get<TQPopup>()!));
        return new Node("Popups") { Children = { town, new Panel { Name = "Buttons", Children = { buttons } } } };

        void Add(string name, Action open) => buttons.Children.Add(new MenuButton("green", name) { Name = name, Size = new(144, 56), OnClick = open });
    }

    /// <summary>
    /// Each page can open one more, without end: Shop, Shop deeper, Shop deeper deeper. The next is
    /// made only on a click; made at once, Menu would call itself for ever.
    /// </summary>
    static Page Menu(string name) => new(name)
    {
        Wallet = [ResourceType.Cash, ResourceType.Oil],
        Children = { new MenuButton("purple", "Deeper") { OnClick = () => Menu(name + " deeper").Open() } },
    };

    static void CloseTop() => TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
}
