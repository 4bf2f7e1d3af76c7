/*
 * Builds the small boxes that show what a quest pays, an icon above a text. Of goes through the
 * rewards, leaves out amounts of zero, and makes the boxes one by one as the caller enumerates, so
 * a second pass builds new ones.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One of the things that a quest brings.</summary>
public sealed class TQQuestRewardBox : Sprite
{
    TQQuestRewardBox(string icon, string text, Color color) : base("listrow")
    {
        Size = new(128, 96);
        var picture = new Sprite(icon);
        Children.Add(new Widget { Top = 4, Size = new(56, 52), Children = { picture.Within(56, 52) } });
        Children.Add(new Label(text, Styles.Dark(22).In(color)) { Bottom = 4, Width = 116 });
    }

    /// <summary>All that a quest brings, in this order.</summary>
    public static IEnumerable<TQQuestRewardBox> Of(FullQuestProto quest)
    {
        if (quest.GemReward > 0) yield return new("diamond", Amount(quest.GemReward), TQColors.gemTextColor);
        if (quest.OilReward > 0) yield return new("oilicon", Amount(quest.OilReward), TQColors.oilTextColor);
        if (quest.CashReward > 0) yield return new("moneystack", Amount(quest.CashReward), TQColors.cashTextColor);
        if (quest.ExpReward > 0) yield return new("levelicon", $"+{Amount(quest.ExpReward)}", TQColors.oilTextColor);
        // An id that belongs to no monster ends the list here.
        if (TQDataManager.instance.GetAll<MonsterProto>().GetValueOrDefault(quest.MonsterIdReward) is not { } kind) yield break;
        // A monster of 4 pieces comes as a piece unless the quest gives it whole; one of a single
        // piece comes as a capsule either way.
        var isPiece = kind.NumPuzzlePieces > 1 && !quest.IsCompleteMonster;
        yield return new($"{kind.Quality}".ToLowerInvariant() + (isPiece ? "piece" : "capsule"), $"{kind.Quality}", TQColors.qualityColors[kind.Quality]);
    }

    static string Amount(int amount) => TQUtil.CommafyNumber(amount);
}
