using Engine;

namespace Brindlecove;

/// <summary>Leads to the support desk, and tells of its answers. Where there is no desk, it is not seen.</summary>
public sealed class SupportButton : Button, IUpdate
{
    readonly TQBadge badge = new() { Right = -6, Top = -6 };

    public SupportButton() : base("support")
    {
        (Name, Size, PressedShift) = ("Support", new(56, 56), new(0, -4));
        Active = Platform.Support.IsAvailable;
        OnClick = static () => TQHelpShiftHelper.instance?.OpenHelpShiftWindow();
        Children.Add(badge);
    }

    void IUpdate.Update()
    {
        var unread = TQHelpShiftHelper.instance?.Unread ?? 0;
        if (badge.notifications != unread) badge.notifications = unread;
    }
}
