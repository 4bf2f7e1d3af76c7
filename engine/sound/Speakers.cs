using System.Collections.Concurrent;
using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The sound device, and the one thread that decodes for it and feeds it.</summary>
static unsafe class Speakers
{
    const int MostVoices = 32;

    /// <summary>
    /// One effect begins again after this many milliseconds at the earliest. Ten that begin together are not heard as ten, but as one
    /// that is ten times as loud.
    /// </summary>
    const long Apart = 40;

    /// <summary>Something to do, or a clip to play once.</summary>
    readonly record struct Order(Action? Act, string? Clip = null, float Volume = 0);

    static readonly BlockingCollection<Order> orders = [];
    static readonly List<Voice> voices = [];
    static Thread? thread;
    static SDL_AudioDeviceID device;
    static Glide loudness = new(1);

    public static void Open()
    {
        if (thread is not null) return;
        thread = new Thread(Run) { IsBackground = true, Name = "Sound" };
        thread.Start();
    }

    /// <summary>Has something done on the sound thread; nothing, as long as the program has not asked for sound.</summary>
    public static void Do(Action act) => Take(new(act));

    /// <summary>Has a clip played once.</summary>
    public static void Play(string clip, float volume) => Take(new(null, clip, volume));

    /// <summary>Connects to the device; tells whether there is one now that was not there before.</summary>
    public static bool Connect()
    {
        if (device != 0 || !SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return false;
        device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        SDL_SetAudioDeviceGain(device, loudness.Level);
        return device != 0;
    }

    /// <summary>Makes everything louder or quieter; what plays goes on.</summary>
    public static void Fade(float goal, float seconds) => loudness.To(goal, seconds);

    /// <summary>Starts to play a clip; none without a device, or when the clip cannot be read.</summary>
    public static Voice? Start(string name, float volume, bool repeats)
    {
        if (device == 0 || voices.Count >= MostVoices || SoundClip.Open(name) is not { } clip || !repeats && HasJustBegun(clip)) return null;
        var voice = new Voice(device, clip, volume, repeats);
        voices.Add(voice);
        return voice;
    }

    static void Run()
    {
        var watch = Stopwatch.StartNew();
        while (true)
        {
            orders.TryTake(out var order, Patience());
            var seconds = (float)watch.Elapsed.TotalSeconds;
            watch.Restart();
            if (loudness.IsMoving)
            {
                loudness.Step(seconds);
                SDL_SetAudioDeviceGain(device, loudness.Level);
            }
            for (var i = voices.Count - 1; i >= 0; i--)
            {
                if (voices[i].Step(seconds)) continue;
                voices[i].Dispose();
                voices.RemoveAt(i);
            }
            // Last, so that the time before it does not count for what begins now.
            order.Act?.Invoke();
            if (order.Clip is { } clip) Start(clip, order.Volume, repeats: false);
        }
    }

    static void Take(Order order)
    {
        if (thread is not null) orders.Add(order);
    }

    static bool HasJustBegun(SoundClip clip)
    {
        foreach (var voice in voices)
            if (voice.Age < Apart && voice.Clip == clip) return true;
        return false;
    }

    // Often while a volume glides; else just often enough that no voice runs dry.
    static int Patience()
    {
        if (loudness.IsMoving) return 10;
        if (voices.Count == 0) return Timeout.Infinite;
        foreach (var voice in voices)
            if (voice.IsFading) return 10;
        return (int)(Voice.Ahead * 1000 / 3);
    }
}
