/*
 * Checks in which order notifications are shown, first on a bare queue and then with the popups
 * and banners a player sees. Notice is a notification that only writes to the shared log: its name
 * when shown, and its name with a minus when pushed out. It stays until a test calls Leave, which
 * tells the queue that its place is free. The tests with Robot go through the events of
 * TQActionManager.Popup instead and look at the screen.
 */
using Brindlecove.App;
using Engine;
using Location = Brindlecove.NotificationLocationType;
using Priority = Brindlecove.NotificationPriority;

namespace Brindlecove.Tests;

public class NoticeTests : GameTest
{
    readonly List<string> log = [];
    readonly TQHudNotificationManager queue = new();

    sealed class Notice(string name, Priority priority, Location location, List<string> log) : TQHudNotification
    {
        /// <summary>
        /// Set only while the notice is on show. It is null before Show and after leaving, so Leave
        /// does nothing then.
        /// </summary>
        Action? done;

        public Location locationType => location;
        Priority TQHudNotification.priority => priority;
        public string Name => name;

        public void Show(Action callback)
        {
            log.Add(name);
            done = callback;
        }

        public void EndAbruptly()
        {
            log.Add($"-{name}");
            Leave();
        }

        public void Leave()
        {
            // Emptied before the call, because the callback may show the next notice at once. If
            // that were this one again, emptying it afterwards would throw away the new callback.
            var callback = done;
            done = null;
            callback?.Invoke();
        }
    }

    Notice Add(string name, Priority priority, Location location = Location.FullScreen)
    {
        var notice = new Notice(name, priority, location, log);
        queue.AddNotification(notice);
        return notice;
    }

    /// <summary>
    /// A is shown at once and B has to wait, although it ranks higher. C does not wait: in the same
    /// place it is shown first and A is ended after that, hence "A C -A". At the top it disturbs
    /// nobody and A stays.
    /// </summary>
    [Theory]
    [InlineData(Location.FullScreen, "A C -A")]
    [InlineData(Location.Top, "A C")]
    public void What_is_urgent_comes_at_once_and_pushes_aside_what_is_in_its_place(Location place, string shown)
    {
        Add("A", Priority.Regular);
        Add("B", Priority.First);
        Add("C", Priority.Immediate, place);
        Assert.Equal(shown.Split(' '), log);
    }

    [Fact]
    public void News_wait_until_what_greets_the_player_is_closed()
    {
        Show(TQSwapableErrorPopup.Make());
        TQWhiteboard.currSceneType = SceneType.CITY;
        var calendar = new Notice("Calendar", Priority.First, Location.FullScreen, log);
        // This goes to the shared queue and not to the one of the test, as the popup listens to
        // that one.
        TQHudNotificationManager.Instance.AddNotification(calendar);
        TQActionManager.Popup.DisplayGreenError!("Plip has finished healing!");
        // The red message gets through while the calendar is still open; only the green one has to
        // wait for it to leave.
        TQActionManager.Popup.DisplayRedError!("The Vault is full.");
        Robot.Wait("The Vault is full.");
        Robot.Run(4);
        Assert.False(Robot.Sees("Plip has finished healing!"));
        calendar.Leave();
        Robot.Wait("Plip has finished healing!");
    }

    [Fact]
    public void Whoever_tries_the_same_again_and_again_is_told_once()
    {
        Show(TQSwapableErrorPopup.Make());
        var tell = TQActionManager.Popup.DisplayRedError!;
        tell("The Vault is full.");
        tell("The Vault is full.");
        Robot.Wait("The Vault is full.");
        // Told twice before it is seen and once more while it is on show. Had the repeats been
        // queued, "No room!" would not be visible yet after a single run of the animation.
        tell("The Vault is full.");
        tell("No room!");
        Robot.Run(TQSwapableErrorPopup.FINAL_ANIM_TIME + 0.5f);
        Assert.True(Robot.Sees("No room!"));
    }

    [Fact]
    public void One_after_the_other_the_important_ones_first()
    {
        // The pause lets all four gather first; otherwise "a" would be shown as soon as it was
        // added.
        queue.PauseNotifications();
        Notice[] all = [Add("a", Priority.Regular), Add("b", Priority.Regular), Add("first", Priority.First), Add("last first", Priority.First)];
        Assert.Empty(log);
        queue.ResumeNotifications();
        // This is the order in which they are expected to be shown. Leaving does nothing for a
        // notice that is not on show, so a wrong order would stall the queue. Among the first ones
        // the latest goes ahead, among the regular ones the earliest.
        foreach (var i in (int[])[3, 2, 0, 1]) all[i].Leave();
        Assert.Equal(["last first", "first", "a", "b"], log);
    }

    [Fact]
    public void A_soft_resume_waits_for_the_next_one()
    {
        queue.PauseNotifications();
        Add("a", Priority.Regular);
        // Unlike a full resume this shows nothing by itself. The next notice added sets the queue
        // going, and then the older "a" is shown and not "b".
        queue.SoftResumeNotifications();
        Assert.Empty(log);
        Add("b", Priority.Regular);
        Assert.Equal(["a"], log);
        // Ends "a", which is on show, and drops the waiting "b", so that "c" finds the queue
        // empty.
        queue.ClearAll();
        Add("c", Priority.Regular);
        Assert.Equal(["a", "-a", "c"], log);
    }

    [Fact]
    public void Banners_take_turns_on_two_panels()
    {
        GameState.Reset();
        _ = UiRoot.Instance;
        var sounds = new List<string>();
        Sound.Played += Note;
        Robot.Frames(1);
        TQActionManager.Popup.DisplayRedError!("one");
        TQActionManager.Popup.DisplayPurpleError!("two");
        TQActionManager.Popup.DisplayRedError("three");
        Robot.Run(2.5f);
        // Not on the screen after 2.5 seconds, but there after 3.
        Assert.Null(Finder("one"));
        Robot.Run(0.5f);
        Assert.NotNull(Finder("one"));
        Assert.Empty(sounds);
        // Three seconds of frames with the time stopped must not bring the next banner. It comes
        // only once the time runs again, and it is the first one with a sound.
        Time.Scale = 0;
        Robot.Run(3);
        Assert.Null(Finder("two"));
        Time.Scale = 1;
        Robot.Run(2.7f);
        Assert.NotNull(Finder("two"));
        Assert.Equal([TQSoundManager.freeSpeedupAvailable], sounds);
        Sound.Played -= Note;

        void Note(string clip, float volume) => sounds.Add(clip);

        // Having a label with the text is not enough: its origin must also lie on the screen,
        // since a banner may wait outside.
        static Label? Finder(string text)
        {
            var labels = new List<Label>();
            Game.Root.GetAllBelow(labels, alsoInactive: false);
            return labels.Find(label => label.Text == text && Ui.Screen.Contains(label.ToScreen(default)));
        }
    }
}
