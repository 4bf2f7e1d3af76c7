/*
 * Shows one friend as a row with picture, name and tick box, and holds the choice made there.
 * TQHireFriendsPage builds these rows, sets checkMarked on several at once, and reads it together
 * with friendInfo.id when it asks for help.
 */
using Engine;

namespace Brindlecove;

/// <summary>A friend who can be asked, with a box to tick.</summary>
public sealed class TQHireFriendInvite : Sprite, IClick
{
    readonly TQCheckBox checkBox;

    public TQHireFriendInvite(TQFacebookFriend info) : base("listrow")
    {
        (Name, Size, friendInfo) = (info.name, new(536, 80), info);
        // One sprite serves twice: the box holds it as its CheckMark, and the inset panel below
        // draws it.
        var tick = new Sprite("greencheck") { Size = new(40, 40) };
        checkBox = new() { CheckMark = tick, checkMarked = true };
        Children.Add(new FriendPicture(info.id) { Left = 16 });
        Children.Add(new Label(info.name, Styles.Dark(22)) { Left = 88, Width = 350, Align = TextAlign.Left, HasMarkup = false, Pivot = Pivots.Left });
        Children.Add(new Sprite("panel-inset") { Right = 16, Size = new(48, 48), Children = { tick } });
    }

    public TQFacebookFriend friendInfo { get; }

    public bool checkMarked { get => checkBox.checkMarked; set => checkBox.checkMarked = value; }

    public void OnClick() => checkBox.OnClick();
}
