/*
 * A row for one battle: the other player, the outcome and its age on the left, a TQAttackEntry
 * with the details on the right. UpdateCell sets all of it from the record, while the tap on the
 * row is left to whoever creates it.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Who came while the player was away, when, and how it went.</summary>
public sealed class TQAttackAlertCell : Button
{
    readonly TQChatAvatar avatar = new(72) { Left = 14 };
    readonly Label nameLabel = new("", Styles.Dark(22)) { HasMarkup = false }, msgLabel = new("", Styles.Small), timeLabel = new("", Styles.Small.In(Styles.Grey));
    readonly TQAttackEntry entry = new() { Right = 14 };

    public TQAttackAlertCell() : base("listrow")
    {
        Size = new(764, 106);
        Children.Add(avatar);
        Children.Add(new Stack(Arrangement.Vertical) { Left = 98, Gap = -4, Pivot = Pivots.Left, MaxWidth = 186, Children = { nameLabel, msgLabel, timeLabel } });
        Children.Add(entry);
    }

    public void UpdateCell(PvpHistoryProto attack)
    {
        var other = attack.OtherUser;
        avatar.Init(other.AvatarMonsterId);
        nameLabel.Text = other.Name;
        msgLabel.Text = attack.Message;
        // Goes by the local player's win, so a defence that held is green.
        msgLabel.Color = attack.UserWon ? Styles.Green : Styles.Red;
        timeLabel.Text = TQUtil.TimeStringSinceNow(attack.BattleEndTime, false);
        entry.Init(attack);
    }
}
