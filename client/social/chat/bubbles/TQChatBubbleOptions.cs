using Engine;

namespace Brindlecove;

/// <summary>What can be done about somebody who has said something. It stands beside their bubble, and goes with it.</summary>
public sealed class TQChatBubbleOptions : Sprite
{
    const float Away = 6;

    public static TQChatBubbleOptions? instance;

    public TQChatBubbleOptions() : base("panel-dark")
    {
        instance = this;
        (Name, Size, Solid, Active) = ("Bubble Options", new(430, 76), true, false);
        Children.Add(new Stack
        {
            Gap = 8,
            Children =
            {
                new MenuButton("grey", "Mute") { Size = new(120, 52), OnClick = Mute }, new MenuButton("green", "Message") { Size = new(144, 52), OnClick = Message },
                new MenuButton("purple", "Profile") { Size = new(126, 52), OnClick = Profile },
            },
        });
    }

    /// <summary>Whose it is.</summary>
    public TQChatBubble? bubble { get; private set; }

    /// <summary>Opens it below a bubble, or above where there is no room. A second tap, on any bubble, closes it.</summary>
    public void Init(TQChatBubble tapped)
    {
        if (bubble is not null)
        {
            Close(instant: false);
            return;
        }
        bubble = tapped;
        Active = true;
        var (room, foot) = (Above!, tapped.ToScreen(new(0, -tapped.Height)));
        var y = room.FromScreen(foot).Y - Away - Height / 2;
        if (y - Height / 2 < room.Area.Y) y = room.FromScreen(tapped.ToScreen(default)).Y + Away + Height / 2;
        Place = new(room.Area.X + 82 + Width / 2, y);
        Node.Scale = new(0.8f);
        Node.ScaleTo(1, 0.12f).With(Ease.OutBack);
        Alpha = 0;
        Node.FadeTo(1, 0.1f);
    }

    public void Close(bool instant)
    {
        if (bubble is null) return;
        bubble = null;
        if (instant) Active = false;
        else Node.FadeTo(0, 0.12f).Then(() => Active = bubble is not null);
    }

    // It can be hit while it fades, and then means nobody any more.
    void Mute()
    {
        if (bubble is not { sender: var sender }) return;
        Close(instant: false);
        TQChatManager.instance!.MutePlayer(sender);
    }

    void Message()
    {
        if (bubble is not { sender: var sender }) return;
        Close(instant: true);
        TQChatManager.instance!.GoToPrivateChat(sender);
    }

    void Profile()
    {
        if (bubble is not { sender: var sender }) return;
        Close(instant: false);
        TQProfilePopup.Open(sender.UserUuid);
    }
}
