/*
 * Shows a battle as a row of the conversation list. Init wraps the battle in a TQChatObject and
 * lets TQPrivateChatEntry fill in name, picture, time and preview, then adds the colour, the loot
 * and the marks for revenge. A tap is left to the base, so it marks the battle as read and opens
 * the chat with the other player.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A battle in the logs: how it ended, what it took, and what has been done about it.</summary>
public sealed class TQPrivateChatAttackLogCell : TQPrivateChatEntry
{
    /// <summary>
    /// Hides the template of the base, which would build a plain conversation row.
    /// </summary>
    public static readonly new TQPrefab Template = new(static () => new TQPrivateChatAttackLogCell().Node);

    readonly IconText cashLabel = new("moneystack", "", Styles.White(20), 32), oilLabel = new("oilicon", "", Styles.White(20), 32), revengedLabel = new("greycheck", "Revenged", Styles.Dark(18), 22), avengedLabel = new("greycheck", "Avenged", Styles.Dark(18), 22);

    TQPrivateChatAttackLogCell() => Children.Add(new Stack { Right = 20, Bottom = 8, Gap = 14, Pivot = Pivots.BottomRight, Children = { revengedLabel, avengedLabel, cashLabel, oilLabel } });

    public void Init(PvpHistoryProto battle)
    {
        Init(new TQChatObject(battle));
        firstLine.Color = TQChatBattleHistoryCell.Tone(battle);
        var (cash, oil) = (battle.CashStolenFromGenerators + battle.CashStolenFromStorage, battle.OilStolenFromGenerators + battle.OilStolenFromStorage);
        (cashLabel.Text, oilLabel.Text) = (TQUtil.CommafyNumber(cash), TQUtil.CommafyNumber(oil));
        // Both amounts are shown if either is above 0: 500 cash and no oil still shows the 0. If
        // nothing was taken, both are hidden.
        cashLabel.Active = oilLabel.Active = cash + oil > 0;
        (revengedLabel.Active, avengedLabel.Active) = (battle.ExactedRevenge, battle.ClanAvenged);
    }
}
