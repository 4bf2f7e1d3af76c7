using NVorbis;

namespace Engine;

/// <summary>A sound being read from its start: short ones from memory, where they stay, and music from its file.</summary>
abstract class SoundClip : IDisposable
{
    /// <summary>Files larger than this are decoded as they play.</summary>
    const int LongestKept = 200_000;

    static readonly Dictionary<string, Samples?> kept = [];

    public abstract int Channels { get; }
    public abstract int Rate { get; }

    /// <summary>Gives the next samples, the channels in turn; 0 at the end.</summary>
    public abstract int Read(float[] buffer);

    public abstract void Restart();

    public virtual void Dispose() { }

    /// <summary>Opens a clip by name; one that cannot be read is reported once, and stays silent.</summary>
    public static SoundClip? Open(string name)
    {
        if (kept.TryGetValue(name, out var samples)) return samples is null ? null : new ShortClip(samples);
        var file = Path.Combine(Resources.Folder, "sound", name + ".ogg");
        try
        {
            if (new FileInfo(file).Length > LongestKept) return new LongClip(file);
            return new ShortClip(kept[name] = Samples.Decode(file));
        }
        catch (Exception error)
        {
            kept[name] = null;
            Log.Error($"The sound {name} cannot be played", error);
            return null;
        }
    }

    sealed record Samples(float[] Values, int Channels, int Rate)
    {
        public static Samples Decode(string file)
        {
            using var reader = new VorbisReader(file);
            // The last block of a file may hold more than belongs to it.
            var values = new float[reader.TotalSamples * reader.Channels];
            var count = 0;
            while (count < values.Length && reader.ReadSamples(values, count, values.Length - count) is > 0 and var more) count += more;
            return new Samples(values, reader.Channels, reader.SampleRate);
        }
    }

    sealed class ShortClip(Samples samples) : SoundClip
    {
        int at;

        public override int Channels => samples.Channels;
        public override int Rate => samples.Rate;

        public override int Read(float[] buffer)
        {
            var count = Math.Min(buffer.Length, samples.Values.Length - at);
            Array.Copy(samples.Values, at, buffer, 0, count);
            at += count;
            return count;
        }

        public override void Restart() => at = 0;
    }

    sealed class LongClip(string file) : SoundClip
    {
        VorbisReader reader = new(file);

        public override int Channels => reader.Channels;
        public override int Rate => reader.SampleRate;

        public override int Read(float[] buffer) => reader.ReadSamples(buffer, 0, buffer.Length - buffer.Length % Channels);

        // Read anew, a file starts at its very first sample.
        public override void Restart()
        {
            reader.Dispose();
            reader = new VorbisReader(file);
        }

        public override void Dispose() => reader.Dispose();
    }
}
