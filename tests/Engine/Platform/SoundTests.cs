/*
 * Plays clips through SDL's disk driver, which writes samples to a temporary file, and judges the
 * sound by reading that file back. The static constructor opens the device once, while the
 * instance constructor runs before each test and notes where the recording then ends. Hear polls
 * the file from that point until a condition holds, so a second call within one test hears the
 * earlier sounds again too.
 */
using System.Runtime.InteropServices;
using Engine;
using SDL;

namespace Brindlecove.Tests.Engine.Platform;

/// <summary>Listens to the game through a device that writes down what it is given: stereo, 16 bits, 44100 samples a second.</summary>
public class SoundTests : GameTest
{
    /// <summary>
    /// The period of the loop: 1.2 seconds at 44100 samples a second.
    /// </summary>
    const int SpinnerLength = 52920;

    static readonly string recording = Path.Combine(Path.GetTempPath(), $"brindlecove-{Guid.NewGuid():N}.raw");

    // What was there before the test is not listened to.
    readonly long start;

    static SoundTests()
    {
        // Both hints must be set before Sound.Open, as SDL reads them when its audio starts.
        SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "disk");
        SDL3.SDL_SetHint("SDL_AUDIO_DISK_OUTPUT_FILE", recording);
        Sound.Open();
        // On some systems the device holds on to its file.
        if (!OperatingSystem.IsWindows()) AppDomain.CurrentDomain.ProcessExit += static (_, _) => File.Delete(recording);
    }

    public SoundTests()
    {
        // Rounded down to a whole stereo frame of 4 bytes, or left and right could change places:
        // 1003 gives 1000.
        if (File.Exists(recording)) start = new FileInfo(recording).Length / 4 * 4;
    }

    [Fact]
    public void A_loop_repeats_without_a_gap_and_stops()
    {
        Sound.Loop.Play("gachaSpinner");
        var heard = Hear(samples => samples.Length > SpinnerLength * 1.4);
        Assert.InRange(Peak(heard), 1000, short.MaxValue);
        for (var i = 0; i < heard.Length - SpinnerLength; i++)
            Assert.True(Math.Abs(heard[i] - heard[i + SpinnerLength]) <= 2, $"differs {i} samples after the start");

        Sound.Mute(true);
        Hear(EndsInSilence);
        Sound.Mute(false);
        Hear(samples => !EndsInSilence(samples));
        Sound.Loop.Stop();
        Hear(EndsInSilence);
    }

    [Fact]
    public void Ten_equal_effects_at_once_are_as_loud_as_one()
    {
        Sound.Play("collectCash");
        var one = Hear(EndsInSilence);
        for (var i = 0; i < 10; i++) Sound.Play("collectCash");
        // The first effect is heard again here, so its own closing silence would end the wait at
        // once without the demand for more length.
        var all = Hear(samples => samples.Length > one.Length + 4410 && EndsInSilence(samples));
        Assert.InRange(Peak(all), Peak(one), Peak(one) * 1.1);
    }

    [Fact]
    public void What_should_be_heard_is_known_without_a_device()
    {
        var effects = new List<string>();
        // A clip played at volume 0 is still reported, while gemPlop adds nothing to the list.
        Sound.Played += (clip, volume) => effects.Add($"{clip} {volume}");
        Sound.Play("gemPop", 0);
        Sound.Play("gemPlop");
        Expect("gemPlop");
        Assert.Equal(["gemPop 0"], effects);
    }

    /// <summary>
    /// Widened to int first, because Math.Abs throws on the short -32768.
    /// </summary>
    static int Peak(short[] samples) => samples.Max(sample => Math.Abs((int)sample));

    static bool EndsInSilence(short[] samples) => samples.AsSpan(^4410..).IndexOfAnyExcept((short)0) < 0;

    // The left channel from the first sound on, once there is enough of it.
    short[] Hear(Func<short[], bool> enough)
    {
        for (var tries = 0; tries < 1000; tries++, Thread.Sleep(20))
        {
            // Going on still runs the loop's Sleep, so a file that does not exist yet is waited
            // for.
            if (!File.Exists(recording)) continue;
            using var file = new FileStream(recording, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            file.Position = start;
            var bytes = new byte[(file.Length - start) / 4 * 4];
            file.ReadExactly(bytes);
            var left = MemoryMarshal.Cast<byte, short>(bytes).ToArray().Where((_, i) => i % 2 == 0).SkipWhile(sample => sample == 0).ToArray();
            if (left.Length > 4410 && enough(left)) return left;
        }
        throw new TimeoutException("Nothing like this is heard");
    }
}
