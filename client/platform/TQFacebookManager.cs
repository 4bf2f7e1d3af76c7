using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("logging in to a social network")]
public sealed class TQFacebookManager : Component
{
    public static TQFacebookManager? instance;

    /// <summary>Who is logged in there; none while nobody is.</summary>
    public static string? loggedInUserId => Platform.Social.UserId;

    public string? gender = "MALE";

    /// <summary>Whether the login covers the game.</summary>
    public static bool showingFacebookLoginPopup;

    /// <summary>Whether the player has linked an account.</summary>
    public bool hasFacebook { get; private set; }

    public bool hasTriedLogin { get; private set; }

    public void Init() => hasTriedLogin = true;

    public void HandleSetFacebookIdResponseProto(SetFacebookIdResponseProto message) { }

    protected override void OnCreate()
    {
        instance = this;
        hasFacebook = Preferences.GetInt("SAVE_KEY_FACEBOOK") == 1;
    }
}
