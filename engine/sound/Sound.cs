namespace Engine;

/// <summary>
/// What the game lets be heard: effects, which may overlap, one repeating effect, and music. Clips are the files of <c>assets/sound/</c>
/// by name. Nothing here makes the caller wait, and without a sound device it is just quiet.
/// </summary>
public static class Sound
{
    static HashSet<string>? clips;

    /// <summary>The one effect that repeats until it is stopped.</summary>
    public static SoundTrack Loop { get; } = new();

    public static SoundTrack Music { get; } = new();

    /// <summary>Called with every effect and its volume, whether or not there is a device to hear it on.</summary>
    public static event Action<string, float>? Played;

    /// <summary>Plays an effect once.</summary>
    public static void Play(string clip, float volume = 1)
    {
        if (!Has(clip)) return;
        Played?.Invoke(clip, volume);
        Speakers.Play(clip, volume);
    }

    /// <summary>Connects to the sound device in the background. Without this the game is silent, as in tests; called again, it tries again.</summary>
    public static void Open()
    {
        Speakers.Open();
        Speakers.Do(() =>
        {
            if (!Speakers.Connect()) return;
            Loop.Resume();
            Music.Resume();
        });
    }

    /// <summary>Nothing is heard while this holds. All goes on, so that it is where it would have been when it is heard again.</summary>
    public static void Mute(bool muted) => Speakers.Do(() => Speakers.Fade(muted ? 0 : 1, SoundTrack.Softly));

    internal static bool Has(string clip)
    {
        clips ??= [.. Directory.EnumerateFiles(Path.Combine(Resources.Folder, "sound"), "*.ogg").Select(file => Path.GetFileNameWithoutExtension(file)!)];
        if (clips.Contains(clip)) return true;
        Log.Error($"There is no sound called {clip}");
        return false;
    }
}
