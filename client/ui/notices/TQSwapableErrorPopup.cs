using Engine;

namespace Brindlecove;

/// <summary>
/// Short messages on coloured banners at the top of the screen, one after the other: <c>TQActionManager.Popup.DisplayRedError?.Invoke("No room!")</c>
/// </summary>
public sealed class TQSwapableErrorPopup : Component, IUpdate
{
    /// <summary>The least time between two banners.</summary>
    public const float FINAL_ANIM_TIME = 2.7f;

    /// <summary>Those that are next, and those that wait until the player looks at the town.</summary>
    static readonly Queue<ScheduledMessage> scheduledMessages = [], forTown = [];
    static double lastTimeStamp;

    static TQSwapableErrorPopup() => GameState.Resetting += static () =>
    {
        scheduledMessages.Clear();
        forTown.Clear();
        lastTimeStamp = 0;
    };

    /// <summary>Whether a banner is seen, or waits to be. Who can wait comes later.</summary>
    public static bool IsBusy => scheduledMessages.Count > 0 || Time.Now - lastTimeStamp <= FINAL_ANIM_TIME;

    TQPopupSwapper? swapper;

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

    // In a battle it would lie over the two who fight, and be about something else.
    void StayInTown()
    {
        scheduledMessages.Clear();
        swapper!.Close();
    }

    void IUpdate.Update()
    {
        var isTownInSight = TQWhiteboard.currSceneType == SceneType.CITY && !TQHudNotificationManager.Instance.IsFillingScreen;
        while (isTownInSight && forTown.TryDequeue(out var late)) scheduledMessages.Enqueue(late);
        if (scheduledMessages.Count == 0 || Time.Now - lastTimeStamp <= FINAL_ANIM_TIME) return;
        // It would lie across the title of the loading screen, and be half gone when the town is seen.
        if (TQSceneManager.instance is { isUncovering: true }) return;
        var message = scheduledMessages.Dequeue();
        // News would lie over the title of what greets the player.
        if (!isTownInSight && message.color != "red" && TQWhiteboard.currSceneType == SceneType.CITY)
        {
            forTown.Enqueue(message);
            return;
        }
        (swapper!.activePopup == TQPopupSwapper.Popup.A ? B : A).Show(message);
        swapper.Swap(false);
        if (message.clip is { } clip) TQSoundManager.instance?.PlayOneShot(clip);
        lastTimeStamp = Time.Now;
    }

    void initRedError(string text) => Queue(text, "red");
    void initGreenError(string text) => Queue(text, "green");
    void initOrangeError(string text) => Queue(text, "orange");
    void initBlueError(string text) => Queue(text, "blue");
    void initPurpleError(string text) => Queue(text, "purple");

    static void Queue(string text, string color)
    {
        var message = new ScheduledMessage(text, color, $"notendcap{color}", $"notmiddle{color}");
        if (color == "purple") message.SetAudioClip(TQSoundManager.freeSpeedupAvailable);
        // Who fights is only told why something cannot be done.
        (color != "red" && TQWhiteboard.currSceneType == SceneType.PUZZLE ? forTown : scheduledMessages).Enqueue(message);
    }
}
