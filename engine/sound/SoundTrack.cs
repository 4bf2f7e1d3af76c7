namespace Engine;

/// <summary>Plays one clip at a time, over and over without a gap.</summary>
public sealed class SoundTrack
{
    /// <summary>Even a sudden stop takes this long; cut off at once, a sound clicks.</summary>
    internal const float Softly = 0.15f;

    // These two belong to the sound thread.
    Voice? voice;
    Action? start;

    /// <summary>What it plays, or played last.</summary>
    public string? Clip { get; private set; }

    public bool IsPlaying { get; private set; }

    public float Volume
    {
        get;
        set
        {
            var volume = field = Math.Clamp(value, 0, 1);
            Speakers.Do(() => voice?.Fade(volume, Softly));
        }
    } = 1;

    /// <summary>Plays a clip from its start, in place of what played before.</summary>
    public void Play(string clip, float fadeIn = 0)
    {
        if (!Sound.Has(clip)) return;
        (Clip, IsPlaying) = (clip, true);
        var volume = Volume;
        Speakers.Do(() =>
        {
            voice?.End(Math.Max(fadeIn, Softly));
            start = () =>
            {
                voice = Speakers.Start(clip, fadeIn > 0 ? 0 : volume, repeats: true);
                voice?.Fade(volume, fadeIn);
            };
            start();
        });
    }

    /// <summary>Plays the clip it holds again from its start.</summary>
    public void Play()
    {
        if (Clip is { } clip) Play(clip);
    }

    public void Stop(float fadeOut = 0)
    {
        IsPlaying = false;
        Speakers.Do(() =>
        {
            voice?.End(Math.Max(fadeOut, Softly));
            voice = null;
            start = null;
        });
    }

    /// <summary>A device has come: what would be playing starts now. On the sound thread.</summary>
    internal void Resume() => start?.Invoke();
}
