/*
 * Builds a message from a title, a text and parallel button arrays, and adds it to the game's
 * root. No list of popups is kept: each one hears the closing events through its own local
 * handler, and a button only runs its action.
 */
using Engine;

namespace Brindlecove;

[Pending("the stack, motion, sounds and the looks: this is a plain message")]
public static class TQPopupManager
{
    /// <summary>Shows a message over everything, with a button for each label.</summary>
    public static void CreatePopup(string title, string text, string[] buttonLabels, string[] buttonSprites, Action[] buttonActions,
        string topColor = "green", bool b_localiseText = false, bool topCloseButton = false)
    {
        var ink = Color.Hex(0x2a1a3e);
        var sign = new TextStyle("Baloo 2", 26) { Outline = 2.5f, OutlineColor = ink };
        // Buttons stand 190 apart around the centre: two labels give x of -95 and 95, three give
        // -190, 0 and 190. Sprites and actions are read by the label's index, so neither array may
        // be shorter.
        var popup = new Panel
        {
            Name = "Popup", Depth = 1000,
            Children =
            {
                new ColorBox { Inset = 0, Color = ink.WithAlpha(0.5f), Solid = true },
                new Sprite("itemsquare") { Size = new(640, 320) },
                new Sprite(topColor + "notificationheader") { Place = new(0, 160) },
                new Label(title, sign) { Place = new(0, 160) },
                new Label(text, new TextStyle("Nunito", 22) { Color = ink }) { Place = new(0, 30), Width = 560, Wraps = true },
                buttonLabels.Select((label, i) => new Button(buttonSprites[i])
                {
                    Size = new(180, 64), Place = new(190 * (i + 0.5f - buttonLabels.Length / 2f), -100),
                    Children = { new Label(label, sign) { Width = 156 } }, OnClick = buttonActions[i],
                }),
            },
        };
        TQActionManager.Popup.CloseAllPopups += Close;
        TQActionManager.Popup.CloseTopPopupLayer += Close;
        Game.Root.Children.Add(popup);

        void Close()
        {
            // Leaves both events, whichever was raised, or the next one would call this again for
            // a destroyed node.
            TQActionManager.Popup.CloseAllPopups -= Close;
            TQActionManager.Popup.CloseTopPopupLayer -= Close;
            popup.Node.Destroy();
        }
    }
}
