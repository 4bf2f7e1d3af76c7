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
    float level, goal, speed;
    bool isRead, isEnding;

    public Voice(SDL_AudioDeviceID device, SoundClip clip, float volume, bool repeats)
    {
        this.clip = clip;
        this.repeats = repeats;
        level = goal = volume;
        bytesAhead = (int)(Ahead * clip.Rate) * clip.Channels * sizeof(float);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = clip.Channels, freq = clip.Rate };
        stream = SDL_CreateAudioStream(&format, &format);
        SDL_SetAudioStreamGain(stream, level);
        Step(0);
        SDL_BindAudioStream(device, stream);
    }

    public bool IsFading => level != goal;

    /// <summary>Glides to another volume.</summary>
    public void Fade(float volume, float seconds)
    {
        goal = isEnding ? 0 : volume;
        speed = seconds > 0 ? Math.Abs(goal - level) / seconds : float.MaxValue;
    }

    /// <summary>Glides to silence, and is over.</summary>
    public void End(float seconds)
    {
        isEnding = true;
        Fade(0, seconds);
    }

    /// <summary>Goes on; tells whether there is anything left to hear.</summary>
    public bool Step(float seconds)
    {
        if (IsFading)
        {
            level = goal > level ? Math.Min(goal, level + speed * seconds) : Math.Max(goal, level - speed * seconds);
            SDL_SetAudioStreamGain(stream, level);
        }
        if (isEnding && level <= 0) return false;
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
