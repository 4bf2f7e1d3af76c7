using Brindlecove;

namespace GameHub;

public enum GameHubState { LoggedOut, LoggingIn, LoginViewPresent, Unlinked, Found, Success, Failed, NewUser, Mismatch, Disabled, NoAccounts }

public enum GameHubType { GameCenterIOS, GooglePlayGames, GameCircleIOS, GameCircleAndroid, GameCircleKindle, Facebook }

/// <summary>The player's account at the game services of a device. What it does not offer does nothing.</summary>
public abstract class IGameHub
{
    Action<bool, string>? _OnLogin;
    Action? _OnLogout;

    /// <summary>A login has come to an end: whether it succeeded, and what went wrong. Nobody hears it twice.</summary>
    public event Action<bool, string> OnLogin { add => _OnLogin = _OnLogin - value + value; remove => _OnLogin -= value; }

    /// <summary>The player has signed out by themselves.</summary>
    public event Action OnLogout { add => _OnLogout = _OnLogout - value + value; remove => _OnLogout -= value; }

    public GameHubState State { get; set; }

    public abstract GameHubType Type { get; }
    public abstract string? Id { get; }
    public abstract string? Alias { get; }
    public abstract bool IsLoggedIn { get; }
    public virtual bool IsLoginViewPresent => !IsLoggedIn;
    public virtual bool IsLinked => State == GameHubState.Success;

    /// <summary>One at a time. Whoever comes meanwhile is not called back, but hears <see cref="OnLogin"/>.</summary>
    public abstract void Login(Action<bool, string>? callback = null);

    public void Login(Action<GameHubState>? callback) => Login((success, _) => callback?.Invoke(success ? GameHubState.Success : GameHubState.Failed));

    public virtual void Logout() => State = GameHubState.LoggedOut;
    public virtual void PersistDataLocally() { }

    public abstract void ShowLoginView();
    public virtual void ShowAchievementsView() { }

    /// <summary>Adds to one that is reached step by step.</summary>
    public virtual void UpdateAchievement(string achievementId, float value) { }
    public virtual void RevealAchievement(string achievementId) => UnlockAchievement(achievementId);
    public virtual void UnlockAchievement(string achievementId) { }

    public void RaiseOnLogin(bool success, string error)
    {
        TQUtil.Log($"[IGameHub] RaiseOnLogin {success} err:{error}");
        _OnLogin?.Invoke(success, error);
    }

    public void RaiseOnLogout() => _OnLogout?.Invoke();

    public void UpdateState(GameHubState state) => State = state;

    public override string ToString() =>
        $"[IGameHub: Id={Id}, Alias={Alias}, IsLoggedIn={IsLoggedIn}, State={State}, AssociatedPlayer=, Type={Type}, LoginInvocationList={_OnLogin?.GetInvocationList().Length ?? 0}]";
}
