using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What happened to the town while its owner was away.</summary>
public sealed class TQAttackAlertPopup : PopupWindow, TQHudNotification
{
    readonly Sprite rankSprite = new() { Top = 28, Width = 140 };
    readonly Label rankLabel = new("", Styles.White(42)) { Top = 172, Width = 180 };
    readonly IconText cashLabel = new("moneystack", "", Styles.White(32), 68) { Top = 262, MaxWidth = 190 }, oilLabel = new("oilicon", "", Styles.White(32), 68) { Top = 354, MaxWidth = 190 };
    readonly ScrollList attacksGrid = new() { Left = 260, Top = 60, Right = 0, Bottom = 32, Gap = 12 };
    Action? completionBlock;

    public TQAttackAlertPopup() : base("While you were away ...", new(1060, 560))
    {
        Ribbon.Tone = "orange";
        Children.Add(new Sprite("panel-inset") { Left = 32, Top = 60, Bottom = 32, Width = 212, Children = { rankSprite, rankLabel, cashLabel, oilLabel } });
        Children.Add(attacksGrid);
    }

    public NotificationLocationType locationType => NotificationLocationType.FullScreen;
    public NotificationPriority priority => NotificationPriority.First;
    string TQHudNotification.Name => "Attacked Alert";

    public void Show(Action done)
    {
        completionBlock = done;
        InitAttacks();
        Open();
    }

    public void EndAbruptly()
    {
        if (Active) TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
        Complete();
    }

    // Whoever wants to know more talks to the attacker.
    void OnAttackCellTap(PvpHistoryProto attack)
    {
        EndAbruptly();
        attack.MarkAsRead();
        TQChatManager.instance!.GoToPrivateChat(attack.OtherUser);
    }

    // However it was closed.
    protected override void OnDisable()
    {
        base.OnDisable();
        Complete();
    }

    void Complete()
    {
        var done = completionBlock;
        completionBlock = null;
        done?.Invoke();
    }

    void InitAttacks()
    {
        foreach (var old in attacksGrid.Content.Node.Children.ToArray()) old.Destroy();
        var (cash, oil, places) = (0, 0, 0);
        foreach (var attack in TQChatManager.instance!.AllUnreadDefenseHistorySinceLastLogin)
        {
            cash -= attack.CashStolenFromStorage + attack.CashStolenFromGenerators;
            oil -= attack.OilStolenFromStorage + attack.OilStolenFromGenerators;
            places += PvPUtil.PlacesGained(attack.DefenderBefore, attack.DefenderAfter);
            var row = new TQAttackAlertCell { OnClick = () => OnAttackCellTap(attack) };
            row.UpdateCell(attack);
            attacksGrid.Children.Add(row);
        }
        (cashLabel.Text, oilLabel.Text, rankLabel.Text) = (PvPUtil.Signed(cash), PvPUtil.Signed(oil), PvPUtil.Signed(places));
        rankSprite.SpriteName = $"{PvPUtil.LeagueOf(TQWhiteboard.localUser?.PvpLeagueInfo?.LeagueId ?? 0).ImgPrefix}big";
    }
}
