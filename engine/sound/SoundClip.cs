using NVorbis;

namespace Engine;

/// <summary>A sound file. It is decoded as far as it has been heard, and that stays in memory: what repeats costs nothing more.</summary>
sealed class SoundClip
{
    static readonly Dictionary<string, SoundClip?> clips = [];
    static readonly float[] block = new float[8192];

    readonly string name;
    readonly short[] samples;
    int count;

    /// <summary>Gives the rest, if there is any.</summary>
    VorbisReader? reader;

    SoundClip(string name)
    {
        this.name = name;
        reader = new VorbisReader(Path.Combine(Resources.Folder, "sound", name + ".ogg"));
        (Channels, Rate) = (reader.Channels, reader.SampleRate);
        samples = new short[reader.TotalSamples * Channels];
    }

    public int Channels { get; }
    public int Rate { get; }

    /// <summary>Opens a clip by name; one that cannot be read is reported once, and stays silent.</summary>
    public static SoundClip? Open(string name)
    {
        if (clips.TryGetValue(name, out var known)) return known;
        try { return clips[name] = new SoundClip(name); }
        catch (Exception error)
        {
            Log.Error($"The sound {name} cannot be played", error);
            return clips[name] = null;
        }
    }

    /// <summary>The next samples from a place on, the channels in turn; none at the end.</summary>
    public ReadOnlySpan<short> Read(int from)
    {
        if (from == count && reader is not null) Decode(reader);
        return samples.AsSpan(from, Math.Min(block.Length, count - from));
    }

    void Decode(VorbisReader rest)
    {
        var got = 0;
        try
        {
            // The last block of a file may hold more than belongs to it.
            got = rest.ReadSamples(block, 0, Math.Min(block.Length, samples.Length - count));
        }
        catch (Exception error) { Log.Error($"The sound {name} breaks off", error); }
        foreach (var sample in block.AsSpan(0, got)) samples[count++] = (short)MathF.Round(Math.Clamp(sample, -1, 1) * short.MaxValue);
        if (got > 0 && count < samples.Length) return;
        rest.Dispose();
        reader = null;
    }
}
