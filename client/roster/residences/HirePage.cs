/*
 * Offers two ways to the next bonus level of a residence, friends on the left card and gems on the
 * right. The constructor builds the tree once and leaves it inactive; Show then fills it for one
 * level, and IsWaiting locks the gem button while a purchase is under way. The page does not
 * decide what a tap does: TQHirePopup sets that for both buttons.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What the next level of more room takes: so many friends, or so many gems.</summary>
public sealed class HirePage : Widget
{
    const float CardWidth = 268;

    readonly Sprite role = new() { Top = 52, Height = 130 }, slots = new() { Top = 24, Height = 76 }, gems = new("gemicon") { Top = 20, Height = 84 };
    readonly Label hireLabel = new("", Styles.Name) { Top = 204, Width = 560 };
    readonly Label nobody = new("There is no social network here. Gems will do!", Styles.Small.In(Styles.Grey)) { Bottom = 24, Width = 190, Wraps = true, Align = TextAlign.Center };
    readonly Spinner loading = new() { Bottom = 32, Active = false };

    public readonly MenuButton
        hireWithGemsButton = new("purple", "0", "gemicon") { Name = "HireWithGems", Bottom = 20, Width = 208 },
        askFriendsButton = new("green", "Ask Friends") { Name = "AskFriends", Bottom = 20, Width = 208 };

    public HirePage()
    {
        (Inset, Active) = (0, false);
        // The popup is 640 wide, so the gem card starts at 640 - 32 - 268 = 340 and ends 32 from
        // the right edge, mirroring the friend card.
        foreach (var part in (Widget[])[role, hireLabel, Card(slots, askFriendsButton, 32), Card(gems, hireWithGemsButton, 640 - 32 - CardWidth)]) Children.Add(part);
        Children.Add(new Label("or", Styles.Heading.In(Styles.Plum)) { Bottom = 118 });
    }

    /// <summary>The server is being asked.</summary>
    public bool IsWaiting
    {
        set
        {
            hireWithGemsButton.Usable = !value;
            loading.Active = value;
            hireWithGemsButton.Children[0].Active = !value;
        }
    }

    public void Show(ResidenceProto level)
    {
        var (friends, places) = (level.NumAcceptedFbInvites, level.NumBonusMonsterSlots);
        role.SpriteName = $"onjobicon{level.OccupationName.ToLowerInvariant()}";
        // Counts other than 1 and 2, so 0 or 5 as well, share the last picture.
        slots.SpriteName = friends switch { 1 => "1slot", 2 => "12slot", _ => "123" };
        // With 3 friends, 5 places and a building called House this reads "Hire 3 Facebook Friends
        // to Earn 5 House Slots"; without a network just "Earn 5 House Slots".
        hireLabel.Text = (Platform.Social.IsAvailable ? $"Hire {friends} Facebook Friend{Plural(friends)} to " : "") + $"Earn {places} {level.StructInfo.Name} Slot{Plural(places)}";
        hireWithGemsButton.Text = level.NumGemsRequired < 1 ? "FREE!" : TQUtil.CommafyNumber(level.NumGemsRequired);
        // Set both ways, because the page is reused for other levels.
        hireWithGemsButton.Icon = level.NumGemsRequired < 1 ? "" : "gemicon";
        (askFriendsButton.Active, nobody.Active) = (Platform.Social.IsAvailable, !Platform.Social.IsAvailable);
        askFriendsButton.Text = TQFacebookManager.loggedInUserId is null ? "Log In" : "Ask Friends";
    }

    Sprite Card(Sprite picture, MenuButton button, float left) => new("listrow")
    {
        Left = left, Bottom = 32, Size = new(CardWidth, 200), Children = { picture, button, button == hireWithGemsButton ? loading : nobody },
    };

    static string Plural(int count) => count == 1 ? "" : "s";
}
