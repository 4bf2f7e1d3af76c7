using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>One clip being played. It is decoded a little ahead of what is heard, so that no hold-up of the game is audible.</summary>
sealed unsafe class Voice : IDisposable
{
    /// <summary>How many seconds are handed over ahead of time.</summary>
    public const float Ahead = 1;

    static readonly float[] buffer = new float[8192];

    readonly SDL_AudioStream* stream;
    readonly SoundClip clip;
    readonly bool repeats;
    readonly int bytesAhead;
    readonly long start = Environment.TickCount64;
    Glide volume;
    bool isRead, isEnding;

    public Voice(SDL_AudioDeviceID device, string name, SoundClip clip, float volume, bool repeats)
    {
        Name = name;
        this.clip = clip;
        this.repeats = repeats;
        this.volume = new Glide(volume);
        bytesAhead = (int)(Ahead * clip.Rate) * clip.Channels * sizeof(float);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = clip.Channels, freq = clip.Rate };
        stream = SDL_CreateAudioStream(&format, &format);
        SDL_SetAudioStreamGain(stream, volume);
        Step(0);
        SDL_BindAudioStream(device, stream);
    }

    public string Name { get; }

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

    public void Dispose()
    {
        SDL_DestroyAudioStream(stream);
        clip.Dispose();
    }

    void Feed()
    {
        var count = clip.Read(buffer);
        if (count == 0 && repeats)
        {
            clip.Restart();
            count = clip.Read(buffer);
        }
        if (count == 0)
        {
            isRead = true;
            SDL_FlushAudioStream(stream);
            return;
        }
        fixed (float* samples = buffer) SDL_PutAudioStreamData(stream, (nint)samples, count * sizeof(float));
    }
}
