using Engine;

namespace Brindlecove;

/// <summary>How far the first run has come.</summary>
public enum TUT_PHASE { NONE, PRE_COMBAT, COMBAT, POST_COMBAT, ENTER_NAME }

/// <summary>Keeps on the device where the first run goes on. Whether there is one at all, the server says.</summary>
public static class TQTutorialSave
{
    public const string SAVE_KEY = "CURRENT_PHASE";

    /// <summary>Several players may share a device. Each has a phase of his own, and lessons that he has not had yet.</summary>
    public static string KeyOf(string name) => $"{name}/{TQWhiteboard.localMup?.UserUuid}";

    public static int GetCurrentTutorialPhase() => Preferences.GetInt(KeyOf(SAVE_KEY));

    public static void UpdateSavedPhase(int phase) => Preferences.Set(KeyOf(SAVE_KEY), phase);
}
