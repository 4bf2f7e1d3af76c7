/*
 * Checks the sounds, the switches in the settings window, the click of a tap, and the words of
 * labels. Most of it goes through the sound manager and the static Sound: a test taps or raises an
 * event and then looks at which clip is set, whether it is playing, or what Played reported. The
 * constructor resets the game and runs one frame, so that the sound manager is there before a test
 * uses it.
 */
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

public class SettingTests : GameTest
{
    public SettingTests()
    {
        GameState.Reset();
        _ = UiRoot.Instance;
        Robot.Frames(1);
    }

    static TQSoundManager Sounds => TQSoundManager.instance!;

    [Fact]
    public void Every_sound_has_a_clip()
    {
        // Constants whose value is their own name are taken as clips; others, such as keys for
        // preferences, are left out when the two differ. The cast makes a public constant that is
        // not a string fail the test. The names kept in lists are added by hand.
        var clips = typeof(TQSoundManager).GetFields().Where(field => field.IsLiteral && (string)field.GetValue(null)! == field.Name).Select(field => field.Name)
            .Concat(TQSoundManager.combos).Concat(TQSoundManager.rainbowParticleFire).Concat(TQSoundManager.ComboFireWorks).ToList();
        // Without this an empty list would pass, as Assert.All has nothing to object to then.
        Assert.True(clips.Count > 60);
        Assert.All(clips, clip => Assert.NotNull(Resources.PathOf($"sound/{clip}.ogg")));
    }

    [Fact]
    public void The_settings_are_kept_and_obeyed()
    {
        new SettingsWindow().Open();
        Assert.False(Preferences.Has(TQSoundManager.MUSIC));
        TQActionManager.Scene.OnPuzzle!();
        Assert.Equal((TQSoundManager.battleMusic, true), (Sound.Music.Clip, Sound.Music.IsPlaying));
        Sounds.Loop(TQSoundManager.gachaSpinner);
        foreach (var name in (string[])["Music", "Sound effects", "Notifications"]) Robot.Tap($"{name}/TQToggleSetting");
        // Switching off must also silence what is already playing, not just what is started later.
        Assert.False(Sounds.playMusic || Sounds.playSounds || TQNotificationManager.IsNotificationEnabled() || Sound.Music.IsPlaying || Sound.Loop.IsPlaying);
        // The default given is 1, so a 0 can only come from what was stored.
        Assert.Equal((0, 0), (Preferences.GetInt(TQSoundManager.MUSIC, 1), Preferences.GetInt(TQSoundManager.SOUND_EFFECTS, 1)));
        // Three ways to start music, by scene, by loop and by hand, must all stay silent while the
        // switch is off.
        TQActionManager.Scene.OnPuzzle();
        Sounds.Loop(TQSoundManager.gachaSpinner, music: true);
        Sounds.StartMusic();
        Assert.False(Sound.Music.IsPlaying || Sound.Loop.IsPlaying);
        // Switching on starts the music by itself, with the gameplay clip and not the battle clip
        // heard before.
        Robot.Tap("Music/TQToggleSetting");
        Assert.Equal((TQSoundManager.gameplayMusic, true), (Sound.Music.Clip, Sound.Music.IsPlaying));
    }

    [Fact]
    public void A_tap_is_heard_once_where_it_does_something()
    {
        var clicks = new List<string>();
        Sound.Played += Note;
        static void Act() { }
        Widget[] parts =
        [
            new Button("close") { Name = "button", OnClick = Act }, new Button("close") { Name = "idle" }, new Button("close") { Name = "unusable", Usable = false, OnClick = Act },
            new Sprite("close") { Name = "card", Components = { new Listener { Click = Act } } }, new InputField { Name = "field", Size = new(90, 40) },
        ];
        for (var i = 0; i < parts.Length; i++) parts[i].Place = new(i * 150 - 300, 0);
        Show(new Panel { Children = { parts } }.Node);
        foreach (var part in parts)
        {
            // Names and clips go into the same list, so a clip belongs to the name before it. Only
            // the button and the card do something, and only they are followed by a click.
            clicks.Add(part.Name);
            Robot.Tap(part.Name);
        }
        Sound.Played -= Note;
        Assert.Equal(["button", TQSoundManager.defaultButtonClick, "idle", "unusable", "card", TQSoundManager.defaultButtonClick, "field"], clicks);

        void Note(string clip, float volume) => clicks.Add(clip);
    }

    [Fact]
    public void Words_follow_the_language_and_tags_are_replaced()
    {
        var word = new Label { Components = { new TQLocalizedLabel { stringId = Sheet1.RowId.ID_QUEST_JOB_TASK } } };
        var text = new Label("Contact {support} about {productName}, {support}") { Components = { new TQTagReplace { tagList = ["{support}"] } } };
        Show(new Panel { Children = { word, text } }.Node);
        Assert.Equal("TASK", word.Text);
        // The label is already on show and must change its text without being made anew.
        TQLocalization.French();
        Assert.Equal("GROUPE", word.Text);
        // Only tags in the list are replaced, but each time they occur; {productName} is not in it
        // and stays as written.
        Assert.Equal($"Contact {GameConfig.SupportEmail} about {{productName}}, {GameConfig.SupportEmail}", text.Text);
    }
}
