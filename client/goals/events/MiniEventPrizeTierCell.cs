using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One thing that an event or a squad war gives: what it looks like, its name, and how many.</summary>
public sealed class MiniEventPrizeTierCell : Sprite
{
    public const float High = 60;
    const float Picture = 50;

    public MiniEventPrizeTierCell(RewardProto reward, float width) : base("listrow")
    {
        var shown = new TQReward(reward);
        var name = shown.Resource is { } money ? TQUtil.StringForResourceType(money) : shown.shortName;
        var count = shown.Resource is not null ? shown.reward.Amt : shown.quantity;
        (Name, Size, Money) = (name, new(width, High), shown.Resource);
        Children.Add(Icon = new Sprite { Left = 12, Pivot = Pivots.Left, Active = false });
        Children.Add(new Label(name, Styles.Dark(20)) { Left = 74, Pivot = Pivots.Left, Width = width - 150, Align = TextAlign.Left });
        Children.Add(new Label($"x{TQUtil.CommafyNumber(count)}", Styles.Dark(24).In(Styles.Plum)) { Right = 14, Pivot = Pivots.Right, Width = 66, Align = TextAlign.Right, Active = shown.GetMonsterProto is null });
        TQSpriteUtil.instance?.SetSprite(BundleOf(shown), shown.imageName, Icon, after: () =>
        {
            Icon.Active = true;
            Icon.Within(Picture, Picture);
        });
    }

    public Sprite Icon { get; }

    /// <summary>What of it the wallet counts, if anything.</summary>
    public ResourceType? Money { get; }

    /// <summary>A Zindle has its pictures for itself.</summary>
    public static string BundleOf(TQReward reward) => reward.GetMonsterProto is null ? "itemicons" : reward.imageName[..^4];
}
