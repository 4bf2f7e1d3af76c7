/*
 * Plays the tutorial from its greeting to the first mission, and breaks it off, skips it or
 * disturbs it on the way. Pupil.Follow does what is asked for until a given text or condition is
 * met; the test then restarts, disconnects or taps, and checks the line at which the story goes
 * on. Most tests end in IsOnHisOwn, which shows that no detour has cost the player anything.
 */
using System.Numerics;
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>The first quarter of an hour of a new player, with the server that the game ships with.</summary>
public class FirstRunTests : TownGame
{
    /// <summary>
    /// Lines of the story by which a test recognises where it goes on. They are compared with what
    /// is on the screen, so they have to match it to the letter, the curly apostrophes too.
    /// </summary>
    const string
        Greeting = "Hey Stranger! Welcome to our tiny town. Isn't it great?", Quarrel = "Lemme at 'em boss, I ain't chicken.",
        Threat = "Ohhh, bet you feel like a big man beating a chicken. This isn’t over, I’ll be back!",
        LastThing = "Your island is starting to look like a real secret base! There's just one last thing...",
        FirstEnemy = "Glimchick", Trouble = "Connection Problems";

    /// <summary>
    /// With a story, the setup does not wait for the town, so each test begins at the very first
    /// line.
    /// </summary>
    protected override bool HasStory => true;
    protected override bool HasNotices => true;

    static TQTutorialManager Tutorial => TQTutorialManager.instance!;

    /// <summary>The player is in the first mission, owns what every new player does, and nothing is held back any more.</summary>
    void IsOnHisOwn()
    {
        Pupil.Follow(FirstEnemy);
        // No lesson is running, notices are no longer paused, nothing is left on the screen and
        // time runs at its normal speed.
        Assert.Equal((false, false, null, 1f), (TQTutorialManager.IsOn, TQHudNotificationManager.Instance.IsPaused, Tutorial.currUi, Time.Scale));
        OwnsATown();
        // Switched off before the restart, which then has to bring back the same town from what
        // the server has stored.
        TutorialKit.HasLessons = false;
        StartAgain();
        WaitForTown();
        OwnsATown();
        Robot.Wait(static () => Town.playerUnits.Values.All(static walker => walker.sprite.Alpha > 0), "the team in town");
        // Another tutorial may be on by now; only the initial one has to be over.
        Assert.False(TQTutorialManager.IsOn && TQWhiteboard.currentTutorial == CURRENT_TUTORIAL.INITIAL);
    }

    static void OwnsATown()
    {
        // Sorted, because the order within the dictionary does not matter.
        Assert.Equal([1, 100, 200, 300, 400, 500, 700, 825, 1000], Town.buildings.Values.Select(building => building.combinedProto!.structId).Order());
        Assert.Equal((1, 1000, Pupil.Name), (TQResourceManager.instance!.level, Oil, TQWhiteboard.localUser!.Name));
        Assert.Equal([1, 4], TQMonsterManager.instance!.userMonsters.Select(zindle => zindle.monster.MonsterId).Order());
    }

    [Fact]
    public void It_leads_from_the_first_word_to_the_first_mission()
    {
        Pupil.Follow("Fight!");
        var built = TQBuildingManager.buildingsBuiltInTutorial.Count;
        // Either none or all three, never a part of them.
        Assert.True(built is 0 or 3);
        IsOnHisOwn();
    }

    [Fact]
    public void The_card_to_tap_is_beside_the_words()
    {
        Pupil.Follow("HEAL HEROES");
        Robot.Wait("Tap on Pipper to insert him into the healing queue.");
        Robot.Run(1);
        var (card, words) = (TQHealScreen.instance!.Cards[0], Robot.Wait("RightDialogue/dialoguebubble").Get<Widget>()!);
        // Each widget counts in its own coordinates, so both edges are turned into screen
        // coordinates before they are compared.
        Assert.True(card.ToScreen(new(card.Area.Right, 0)).X < words.ToScreen(new(words.Area.X, 0)).X);
    }

    [Fact]
    public void Whoever_leaves_goes_on_where_he_was()
    {
        // Pairs of where the player leaves and where he comes back. The story resumes at the start
        // of a phase, not at the exact line: "Who needs a doctor?" and "Build" both lead back to
        // Threat.
        foreach (var (left, goesOn) in ((string, string)[])[("What's up, peasants? Nice island. I will be taking it now.", Greeting), ("moves left", Quarrel), ("Who needs a doctor?", Threat), ("Build", Threat), ("Welcome!", LastThing)])
        {
            Pupil.Follow(left);
            StartAgain();
            // Stops at the first dialogue that waits for a tap, on either side, before anything
            // moves the story past it.
            Pupil.Follow(() => Tutorial.TutorialUI is { leftDialogue.Waits: true } or { rightDialogue.Waits: true }, "the first line");
            Assert.True(Robot.Sees(goesOn), $"after \"{left}\" there is no \"{goesOn}\"");
        }
        IsOnHisOwn();
    }

