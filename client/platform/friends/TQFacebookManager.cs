using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// Logs the player in to a social network and links that account with their town, so that they find it again on every device.
/// It outlives every scene.
/// </summary>
public sealed partial class TQFacebookManager : Component
{
    public const string FB_KEY = "SAVE_KEY_FACEBOOK";

    const string FACEBOOK_READ_PERMISSIONS = "public_profile, user_friends";

    public static TQFacebookManager? instance;

    /// <summary>A window of the network covers the game; the player stays logged in meanwhile.</summary>
    public static bool showingFacebookLoginPopup;

    static bool hasStoppedTime;

    bool isLoggingIn, linksAfterLogin;

    static TQFacebookManager()
    {
        // Somebody else may play then, whose town is not to be linked.
        GameState.Reloading += static () => instance?.linksAfterLogin = false;
        GameState.Resetting += static () => (instance, showingFacebookLoginPopup, hasStoppedTime) = (null, false, false);
    }

    /// <summary>Who is logged in there; none while nobody is.</summary>
    public static string? loggedInUserId => Platform.Social.UserId;

    /// <summary>The player has linked an account, or has agreed to load the town that belongs to it.</summary>
    public static bool hasFacebook
    {
        get => Preferences.GetInt(FB_KEY) == 1;
        set
        {
            if (value) Preferences.Set(FB_KEY, 1);
            else Preferences.Delete(FB_KEY);
        }
    }

    /// <summary>The account that names the player to the server. One that may belong to another town names nobody.</summary>
    public static string accountOfPlayer => hasFacebook ? loggedInUserId ?? "" : "";

    /// <summary>The account that the player's town is linked with.</summary>
    public static string FacebookId => TQWhiteboard.localUser?.FacebookId ?? "";

    /// <summary>A login has been answered, or there was no answer.</summary>
    public bool hasTriedLogin { get; private set; }

    public string? gender { get; private set; } = "MALE";

    /// <summary>Logs in. The answer comes with <c>Facebook.OnLoginSucces</c> or <c>OnLoginFail</c>.</summary>
    public void Init()
    {
        if (isLoggingIn) return;
        (isLoggingIn, hasTriedLogin) = (true, false);
        Platform.Ask<bool>(answered =>
        {
            if (Platform.Social.IsInitialized) LogIn();
            else Platform.Social.Init(LogIn, Cover);

            void LogIn()
            {
                if (loggedInUserId is not null)
                {
                    answered(true);
                    return;
                }
                showingFacebookLoginPopup = true;
                Platform.Social.LogIn(FACEBOOK_READ_PERMISSIONS, answered);
            }
        }, _ => OnLogin(), false);
    }

    /// <summary>Logs in, and links the account whatever becomes of the button.</summary>
    public void InitAndLink()
    {
        linksAfterLogin = true;
        Init();
    }

    /// <summary>Whoever is logged in already: asks whose the account is, and links it when it is nobody's.</summary>
    public void SendStartupRequestWithFB()
    {
        if (loggedInUserId is not { } id) return;
        // A start-up as the connection knows it would hold back all that the server sends from then on.
        Platform.AskServer<StartupResponseProto>(new StartupRequestProto
        {
            FbId = id, VersionNumberProto = new() { SuperNum = GameConfig.SuperNum, MajorNum = GameConfig.MajorNum, MinorNum = GameConfig.MinorNum },
            IsFreshRestart = true, Udid = UWSNetworkManager.Instance.udid, Platform = "ANDROID",
        }, EventProtocolRequest.CStartupEvent, reply =>
        {
            if (reply is { StartupStatus: StartupResponseProto.Types.StartupStatus.UserInDb })
                Question("Account Already Used", $"Oops! This Facebook account is already linked to another player ({TextLayout.Escape(reply.Sender?.Name ?? "")}). Would you like to load that account now?", "Yes", "No");
            else SendSetFacebookIdMessage(id, "");
        });
    }

    public void SendSetFacebookIdMessage(string fbId, string email)
    {
        if (FacebookId.Length > 0)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("Trying to set new facebook id when there is one already..");
            return;
        }
        Platform.AskServer<SetFacebookIdResponseProto>(new SetFacebookIdRequestProto { Sender = TQWhiteboard.localMup, FbId = fbId, Email = email },
            EventProtocolRequest.CSetFacebookIdEvent, HandleSetFacebookIdResponseProto);
    }

    public void HandleSetFacebookIdResponseProto(SetFacebookIdResponseProto? message)
    {
        switch (message?.Status)
        {
            case ResponseStatus.FailFbIdExists:
                Question("Account Already Used", $"This Facebook account is already linked to another player ({TextLayout.Escape(message!.Existing?.Name ?? "")}). Would you like to load that account now?", "Load", "Cancel");
                break;
            case ResponseStatus.Success:
                hasFacebook = true;
                Question("", "", "", "");
                break;
            default:
                Platform.Social.LogOut();
                TQActionManager.Facebook.OnStartUpWithFBFailed?.Invoke();
                TQActionManager.Popup.CloseAllPopups?.Invoke();
                TQActionManager.Popup.DisplayRedError?.Invoke("Your account could not be linked. Please try again.");
                break;
        }
    }

    protected override void OnCreate() => instance ??= this;

    void OnLogin()
    {
        (isLoggingIn, hasTriedLogin) = (false, true);
        var links = linksAfterLogin;
        linksAfterLogin = false;
        // Also when the network forgot to say that it is gone.
        Cover(isGameShown: true);
        if (loggedInUserId is not { } id)
        {
            TQActionManager.Facebook.OnLoginFail?.Invoke();
            return;
        }
        friends.Clear();
        Run(DownloadProfilePic(id));
        LoadInvitableFriends();
        FetchFBProfile();
        TQActionManager.Facebook.OnLoginSucces?.Invoke();
        if (links) Link(id);
    }

    void Link(string id)
    {
        if (FacebookId.Length == 0) SendSetFacebookIdMessage(id, "");
        else Question("Account Already Set", "This Facebook account is different from the one linked to this player. Would you like to reload the game?", "Reload", "Cancel");
    }

    static void Cover(bool isGameShown)
    {
        showingFacebookLoginPopup = !isGameShown;
        if (hasStoppedTime == !isGameShown) return;
        hasStoppedTime = !isGameShown;
        Time.Scale = isGameShown ? 1 : 0;
    }

    /// <summary>Whoever shows the login asks the player. Without a title there is nothing to ask: the account is linked.</summary>
    static void Question(string title, string text, string yes, string no) => TQActionManager.Facebook.OnStartUpWithFB?.Invoke(title, text, yes, no);

    void FetchFBProfile() => Platform.Ask<string?>(answered => Platform.Social.Get("/me?fields=first_name,last_name,email,gender", answered), answer =>
    {
        if (Talcor.Util.TryDeSerializeJSON(answer)?.TryGetValue("gender", out var told) is true) gender = told as string;
    }, null);
}
