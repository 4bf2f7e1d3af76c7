using Engine;

namespace Brindlecove;

/// <summary>
/// Short messages on coloured banners at the top of the screen, one after the other: <c>TQActionManager.Popup.DisplayRedError?.Invoke("No room!")</c>
/// </summary>
public sealed class TQSwapableErrorPopup : Component, IUpdate
{
    /// <summary>The least time between two banners.</summary>
    public const float FINAL_ANIM_TIME = 2.7f;

    static readonly List<ScheduledMessage> scheduledMessages = [];
    static double lastTimeStamp;
    static string? lastText;

    static TQSwapableErrorPopup() => GameState.Resetting += static () =>
    {
        scheduledMessages.Clear();
        (lastTimeStamp, lastText) = (0, null);
    };

    /// <summary>Whether a banner is seen, or is about to be. Who can wait comes later.</summary>
    public static bool IsBusy => Next >= 0 || Time.Now - lastTimeStamp <= FINAL_ANIM_TIME;

    /// <summary>Whether a banner with this text is still to come.</summary>
    public static bool IsWaiting(string text) => scheduledMessages.Exists(message => message.text == text);

    // Why something cannot be done is told at once. News would lie over the two who fight, or over the title of what greets the player, and wait.
    static int Next => TQWhiteboard.currSceneType == SceneType.CITY && !TQHudNotificationManager.Instance.IsFillingScreen
        ? Math.Min(0, scheduledMessages.Count - 1) : scheduledMessages.FindIndex(static message => message.color == "red");

    TQPopupSwapper? swapper;
    TQPopup? below;

    public required Banner A { get; init; }
    public required Banner B { get; init; }

    public static Node Make()
    {
        var (a, b) = (new Banner(), new Banner());
        return new Panel
        {
            Name = "Banners",
            Components =
            {
                new TQSwapableErrorPopup { A = a, B = b },
                new TQPopupSwapper { popupA = a.Slide, popupB = b.Slide, SetOriginAtAwake = true, Tween = new(0, -Banner.Way, 0), waitThenReverse = 2.2f },
            },
            Children = { a, b },
        }.Node;
    }

    /// <summary>One banner after the other, to look at them.</summary>
    public void TestFeature()
    {
        foreach (var color in "red green orange blue purple purple orange blue orange blue red red red".Split(' ')) Queue($"This is {color} error", color);
    }

    protected override void OnCreate() => swapper = Node.Get<TQPopupSwapper>();

    protected override void Listen()
    {
        Hear(ref TQActionManager.Popup.DisplayRedError, initRedError);
        Hear(ref TQActionManager.Popup.DisplayGreenError, initGreenError);
        Hear(ref TQActionManager.Popup.DisplayOrangeError, initOrangeError);
        Hear(ref TQActionManager.Popup.DisplayBlueError, initBlueError);
        Hear(ref TQActionManager.Popup.DisplayPurpleError, initPurpleError);
        Hear(ref TQActionManager.Scene.OnPuzzle, StayInTown);
    }

    // What could not be done in town is of no account in a battle.
    void StayInTown()
    {
        scheduledMessages.RemoveAll(static message => message.color == "red");
        swapper!.Close();
    }

    void IUpdate.Update()
    {
        FollowWindows();
        // It would lie across the title of the loading screen, and be half gone when the town is seen.
        if (Time.Now - lastTimeStamp <= FINAL_ANIM_TIME || TQSceneManager.instance is { isUncovering: true } || Next is not (>= 0 and var next)) return;
        var message = scheduledMessages[next];
        scheduledMessages.RemoveAt(next);
        (swapper!.activePopup == TQPopupSwapper.Popup.A ? B : A).Show(message);
        swapper.Swap(false);
        if (message.clip is { } clip) TQSoundManager.instance?.PlayOneShot(clip);
        (lastTimeStamp, lastText) = (Time.Now, message.text);
    }

    // What has opened since the banner came has its tabs and buttons elsewhere.
    void FollowWindows()
    {
        if (below == TQPopupManager.instance.top) return;
        below = TQPopupManager.instance.top;
        A.Settle();
        B.Settle();
    }

    // Whoever tries the same again and again is told once.
    void initRedError(string text)
    {
        var isSeen = text == lastText && Time.Now - lastTimeStamp <= FINAL_ANIM_TIME;
        if (!isSeen && !IsWaiting(text)) Queue(text, "red");
    }

    void initGreenError(string text) => Queue(text, "green");
    void initOrangeError(string text) => Queue(text, "orange");
    void initBlueError(string text) => Queue(text, "blue");
    void initPurpleError(string text) => Queue(text, "purple");

    static void Queue(string text, string color)
    {
        var message = new ScheduledMessage(text, color, $"notendcap{color}", $"notmiddle{color}");
        if (color == "purple") message.SetAudioClip(TQSoundManager.freeSpeedupAvailable);
        scheduledMessages.Add(message);
    }
}
