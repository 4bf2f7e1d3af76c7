/*
 * Shows the screens that deal with platform services, with FakeServices in place of real ones.
 * Most pages go through Over, which installs the services, builds the sample town and only then
 * runs the page's own step, so that the managers it reaches through their instance are there.
 * TermsView needs no town, and ChatHelp gets its page from ChatPages.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>What the game shows where there are a social network, game services, a support desk and offers.</summary>
static class PlatformPages
{
    [Page("Settings")]
    static Node Settings() => Over(static _ =>
    {
        // In place of the server.
        TQActionManager.Facebook.OnLoginSucces += static () => TQFacebookManager.instance!.After(1, static () =>
        {
            // The answer comes after a delay of 1, not at once with the login. The player gets the
            // id first, then the manager is told of the success.
            TQWhiteboard.localUser!.FacebookId = TQFacebookManager.loggedInUserId;
            TQFacebookManager.instance!.HandleSetFacebookIdResponseProto(new() { Status = ResponseStatus.Success });
        });
        new SettingsWindow().Open();
    });

    [Page("HireFriends")]
    static Node HireFriends() => Over(static services =>
    {
        // The player and the service get the same id before Init, so the manager starts with the
        // two in agreement.
        TQWhiteboard.localUser!.FacebookId = services.UserId = "me";
        TQFacebookManager.instance!.Init();
        var residence = SampleTown.Find(704);
        residence.userStructProto!.FbInviteStructLvl = 1;
        TQHirePopup.Open(residence);
    });

    [Page("RateUs")]
    static Node RateUs() => Over(static _ => TQRateUsManager.instance!.DisplayRateUs());

    [Page("Terms")]
    static Node Terms() => Over(static _ => new TQTermsPopup().Open());

    /// <summary>The terms before the game has loaded.</summary>
    [Page("TermsView")]
    static Node TermsView()
    {
        var view = new LoadingView { Fill = 0.3f };
        view.Components.Add(new TQTermsViewPopup(view) { isTermsOpen = true });
        return view.Node;
    }

    [Page("Connect")]
    static Node Connect() => Over(static _ => new TQFacebookPopup().Show(static () => { }));

    [Page("News")]
    static Node News() => Over(static _ =>
    {
        // The four battles are one to four hours old. For i = 3 the player lost 120 cash and 45
        // oil and has had revenge; for i = 1 and 2 revenge is still to be had.
        var me = TQWhiteboard.localUser!;
        TQNewsPopup.pvpHistory = [.. Enumerable.Range(1, 4).Select(i => new PvpHistoryProto
        {
            BattleEndTime = TQUtil.timeNowMillis - i * 3_600_000, Attacker = new() { UserUuid = "rival", Name = "Marrow", AvatarMonsterId = me.AvatarMonsterId }, Defender = me,
            DefenderCashChange = -40 * i, DefenderOilChange = -15 * i, AttackerWon = true, ExactedRevenge = i > 2,
        })];
        TQRequestManager.instance!.fbUnacceptedRequestsFromFriends.AddRange(Enumerable.Range(1, 3).Select(static i => new UserFacebookInviteForSlotProto
        {
            InviteUuid = $"{i}", Inviter = new() { FacebookId = $"{i}", MinUserProto = new() { UserUuid = $"{i}" } }, StructFbLvl = i, TimeOfInvite = TQUtil.timeNowMillis - i * 7_200_000,
        }));
        new TQNewsPopup().Open();
    });

    /// <summary>Where the support desk is reached, and free gems.</summary>
    [Page("ShopHelp")]
    static Node ShopHelp() => Over(static _ => ShopPage.OpenAt(TQTriggerShopPopupButton.Button.FUNDS));

    [Page("ChatHelp")]
    static Node ChatHelp()
    {
        // This page does without Over, so the services are installed by hand, and before the
        // support desk is asked for unread messages.
        new FakeServices { Unread = 2 }.Install();
        Game.Root.GetOrAdd<TQHelpShiftHelper>();
        Platform.Support.AskForUnread();
        return ChatPages.Make(0);
    }

    [Page("FreeGems")]
    static Node FreeGems()
    {
        var town = Over(static _ => { });
        // Without an achievement 1002 the assignment is skipped.
        TQAchievementManager.instance!.GetUsersAchievementById(1002)?.userAchievement.IsRedeemed = true;
        town.Children.Add(new Panel { Name = "TownUi", Children = { BuildersCorner.Make(), TownHud.Make() } }.Node);
        TQAdNetworkManager.Instance!.Init(new() { UnclaimedRewards = { new UnclaimedRewardProto { Token = "a", Tag = "20" }, new UnclaimedRewardProto { Token = "b", Tag = "5" } } });
        // Put off by 0.1, so the event comes when the page is built and its HUD added, not in the
        // middle of it; with no listener nothing happens.
        TQAdNetworkManager.Instance.After(0.1f, static () => TQActionManager.AdEvents.UnclaimedRewardsUpdate?.Invoke());
        return town;
    }

    static Node Over(Action<FakeServices> show)
    {
        var services = new FakeServices().Install();
        var town = SamplePlayer.Make();
        Game.Root.GetOrAdd<TQGameInitializer>();
        // The network manager is added disabled, and only if there is none. Like GetOrAdd above,
        // this keeps the next page from adding another one to Game.Root.
        if (UWSNetworkManager.Instance is null) Game.Root.Add(new UWSNetworkManager { Enabled = false });
        show(services);
        return town;
    }
}
