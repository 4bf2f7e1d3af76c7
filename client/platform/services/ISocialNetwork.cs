namespace Brindlecove;

/// <summary>A network in which the player has friends.</summary>
public interface ISocialNetwork
{
    /// <summary>Whether there is one at all.</summary>
    bool IsAvailable => false;

    bool IsInitialized => true;

    /// <summary>Who is logged in; none while nobody is.</summary>
    string? UserId => null;

    /// <param name="covers">It begins to cover the game, or to show it again.</param>
    void Init(Action done, Action<bool> covers) => done();

    /// <summary>Shows its own window. The answer tells whether the player agreed.</summary>
    void LogIn(string permissions, Action<bool> answered) => answered(false);

    void LogOut() { }

    /// <summary>Asks it something; the answer is a JSON object, none when it failed.</summary>
    void Get(string path, Action<string?> answered) => answered(null);

    /// <summary>The picture as an encoded file; none when it failed.</summary>
    void GetPicture(string path, Action<byte[]?> answered) => answered(null);

    /// <summary>Shows its own window, in which the player sends friends a message. The answer tells whether they did.</summary>
    void Ask(IReadOnlyList<string> friends, string title, string message, Action<bool> answered) => answered(false);
}
