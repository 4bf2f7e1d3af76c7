/*
 * Lays out what stands below the words about a battle: loot, change of rank, and the buttons or
 * labels for avenging and revenge. Init keeps the battle for the buttons and fills in everything;
 * UpdateTimeForPvpHistoryProto does the part that hangs on time and on what has been done, and can
 * be called again by itself. Cells are pooled, so Init must set whatever the last battle has left.
 * The bubble reads Height, so the cell has to be filled before the bubble is laid out.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What a battle with another player has brought, and what can still be done about it.</summary>
public sealed class TQChatBattleHistoryCell : TQChatCell
{
    public static readonly TQPrefab Template = new(static () => new TQChatBattleHistoryCell().Node);

    /// <summary>With something to do about it, and without.</summary>
    const float High = 112, Low = 66;

    readonly Sprite dividerLine = new() { Left = 0, Right = 0, Top = 0 };
    readonly IconText cashLabel = new("moneystack", "", Styles.White(22), 40), oilLabel = new("oilicon", "", Styles.White(22), 40), rankLabel = new("", "", Styles.White(22), 40);
    readonly Label avengeTimeLabel = new("", Styles.Small) { Left = 2, Bottom = 2, Pivot = Pivots.BottomLeft };
    readonly MenuButton avengeButton = new("orange", "Avenge!") { Size = new(150, 48) }, revengeButton = new("red", "Revenge") { Size = new(150, 48) };
    readonly IconText avengedLabel = new("", "", Styles.Dark(18), 24), revengedLabel = new("", "", Styles.Dark(18), 24);

    PvpHistoryProto? currentProto;

    TQChatBattleHistoryCell() : base(540, High)
    {
        (avengeButton.OnClick, revengeButton.OnClick) = (AvengeClicked, RevengeClicked);
        Children.Add(dividerLine);
        Children.Add(new Stack { Left = 0, Top = 22, Gap = 18, Pivot = Pivots.Left, MaxWidth = 370, Children = { cashLabel, oilLabel, rankLabel } });
        Children.Add(avengeTimeLabel);
        // Each button is followed by the label that takes over from it;
        // UpdateTimeForPvpHistoryProto never shows both of a pair.
        Children.Add(new Stack(Arrangement.Vertical) { Right = 0, Bottom = 0, Gap = 4, Pivot = Pivots.BottomRight, Children = { avengeButton, avengedLabel, revengeButton, revengedLabel } });
    }

    /// <summary>The squad can be asked for so long.</summary>
    public static long TimeToAvenge(PvpHistoryProto battle) =>
        battle.BattleEndTime + TQUtil.MinToMilliseconds(TQWhiteboard.constants?.PvpConstant?.RequestClanToAvengeTimeLimitMins ?? 0) - TQUtil.timeNowMillis;

    public void Init(PvpHistoryProto battle)
    {
        currentProto = battle;
        dividerLine.SpriteName = battle.UserWon ? "greenchatdivider" : "redchatdivider";
        ShowLoot(battle);
        ShowRank(battle);
        UpdateTimeForPvpHistoryProto(battle);
    }

    public void UpdateTimeForPvpHistoryProto(PvpHistoryProto battle)
    {
        // Zero or less once the time is up. With a limit of 60 minutes, a battle that ended 50
        // minutes ago has 10 left; without constants the limit is 0.
        var (left, defended) = (TimeToAvenge(battle), !battle.UserIsAttacker);
        avengeButton.Active = defended && !battle.ClanAvenged && left > 0;
        // Revenge has no time limit, unlike the help of the squad.
        revengeButton.Active = defended && !battle.ExactedRevenge;
        avengeTimeLabel.Active = avengeButton.Active;
        avengeTimeLabel.Text = $"Time left to avenge: {TQUtil.TimeStringShort(Math.Max(0, left))}";
        avengeTimeLabel.Color = Tone(battle);
        // A player who was attacked and is out of time reads "Too late for the squad"; an attacker
        // sees the label only if the battle was avenged.
        Show(avengedLabel, !avengeButton.Active && (defended || battle.ClanAvenged), battle.ClanAvenged, battle.ClanAvenged ? "Avenged" : "Too late for the squad");
        Show(revengedLabel, battle.ExactedRevenge, isDone: true, "Revenged");
        // This hangs on the flags and not on the clock: a defended battle is 112 high at any
        // moment, an attack 66 until it is avenged or revenged. Time running out thus leaves the
        // layout of the bubble as it is.
        Height = defended || avengedLabel.Active || revengedLabel.Active ? High : Low;

        void Show(IconText label, bool isSeen, bool isDone, string text)
        {
            label.Active = isSeen;
            (label.Text, label.Icon.SpriteName) = (text, !isDone ? "" : defended ? "greencheck" : "greycheck");
            label.Label.Color = Styles.Grey;
        }
    }

    /// <summary>Of the words in the bubble.</summary>
    public static Color Tone(PvpHistoryProto battle) => Color.Hex(battle.UserWon ? 0x3e7d16u : 0xba0010u);

    /// <summary>
    /// Hidden if the attacker lost. 1200 from generators and 800 from storage make 2000, with a
    /// plus for the player who attacked and a minus for the one attacked.
    /// </summary>
    void ShowLoot(PvpHistoryProto battle)
    {
        (cashLabel.Active, oilLabel.Active) = (battle.AttackerWon, battle.AttackerWon);
        cashLabel.Text = Signed(battle.CashStolenFromGenerators + battle.CashStolenFromStorage);
        oilLabel.Text = Signed(battle.OilStolenFromGenerators + battle.OilStolenFromStorage);

        string Signed(int stolen) => $"{(battle.UserIsAttacker ? "+" : "-")}{TQUtil.CommafyNumber(stolen)}";
    }

    void ShowRank(PvpHistoryProto battle)
    {
        var (before, after) = battle.UserIsAttacker ? (battle.AttackerBefore, battle.AttackerAfter) : (battle.DefenderBefore, battle.DefenderAfter);
        rankLabel.Icon.SpriteName = $"{PvPUtil.LeagueOf(after?.LeagueId ?? 0).ImgPrefix}big";
        // The league goes first, as ranks in two leagues cannot be compared. A smaller rank is
        // better: 12 to 9 gives +3, 9 to 12 gives -3. If both records are missing, nothing differs
        // and it says "No change".
        rankLabel.Text = before?.LeagueId != after?.LeagueId ? "New!" : before?.Rank == after?.Rank ? "No change" : $"{before?.Rank - after?.Rank:+#;-#}";
    }

    void RevengeClicked() => currentProto?.RevengeClicked();

    void AvengeClicked()
    {
        currentProto?.AvengeClicked();
        // Init must have run, as a battle is taken for granted here. Drawing it again shows at
        // once whatever the call has changed in it.
        UpdateTimeForPvpHistoryProto(currentProto!);
    }
}
