using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>One clip being played. It is decoded a little ahead of what is heard, so that no hold-up of the game is audible.</summary>
sealed unsafe class Voice : IDisposable
{
    /// <summary>How many seconds are handed over ahead of time.</summary>
    public const float Ahead = 1;

    readonly SDL_AudioStream* stream;
    readonly bool repeats;
    readonly int bytesAhead;
    readonly long start = Environment.TickCount64;
    Glide volume;
    int at;
    bool isRead, isEnding;

    public Voice(SDL_AudioDeviceID device, SoundClip clip, float volume, bool repeats)
    {
        Clip = clip;
        this.repeats = repeats;
        this.volume = new Glide(volume);
        bytesAhead = (int)(Ahead * clip.Rate) * clip.Channels * sizeof(short);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = clip.Channels, freq = clip.Rate };
        stream = SDL_CreateAudioStream(&format, &format);
        SDL_SetAudioStreamGain(stream, volume);
        Step(0);
        SDL_BindAudioStream(device, stream);
    }

    public SoundClip Clip { get; }

    /// <summary>For how many milliseconds it has been heard.</summary>
    public long Age => Environment.TickCount64 - start;

    public bool IsFading => volume.IsMoving;

    /// <summary>Glides to another volume.</summary>
    public void Fade(float goal, float seconds)
    {
        if (!isEnding) volume.To(goal, seconds);
    }

    /// <summary>Glides to silence, and is over.</summary>
    public void End(float seconds)
    {
        Fade(0, seconds);
        isEnding = true;
    }

    /// <summary>Goes on; tells whether there is anything left to hear.</summary>
    public bool Step(float seconds)
    {
        if (IsFading)
        {
            volume.Step(seconds);
            SDL_SetAudioStreamGain(stream, volume.Level);
        }
        if (isEnding && !IsFading) return false;
        while (!isRead && SDL_GetAudioStreamQueued(stream) < bytesAhead) Feed();
        return !isRead || SDL_GetAudioStreamAvailable(stream) > 0;
    }

    public void Dispose() => SDL_DestroyAudioStream(stream);

    void Feed()
    {
        var samples = Clip.Read(at);
        if (samples.IsEmpty && repeats) samples = Clip.Read(at = 0);
        if (samples.IsEmpty)
        {
            isRead = true;
            SDL_FlushAudioStream(stream);
            return;
        }
        at += samples.Length;
        fixed (short* first = samples) SDL_PutAudioStreamData(stream, (nint)first, samples.Length * sizeof(short));
    }
}
