/*
 * Runs the popup for bonus slots in one residence. Open builds it, fills the list through Init and
 * then opens the window; from there Show swaps between the list and three inner pages. A tap on
 * the next level leads to HirePage, where gems go through LevelUpWithGems and friends through
 * AskFriends, while a tap on a claimed level shows its helpers. Results come back through the
 * events heard in Listen: OnResidenceUpgraded refills the list, and OnLoadFriends finishes a
 * request for friends that had to wait for a login.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// More room in one residence: the levels in a list and, behind the next one, the friends or gems that it takes. Behind a level that is
/// there already stands who helps out.
/// </summary>
public sealed class TQHirePopup : Component
{
    const string Heading = "Bonus Slots";

    readonly PopupWindow window = new(Heading, new(640, 540)) { Name = "HirePopup" };
    readonly ScrollList levels = new() { Left = 32, Right = 20, Top = 56, Bottom = 28, Gap = 8 };
    readonly HirePage hirePage = new();
    readonly TQAlreadyHired HiredPage = new();
    readonly TQHireFriendsPage friendsPage = new();
    readonly Button back = new("backbutton") { Name = "Back", Left = -16, Top = -16, PressedSprite = "backbuttonpressed", Active = false };
    readonly List<TQHireEntry> hireEntries = [];

    TQBuilding currResidence = null!;
    /// <summary>
    /// The first is on from spending gems until an upgrade reply, the second from a login started
    /// by AskFriends until the friends are loaded or the login fails.
    /// </summary>
    bool isWaiting, waitsForFriends;

    TQHirePopup()
    {
        foreach (var part in (Widget[])[levels, hirePage, HiredPage, friendsPage, back]) window.Children.Add(part);
        back.OnClick = Back;
        hirePage.hireWithGemsButton.OnClick = LevelUpWithGems;
        hirePage.askFriendsButton.OnClick = AskFriends;
        window.Components.Add(this);
    }

    /// <summary>The one that is open.</summary>
    public static TQHirePopup? Shown => TQPopupManager.instance.top?.Node.Get<TQHirePopup>();

    /// <summary>The first level for which somebody can be hired now.</summary>
    public Node? FirstOpen => hireEntries.Find(entry => !entry.isLocked && entry.id == TQResidenceManager.NextLevel(currResidence)?.StructInfo.StructId)?.Node;

    public Node HireWithGemsButton => hirePage.hireWithGemsButton.Node;

    public static void Open(TQBuilding residence)
    {
        var popup = new TQHirePopup();
        popup.Init(residence);
        popup.window.Open();
    }

    public void Init(TQBuilding residence)
    {
        currResidence = residence;
        PopulateHireEntries();
    }

    /// <summary>The next level, for whoever has tapped it.</summary>
    public void SelectLevel(ResidenceProto level)
    {
        hirePage.Show(level);
        Show(hirePage, level.OccupationName is { Length: > 0 } name ? name : Heading);
    }

    public void ShowHiredFriend(ResidenceProto level)
    {
        // Matches both residence and level, since accepted invites can belong to several
        // residences; a level bought with gems can leave this empty.
        HiredPage.Init(level, [.. TQResidenceManager.GetAcceptedInvites().Where(invite => invite.UserStructUuid == currResidence.structUUID && invite.StructFbLvl == level.StructInfo.Level)]);
        Show(HiredPage, level.OccupationName);
    }

    /// <summary>Friends are asked through the network where they are friends, by whoever is known there.</summary>
    public void AskFriends()
    {
        if (hirePage.askFriendsButton.Waits || TQFacebookManager.instance is not { } social) return;
        // Needs both a session and a known Facebook id. Otherwise the button waits, and
        // PickFriends follows from OnLoadFriends.
        if (TQFacebookManager.loggedInUserId is not null && TQFacebookManager.FacebookId.Length > 0) PickFriends();
        else
        {
            hirePage.askFriendsButton.Waits = waitsForFriends = true;
            if (TQFacebookManager.FacebookId.Length > 0) social.Init();
            else social.InitAndLink();
        }
    }

    void PickFriends()
    {
        waitsForFriends = false;
        // Set before the page is shown, because InviteFBFriendsForStruct looks the residence up by
        // this id once friends are chosen.
        TQResidenceManager.instance!.currBuildingId = currResidence.structUUID;
        Show(friendsPage, "Ask Friends");
    }

    void OnLoadFriends()
    {
        // The flag keeps a load that AskFriends did not wait for from switching the page.
        if (waitsForFriends) PickFriends();
    }

    /// <summary>
    /// Leaves waitsForFriends on, as PickFriends is still to follow from OnLoadFriends.
    /// </summary>
    void OnLoggedIn() => hirePage.askFriendsButton.Waits = false;

    void OnLoginFail() => hirePage.askFriendsButton.Waits = waitsForFriends = false;

    static void OnAccountQuestion(string title, string text, string yes, string no)
    {
        if (title.Length > 0) SocialQuestion.Ask(title, text, yes, no);
    }

    public void LevelUpWithGems()
    {
        // Spend stands last, so no gems go while a purchase is pending or when there is no next
        // level; if it returns false, nothing is sent.
        if (isWaiting || TQResidenceManager.NextLevel(currResidence) is not { } next || !TQResourceManager.instance!.Spend(ResourceType.Gems, next.NumGemsRequired)) return;
        Wait(true);
        TQResidenceManager.instance!.UpgradeResidenceFacebookLevelWithGems(currResidence);
    }

    public void Back() => Show(levels, Heading);

    protected override void Listen()
    {
        Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);
        Hear(ref TQActionManager.Residence.OnFBInviteForSlotSent, Back);
        Hear(ref TQActionManager.Facebook.OnFriendsInvited, InviteFriends);
        Hear(ref TQActionManager.Facebook.OnLoadFriends, OnLoadFriends);
        Hear(ref TQActionManager.Facebook.OnLoginSucces, OnLoggedIn);
        Hear(ref TQActionManager.Facebook.OnLoginFail, OnLoginFail);
        Hear(ref TQActionManager.Facebook.OnStartUpWithFB, OnAccountQuestion);
        if (TQResidenceManager.instance is { } manager) Hear(ref manager.ResidenceUpgradedcallback, OnResidenceUpgraded);
    }

    // The back key leads to the list before it closes the popup.
    protected override void OnEnable() => Node.Get<TQCloseOnBackButton>()?.Enabled = false;

    void OnBackButton()
    {
        if (TQTutorialManager.IsOn || !TQPopupManager.instance.IsThisTopLayer(window.Popup)) return;
        if (back.Active) Back();
        else TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }

    static void InviteFriends(string[] ids) => TQResidenceManager.instance?.InviteFBFriendsForStruct(ids);

    void OnResidenceUpgraded(bool isDone)
    {
        PopulateHireEntries();
        // Upgrades redeemed with friends' invites are reported here too, so isWaiting marks a
        // purchase made in this popup. It has to be read before Wait(false) clears it. The list is
        // refilled first on success and refusal alike, since a refusal lowers the level again.
        if (isDone && isWaiting && HiredLevel is { } level) ShowHiredFriend(level);
        Wait(false);
    }

    ResidenceProto? HiredLevel => currResidence.staticStructForFBLevel?.residence;

    void Wait(bool wait)
    {
        isWaiting = wait;
        hirePage.IsWaiting = wait;
    }

    void PopulateHireEntries()
    {
        // With hired 1, reached 3 and levels 1 to 5, level 1 is claimed, 2 can be tapped, 3 waits
        // for the helper of level 2, and 4 and 5 need a higher residence. The test against reached
        // comes before the one for hired + 1, so with hired 3 level 4 stays locked.
        var (hired, reached) = (currResidence.userStructProto!.FbInviteStructLvl, currResidence.combinedProto!.structInfo.Level);
        var all = currResidence.combinedProto.allFamily.Select(level => level.residence!).OrderBy(level => level.StructInfo.Level).ToList();
        for (var i = 0; i < all.Count; i++)
        {
            var level = all[i];
            // Rows are reused on a refill, so one is added just when the list is too short.
            if (hireEntries.Count == i) Add(new TQHireEntry());
            var (row, number) = (hireEntries[i], level.StructInfo.Level);
            if (number <= hired) row.Init(level, claimed: true, () => ShowHiredFriend(level));
            else if (number > reached) row.InitLocked(level, $"Requires a level {number} residence");
            else if (number == hired + 1) row.Init(level, claimed: false, () => SelectLevel(level));
            else row.InitLocked(level, $"Hire a {all[i - 1].OccupationName} to unlock");
        }

        void Add(TQHireEntry row)
        {
            hireEntries.Add(row);
            levels.Children.Add(row.Node);
        }
    }

    void Show(Widget page, string heading)
    {
        window.Ribbon.Text = heading;
        // OnBackButton reads this as the sign that an inner page is open.
        back.Active = page != levels;
        foreach (var one in (Widget[])[levels, hirePage, HiredPage, friendsPage]) one.Active = one == page;
        page.Alpha = 0;
        page.Node.FadeTo(1, 0.2f);
    }
}
