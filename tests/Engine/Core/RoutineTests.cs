/*
 * Starts routines from a component, lets the robot run a number of frames, and then reads from a
 * list, which the routines fill themselves, what ran and when.
 */
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests.Engine.Core;

public class RoutineTests : GameTest
{
    sealed class Starter(Func<IEnumerator<Wait>> steps) : Component, IUpdate
    {
        bool started;

        public void Update()
        {
            // Update comes again with each frame; without the flag it would start another routine
            // every time.
            if (started) return;
            started = true;
            Run(steps());
        }
    }

    static void Start(Func<IEnumerator<Wait>> steps) => Game.Root.Add(new Starter(steps));

    [Fact]
    public void A_frames_wait_ends_in_the_next_frame()
    {
        var frames = new List<long>();
        Start(Steps);
        Robot.Frames(4);
        // Steps begins in frame 1 and goes on in 2, where Inner starts at once; Inner's own wait
        // ends in 3.
        Assert.Equal([1, 2, 3], frames);

        IEnumerator<Wait> Steps()
        {
            frames.Add(Time.Frames);
            yield return Wait.Frame;
            frames.Add(Time.Frames);
            yield return Wait.For(Inner());
        }

        IEnumerator<Wait> Inner()
        {
            yield return Wait.Frame;
            frames.Add(Time.Frames);
        }
    }

    [Fact]
    public void One_that_fails_ends_alone_and_cleans_up()
    {
        var log = new List<string>();
        Start(Outer);
        Start(() => Until(() => throw new InvalidOperationException("condition")));
        Start(() => Until(() => Time.Frames > 3));
        Robot.Frames(5);
        Expect("inner");
        Expect("condition");
        // Inner's failure ends Outer too, whose finally block adds "cleaned". The throwing
        // condition never gets to its log line, so the one "waited" comes from the third routine.
        Assert.Equal(["cleaned", "waited"], log);

        IEnumerator<Wait> Outer()
        {
            try { yield return Wait.For(Inner()); }
            finally { log.Add("cleaned"); }
        }

        static IEnumerator<Wait> Inner()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("inner");
        }

        IEnumerator<Wait> Until(Func<bool> condition)
        {
            yield return Wait.Until(condition);
            log.Add("waited");
        }
    }
}
