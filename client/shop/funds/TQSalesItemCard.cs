using Com.Sorvik.Proto;
using Engine;
using Kind = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

/// <summary>One thing of what an offer brings: its picture, its name, and how many. 86 x 88.</summary>
public sealed class TQSalesItemCard : Sprite
{
    public const float Wide = 86;

    public static readonly TQPrefab Template = new(static () => new TQSalesItemCard().Node);

    readonly Sprite picture = new() { Place = new(0, 10) };
    readonly Label forWhom = new("for your mates", Styles.Text(11)) { Left = 7, Right = 7, Bottom = 7 };
    readonly Label itemName = new("", Styles.Text(13)) { Left = 5, Right = 5, Bottom = 5 }, itemQuantity = new("", Styles.White(16)) { Right = 5, Top = 2 };

    public TQSalesItemCard() : base("listrow")
    {
        Size = new(Wide, 88);
        foreach (var part in (Widget[])[picture, itemName, itemQuantity, forWhom]) Children.Add(part);
    }

    public void Show(RewardProto reward)
    {
        var inner = reward is { Typ: Kind.Reward, ActualReward: { } actual } ? actual : reward;
        var shown = new TQReward(inner);
        picture.SpriteName = inner.Typ == Kind.Gift ? "giftitem" : shown.imageName;
        forWhom.Active = inner.Typ == Kind.Gift;
        itemName.Bottom = forWhom.Active ? 19 : 5;
        picture.Within(58, forWhom.Active ? 38 : 50);
        picture.Place = new(0, forWhom.Active ? 16 : 10);
        itemName.Text = inner.Typ switch
        {
            Kind.Item => shown.shortName,
            Kind.Gems => $"{inner.Amt} GEMS",
            Kind.GachaCredits => $"{inner.Amt} Tokens",
            _ => shown.name,
        };
        itemQuantity.Text = $"x{(reward.Typ is Kind.Item or Kind.Reward ? reward.Amt : 1)}";
    }
}
