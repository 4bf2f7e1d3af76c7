using Brindlecove;

namespace GameHub;

public enum GameHubState { LoggedOut, LoggingIn, Success = 5, Failed = 6 }

/// <summary>The player's account at the device's game services.</summary>
public sealed class GooglePlayGame
{
    /// <summary>A login has come to an end: whether it succeeded, and what went wrong.</summary>
    public event Action<bool, string>? OnLogin;

    public GameHubState State { get; private set; }

    public string? Id => Platform.Games.PlayerId is { Length: > 0 } id ? id : null;
    public string? Alias => Platform.Games.PlayerName is { Length: > 0 } name ? name : null;
    public bool IsLoggedIn => Platform.Games.IsSignedIn;

    /// <summary>One at a time; who comes meanwhile hears <see cref="OnLogin"/>.</summary>
    public void Login()
    {
        if (State == GameHubState.LoggingIn) return;
        State = GameHubState.LoggingIn;
        Platform.Ask<string?>(static answered =>
        {
            if (Platform.Games.IsSignedIn) answered(null);
            else Platform.Games.SignIn(answered);
        }, error =>
        {
            State = error is null ? GameHubState.Success : GameHubState.Failed;
            OnLogin?.Invoke(error is null, error ?? "");
        }, "no answer");
    }

    public void Logout()
    {
        State = GameHubState.LoggedOut;
        Platform.Games.SignOut();
    }

    public void ShowAchievementsView()
    {
        if (IsLoggedIn) Platform.Games.ShowAchievements();
    }
}

public static class GameHubManager
{
    static GameHubManager() => GameState.Resetting += static () => GooglePlay = new();

    public static GooglePlayGame GooglePlay { get; private set; } = new();
}
