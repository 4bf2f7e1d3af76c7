using Engine;

namespace Brindlecove;

/// <summary>How far the first run has come.</summary>
public enum TUT_PHASE { NONE, PRE_COMBAT, COMBAT, POST_COMBAT, ENTER_NAME }

/// <summary>Keeps on the device where the first run goes on. Whether there is one at all, the server says.</summary>
public static class TQTutorialSave
{
    public const string SAVE_KEY = "CURRENT_PHASE";

    // Several accounts may be played on one device, each in its own phase.
    static string Key => $"{SAVE_KEY}/{TQWhiteboard.localMup?.UserUuid}";

    public static int GetCurrentTutorialPhase() => Preferences.GetInt(Key);

    public static void UpdateSavedPhase(int phase)
    {
        Preferences.Set(Key, phase);
        Preferences.Save();
    }
}
