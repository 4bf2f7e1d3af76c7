using Com.Sorvik.Proto;
using Engine;
using System.Diagnostics;
using System.Numerics;

namespace Brindlecove;

/// <summary>Small helpers that every screen and manager uses.</summary>
public static partial class TQUtil
{
    /// <summary>What the terms popup opens.</summary>
    public const string EULA_URL = "https://brindlecove.example/terms", PRIVACY_URL = "https://brindlecove.example/privacy";

    const float NarrowestWideScreen = 1.5f;

    public static float screenRatio => (float)Screen.Width / Screen.Height;

    /// <summary>Whether the screen is as square as a tablet's.</summary>
    public static bool IsTabletDevice() => screenRatio < NarrowestWideScreen;

    /// <summary>Whether there is any network; it does not tell whether the game server answers.</summary>
    public static bool IsInternetAccessible() => Device.IsOnline;

    public static float GetRandom() => Chance.Next();

    public static void AssignLocalPosition(Node node, float x, float y, float z) => node.Position = new Vector3(x, y, z);

    /// <summary>Makes this player the one who plays.</summary>
    public static void LoadLocalUser(FullUserProto? user)
    {
        if (user is null) return;
        Log($"User ID: {user.UserUuid}");
        TQWhiteboard.localUser = user;
        TQWhiteboard.cityID = user.UserUuid;
    }

    /// <summary>For a popup's button that does nothing but close it.</summary>
    public static IEnumerator<Wait> QuickCloseTop()
    {
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
        yield return Wait.Frame;
    }

    /// <summary>Whether this is one of the two tasks that change with the day.</summary>
    public static bool isTaskForDailyEvent(FullTaskProto task) => task.Description is "Feeder" or "Scientist";

    /// <summary>By how much the elements of the two change the damage of an attack.</summary>
    public static float GetTypeDamageMultiplier(Element defender, Element attack)
    {
        if (TQTutorialManager.IsOn) return 1;
        var constants = TQWhiteboard.constants!.MonsterConstants;
        return (defender, attack) switch
        {
            (Element.Fire, Element.Water) or (Element.Water, Element.Earth) or (Element.Earth, Element.Fire)
                or (Element.Dark, Element.Light) or (Element.Light, Element.Dark) => constants.ElementalStrength,
            (Element.Fire, Element.Earth) or (Element.Water, Element.Fire) or (Element.Earth, Element.Water)
                or (Element.Dark, Element.Dark) or (Element.Light, Element.Light) => constants.ElementalWeakness,
            _ => 1,
        };
    }

    public static List<T> CopyList<T>(IEnumerable<T> list) => [.. list];

    public static void ShuffleList<T>(IList<T> list)
    {
        for (var i = 0; i < list.Count; i++)
        {
            var other = Chance.Range(0, list.Count);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }

    // What a build without LOGGING reports to nobody, and does not even put together.

    [Conditional("LOGGING")]
    public static void Log(object text) => Engine.Log.Info($"{text}");

    [Conditional("LOGGING")]
    public static void LogWarning(object text) => Engine.Log.Warn($"{text}");

    [Conditional("LOGGING")]
    public static void LogError(object text) => Engine.Log.Error($"{text}");
}
