/*
 * Flip changes the setting through the manager that holds it and returns what that reports, while
 * OnCreate only reads the present state to show it.
 */
using Engine;

namespace Brindlecove;

/// <summary>A switch for one of the player's settings; a tap changes the setting itself.</summary>
public sealed class TQToggleSetting(TQToggleSetting.ToggleType toggleType) : Switch
{
    public enum ToggleType { MUSIC, EFFECTS, OPEN, NOTIFICATIONS }

    public Sprite bg => this;

    public bool toggle { get => On; set => Set(value); }

    public void SetToggle(bool on) => Set(on);

    /// <summary>
    /// Where the manager or screen has no instance, the call gives null and the switch stays as it
    /// is.
    /// </summary>
    protected override bool Flip() => toggleType switch
    {
        ToggleType.MUSIC => TQSoundManager.instance?.ToggleMusic(),
        ToggleType.EFFECTS => TQSoundManager.instance?.ToggleSoundEffects(),
        ToggleType.OPEN => TQClanCreateScreen.instance?.ChangeClanType(),
        _ => TQNotificationManager.ToggleNotificationSettings(),
    } ?? On;

    protected override void OnCreate()
    {
        base.OnCreate();
        // OPEN has no state to read here, so it gives null and keeps On, as a missing sound
        // manager does.
        Set(toggleType switch
        {
            ToggleType.MUSIC => TQSoundManager.instance?.playMusic,
            ToggleType.EFFECTS => TQSoundManager.instance?.playSounds,
            ToggleType.NOTIFICATIONS => TQNotificationManager.IsNotificationEnabled(),
            _ => null,
        } ?? On);
    }
}
