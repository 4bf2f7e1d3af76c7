/*
 * Presents the device's games service as an IGameHub. Login and ShowLoginView ask it to sign in,
 * and HandleAuthentication turns the answer into State, then tells the stored callback and the
 * OnLogin listeners. Achievement calls go through only while the player is signed in. Whoever
 * drops this object must call Dispose, because the constructor subscribes to the service's
 * SignedOut event.
 */
using Brindlecove;

namespace GameHub;

/// <summary>The account behind <see cref="Platform.Games"/>, as long as that is the same.</summary>
public sealed class GooglePlayGame : IGameHub, IDisposable
{
    /// <summary>
    /// Kept from construction on, so that Dispose unsubscribes from the very service that was
    /// subscribed to, even if Platform.Games has changed since.
    /// </summary>
    readonly IGamesService games = Platform.Games;
    Action<bool, string>? _loginCallback;

    public GooglePlayGame() => games.SignedOut += HandleUserSignedOutEvent;

    public void Dispose() => games.SignedOut -= HandleUserSignedOutEvent;

    public override GameHubType Type => GameHubType.GooglePlayGames;
    public override string? Id => games.PlayerId is { Length: > 0 } id ? id : null;
    public override string? Alias => games.PlayerName is { Length: > 0 } name ? name : null;
    public override bool IsLoggedIn => games.IsSignedIn;

    public override void Login(Action<bool, string>? callback = null)
    {
        if (State == GameHubState.LoggingIn) return;
        (State, _loginCallback) = (GameHubState.LoggingIn, callback);
        // A player who is signed in already is answered before Login returns; null means that
        // there was no error.
        if (IsLoggedIn) HandleAuthentication(null);
        else SignIn();
    }

    public override void Logout()
    {
        base.Logout();
        games.SignOut();
    }

    public override void ShowLoginView()
    {
        if (!IsLoggedIn) SignIn();
    }

    public override void ShowAchievementsView()
    {
        if (IsLoggedIn) games.ShowAchievements();
    }

    public override void UpdateAchievement(string achievementId, float value)
    {
        // Halves go to the even neighbour: 2.5 adds 2 steps, 3.5 adds 4.
        if (IsLoggedIn) games.Increment(achievementId, (int)MathF.Round(value));
    }

    public override void RevealAchievement(string achievementId)
    {
        if (IsLoggedIn) games.Reveal(achievementId);
    }

    public override void UnlockAchievement(string achievementId)
    {
        if (IsLoggedIn) games.Unlock(achievementId, showNotice: true);
    }

    void SignIn() => Platform.Ask<string?>(games.SignIn, HandleAuthentication, "no answer");

    void HandleAuthentication(string? error)
    {
        // Whoever is called back may try once more.
        State = error is null ? GameHubState.Success : GameHubState.Failed;
        _loginCallback?.Invoke(error is null, error ?? "");
        RaiseOnLogin(error is null, error ?? "");
    }

    void HandleUserSignedOutEvent()
    {
        TQUtil.Log("[GooglePlayGame] HandleUserSignedOutEvent");
        State = GameHubState.LoggedOut;
        RaiseOnLogout();
    }
}
