/*
 * Shows one request for help as a list row with the friend's picture, name and the age of the
 * request. Init fills a row with an invite and asks TQFacebookManager for the friend's details,
 * which come back through OnFriendDetailFetch. Either button passes the invite to TQRequestManager
 * and returns the row to its pool, where the next Init can give it another invite.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A friend who wants the player's help, and the answer to them.</summary>
public sealed class TQFacebookRequestEntry : Sprite
{
    public static readonly TQPrefab Template = new(static () => new TQFacebookRequestEntry().Node);

    readonly FriendPicture fbPhoto = new(size: 68) { Left = 14 };
    /// <summary>
    /// The name comes from the network, so markup is off and tags in it appear as plain text.
    /// </summary>
    readonly Label topText = new("", Styles.Dark(20)) { Width = 370, Wraps = true, Align = TextAlign.Left, HasMarkup = false }, bottomText = new("", Styles.Small.In(Styles.Grey));
    UserFacebookInviteForSlotProto? invite;

    TQFacebookRequestEntry() : base("listrow")
    {
        (Name, Size) = ("FriendRequest", new(764, 96));
        Children.Add(fbPhoto);
        Children.Add(new Stack(Arrangement.Vertical) { Left = 98, Gap = 0, Pivot = Pivots.Left, Children = { topText, bottomText } });
        Children.Add(new MenuButton("grey", "No") { Right = 152, Size = new(120, 56), OnClick = Reject });
        Children.Add(new MenuButton("green", "Help") { Right = 16, Size = new(124, 56), OnClick = Accept });
    }

    string hireRoleName => invite?.StaticStruct?.OccupationName is { Length: > 0 } role ? role : "friend!";

    public void Init(UserFacebookInviteForSlotProto asked)
    {
        // Must be set before the details are fetched: a friend already known is answered within
        // that call, and the handler reads the invite.
        invite = asked;
        (topText.Text, bottomText.Text) = ("Loading...", " ");
        fbPhoto.Show(asked.Inviter.FacebookId);
        // A row that is not running yet leaves the fetch to OnEnable.
        if (IsRunning) FetchDetails();
    }

    // Nobody hears the answer before the list is seen.
    protected override void OnEnable()
    {
        base.OnEnable();
        FetchDetails();
    }

    void FetchDetails()
    {
        if (invite is not null) TQFacebookManager.instance?.FetchFriendDetails(invite.Inviter.FacebookId);
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Facebook.OnFriendDetailFetch, HandleFriendDetailFetch);
    }

    void HandleFriendDetailFetch(TQFacebookFriend friend)
    {
        // The event reaches the other listening rows as well, so a row takes only the friend whose
        // id matches its own inviter.
        if (invite?.Inviter is not { } inviter || friend.id != inviter.FacebookId) return;
        topText.Text = $"{friend.name} needs help hiring a {hireRoleName}!";
        // The age is a difference in milliseconds: an invite from 60000 before now passes 60000
        // on.
        bottomText.Text = TQUtil.TimeStringShort(TQUtil.timeNowMillis - invite.TimeOfInvite);
    }

    void Accept()
    {
        TQRequestManager.instance!.AcceptInvite(invite!);
        // Pooling comes last, once the invite has been handed over; the node must carry a
        // TQSimplePoolable.
        Node.Get<TQSimplePoolable>()!.Pool();
    }

    void Reject()
    {
        TQRequestManager.instance!.RejectInvite(invite!);
        Node.Get<TQSimplePoolable>()!.Pool();
    }
}
