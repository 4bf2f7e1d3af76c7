/*
 * Lists friends as ticked rows under letter headings, in one list for all of them and one for
 * those with installed set, and invites the ticked ones. Enabling the page fills both lists if
 * they are still empty and rebuilds the pictures of accepted invites. Show decides which list is
 * active, and Shown derives from that the rows on which the select-all box and the send button
 * work. A friend who plays has a separate row in each list, with a tick of its own.
 */
using Engine;

namespace Brindlecove;

/// <summary>The player's friends by their letters, all of them or those who play; the ticked ones are asked for help.</summary>
public sealed class TQHireFriendsPage : Widget
{
    readonly MenuButton
        allFriendsTab = new("green", "All Friends") { Left = 32, Top = 48, Size = new(172, 48), Style = Styles.White(20) },
        mobFriendsTab = new("grey", "Players") { Left = 212, Top = 48, Size = new(136, 48), Style = Styles.White(20) },
        sendButton = new("green", "Ask Friends") { Name = "SendInvites", Right = 32, Bottom = 20, Size = new(208, 60) };

    readonly CheckBox selectAll = new("Select All", isOn: true) { Right = 40, Top = 48 };
    readonly ScrollList friendList = new() { Left = 32, Right = 20, Top = 104, Bottom = 88, Gap = 6 }, mobFriendList = new() { Left = 32, Right = 20, Top = 104, Bottom = 88, Gap = 6, Active = false };
    readonly Label nobody = new("There is nobody to ask.", Styles.Heading.In(Styles.Grey));
    readonly List<TQHireFriendInvite> potentialInvites = [], potentialMobInvites = [];

    /// <summary>Friends who help out already.</summary>
    readonly Stack bottomFriends = new() { Left = 32, Bottom = 22, Gap = 6, MaxWidth = 330 };

    public TQHireFriendsPage()
    {
        (Inset, Active) = (0, false);
        foreach (var part in (Widget[])[allFriendsTab, mobFriendsTab, selectAll, friendList, mobFriendList, nobody, bottomFriends, sendButton]) Children.Add(part);
        allFriendsTab.OnClick = () => Show(all: true);
        mobFriendsTab.OnClick = () => Show(all: false);
        selectAll.Box.OnToggle += ForceAllCheckBoxes;
        sendButton.OnClick = PostInvitesToFaceBook;
    }

    List<TQHireFriendInvite> Shown => friendList.Active ? potentialInvites : potentialMobInvites;

    protected override void OnEnable()
    {
        base.OnEnable();
        PopulateFriendList();
        UpdateAcceptedFriends();
    }

    void Show(bool all)
    {
        (friendList.Active, mobFriendList.Active) = (all, !all);
        (allFriendsTab.Tone, mobFriendsTab.Tone) = all ? ("green", "grey") : ("grey", "green");
        // The lists are switched first because ForceAllCheckBoxes, which hangs on this box, works
        // on whatever Shown gives at that moment.
        selectAll.On = true;
        nobody.Active = Shown.Count == 0;
    }

    void PopulateFriendList()
    {
        // Rows that exist are kept, with their ticks, when the page is enabled again. If no
        // manager was there or no friend was left, nothing is stored, and the next enabling tries
        // once more.
        if (potentialInvites.Count > 0 || TQFacebookManager.instance is not { } social) return;
        // PopulateWithList relies on this order, since its letter only moves forward and cannot go
        // back for a name that comes late.
        social.friends.Sort(static (one, other) => string.Compare(one.name, other.name, StringComparison.CurrentCulture));
        social.friends.RemoveAll(static friend => TQResidenceManager.IsFBIdAlreadyUsed(friend.id));
        PopulateWithList(social.friends, potentialInvites, friendList);
        PopulateWithList(social.friends.Where(static friend => friend.installed), potentialMobInvites, mobFriendList);
        Show(all: true);
    }

    // Whoever begins with none of the coming letters stands under the last one, as do all after them.
    static void PopulateWithList(IEnumerable<TQFacebookFriend> friends, List<TQHireFriendInvite> storage, ScrollList list)
    {
        var letter = 'A';
        foreach (var friend in friends)
        {
            var before = letter;
            while (letter != 'Z' && friend.name.FirstOrDefault() != letter) letter++;
            // The empty storage gives the first row its heading even if the letter is still A. For
            // Anna, Bob and Dave the headings are A, B and D: the loop passes C without adding
            // one.
            if (storage.Count == 0 || letter != before) list.Children.Add(new Label($"{letter}", Styles.Heading.In(Styles.Plum)) { Name = $"Letter {letter}" });
            var row = new TQHireFriendInvite(friend);
            storage.Add(row);
            list.Children.Add(row);
        }
    }

    void ForceAllCheckBoxes(bool checkMarked)
    {
        foreach (var row in Shown) row.checkMarked = checkMarked;
    }

    void PostInvitesToFaceBook()
    {
        // Ticks in the hidden list do not count.
        string[] ids = [.. Shown.Where(static row => row.checkMarked).Select(static row => row.friendInfo.id)];
        if (ids.Length > 0) TQFacebookManager.instance?.InviteFBFriendsForStruct(ids, "Please help me add slots!");
    }

    void UpdateAcceptedFriends()
    {
        foreach (var old in bottomFriends.Children.ToArray()) old.Destroy();
        foreach (var invite in TQResidenceManager.GetAcceptedInvites().Take(6)) bottomFriends.Children.Add(new FriendPicture(invite.RecipientFacebookId));
        bottomFriends.Reposition();
    }
}
