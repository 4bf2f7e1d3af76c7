using System.Numerics;
using Engine;

namespace Brindlecove.Tests;

/// <summary>An interface with a scripted hand. Places are interface units around the middle of the screen.</summary>
public abstract class UiFixture : GameTest
{
    /// <summary>Puts widgets on the screen, below one panel.</summary>
    protected static Panel Show(params Control[] controls)
    {
        var panel = new Panel { Children = { (IEnumerable<Control>)controls } };
        Game.Root.Children.Add(panel);
        Step();
        return panel;
    }

    protected static void Step(float seconds = 1 / 60f, int times = 1)
    {
        for (var i = 0; i < times; i++) Game.Step(seconds);
    }

    protected static void Press(float x, float y, int finger = 0) => Feed(finger, TouchPhase.Began, x, y);

    protected static void Move(float x, float y, int finger = 0) => Feed(finger, TouchPhase.Moved, x, y);

    protected static void Lift(float x, float y, int finger = 0) => Feed(finger, TouchPhase.Ended, x, y);

    protected static void Tap(float x, float y, int finger = 0)
    {
        Press(x, y, finger);
        Lift(x, y, finger);
    }

    /// <summary>Puts a finger down, moves it in steps of a frame each, and lifts it.</summary>
    protected static void Swipe(Vector2 from, Vector2 to, int frames = 10)
    {
        Press(from.X, from.Y);
        for (var i = 1; i <= frames; i++)
        {
            var at = Vector2.Lerp(from, to, i / (float)frames);
            Move(at.X, at.Y);
        }
        Lift(to.X, to.Y);
    }

    static void Feed(int finger, TouchPhase phase, float x, float y)
    {
        Input.FeedTouch(finger, phase, Ui.ToPixels(new Vector2(x, y)));
        Step();
    }
}
