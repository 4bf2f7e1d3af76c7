/*
 * Sums up the unread attacks since the last login. Show rebuilds the rows and the totals before
 * the window appears, so each showing starts from the chat manager's current list. A tap on a row
 * ends the notice, marks that battle as read and opens the private chat with the other player.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What happened to the town while its owner was away.</summary>
public sealed class TQAttackAlertPopup : NoticeWindow
{
    readonly Sprite rankSprite = new() { Top = 28, Width = 140 };
    readonly Label rankLabel = new("", Styles.White(42)) { Top = 172, Width = 180 };
    readonly IconText cashLabel = new("moneystack", "", Styles.White(32), 68) { Top = 262, MaxWidth = 190 }, oilLabel = new("oilicon", "", Styles.White(32), 68) { Top = 354, MaxWidth = 190 };
    readonly ScrollList attacksGrid = new() { Left = 260, Top = 60, Right = 0, Bottom = 32, Gap = 12 };

    public TQAttackAlertPopup() : base("Attacked Alert", "While you were away ...", new(1060, 560))
    {
        Ribbon.Tone = "orange";
        Children.Add(new Sprite("panel-inset") { Left = 32, Top = 60, Bottom = 32, Width = 212, Children = { rankSprite, rankLabel, cashLabel, oilLabel } });
        Children.Add(attacksGrid);
    }

    public override void Show(Action done)
    {
        InitAttacks();
        base.Show(done);
    }

    // Whoever wants to know more talks to the attacker.
    void OnAttackCellTap(PvpHistoryProto attack)
    {
        EndAbruptly();
        attack.MarkAsRead();
        TQChatManager.instance!.GoToPrivateChat(attack.OtherUser);
    }

    void InitAttacks()
    {
        // Walks a copy, since destroying a child can change the list it stands in.
        foreach (var old in attacksGrid.Content.Node.Children.ToArray()) old.Destroy();
        var (cash, oil, places) = (0, 0, 0);
        foreach (var attack in TQChatManager.instance!.AllUnreadDefenseHistorySinceLastLogin)
        {
            // Losses are counted as negative: 200 from storage and 50 from generators bring the
            // sum down by 250, shown as -250.
            cash -= attack.CashStolenFromStorage + attack.CashStolenFromGenerators;
            oil -= attack.OilStolenFromStorage + attack.OilStolenFromGenerators;
            // Going from rank 40 to 55 in the same league gives 40 - 55 = -15; falling one league
            // lower takes off another 100.
            places += PvPUtil.PlacesGained(attack.DefenderBefore, attack.DefenderAfter);
            var row = new TQAttackAlertCell { OnClick = () => OnAttackCellTap(attack) };
            row.UpdateCell(attack);
            attacksGrid.Children.Add(row);
        }
        (cashLabel.Text, oilLabel.Text, rankLabel.Text) = (PvPUtil.Signed(cash), PvPUtil.Signed(oil), PvPUtil.Signed(places));
        // The totals tell of changes, but the picture is that of the league the player is in now.
        rankSprite.SpriteName = $"{PvPUtil.LeagueOf(TQWhiteboard.localUser?.PvpLeagueInfo?.LeagueId ?? 0).ImgPrefix}big";
    }
}
