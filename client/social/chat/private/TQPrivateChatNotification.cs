/*
 * Slides a short notice in from the top, with the pictures of up to five senders and a line on
 * what they sent. InitiWithMessagaes sets what it says and where a tap leads, and has to come
 * before Show. Show keeps the callback and starts Slide, which waits until the screen is free,
 * moves in, stays three seconds and leaves. Its end and a tap both go through EndAbruptly, which
 * hides the notice and calls back.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Comes in at the top when somebody has written, given something or attacked, and leads there.</summary>
public sealed class TQPrivateChatNotification : Panel, TQHudNotification
{
    const int MAX_AVATAR_COUNT = 5;
    const float Out = 110, SeenSeconds = 3;

    readonly Label topLabel = new("", Styles.Button) { HasMarkup = false }, bottomLabel = new("", Styles.Small) { HasMarkup = false };
    readonly TQChatAvatar[] avatarList = [.. Enumerable.Range(0, MAX_AVATAR_COUNT).Select(static _ => new TQChatAvatar(56))];
    readonly Button body = new("panel-dark") { Top = 10, Height = 84, PressedColor = Color.White };
    readonly Stack containerWidget;

    Action? _completionBlock;
    /// <summary>
    /// Whom a tap leads to. It is null if several senders wrote and not all of it is gifts; a tap
    /// then just closes the notice.
    /// </summary>
    TQChatObject? _messageFromSingleUser;
    Routine? showing;

    public TQPrivateChatNotification()
    {
        (Name, Active) = ("Private Chat Notification", false);
        containerWidget = new()
        {
            Gap = 6,
            Children = { avatarList, new Widget { Size = new(4, 4) }, new Stack(Arrangement.Vertical) { Gap = -2, Pivot = Pivots.Left, Children = { topLabel, bottomLabel } } },
        };
        body.Children.Add(containerWidget);
        body.OnClick = OnTap;
        Children.Add(body);
    }

    public NotificationLocationType locationType => NotificationLocationType.Top;
    public NotificationPriority priority { get; private set; } = NotificationPriority.Regular;
    string TQHudNotification.Name => "Private Chat Notification";

    /// <summary>Tells of all of these at once. One that waits or is seen tells of these instead.</summary>
    public void InitiWithMessagaes(IReadOnlyList<TQChatObject> messages)
    {
        // With no messages the notice keeps what it said. The naming below also needs at least one
        // sender.
        if (messages.Count == 0) return;
        // One entry for each sender, the first in the list. If one player sent three messages, the
        // words shown are those of the first of the three.
        var senders = messages.DistinctBy(static chat => chat.Sender.UserUuid).ToList();
        _messageFromSingleUser = senders is [var only] ? only : null;
        for (var i = 0; i < MAX_AVATAR_COUNT; i++)
        {
            avatarList[i].Active = i < senders.Count;
            if (i < senders.Count) avatarList[i].Init(senders[i].OtherUser.AvatarMonsterId);
        }
        // Two names at most are told, and the rest are counted: three senders end in "and 1
        // other", five in "and 3 others".
        var who = senders.ConvertAll(static chat => chat.OtherUser.Name) switch
        {
            [var one] => one,
            [var one, var two] => $"{one} and {two}",
            var names => $"{names[0]}, {names[1]}, and {names.Count - 2} other{(names.Count > 3 ? "s" : "")}",
        };
        if (_messageFromSingleUser is { } single) UpdateWithString(who, TextOf(single), ColorOf(single));
        else if (messages.All(static chat => chat.ChatProto is UserGiftProto))
        {
            // A tap leads to the first of them.
            _messageFromSingleUser = senders[0];
            UpdateWithString(who, $"Sent you {messages.Count} gifts!", Styles.Lime);
        }
        else UpdateWithString($"{messages.Count} New Messages", $"You have new messages from {who}.", Color.White);
        // A notice already in sight gets its new width on a later step, when the texts have been
        // laid out. One that still waits is fitted by Slide.
        if (Active) After(0, Fit);
    }

    public void Show(Action done)
    {
        _completionBlock = done;
        // Joins the screen the first time it is shown, and stays there, inactive, between
        // showings.
        if (Node.Parent is null) UiRoot.Instance.Center.Children.Add(this);
        Active = true;
        showing = Run(Slide());
    }

    public void EndAbruptly()
    {
        // Stopped first, so that a notice ended early does not go on sliding and end a second
        // time.
        showing?.Stop();
        Active = false;
        var done = _completionBlock;
        // Cleared before it is called: a second end then reports nothing, and a Show from within
        // the callback keeps its own.
        _completionBlock = null;
        done?.Invoke();
    }

    IEnumerator<Wait> Slide()
    {
        // Starts 110 above its place, more than the 10 of margin and 84 of height, so none of it
        // is seen.
        Node.Position = new(0, Out, 0);
        // Waits one frame at least, then for as long as an error popup is up or a scene is being
        // uncovered.
        do yield return Wait.Frame;
        while (TQSwapableErrorPopup.IsBusy || TQSceneManager.instance is { isUncovering: true });
        Fit();
        yield return Node.MoveTo(Vector3.Zero, 0.3f).With(Ease.OutBack);
        yield return Wait.Seconds(SeenSeconds);
        yield return Node.MoveTo(new Vector3(0, Out, 0), 0.25f);
        EndAbruptly();
    }

    /// <summary>It is as wide as what it says, once that has been laid out.</summary>
    void Fit() => body.Width = containerWidget.Width + 48;

    void OnTap()
    {
        // Taken before the end, since the callback may already fill this notice with the next
        // messages.
        var single = _messageFromSingleUser;
        EndAbruptly();
        if (single is not null) TQChatManager.instance?.GoToPrivateChat(single.Sender);
    }

    void UpdateWithString(string title, string description, Color color)
    {
        // Each picture takes 62, its 56 and a gap of 6. On a screen 1280 wide, three of them leave
        // 1280 - 90 - 186 = 1004 for the words. The pictures must therefore be switched on or off
        // before this runs.
        var room = Ui.Screen.Width - 90 - 62 * avatarList.Count(static avatar => avatar.Active);
        (topLabel.Text, bottomLabel.Text, bottomLabel.Color) = (topLabel.Shorten(title, room), bottomLabel.Shorten(description, room), color);
    }

    /// <summary>
    /// The words follow the other player's name, so a battle the user won reads "Lost to you in
    /// battle".
    /// </summary>
    static string TextOf(TQChatObject chat) => chat.ChatProto is PvpHistoryProto battle ? $"{(battle.UserWon ? "Lost to" : "Defeated")} you in battle" : chat.Message;

    /// <summary>
    /// The case of a lost battle has to stand before the general one for battles, which would match
    /// it too.
    /// </summary>
    static Color ColorOf(TQChatObject chat) => chat.ChatProto switch
    {
        PvpHistoryProto { UserWon: false } => Color.Hex(0xff9a8a),
        PvpHistoryProto or UserGiftProto => Styles.Lime,
        _ => Color.White,
    };
}
