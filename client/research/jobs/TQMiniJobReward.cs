/*
 * Turns a reward record into a picture, a text below it, a count and a corner icon. Init picks
 * these by the type of the reward and hands them to one of the two Show methods; the one for items
 * works out its texts and calls the other, which sets the widgets. The widgets are reused, so Show
 * always writes all four values.
 */
using Com.Sorvik.Proto;
using Engine;
using RewardType = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

/// <summary>One reward as a small picture with its amount: money, an item, a Zindle or a piece of one.</summary>
public sealed class TQMiniJobReward : Sprite
{
    const float Room = 40;

    public static readonly TQPrefab Template = new(static () => new TQMiniJobReward().Node);

    readonly Sprite icon = new() { Place = new(0, 5) }, gameActionType = new() { Right = -4, Top = -4, Size = new(22, 22) };
    readonly Label label = new("", Styles.White(17)) { Bottom = -3, Width = 54 }, quantityLabel = new("", Styles.White(15)) { Left = 2, Top = -4, Pivot = Pivots.TopLeft };

    public TQMiniJobReward() : base("panel-inset")
    {
        Size = new(54, 54);
        foreach (var part in (Widget[])[icon, gameActionType, label, quantityLabel]) Children.Add(part);
    }

    public void Init(RewardProto reward)
    {
        // An item or a Zindle whose record is not found fails its "when" and ends in the default
        // case, which only logs.
        switch (reward.Typ)
        {
            case RewardType.Cash: Show("moneystack", TQUtil.ShortenNumber(reward.Amt)); break;
            case RewardType.Oil: Show("oilicon", TQUtil.ShortenNumber(reward.Amt)); break;
            case RewardType.Gems: Show("gemicon", TQUtil.ShortenNumber(reward.Amt)); break;
            case RewardType.GachaCredits: Show("grabchip", TQUtil.ShortenNumber(reward.Amt)); break;
            case RewardType.Item when TQDataManager.instance.Get<ItemProto>(reward.StaticDataId) is { } item: Show(item, reward.Amt); break;
            case RewardType.Monster when TQDataManager.instance.Get<MonsterProto>(reward.StaticDataId) is { } zindle:
                // The amount of a Zindle is read as its level: 3 gives "L3", 1 gives no text, and
                // 0 gives "Piece".
                Show($"{Path.GetFileNameWithoutExtension(zindle.ImagePrefix)}Card", reward.Amt > 1 ? $"L{reward.Amt}" : reward.Amt == 1 ? "" : "Piece");
                break;
            // A wrapped reward is opened by calling Init again on what is inside, however deep it
            // lies.
            case RewardType.Reward when reward.ActualReward is { } actual: Init(actual); break;
            default: TQUtil.LogError($"There is no picture for a reward of the type {reward.Typ}"); break;
        }
    }

    /// <summary>
    /// The text is what one item is worth and the count is how many there are: three speedups of 90
    /// minutes show the time of 90 minutes and "3x". A single item shows no count, and an action
    /// without an icon gives an empty name, which hides the corner.
    /// </summary>
    void Show(ItemProto item, int count) => Show(TQUtil.StripExtensions(item.ImgName), item.ItemType switch
    {
        ItemType.SpeedUp => TQUtil.TimeStringShort(TQUtil.MinToMilliseconds(item.Amount)),
        ItemType.ItemCash or ItemType.ItemOil or ItemType.ItemGachaCredit => TQUtil.ShortenNumber(item.Amount),
        _ => "",
    }, count > 1 ? $"{count}x" : "", TQValues.gameActionIcons.GetValueOrDefault(item.GameActionType, ""));

    // Every part is set each time, since these are used again and again.
    void Show(string picture, string text, string count = "", string serves = "")
    {
        icon.SpriteName = picture;
        icon.Within(Room, Room);
        (label.Text, quantityLabel.Text) = (text, count);
        (gameActionType.SpriteName, gameActionType.Active) = (serves, serves.Length > 0);
    }
}
