/*
 * Shows one reward of an offer as a small card. Show unwraps a reward that holds another, takes
 * picture and names from a TQReward made of the inner one, and moves things up to make room for a
 * second line on a gift. Cards are pooled, so it sets again whatever depends on the reward.
 */
using Com.Sorvik.Proto;
using Engine;
using Kind = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

/// <summary>One thing of what an offer brings: its picture, its name, and how many. 86 x 88.</summary>
public sealed class TQSalesItemCard : Sprite
{
    public const float Wide = 86;

    public static readonly TQPrefab Template = new(static () => new TQSalesItemCard().Node);

    readonly Sprite picture = new();
    readonly Label forWhom = new("for your mates", Styles.Text(11)) { Left = 7, Right = 7, Bottom = 7 };
    readonly Label itemName = new("", Styles.Text(13)) { Left = 5, Right = 5, Bottom = 5 }, itemQuantity = new("", Styles.White(16)) { Right = 5, Top = 2 };

    public TQSalesItemCard() : base("listrow")
    {
        Size = new(Wide, 88);
        foreach (var part in (Widget[])[picture, itemName, itemQuantity, forWhom]) Children.Add(part);
    }

    public void Show(RewardProto reward)
    {
        // Only one level is unwrapped. The outer reward is still needed below for the count.
        var inner = reward is { Typ: Kind.Reward, ActualReward: { } actual } ? actual : reward;
        var shown = new TQReward(inner);
        var isGift = inner.Typ == Kind.Gift;
        picture.SpriteName = isGift ? "giftitem" : shown.imageName;
        picture.Within(58, isGift ? 38 : 50);
        (picture.Place, itemName.Bottom, forWhom.Active) = (new(0, isGift ? 16 : 10), isGift ? 19 : 5, isGift);
        itemName.Text = inner.Typ switch
        {
            Kind.Item => shown.shortName,
            Kind.Gems => $"{inner.Amt} GEMS",
            Kind.GachaCredits => $"{inner.Amt} Tokens",
            _ => shown.name,
        };
        // Gems and tokens have their amount in the name, so 500 gems read "500 GEMS" and "x1". A
        // wrapper with an amount of 2 around them reads "x2".
        itemQuantity.Text = $"x{(reward.Typ is Kind.Item or Kind.Reward ? reward.Amt : 1)}";
    }
}
