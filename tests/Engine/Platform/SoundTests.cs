using System.Runtime.InteropServices;
using Engine;
using SDL;

namespace Brindlecove.Tests.Engine.Platform;

/// <summary>Listens to the game through a device that writes down what it is given: stereo, 16 bits, 44100 samples a second.</summary>
public class SoundTests : GameTest
{
    const int SpinnerLength = 52920;

    static readonly string recording = Path.Combine(Path.GetTempPath(), $"brindlecove-{Guid.NewGuid():N}.raw");

    [Fact]
    public void A_loop_repeats_without_a_gap_and_stops()
    {
        SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "disk");
        SDL3.SDL_SetHint("SDL_AUDIO_DISK_OUTPUT_FILE", recording);
        Sound.Open();
        Sound.Loop.Play("gachaSpinner");

        var heard = Hear(samples => samples.Length > SpinnerLength * 1.4);
        Assert.InRange(heard.Max(sample => Math.Abs((int)sample)), 1000, short.MaxValue);
        for (var i = 0; i < heard.Length - SpinnerLength; i++)
            Assert.True(Math.Abs(heard[i] - heard[i + SpinnerLength]) <= 2, $"differs {i} samples after the start");

        Sound.Loop.Stop();
        Hear(samples => samples.AsSpan(^4410..).IndexOfAnyExcept((short)0) < 0);
        if (!OperatingSystem.IsWindows()) File.Delete(recording); // there the device holds on to it
    }

    [Fact]
    public void What_should_be_heard_is_known_without_a_device()
    {
        var effects = new List<string>();
        Sound.Played += (clip, volume) => effects.Add($"{clip} {volume}");
        Sound.Play("gemPop", 0.5f);
        Sound.Play("gemPlop");
        Expect("gemPlop");
        Assert.Equal(["gemPop 0.5"], effects);
    }

    // The left channel from the first sound on, once there is enough of it.
    static short[] Hear(Func<short[], bool> enough)
    {
        for (var tries = 0; tries < 1000; tries++, Thread.Sleep(20))
        {
            if (!File.Exists(recording)) continue;
            using var file = new FileStream(recording, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            var bytes = new byte[file.Length / 4 * 4];
            file.ReadExactly(bytes);
            var left = MemoryMarshal.Cast<byte, short>(bytes).ToArray().Where((_, i) => i % 2 == 0).SkipWhile(sample => sample == 0).ToArray();
            if (left.Length > 4410 && enough(left)) return left;
        }
        throw new TimeoutException("Nothing like this is heard");
    }
}
