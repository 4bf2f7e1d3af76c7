/*
 * Builds a window with a fixed row of buttons and fills it with a message. Every Init ends in
 * Fill, which sets the ribbon, the text and the buttons, and then has Fit size the window by the
 * length of the text and the number of labels. Make leaves the text empty and the buttons without
 * handlers, so an Init has to follow before the window is of use.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>A message or question: a ribbon with a title, a text, and buttons. It takes the room that its text and buttons need.</summary>
public sealed class TQGenericPopup : Component
{
    /// <summary>
    /// The step from one button to the next; the buttons are 182 wide, which leaves 8 between them.
    /// </summary>
    const float BUTTON_WIDTH = 190;
    /// <summary>
    /// Make builds this many buttons and Fill only switches them on or off, so a message can have
    /// four labels at most.
    /// </summary>
    const int Slots = 4;

    public static readonly TQPrefab Template = new(Make);

    readonly PopupWindow window;

    TQGenericPopup(PopupWindow window) => this.window = window;

    public required Label label { get; init; }
    public required List<TQActionButton> buttons { get; init; }

    public Label title => window.Ribbon.Label;
    public Sprite topper => window.Ribbon;
    public Sprite background => window.Frame;
    public CloseButton closeButton => window.Close;

    public void Init(string message, IReadOnlyList<string> labels, IReadOnlyList<string> sprites, IReadOnlyList<Action> actions) =>
        Fill("", message, labels, sprites, "green", false, i => (actions[i], null));

    /// <summary>
    /// Looks up the title alone and passes false to Fill, so the labels are shown as they were
    /// given.
    /// </summary>
    public void Init(string title, string message, IReadOnlyList<string> labels, IReadOnlyList<string> sprites, IReadOnlyList<Action> actions) =>
        Fill(TQLocalizationManager.Get(title), message, labels, sprites, "green", false, i => (actions[i], null));

    public void Init(string title, string message, IReadOnlyList<string> labels, IReadOnlyList<string> sprites, IReadOnlyList<Action> actions,
        string topColor, bool b_localiseText, bool topCloseButton)
    {
        Fill(title, message, labels, sprites, topColor, b_localiseText, i => (actions[i], null));
        // Fill does not touch the cross. This sets it either way, and with it whether the back key
        // closes the window.
        closeButton.Active = topCloseButton;
    }

    public void Init(string title, string message, IReadOnlyList<string> labels, IReadOnlyList<string> sprites, IReadOnlyList<WaitFunction> waitFunctions,
        string topColor, bool b_localiseText, bool topCloseButton)
    {
        Fill(title, message, labels, sprites, topColor, b_localiseText, i => (null, waitFunctions[i]));
        if (topCloseButton) closeButton.Active = true;
    }

    public void ClosePopup() => TQActionManager.Popup.CloseTopPopupLayer?.Invoke();

    protected override void Listen() => Hear(ref TQActionManager.Controls.OnBackButton, OnClosePopup);

    // Only the topmost of several messages hears of the key.
    void OnClosePopup()
    {
        if (closeButton.Active && TQPopupManager.instance.IsThisTopLayer(window.Popup)) ClosePopup();
    }

    /// <summary>
    /// The lists run side by side: sprites and actions need an entry for each label that gets a
    /// button, or the indexing throws. With localise on, heading and labels are looked up, but the
    /// message is shown as it came.
    /// </summary>
    void Fill(string heading, string message, IReadOnlyList<string> labels, IReadOnlyList<string> sprites, string topColor, bool localise,
        Func<int, (Action? Act, WaitFunction? Wait)> actions)
    {
        window.Ribbon.Tone = topColor;
        window.Ribbon.Text = localise ? TQLocalizationManager.Get(heading) : heading;
        window.Ribbon.Active = heading.Length > 0;
        label.Text = message;
        for (var i = 0; i < buttons.Count; i++)
        {
            var button = buttons[i];
            button.gameObj.Active = i < labels.Count;
            if (i >= labels.Count) continue;
            var (act, wait) = actions(i);
            // Centres the row on the window: two labels give -95 and 95, three give -190, 0 and
            // 190.
            button.gameObj.Place = button.gameObj.Place with { X = (i + 0.5f) * BUTTON_WIDTH - labels.Count * BUTTON_WIDTH / 2 };
            button.gameObj.Scale = Vector3.One;
            button.menuButton.Text = localise ? TQLocalizationManager.Get(labels[i]) : labels[i];
            // The tone is what remains of the sprite's name: "menuoptiongreen" becomes "green".
            button.menuButton.Tone = sprites[i].Replace("menuoption", "");
            button.onClick = act;
            // One of act and wait is null, and both are written each time, so that a window filled
            // again keeps no handler from its last message.
            button.gameObj.Get<TQWaitButton>()!.Init(wait);
        }
        Fit(labels.Count);
    }

    void Fit(int count)
    {
        var size = label.WidthOf(label.Text) switch { > 6000 => PopupWindow.Large, > 900 => PopupWindow.Medium, _ => PopupWindow.Small };
        // The buttons can widen the window: two need 444 and fit into the small 448, three need
        // 634 and stretch it. The second number is the height kept free around the text, more when
        // there are buttons below it.
        var (width, around) = (Math.Max(size.X, count * BUTTON_WIDTH + 64), count > 0 ? 178 : 104);
        // What would not fit on the screen is written smaller.
        label.Size = new(width - 64, PopupWindow.Large.Y - around);
        // PrintedSize is read only after the label has its new width, on which the wrapping
        // depends. A text 200 high with buttons gives 378; a short one still gets 272.
        window.Resize(new(width, Math.Max(PopupWindow.Small.Y, label.PrintedSize.Y + around)));
        label.Place = new Vector2(0, count > 0 ? 28 : -8);
    }

    static Node Make()
    {
        var window = new PopupWindow("", PopupWindow.Small);
        var label = new Label("", Styles.Body) { Wraps = true };
        window.Children.Add(label);
        var spinner = new Spinner { Place = new(0, -20), Active = false };
        var buttons = new List<TQActionButton>();
        var touched = new List<Widget>();
        for (var i = 0; i < Slots; i++)
        {
            var button = new TQActionButton();
            buttons.Add(button);
            // Each lock is handed the list before it is full; it reaches the buttons added later
            // only because the list is shared, not copied here.
            var block = new TQLoadLock { loadingSprite = spinner.Node, disableColliderWhileLocked = touched, closePopupButtons = [window.Close.Closes] };
            touched.Add(new MenuButton("green") { Width = 182, Bottom = 32, Components = { button, block, new TQWaitButton() } });
        }
        window.Children.Add(touched);
        window.Children.Add(spinner);
        window.Name = "GenericPopup";
        // It listens to the back key itself, and only while it has a cross.
        window.Node.Get<TQCloseOnBackButton>()!.Remove();
        window.Components.Add(new TQGenericPopup(window) { label = label, buttons = buttons });
        return window.Node;
    }
}
