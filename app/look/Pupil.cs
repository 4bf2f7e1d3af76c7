using System.Numerics;
using Engine;

namespace Brindlecove.App;

/// <summary>Does what a tutorial shows, as a player who follows it.</summary>
public static class Pupil
{
    public static string Name { get; set; } = "Pickle";

    /// <summary>Until something is on the screen. It may take as long as it likes, while it goes on.</summary>
    public static void Follow(string until) => Follow(() => Robot.Sees(until), $"\"{until}\" at the end of a tutorial");

    public static void Follow(Func<bool> until, string forWhat)
    {
        while (!until()) Robot.Wait(() => until() || Act(), () => $"{forWhat}: it points at {TQTutorialManager.instance?.currUi?.ToString() ?? "nothing"}");
    }

    /// <summary>The next tap or move, if one is asked for now.</summary>
    public static bool Act()
    {
        if (TQTutorialManager.instance is not { currUi: { IsLive: true } wanted } tutorial) return false;
        if (tutorial.GemToMovePos is not null && BoardRobot.Move()) return true;
        if (PZCombatManager.instance?.enemySkillIndicator is { IsDescribed: true }) return CloseDescription();
        if (wanted == tutorial.Node || tutorial.disableInput) return false;
        if (wanted.GetBelow<TQCreateUserPopup>() is { loadLock.locked: false } popup) return Introduce(popup);
        // A popup that came over the town is closed by its button.
        if (wanted == TQPopupManager.instance.top?.Node && wanted.GetBelow<MenuButton>() is { } close) wanted = close.Node;
        if (!Finder.Reachable(wanted, out var place)) return false;
        Robot.Tap(place);
        return true;
    }

    static bool CloseDescription()
    {
        Robot.Tap(new Vector2(Screen.Width, Screen.Height) / 2);
        Robot.Run(0.5f);
        return true;
    }

    static bool Introduce(TQCreateUserPopup popup)
    {
        popup.inputLabel.Value = Name;
        Robot.Tap("Done");
        return true;
    }
}
