using Engine;

namespace Brindlecove;

/// <summary>The player's settings.</summary>
public sealed class SettingsWindow : PopupWindow
{
    public SettingsWindow() : base("Settings", new(448, 352))
    {
        Children.Add(Row("Music", "musicon", TQToggleSetting.ToggleType.MUSIC, 64));
        Children.Add(Row("Sound effects", "soundon", TQToggleSetting.ToggleType.EFFECTS, 152));
        Children.Add(Row("Notifications", "notificationbell", TQToggleSetting.ToggleType.NOTIFICATIONS, 240));
    }

    static Sprite Row(string name, string icon, TQToggleSetting.ToggleType setting, float top) => new("listrow")
    {
        Name = name, Left = 32, Right = 32, Top = top, Height = 80,
        Children =
        {
            new Sprite(icon) { Left = 16 }, new Label(name, Styles.Name) { Left = 80, Pivot = Pivots.Left },
            new TQToggleSetting(setting) { Right = 16 },
        },
    };
}
