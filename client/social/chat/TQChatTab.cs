using Engine;

namespace Brindlecove;

/// <summary>One of the tabs at the left edge of the chat: a picture, and how much is new there. The open one belongs to the panel.</summary>
public sealed class TQChatTab : TQTab
{
    /// <summary>How far it stands out of the panel.</summary>
    public const float Wide = 74;

    const float High = 96, Border = 13;

    readonly TQBadge badge = new() { Left = -10, Top = -10 };

    public static Button Make(string pictures, string name, int place, Action onTap, out TQChatTab tab)
    {
        tab = new() { spriteRoot = pictures, activeTab = "sidetabactive", inactiveTab = "sidetabinactive", icon = new Sprite { Size = new(46, 46) } };
        return tab.button = new Button { Name = name, Top = 106 + (High + 8) * place, Height = High, PressedColor = Color.White, OnClick = onTap, Components = { tab }, Children = { tab.icon, tab.badge } };
    }

    public int Unread { set => badge.notifications = value; }

    public override void InitActive()
    {
        base.InitActive();
        Show("active", Wide, Border);
    }

    public override void InitInactive()
    {
        base.InitInactive();
        Show("inactive", Wide - 8, 4);
    }

    void Show(string state, float wide, float into)
    {
        icon!.SpriteName = spriteRoot + state;
        (button!.Width, button.Left) = (wide + into, -wide);
        icon.Place = new(-into / 2 + 2, 2);
    }
}
