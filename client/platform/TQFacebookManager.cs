namespace Brindlecove;

[Pending("logging in to a social network")]
public static class TQFacebookManager
{
    /// <summary>Who is logged in there; none while nobody is.</summary>
    public static string? loggedInUserId => null;
}
