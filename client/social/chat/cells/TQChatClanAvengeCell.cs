/*
 * Shows one call for revenge: who attacked, how strong they are and how long is left, with ways to
 * their profile and into battle. UpdateForClanAvenging sets the call and draws it all;
 * UpdateTimeForClanAvenging then keeps just the clock up to date. While enabled, the cell stands
 * in the clanAvengeCells of TQUIManager. An attack hands the call to the battle through
 * TQWhiteboard.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Who has beaten a squad mate, how strong they are, and for how long they can be visited.</summary>
public sealed class TQChatClanAvengeCell : TQChatCell
{
    public static readonly TQPrefab Template = new(static () => new TQChatClanAvengeCell().Node);

    readonly TQChatAvatar avatar = new(60);
    readonly Label
        playerName = new("", Styles.Dark(22)) { Left = 74, Top = 6, Pivot = Pivots.Left, Width = 270, Align = TextAlign.Left, HasMarkup = false },
        strengthLabel = new("", Styles.Small.In(Styles.Grey)) { Left = 74, Top = 38, Pivot = Pivots.TopLeft },
        timeLabel = new("", Styles.Small.In(Styles.Red));
    readonly Button profileButton = new() { Left = 0, Size = new(60, 60) };
    readonly MenuButton AttackButton = new("orange", "Attack!") { Right = 0, Bottom = 0, Size = new(150, 52) };

    PvpClanAvenging? currentClanAvengeObject;
    long secondsShown;

    TQChatClanAvengeCell() : base(520, 78)
    {
        profileButton.Children.Add(avatar);
        (profileButton.OnClick, AttackButton.OnClick) = (ProfileClicked, AttackClicked);
        foreach (var part in (Widget[])[profileButton, playerName, strengthLabel, timeLabel, AttackButton]) Children.Add(part);
    }

    public void UpdateForClanAvenging(PvpClanAvenging call)
    {
        currentClanAvengeObject = call;
        avatar.Init(call.attacker.AvatarMonsterId);
        playerName.Text = TQUtil.FullNameWithClanTag(call.attacker.Name, call.attacker.Clan?.Tag);
        strengthLabel.Text = $"Strength {TQUtil.CommafyNumber(call.attacker.Strength)}";
        AttackButton.Active = call.CanAttack;
        (timeLabel.Right, timeLabel.Top, timeLabel.Pivot) = call.CanAttack ? (0, 0, Pivots.TopRight) : (0, 28, Pivots.TopRight);
        // No call with time left can have -1 seconds, so the label is written anew even if the
        // call shown before had as many seconds as this one.
        secondsShown = -1;
        UpdateTimeForClanAvenging();
    }

    /// <summary>Shows the time left, and tells whether it is over. Asked in every frame.</summary>
    public bool UpdateTimeForClanAvenging()
    {
        if (currentClanAvengeObject is not { } call) return false;
        var left = call.EndTime - TQUtil.timeNowMillis;
        // Text is built once a second: 61,999 and 61,000 ms both give 61. The answer still goes by
        // milliseconds, for 500 and -500 both give 0, yet only the second is over.
        if (secondsShown == left / 1000) return left <= 0;
        secondsShown = left / 1000;
        timeLabel.Text = $"{TQUtil.TimeStringShort(Math.Max(0, left))} left";
        return left <= 0;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        TQUIManager.instance?.clanAvengeCells.Add(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        TQUIManager.instance?.clanAvengeCells.Remove(this);
    }

    void ProfileClicked() => TQProfilePopup.Open(currentClanAvengeObject!.attacker.UserUuid);

    void AttackClicked()
    {
        // The check before battle is asked only once there is a call, and a failed check leaves
        // popups and battle state as they were.
        if (currentClanAvengeObject is not { } call || !TQUtil.PreBattleCheck()) return;
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        var fight = PZCombatManager.instance!;
        fight.pvpMode = true;
        TQWhiteboard.clanAvenging = call;
        // What runs inside OnPuzzle finds pvpMode and the call on the whiteboard already set, but
        // not yet the AVENGE mode, which follows it.
        TQActionManager.Scene.OnPuzzle?.Invoke();
        fight.CurrentBattleMode = BATTLE_MODE.AVENGE;
        fight.AvengeClicked(call.attacker.UserUuid);
    }
}
