namespace Brindlecove;

/// <summary>The account in which a device collects the achievements of all its games.</summary>
public interface IGamesService
{
    /// <summary>Whether there is one at all.</summary>
    bool IsAvailable => false;

    bool IsSignedIn => false;
    string? PlayerId => null;
    string? PlayerName => null;

    /// <summary>The player signed out by themselves.</summary>
    event Action SignedOut { add { } remove { } }

    /// <param name="answered">With what went wrong; none when the player is signed in now.</param>
    void SignIn(Action<string?> answered) => answered("There are no game services here.");

    void SignOut() { }
    void ShowAchievements() { }

    void Increment(string achievement, int steps) { }

    /// <summary>Shows one that was hidden.</summary>
    void Reveal(string achievement) { }

    void Unlock(string achievement, bool showNotice) { }
}
