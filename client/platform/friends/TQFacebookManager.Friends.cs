/*
 * Fetches friends and pictures from the social network and sends requests for help to friends.
 * Requests run as routines, and results reach the screens through the Facebook events or, for
 * pictures, by setting the texture's image. Two stores are shared: the friends list, which also
 * answers questions about single people, and the pictures by user id. OnLogin empties the list and
 * fills both anew.
 */
using Engine;
using SkiaSharp;
using Talcor;
using Document = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

// The player's friends, how they look, and asking them for help.
public sealed partial class TQFacebookManager
{
    const string FriendsPath = "me/friends?fields=installed,name,picture,id&limit=100";

    /// <summary>
    /// The key is the user alone, not the size: the picture fetched at 100 by 100 after login also
    /// serves a later frame of another size.
    /// </summary>
    readonly Dictionary<string, SKImage> loadedProfilePictures = [];

    public List<TQFacebookFriend> friends { get; } = [];

    /// <summary>Shows somebody's picture, at once when it is there already.</summary>
    public Routine RunLoadPhotoForUser(string userId, Texture texture) => Run(LoadPhotoForUser(userId, texture));

    /// <summary>Tells of somebody with <c>Facebook.OnFriendDetailFetch</c>.</summary>
    public void FetchFriendDetails(string fbId)
    {
        // A known friend is told of before this method returns, so a caller must be listening,
        // with its own state set, before it calls. Anybody else comes later, and an unreadable
        // answer raises no event.
        if (friends.Find(friend => friend.id == fbId) is { } known) TQActionManager.Facebook.OnFriendDetailFetch?.Invoke(known);
        else Run(Platform.Fetch<string>(answered => Platform.Social.Get($"/{fbId}?fields=installed,name,picture,id", answered), answer =>
        {
            // The id asked for and installed = true replace whatever the answer holds, so
            // listeners can match the friend by the id they passed in.
            if (Util.TryDeSerializeJSON(answer) is { } person) TQActionManager.Facebook.OnFriendDetailFetch?.Invoke(Friend(person) with { id = fbId, installed = true });
        }));
    }

    /// <summary>Asks friends for help, in a window of the network.</summary>
    public void InviteFBFriendsForStruct(IReadOnlyList<string> friendIds, string inviteMsg)
    {
        showingFacebookLoginPopup = true;
        Platform.Ask<bool>(answered => Platform.Social.LogIn(FACEBOOK_READ_PERMISSIONS, isLoggedIn =>
        {
            if (isLoggedIn) Platform.Social.Ask(friendIds, "Inkpact", inviteMsg, answered);
            else answered(false);
        }), isSent =>
        {
            // Whatever the outcome, the flag set above is cleared and game time runs again if it
            // had been stopped.
            Cover(isGameShown: true);
            if (isSent) TQActionManager.Facebook.OnFriendsInvited?.Invoke([.. friendIds]);
            else TQActionManager.Residence.OnFBInviteForSlotCancelled?.Invoke();
        }, false);
    }

    /// <summary>The same without asking who plays already.</summary>
    public void TryLoadFriends()
    {
        if (loggedInUserId is not null) LoadFriends(FriendsPath.Replace("installed,", ""));
    }

    void LoadInvitableFriends() => LoadFriends(FriendsPath);

    void LoadFriends(string path) => Run(Platform.Fetch<string>(answered => Platform.Social.Get(path, answered), answer =>
    {
        // Without a data list the old friends stay and no event is raised.
        if (Util.TryDeSerializeJSON(answer)?.GetValueOrDefault("data") is not List<object?> all) return;
        friends.Clear();
        friends.AddRange(all.OfType<Document>().Select(Friend));
        TQActionManager.Facebook.OnLoadFriends?.Invoke();
    }));

    IEnumerator<Wait> DownloadProfilePic(string id) => Download(id, 100, 100);

    IEnumerator<Wait> LoadPhotoForUser(string userId, Texture texture)
    {
        // The download is waited for and leaves its result in the store. If it failed, nothing is
        // found there and the texture keeps the image it had.
        if (!loadedProfilePictures.ContainsKey(userId)) yield return Wait.For(Download(userId, (int)texture.Width, (int)texture.Height));
        if (loadedProfilePictures.TryGetValue(userId, out var picture)) texture.Image = picture;
    }

    IEnumerator<Wait> Download(string id, int width, int height) => Platform.Fetch<byte[]>(answered => Platform.Social.GetPicture($"/{id}/picture?height={height}&width={width}", answered), data =>
    {
        // Bytes that are no readable image store nothing, so the next request for this user
        // downloads again.
        if (data is not null && SKImage.FromEncodedData(data) is { } picture) loadedProfilePictures[id] = picture;
    });

    static TQFacebookFriend Friend(Document entry)
    {
        var picture = (entry.GetValueOrDefault("picture") as Document)?.GetValueOrDefault("data") as Document;
        // Presence of the installed key counts, not its value; an entry without it gives false.
        // The address lies two levels down, in picture, data, url, and is "" when a level is
        // missing.
        return new(Text(entry, "name"), Text(entry, "id"), picture is null ? "" : Text(picture, "url"), entry.ContainsKey("installed"));

        static string Text(Document entry, string key) => entry.GetValueOrDefault(key) as string ?? "";
    }
}
