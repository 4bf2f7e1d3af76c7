using Engine;

namespace Brindlecove;

/// <summary>One of the tabs beside the chat: a picture, and how much is new there.</summary>
public sealed class TQChatTab : TQTab
{
    public const float Wide = 84;

    readonly TQBadge badge = new() { Left = -8, Top = -8 };

    public static Button Make(string pictures, string name, int place, Action onTap, out TQChatTab tab)
    {
        tab = new() { spriteRoot = pictures, inactiveTab = "tab", activeTab = "tab", icon = new Sprite { Left = 20 } };
        return tab.button = new Button("tab")
        {
            Name = name, Left = -Wide + 18, Top = 22 + 104 * place, Size = new(Wide, 92), PressedColor = Color.White, OnClick = onTap, Components = { tab }, Children = { tab.icon, tab.badge },
        };
    }

    public int Unread { set => badge.notifications = value; }

    public override void InitActive() => Show("active", 1, 0);

    public override void InitInactive() => Show("inactive", 0.7f, 10);

    void Show(string state, float shade, float back)
    {
        icon!.SpriteName = spriteRoot + state;
        icon.Size = new(46, 46);
        button!.Color = new(shade, shade, shade);
        button.Left = -Wide + 18 + back;
    }
}
