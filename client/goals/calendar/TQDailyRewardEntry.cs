/*
 * Builds one tile of the login calendar and plays the moment its bonus is claimed. Init fills the
 * labels, the picture and the ribbon, and stores isToday and resource, which BonusClaimed reads
 * later. When the claim is announced, the tile of today brings down its stamp, and once that has
 * landed it changes to the smaller look of the other days.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using Kind = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

/// <summary>One day of the calendar, and what there is on it.</summary>
public sealed class TQDailyRewardEntry : Sprite
{
    const string NORMAL = "tab", TODAY = "today_tab";

    readonly Label DayLabel = new(), amountLabel = new() { Width = 82 }, descLabel = new("", Styles.White(16)) { Place = new(0, 1), Width = 86 };
    readonly Sprite patch, rewardSprite = new(), tickMark = new("daystamp") { Right = -9, Top = -2, Size = new(40, 40) };

    bool isToday;
    ResourceType? resource;

    public TQDailyRewardEntry()
    {
        patch = new Sprite("dialoguename") { Bottom = -14, Size = new(110, 34), Children = { descLabel } };
        foreach (var part in (Widget[])[DayLabel, rewardSprite, amountLabel, patch, tickMark]) Children.Add(part);
    }

    public void Init(LoginBonusProto day, bool isToday, bool activateTick)
    {
        this.isToday = isToday;
        var reward = new TQReward(day.Reward);
        resource = reward.Resource;
        Name = DayLabel.Text = $"DAY {day.Day}";
        (descLabel.Text, patch.Active, tickMark.Active) = (day.Description, day.Description.Length > 0, activateTick && !isToday);
        // An item with no shorter name takes the ShortName of its static data, or stays blank if
        // that is not found. A reward that is not an item keeps shorterName even when it is empty.
        amountLabel.Text = reward.shorterName is { Length: > 0 } amount || day.Reward.Typ != Kind.Item ? reward.shorterName : TQDataManager.instance.Get<ItemProto>(day.Reward.StaticDataId)?.ShortName ?? "";
        // Show and Look both read patch.Active to place things, so the ribbon has to be settled
        // before them.
        Show(reward);
        Look(isToday);
    }

    protected override void Listen() => Hear(ref TQActionManager.UI.OnDailyBonusClaimed, BonusClaimed);

    // The stamp comes down on it.
    void BonusClaimed()
    {
        // Tiles of other days hear the claim too and stop here. Clearing the flag next makes a
        // repeated announcement do nothing.
        if (!isToday) return;
        isToday = false;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.SecretGiftCollected);
        if (resource is { } type) CoinFlight.Instance.LaunchFrom(rewardSprite, type, 10);
        tickMark.Active = true;
        // Starting fifteen times too large and shrinking to 1 makes the stamp seem to fall. The
        // change of look waits for the end of that.
        tickMark.Node.Scale = new(15, 15, 1);
        tickMark.Node.ScaleTo(1, 0.25f).With(Ease.InQuad).Then(() =>
        {
            Look(false);
            Node.Scale = new(0.92f, 0.92f, 1);
            Node.ScaleTo(Vector3.One, 0.3f).With(Ease.OutBack);
        });
    }

    void Show(TQReward reward)
    {
        if (reward.GetMonsterProto is { } kind)
        {
            rewardSprite.SpriteName = $"{(kind.MonsterElement == Element.Dark ? "night" : $"{kind.MonsterElement}".ToLowerInvariant())}smallsquare";
            rewardSprite.Size = new(72, 72);
            rewardSprite.Children.Add(new Sprite(reward.imageName) { Size = new(60, 60), Place = new(0, 1) });
        }
        else
        {
            rewardSprite.SpriteName = reward.imageName;
            // Between the day and the amount, which a ribbon pushes up.
            rewardSprite.Within(58, patch.Active ? 50 : 58);
        }
        // A face on its square sits lowest, at -19. Other pictures sit at -10, or at -6 when the
        // ribbon has pushed the amount up.
        rewardSprite.Place = new(0, reward.GetMonsterProto is not null ? -19 : patch.Active ? -6 : -10);
    }

    void Look(bool isLarge)
    {
        (SpriteName, Size) = isLarge ? (TODAY, new Vector2(112, 170)) : (NORMAL, new Vector2(94, 156));
        (DayLabel.Style, amountLabel.Style) = (Styles.Dark(isLarge ? 20 : 18), Styles.Dark(22));
        (DayLabel.Top, amountLabel.Bottom) = (isLarge ? 42 : 39, patch.Active ? 20 : 12);
    }
}
