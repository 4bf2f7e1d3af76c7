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
        var quantity = new Label(shown.GetMonsterProto is null ? $"x{TQUtil.CommafyNumber(count)}" : "", Styles.Dark(24).In(Styles.Plum)) { Right = 14, Pivot = Pivots.Right };
        Children.Add(Icon = PictureOf(shown, Picture));
        Icon.Left = 12;
        Children.Add(new Label(name, Styles.Dark(20)) { Left = 72, Pivot = Pivots.Left, Width = width - 96 - quantity.PrintedSize.X, Align = TextAlign.Left });
        Children.Add(quantity);
    }

    public Widget Icon { get; }

    /// <summary>What of it the wallet counts, if anything.</summary>
    public ResourceType? Money { get; }

    /// <summary>What a reward looks like: a Zindle by its face.</summary>
    public static Widget PictureOf(TQReward reward, float size)
    {
        if (reward.GetMonsterProto is { } kind)
        {
            var face = new TQChatAvatar(size);
            face.Init(kind);
            return face;
        }
        var icon = new Sprite();
        TQSpriteUtil.instance?.SetSprite("itemicons", reward.imageName, icon, after: () => icon.Within(size, size));
        return new Widget { Size = new(size, size), Children = { icon } };
    }
}
