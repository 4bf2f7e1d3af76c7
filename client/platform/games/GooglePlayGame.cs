using Brindlecove;

namespace GameHub;

/// <summary>The account behind <see cref="Platform.Games"/>.</summary>
public sealed class GooglePlayGame : IGameHub
{
    Action<bool, string>? _loginCallback;

    public GooglePlayGame() => Platform.Games.SignedOut += HandleUserSignedOutEvent;

    public override GameHubType Type => GameHubType.GooglePlayGames;
    public override string? Id => Platform.Games.PlayerId is { Length: > 0 } id ? id : null;
    public override string? Alias => Platform.Games.PlayerName is { Length: > 0 } name ? name : null;
    public override bool IsLoggedIn => Platform.Games.IsSignedIn;

    public override void Login(Action<bool, string>? callback = null)
    {
        if (State == GameHubState.LoggingIn) return;
        (State, _loginCallback) = (GameHubState.LoggingIn, callback);
        if (IsLoggedIn) HandleAuthentication(null);
        else SignIn();
    }

    public override void Logout()
    {
        base.Logout();
        Platform.Games.SignOut();
    }

    public override void ShowLoginView()
    {
        if (!IsLoggedIn) SignIn();
    }

    public override void ShowAchievementsView()
    {
        if (IsLoggedIn) Platform.Games.ShowAchievements();
    }

    public override void UpdateAchievement(string achievementId, float value)
    {
        if (IsLoggedIn) Platform.Games.Increment(achievementId, (int)MathF.Round(value));
    }

    public override void RevealAchievement(string achievementId)
    {
        if (IsLoggedIn) Platform.Games.Reveal(achievementId);
    }

    public override void UnlockAchievement(string achievementId)
    {
        if (IsLoggedIn) Platform.Games.Unlock(achievementId, showNotice: true);
    }

    void SignIn() => Platform.Ask<string?>(Platform.Games.SignIn, HandleAuthentication, "no answer");

    void HandleAuthentication(string? error)
    {
        // Whoever is called back may try once more.
        State = error is null ? GameHubState.Success : GameHubState.Failed;
        _loginCallback?.Invoke(error is null, error ?? "");
        RaiseOnLogin(error is null, error ?? "");
    }

    void HandleUserSignedOutEvent()
    {
        State = GameHubState.LoggedOut;
        RaiseOnLogout();
    }
}
