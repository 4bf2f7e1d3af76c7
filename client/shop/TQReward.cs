/*
 * Turns a reward from the server into a picture, names of three lengths and a quantity. The
 * constructor picks the reward to describe, and nearly every property switches on the kind of that
 * inner one, while the quantity is read from the outer one. Items, gifts and monsters carry only
 * an id, which is looked up in the static data at each read. Where the data has no entry, the
 * texts fall back to empty pieces instead of failing.
 */
using Com.Sorvik.Proto;
using Kind = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

/// <summary>What a reward looks like and is called, whatever it is. One that is packed in another is shown itself, in that one's quantity.</summary>
public sealed class TQReward
{
    readonly RewardProto inner;

    public TQReward(RewardProto reward)
    {
        this.reward = reward;
        // Only one layer is unwrapped. A wrapper of amount 3 around 50 gems is named and pictured
        // as 50 gems, and its quantity is 3. A wrapper with nothing in it stays its own inner
        // reward, and so has neither name nor picture.
        inner = reward is { Typ: Kind.Reward, ActualReward: { } actual } ? actual : reward;
    }

    /// <summary>A league that is reached is a reward, too. It is shown without words.</summary>
    public TQReward(PvpLeagueProto league) : this(new RewardProto()) => this.league = league;

    public RewardProto reward { get; }

    public PvpLeagueProto? league { get; }

    /// <summary>
    /// Null for every other kind, and callers use that as their test for a monster.
    /// </summary>
    public MonsterProto? GetMonsterProto => inner.Typ == Kind.Monster ? TQDataManager.instance.Get<MonsterProto>(inner.StaticDataId) : null;

    /// <summary>Money of some kind, which its name tells the amount of.</summary>
    public bool IsResource => Resource is not null;

    /// <summary>
    /// For money and monsters this is 1, because their amount means something else: the sum that
    /// stands in the name, or the level. 500 cash is one reward called 500, not 500 rewards.
    /// </summary>
    public int quantity => reward.Typ is Kind.Item or Kind.Gift or Kind.Reward ? reward.Amt : 1;

    /// <summary>
    /// The league has to be asked first: its inner reward is an empty proto, whose default kind
    /// might match one of the arms below. The last arm serves items and gifts, of which at most one
    /// is not null.
    /// </summary>
    public string imageName => inner.Typ switch
    {
        _ when league is not null => $"{league.ImgPrefix}icon",
        Kind.Cash => "moneystack",
        Kind.Oil => "oilicon",
        Kind.Gems => "gemicon",
        Kind.GachaCredits => "grabchip",
        Kind.Monster => $"{GetMonsterProto?.ImagePrefix}Card",
        _ => TQUtil.StripExtensions(Item?.ImgName ?? Gift?.ImageName ?? ""),
    };

    /// <summary>
    /// A monster's amount is its level here: 0 gives " Piece", 1 gives the bare name and 5 gives "
    /// LVL 5".
    /// </summary>
    public string name => inner.Typ switch
    {
        Kind.Monster => GetMonsterProto?.DisplayName + inner.Amt switch { 0 => " Piece", 1 => "", var level => $" LVL {level}" },
        Kind.Item => Item?.Name ?? "",
        Kind.Gift => Gift?.Name ?? "",
        _ => Resource is { } type ? $"{TQUtil.CommafyNumber(inner.Amt)} {TQUtil.StringForResourceType(type)}" : "",
    };

    /// <summary>For narrow places.</summary>
    public string shortName => inner.Typ switch
    {
        Kind.Monster => GetMonsterProto?.DisplayName + (inner.Amt < 1 ? "Piece" : $" L{inner.Amt}"),
        Kind.Item when Item is { ShortName: { Length: > 0 } given } => given,
        _ => name,
    };

    /// <summary>The least that tells one from another: an amount, a time, or nothing.</summary>
    public string shorterName => inner.Typ switch
    {
        Kind.Monster => inner.Amt == 0 ? "Piece" : "",
        Kind.Item => Item switch
        {
            { ItemType: ItemType.SpeedUp } item => TQUtil.TimeStringShort(TQUtil.MinToMilliseconds(item.Amount)),
            { ItemType: ItemType.ItemCash or ItemType.ItemOil or ItemType.ItemGachaCredit } item => TQUtil.ShortenNumber(item.Amount),
            _ => "",
        },
        Kind.Gift => name,
        _ => Resource is null ? "" : inner.Amt < 100_000 ? TQUtil.CommafyNumber(inner.Amt) : TQUtil.ShortenNumber(inner.Amt),
    };

    /// <summary>What an item is good for. Whatever else there is speaks for itself.</summary>
    public string purpose => Item switch
    {
        { ItemType: ItemType.SpeedUp } item => $"Makes {Work(item.GameActionType)} {item.ShortName} shorter",
        { ItemType: ItemType.ItemCash or ItemType.ItemOil or ItemType.ItemGachaCredit } item => $"Turns into {item.ShortName}",
        { ItemType: ItemType.BoosterPack } item => $"Pays for one {item.ShortName}",
        { ItemType: ItemType.RefreshMiniJob } => "Brings new notices to the Job Board",
        { ItemType: ItemType.Builder } => "Builds for you from now on",
        { ItemType: ItemType.GachaMultiSpin } => "Lets you grab many at once",
        _ => "",
    };

    static string Work(GameActionType action) => action switch
    {
        GameActionType.UpgradeStruct => "building",
        GameActionType.Heal => "healing",
        GameActionType.EnhanceTime => "feeding",
        GameActionType.Evolve => "evolving",
        GameActionType.PerformingResearch => "research",
        GameActionType.MiniJob => "a mini job",
        GameActionType.CreateBattleItem => "making items",
        _ => "any wait",
    };

    ItemProto? Item => inner.Typ == Kind.Item ? TQDataManager.instance.Get<ItemProto>(inner.StaticDataId) : null;

    GiftProto? Gift => inner.Typ == Kind.Gift ? TQDataManager.instance.Get<GiftProto>(inner.StaticDataId) : null;

    /// <summary>
    /// Null means that it is not money, and IsResource, name and shorterName all rely on that. A
    /// new currency needs an arm here and a picture in imageName.
    /// </summary>
    public ResourceType? Resource => inner.Typ switch
    {
        Kind.Cash => ResourceType.Cash,
        Kind.Oil => ResourceType.Oil,
        Kind.Gems => ResourceType.Gems,
        Kind.GachaCredits => ResourceType.GachaCredits,
        _ => null,
    };
}
