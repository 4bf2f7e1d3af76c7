/*
 * Shows the local player's league, place, search cost and defensive message, with a panel of all
 * leagues behind the ribbon. OnEnable refreshes these from the local user each time the widget
 * comes up. The message is edited in place: Update notices when the field loses focus, OnStatusSet
 * cleans the text and decides whether to send it, and a coroutine sends it, having already changed
 * the local copy. If the server does not confirm, the old text comes back.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The player's league and place, what attackers read, and the way to an opponent. It stands beside the map wherever no level is open; a tap on
/// the ribbon shows all leagues.
/// </summary>
public sealed class TQMyPvpDetails : Widget, IUpdate
{
    /// <summary>What the server takes of a message.</summary>
    const int LongestMessage = 80;

    const string initialSetStatusMessage = "Tap to set a defensive status...";

    readonly Button ribbon = new() { Name = "Leagues", Top = 6, Size = new(436, 76) };
    readonly Sprite leagueIcon = new() { Top = 92 };
    readonly Label leagueName = new("", Styles.Dark(32)) { Top = 206, Width = 340 }, leaguePlace = new("", Styles.Dark(26)) { Top = 244, Width = 340 };
    readonly InputField message = new("searchfield", Styles.Body) { Name = "Message", Top = 324, Size = new(342, 52), Placeholder = initialSetStatusMessage, PlaceholderColor = Styles.Grey, CharacterLimit = LongestMessage };
    readonly IconText pvpCost = new("icon-cash", "", Styles.Dark(24), 36);
    readonly Stack leagues = new(Arrangement.Vertical) { Gap = 8, Place = new(0, -18) };
    readonly Sprite leagueInfo = new("itemsquare") { Name = "AllLeagues", Left = 6, Right = 6, Top = 40, Bottom = 0, Solid = true, Active = false };

    /// <summary>
    /// Whether the field was selected at the last Update; the step from true to false is what
    /// counts as finishing.
    /// </summary>
    bool wasTyping;

    public TQMyPvpDetails()
    {
        (Place, Size) = (default, new(410, 596));
        Components.Add(new ShrinkToScreen(430, MapPopup.High + MapPopup.Head));
        ribbon.OnClick = OnRibbonClick;
        ribbon.Children.Add(new Label("Battle Players", Styles.Header) { Place = new(0, 6) });
        // Enter only takes the focus away. The sending is left to Update, so that both ways of
        // leaving the field go through one path.
        message.OnSubmit = static _ => UiInput.Focus = null;
        leagueInfo.Children.Add(leagues);
        Children.Add(new Sprite("itemsquare") { Left = 6, Right = 6, Top = 40, Bottom = 0, Solid = true });
        // The order matters: the panel of leagues comes after the details it covers, and the
        // ribbon last, so that it stays in reach to close the panel again.
        foreach (var part in (Widget[])
        [
            leagueIcon, leagueName, leaguePlace,
            new Label("What attackers read", Styles.Small.In(Styles.Grey)) { Top = 296 }, message,
            new Label("Shield", Styles.Body) { Left = 40, Top = 394, Pivot = Pivots.Left }, new TQShieldTimer { Right = 40, Top = 392, Pivot = Pivots.Right },
            new Label("A search costs", Styles.Body) { Left = 40, Top = 434, Pivot = Pivots.Left }, pvpCost,
            new TQPvpBeginButton { Bottom = 26, Size = new(264, 72) },
            leagueInfo, ribbon,
        ]) Children.Add(part);
        (pvpCost.Right, pvpCost.Top, pvpCost.Pivot) = (40, 428, Pivots.Right);
    }

    /// <summary>Those of the player's league.</summary>
    public static IEnumerable<string> Pictures
    {
        // The same two names that SetLeagueInfo gives to the icon and the ribbon, to be had
        // without a widget.
        get
        {
            var league = PvPUtil.LeagueOf(TQWhiteboard.localUser?.PvpLeagueInfo?.LeagueId ?? 0).ImgPrefix;
            return [$"{league}big", $"{league}ribbon"];
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // The panel starts closed each time, even if it was open when the widget went away.
        leagueInfo.Active = false;
        SetLeagueInfo();
        message.Value = TQWhiteboard.localUser?.PvpDefendingMessage ?? "";
    }

    // Whoever leaves the field has finished, by a tap elsewhere or the Enter key.
    void IUpdate.Update()
    {
        // Has to come before the next line, which overwrites the state of the last Update.
        if (wasTyping && !message.IsSelected) OnStatusSet(message.Value);
        wasTyping = message.IsSelected;
    }

    void SetLeagueInfo()
    {
        if (TQWhiteboard.localUser is not { } user) return;
        pvpCost.Text = TQUtil.CommafyNumber(PZCombatManager.instance?.pvpMatchCost ?? 0);
        // A player without league info is shown with rank 100 in the league that LeagueOf gives
        // for id 0.
        var (league, rank) = (PvPUtil.LeagueOf(user.PvpLeagueInfo?.LeagueId ?? 0), user.PvpLeagueInfo?.Rank ?? 100);
        var color = TQColors.PlayerLeagueColor[league.LeagueId];
        leagueName.Text = color + league.LeagueName;
        leaguePlace.Text = $"{color}{PvPUtil.Place(rank)} Place";
        leagueIcon.SpriteName = $"{league.ImgPrefix}big";
        ribbon.NormalSprite = $"{league.ImgPrefix}ribbon";
        PopulateLeaguesInfo(league.LeagueId, rank);
    }

    // The highest one first.
    void PopulateLeaguesInfo(int leagueId, int rank)
    {
        // The rows are built on the first call only; later calls just update them, or the list
        // would grow each time.
        if (leagues.Node.Children.Count == 0)
            foreach (var league in TQDataManager.instance.GetAll<PvpLeagueProto>().Values.OrderByDescending(league => league.LeagueId)) leagues.Children.Add(new TQPvPLeagueInfo(league));
        foreach (var row in leagues.Node.Children) row.Get<TQPvPLeagueInfo>()!.UpdateForUserPvPData(leagueId, rank);
    }

    void OnRibbonClick()
    {
        leagueInfo.Active = !leagueInfo.Active;
        // Only the opening fades; closing takes effect at once.
        if (leagueInfo.Active) leagueInfo.Node.FadeTo(1, 0.15f);
    }

    void OnStatusSet(string text)
    {
        // Takes out control characters, line breaks among them, and then the spaces at both ends.
        // A text of nothing but spaces becomes empty.
        text = string.Concat(text.Where(letter => !char.IsControl(letter))).Trim();
        // An empty or unchanged text is not sent, and the field goes back to the stored message.
        // The coroutine runs on the combat manager, because this widget may go away before the
        // reply comes.
        if (text.Length > 0 && text != TQWhiteboard.localUser!.PvpDefendingMessage) PZCombatManager.instance!.Run(SendSetDefendingMessage(text));
        else message.Value = TQWhiteboard.localUser!.PvpDefendingMessage;
    }

    IEnumerator<Wait> SendSetDefendingMessage(string text)
    {
        var user = TQWhiteboard.localUser!;
        // Kept for the way back, as the new text is stored before the server has answered.
        var before = user.PvpDefendingMessage;
        user.PvpDefendingMessage = text;
        yield return UWSNetworkManager.Instance.Ask(new SetDefendingMsgRequestProto { Sender = TQWhiteboard.localMup, Msg = text }, out Answer<SetDefendingMsgResponseProto> answer);
        // No reply gives a null status, which is not Success and so is treated as a failure.
        var status = answer.Reply?.Status;
        if (status == ResponseStatus.Success) yield break;
        TQUtil.LogError($"ERROR SETTING DEFENSE MESSAGE.STATUS: {status}");
        // Restores the user's record and the field together, so that both show the same message
        // again.
        message.Value = user.PvpDefendingMessage = before;
    }
}
