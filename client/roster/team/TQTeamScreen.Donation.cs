/*
 * Runs the squad section beside the team, where the player asks squad mates for a Zindle and sees
 * the one that is lent. UpdateTeamSlotViews decides from the clan and its house whether the
 * section shows, then hands over to ShowDonated or ShowRequest. A tap on a button opens the popup,
 * whose send callback checks the waiting time, spends gems if that is the choice and calls
 * Solicit. The countdown is worked out from LastTeamDonateSolicitationTime, which Solicit sets
 * ahead of the answer and puts back on refusal.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// The fourth one: squad mates may lend a Zindle for a battle.
public sealed partial class TQTeamScreen
{
    const string LAST_TEAM_DONATE_MSG_KEY = "LastTeamDonateMsgKey2", DefaultMessage = "Requests a Hero";

    readonly MenuButton
        requestButton = new("green", "Request") { Bottom = 12, Right = 12, Size = new(104, 52), Style = Styles.White(20) },
        speedupButton = new("purple", "") { Bottom = 12, Right = 12, Size = new(104, 52) };
    readonly Label donateTimeLabel = new("", Styles.Small) { Right = 12, Bottom = 68, Width = 104, Pivot = Pivots.BottomRight };
    readonly TQGoonTeamCard clanRequestCard = new(0) { Left = 0, Right = 0, Top = 0, Bottom = 0 };
    readonly Widget clanRequestSection = new() { Right = 18, Top = 16, Bottom = 18, Active = false };

    TQGoonCard? clanDonatedGoonCard;
    TQDonateRequestPopup? donateReqPopup;
    bool useGemsForDonate;
    /// <summary>
    /// Whole seconds last written to the countdown. ShowRequest compares with it to rebuild its two
    /// texts once a second and not in every frame; -1 matches no running countdown.
    /// </summary>
    long shownSeconds = -1;

    /// <summary>Whether the player is in a squad whose house lets its members lend Zindles.</summary>
    public bool showsClanDonateZindleSection { get; private set; }

    public Node RequestButton => requestButton.Node;

    /// <summary>When the player last asked; 0 for never.</summary>
    public long LastTeamDonateSolicitationTime { get; private set; }

    static bool IsInClan => TQWhiteboard.localMup?.Clan is { ClanUuid.Length: > 0 };

    /// <summary>
    /// Milliseconds are cut to whole seconds first, so 90,500 is priced as 90 seconds.
    /// </summary>
    static int GemsFor(long milliseconds) => TQWhiteboard.calculateGemConversionForTimeLeft((int)(milliseconds / 1000), false);

    /// <summary>Shows what belongs beside the team. It is asked for in every frame, for the time that runs there.</summary>
    public void UpdateTeamSlotViews(bool reposition)
    {
        var isShown = IsInClan && TQBuildingManager.currClanHouse is { TeamDonationPowerLimit: > 0 };
        // This must come before Reposition, because HideRightSideDetails returns at once while
        // showsClanDonateZindleSection is still false.
        if (isShown != showsClanDonateZindleSection) ToggleSection(isShown);
        if (!isShown) return;
        // A fulfilled request with an empty list goes on to ShowRequest, so the first donation is
        // read only where there is one.
        if (TQClanManager.instance?.MyTeamDonation is { IsFulfilled: true, Donations.Count: > 0 } asked) ShowDonated(asked.Donations[0]);
        else ShowRequest();
        if (reposition) Reposition();
    }

    public void RequestZindleButtonOnTap(MenuButton button)
    {
        donateReqPopup ??= new();
        donateReqPopup.InitWithMessage(Preferences.GetString(LAST_TEAM_DONATE_MSG_KEY, DefaultMessage));
        donateReqPopup.OnSendTap = OnDonateRequestSendTap;
        // The popup's callback receives only the message, so the choice between waiting and paying
        // is kept here for OnDonateRequestSendTap.
        useGemsForDonate = button == speedupButton;
    }

    public void OnDonateRequestSendTap(string message)
    {
        if (message.Length == 0) message = DefaultMessage;
        Preferences.Set(LAST_TEAM_DONATE_MSG_KEY, message);
        // Time goes on while the popup is open, so the rest is worked out anew here and not taken
        // from the tap.
        var left = RestLeft;
        if (!IsInClan) TQPopupManager.CreatePopup("Trying to solicit team donation without clan.");
        else if (left >= 1000 && !useGemsForDonate) TQPopupManager.CreatePopup("Trying to solicit team donation before time.");
        else
        {
            // If the wait ran out in the meantime, the rest is 0 or less and the price is 0, even
            // when the purple button was tapped.
            var gems = useGemsForDonate && left >= 1 ? GemsFor(left) : 0;
            if (TQResourceManager.instance?.Spend(ResourceType.Gems, gems) == true) Solicit(message, gems);
        }
        UpdateTeamSlotViews(reposition: true);
    }

    /// <summary>
    /// Milliseconds until asking is free again, 0 or negative once it is. With 0 as the last time
    /// the sum lies far in the past, so whoever has never asked need not wait.
    /// </summary>
    long RestLeft => LastTeamDonateSolicitationTime + TQUtil.MinToMilliseconds(TQWhiteboard.constants?.MinsToResolicitTeamDonation ?? 0) - TQUtil.timeNowMillis;

    void Solicit(string message, int gems)
    {
        var before = LastTeamDonateSolicitationTime;
        // Set before the answer comes, so that the countdown starts at once; the old time is kept
        // for a refusal.
        SetLastAsked(TQUtil.timeNowMillis);
        // The callback captures the variable and not its value, so an answer that comes after
        // SolicitTeamDonation has returned finds the tag assigned below, the same one under which
        // the payment is filed.
        var tag = "";
        tag = TQClanManager.instance!.SolicitTeamDonation(message, gems, isDone =>
        {
            Payment.Settle(tag, isDone);
            if (!isDone)
            {
                SetLastAsked(before);
                return;
            }
            TQActionManager.Popup.DisplayPurpleError?.Invoke($"Team Donate Requested: {TextLayout.Escape(message)}");
            TQSolvaneManager.instance?.RecordRequestZindle(TQWhiteboard.localMup?.Clan?.Name ?? "");
            TQAchievementManager.instance?.CheckRequestedZindle();
        });
        Payment.File(tag, ResourceType.Gems, 0, gems);
    }

    // Refused, the player may ask again at once.
    void SetLastAsked(long time)
    {
        LastTeamDonateSolicitationTime = time;
        // Init and UpdateUserClientHandler read the time back from the user, so both copies have
        // to change together. Without a local user only the screen's own copy is set.
        TQWhiteboard.localUser?.LastTeamDonationSolicitation = time;
    }

    void ShowDonated(UserMonsterSnapshotProto lent)
    {
        requestButton.Active = speedupButton.Active = donateTimeLabel.Active = false;
        // A Zindle that is already shown stays untouched, so repeated calls neither fetch a card
        // from the pool nor start its place anew.
        if (clanDonatedGoonCard?.monster?.monsterUUID == lent.MonsterForUserUuid) return;
        RemoveDonated();
        var zindle = new PZMonster(lent) { isDonatedMonster = true };
        clanRequestCard.InitForClan(zindle, lent.User?.Name ?? "");
        clanDonatedGoonCard = TQPoolManager.instance.Get<TQGoonCard>(TQGoonCard.Template, clanRequestCard.CardPlace);
        (clanDonatedGoonCard.Place, clanDonatedGoonCard.Scale) = (default, 1);
        clanDonatedGoonCard.InitClanDonated(zindle);
    }

    void ShowRequest()
    {
        // Either one is reason enough to clear: OnDisable pools the card but leaves the goon in
        // its place. Afterwards both are null, and later frames skip this.
        if (clanDonatedGoonCard is not null || clanRequestCard.goon is not null)
        {
            RemoveDonated();
            clanRequestCard.InitForClan(null, "");
        }
        var left = RestLeft;
        // The last second counts as over: 999 ms left shows the green button, 1000 ms the
        // countdown. OnDonateRequestSendTap uses the same limit.
        requestButton.Active = left < 1000;
        speedupButton.Active = donateTimeLabel.Active = !requestButton.Active;
        if (requestButton.Active || left / 1000 == shownSeconds) return;
        shownSeconds = left / 1000;
        donateTimeLabel.Text = TQUtil.TimeStringShort(left);
        speedupButton.Text = $"(g) {TQUtil.CommafyNumber(GemsFor(left))}";
    }

    // The first place shows its details.
    void Reposition()
    {
        currentSelectedTeamCard = 0;
        for (var i = 0; i < playerTeam.Length; i++)
        {
            // The first place is left out because LayOutTeam gives it the same position on both
            // sides.
            if (i > 0) playerTeam[i].SnapRight();
            playerTeam[i].HideRightSideDetails(i == 0, instant: true);
        }
    }

    void ToggleSection(bool isShown)
    {
        showsClanDonateZindleSection = clanRequestSection.Active = isShown;
        // The grid must have its new width before LayOutTeam reads it, or the places would be laid
        // out for the old room.
        FitSection();
        // When the section goes, each place is initialised with the Zindle it has already, which
        // brings back the details that were faded out for want of room.
        if (isShown) clanRequestCard.InitForClan(null, "");
        else
            foreach (var place in playerTeam) place.Init(place.goon);
        LayOutTeam();
    }

    void FitSection()
    {
        // At a width of 800 the section takes 224 and the grid keeps 256 free on its right; from
        // about 979 on the section stays at 274.
        clanRequestSection.Width = Math.Min(274, Width * 0.28f);
        teamCardsGrid.Right = showsClanDonateZindleSection ? clanRequestSection.Width + 32 : 18;
        // While the screen is only being opened, nothing follows its anchors by itself.
        teamCardsGrid.UpdateAnchors();
    }

    void RemoveDonated()
    {
        clanDonatedGoonCard?.Pool();
        clanDonatedGoonCard = null;
    }

    void OnPlayerClanChange(string clanUuid, UserClanStatus status, int clanIconId)
    {
        if (string.IsNullOrEmpty(clanUuid)) UpdateTeamSlotViews(reposition: false);
    }

    /// <summary>
    /// A missing or negative time becomes 0, which stands for never.
    /// </summary>
    void UpdateUserClientHandler(FullUserProto user) => LastTeamDonateSolicitationTime = Math.Max(0, TQWhiteboard.localUser?.LastTeamDonationSolicitation ?? 0);

    void HandleDonationChangedNotification(string messageUri, Dictionary<string, object?>? param) => UpdateTeamSlotViews(reposition: true);

    protected override void OnEnable()
    {
        base.OnEnable();
        Talcor.MessageBroker.Subscribe(Talcor.Messages.MY_CLAN_TEAM_DONATION_CHANGED_NOTIFICATION, HandleDonationChangedNotification);
    }

    protected override void OnDisable()
    {
        Talcor.MessageBroker.UnSubscribe(Talcor.Messages.MY_CLAN_TEAM_DONATION_CHANGED_NOTIFICATION, HandleDonationChangedNotification);
        donateReqPopup?.Leave();
        donateReqPopup = null;
        // With the field null again, the comparison in ShowDonated fails the next time, and a new
        // card is fetched from the pool.
        RemoveDonated();
    }
}
