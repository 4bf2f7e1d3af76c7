/*
 * Builds a popup with switches in the left column and account buttons in the right one. Measure
 * sets the window's size before the constructor's body runs, then AddRow places each control. Both
 * parts ask the same Platform flags, so the window is wide exactly when the second column has a
 * row.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>The player's settings: what sounds and rings and, where there are such services, in which accounts progress is kept.</summary>
public sealed class SettingsWindow : PopupWindow
{
    const float Column = 456, RowHeight = 96;

    public SettingsWindow() : base("Settings", Measure())
    {
        AddRow(0, 0, "Music", "musicon", new TQToggleSetting(TQToggleSetting.ToggleType.MUSIC));
        AddRow(0, 1, "Sound effects", "soundon", new TQToggleSetting(TQToggleSetting.ToggleType.EFFECTS));
        AddRow(0, 2, "Notifications", "notificationbell", new TQToggleSetting(TQToggleSetting.ToggleType.NOTIFICATIONS));
        // Counts the rows in use, so that the games row moves up to the top when the social one is
        // left out.
        var row = 0;
        if (Platform.Social.IsAvailable) AddRow(1, row++, "Save progress", "saveprogress", new TQFacebookLoginButton());
        if (Platform.Games.IsAvailable) AddRow(1, row, "Games", "games_controller", new TQGooglePlayConnectButton());
    }

    /// <summary>
    /// One column takes 32 + 440 + 32 = 504. The second starts at 32 + 456 = 488 and ends at 928,
    /// which leaves 32 again within 960.
    /// </summary>
    static Vector2 Measure() => new(Platform.Social.IsAvailable || Platform.Games.IsAvailable ? 960 : 504, 424);

    void AddRow(int column, int row, string name, string icon, Widget control) => Children.Add(new Sprite("listrow")
    {
        Name = name, Left = 32 + column * Column, Top = 64 + row * (RowHeight + 12), Size = new(440, RowHeight),
        Children =
        {
            new Sprite(icon) { Left = 18, Size = new(54, 54) }, new Label(name, Styles.Dark(24)) { Left = 84, Pivot = Pivots.Left },
            new Stack { Right = 16, Pivot = Pivots.Right, Children = { control } },
        },
    });
}