    [Fact]
    public void Two_players_on_one_device_are_each_in_their_own_phase()
    {
        var device = Path.Combine(Folders.Persistent, "device-id");
        Pupil.Follow("Who needs a doctor?");
        var first = File.ReadAllText(device);
        // The player is known by this file: without it the next start makes a new one, who gets
        // the greeting. Writing the old content back returns the first player to his own phase.
        File.Delete(device);
        StartAgain();
        Robot.Wait(Greeting);
        File.WriteAllText(device, first);
        StartAgain();
        Robot.Wait(Threat);
    }

    [Theory]
    [InlineData(Greeting, Greeting)]
    [InlineData("moves left", Quarrel)]
    [InlineData("HEAL HEROES", Threat)]
    [InlineData("Welcome!", LastThing)]
    public void A_lost_connection_leads_back_into_it(string lost, string goesOn)
    {
        Pupil.Follow(lost);
        Server.Disconnect();
        Robot.Tap("Reconnect");
        Robot.Wait(goesOn);
        IsOnHisOwn();
    }

    [Fact]
    public void What_is_asked_while_the_screen_is_dark_can_be_answered()
    {
        Pupil.Follow(static () => TQScreenTransition.instance is { IsSeen: true }, "the dark");
        // In the dark the back key must not open a question nobody can see, while the one about
        // the lost connection has to be within reach.
        Robot.Press(Key.Escape);
        Assert.False(Robot.Sees("Quit Game?"));
        Server.Disconnect();
        Robot.Tap("Reconnect");
        Robot.Wait(Greeting);
    }

    [Fact]
    public void The_story_can_be_skipped_and_goes_on_for_who_thinks_better_of_it()
    {
        Robot.Wait(Greeting);
        Robot.Tap("Skip");
        Robot.Tap("Cancel");
        Robot.Run(1);
        // Cancelling must leave the story where it was and let time run again.
        Assert.True(Robot.Sees(Greeting) && Time.Scale == 1);
        Robot.Tap("Skip");
        Robot.Wait("Skip Tutorial?");
        // The popup is named in the path because the button that opened it is called Skip as well.
        Robot.Tap("GenericPopup/Skip");
        Robot.Wait(LastThing);
        IsOnHisOwn();
    }

    [Fact]
    public void Whoever_lets_the_builders_finish_goes_on()
    {
        Pupil.Follow("Speed Up!");
        // Moves both clocks past the end of the building, so the step that asks for a speed-up is
        // fulfilled without it.
        Pass(TimeSpan.FromMinutes(2));
        Robot.Wait("While you are at it, we also constructed an Oil Drill and Oil Silo for you.");
    }

    /// <summary>Taps and pulls everywhere, the back key and other windows, between all that is asked for.</summary>
    [Fact]
    public void Wrong_taps_do_no_harm()
    {
        Robot.Wait(Greeting);
        for (var taps = 0; !Robot.Sees("Fight!"); taps++)
        {
            Assert.True(taps < 5000, $"it stands still at {Tutorial.currUi}");
            // The first case that fits wins: 45 is a multiple of 9 and of 5 and presses Escape, 7
            // and 47 resize the window, 5 and 10 drag, and the rest tap.
            if (taps % 9 == 0) Robot.Press(Key.Escape);
            else if (taps % 40 == 7) Screen.Resize(Chance.Range(960, 1400), Chance.Range(640, 1000));
            else if (taps % 5 == 0) Robot.Drag(Anywhere, Anywhere);
            else Robot.Tap(Anywhere);
            // A question that came up is answered with its first button, or it would block the
            // story. Otherwise even rounds do what is asked and odd ones let time pass.
            if (TQPopupManager.instance.top?.Node.Get<TQGenericPopup>() is { } question) question.buttons[0].onClick!();
            else if (taps % 2 == 0) Pupil.Act();
            else Robot.Run(0.3f);
        }
        // The random taps may have opened the question about skipping, but no answer may have
        // accepted it.
        Assert.False(Tutorial.didSkip);
        IsOnHisOwn();
    }

    /// <summary>
    /// A new point at each read, within the current window size, so a drag gets two different ends
    /// even after a resize.
    /// </summary>
    static Vector2 Anywhere => new(Chance.Next() * Screen.Width, Chance.Next() * Screen.Height);
}
