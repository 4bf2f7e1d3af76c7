/*
 * Shows a level that has been reached, with its helper's picture, the slots it adds and a picture
 * for each friend passed in. The constructor builds an inactive page once, and Init refills it
 * when TQHirePopup shows it for a level.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A level of more room that is there already, and the friends who help at it.</summary>
public sealed class TQAlreadyHired : Widget
{
    readonly Sprite role = new() { Top = 84, Height = 170 };
    readonly Label AlreadyHiredLabel = new("", Styles.Heading) { Top = 276, Width = 540 }, slots = new("", Styles.Body.In(Styles.Plum)) { Top = 316, Width = 540 };

    /// <summary>One for each friend.</summary>
    readonly Stack BottomFriends = new() { Bottom = 44, Gap = 8, MaxWidth = 560 };

    public TQAlreadyHired()
    {
        (Inset, Active) = (0, false);
        foreach (var part in (Widget[])[role, AlreadyHiredLabel, slots, BottomFriends]) Children.Add(part);
    }

    public void Init(ResidenceProto level, IReadOnlyCollection<UserFacebookInviteForSlotProto> friends)
    {
        role.SpriteName = $"onjobicon{level.OccupationName.ToLowerInvariant()}";
        AlreadyHiredLabel.Text = $"You have hired a {level.OccupationName}.";
        slots.Text = $"Adds {level.NumBonusMonsterSlots} slots to your {level.StructInfo.Name}";
        // The page is reused, so the friends of the level before go first; ToArray walks a copy,
        // as Destroy may change the children.
        foreach (var child in BottomFriends.Children.ToArray()) child.Destroy();
        foreach (var friend in friends) BottomFriends.Children.Add(new FriendPicture(friend.RecipientFacebookId));
        BottomFriends.Reposition();
    }
}
