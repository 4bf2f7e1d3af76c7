/*
 * Shows a login button and an achievements button that follow the account in
 * GameHubManager.GooglePlay. While enabled, it listens to that account's OnLogin and OnLogout, and
 * the handlers store the outcome in PlayerProfile.IsGameHubConnected and refresh both buttons.
 * That stored flag lets OnEnable log the player in without a tap. The static IsShowingPlayGames is
 * raised when a login begins or the achievements open, and lowered when the login ends or the
 * buttons are disabled.
 */
using Engine;
using GameHub;

namespace Brindlecove;

/// <summary>Logs in to the device's game services and out again, with a way to the achievements there.</summary>
public sealed class TQGooglePlayConnectButton : Stack
{
    /// <summary>The player was sent to a page of the game services and stays logged in here meanwhile.</summary>
    public static bool IsShowingPlayGames;

    static TQGooglePlayConnectButton() => GameState.Resetting += static () => IsShowingPlayGames = false;

    readonly MenuButton achievements = new("purple", "", "achievementmedal") { Name = "Achievements", Size = new(72, 56), IconSprite = { Height = 42 } };
    readonly MenuButton connect = new("grey", "Login") { Name = "GamesLogin", Size = new(128, 56) };

    /// <summary>The player waits for the achievements, and had to log in first.</summary>
    bool ShowView;

    public TQGooglePlayConnectButton()
    {
        Gap = 10;
        Children.Add(achievements);
        Children.Add(connect);
        connect.OnClick = ConnectButtonTapped;
        achievements.OnClick = ShowAchievementsView;
    }

    static IGameHub Account => GameHubManager.GooglePlay;

    protected override void OnEnable()
    {
        base.OnEnable();
        // Subscribed before the LogIn below, so that an answer given at once is not missed.
        Account.OnLogin += HandleGCOnLogin;
        Account.OnLogout += HandleGCOnLogout;
        UpdateGameCenterButtonInSettings();
        if (PlayerProfile.IsGameHubConnected && !Account.IsLoggedIn) LogIn();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Account.OnLogin -= HandleGCOnLogin;
        Account.OnLogout -= HandleGCOnLogout;
        IsShowingPlayGames = false;
    }

    void ConnectButtonTapped()
    {
        if (!TQUtil.IsInternetAccessible()) Etcetera.ShowAlert("No Internet", "Please check the internet connection and try again.", "Ok");
        else if (Account.IsLoggedIn)
        {
            Account.Logout();
            // Logout itself raises no OnLogout but leaves that to the service's SignedOut, so the
            // flag and the buttons are brought up to date here.
            HandleGCOnLogout();
        }
        else LogIn();
    }

    void LogIn()
    {
        // Set before the call, as Login may answer before it returns; the other way round, the
        // handler's false would be overwritten and the button would go on waiting.
        connect.Waits = IsShowingPlayGames = true;
        Account.Login();
    }

    void HandleGCOnLogin(bool success, string error)
    {
        connect.Waits = IsShowingPlayGames = false;
        // A failed login leaves the stored flag alone, so a player who was connected before is
        // logged in again at the next enabling.
        if (success) PlayerProfile.IsGameHubConnected = true;
        UpdateGameCenterButtonInSettings();
        if (success && ShowView) ShowAchievementsView();
    }

    void HandleGCOnLogout()
    {
        PlayerProfile.IsGameHubConnected = false;
        UpdateGameCenterButtonInSettings();
    }

    void UpdateGameCenterButtonInSettings()
    {
        (connect.Text, connect.Tone) = Account.IsLoggedIn ? ("Logout", "grey") : ("Login", "green");
        achievements.Active = Account.IsLoggedIn;
        Reposition();
    }

    void ShowAchievementsView()
    {
        if (!TQUtil.IsInternetAccessible())
        {
            Etcetera.ShowAlert("No Internet", "Please check the internet connection and try again.", "Ok");
            return;
        }
        // A tap while logged out sets this and starts the login. HandleGCOnLogin then comes back
        // here, and with the account logged in the flag falls and the achievements open.
        ShowView = !Account.IsLoggedIn;
        if (ShowView) LogIn();
        else
        {
            IsShowingPlayGames = true;
            Account.ShowAchievementsView();
        }
    }
}
