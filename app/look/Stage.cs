using Engine;
using SkiaSharp;

namespace Brindlecove.App;

/// <summary>Where the game runs while the robot plays it.</summary>
public abstract class Stage
{
    public abstract void Step();

    public abstract SKImage Capture();

    /// <summary>Gives work in the background time to go on.</summary>
    public virtual void Rest(bool isLate) { }

    /// <summary>Nobody has said yet what comes next.</summary>
    public virtual void Idle() => Thread.Sleep(16);
}

/// <summary>No window: a second of the game passes as fast as it can be reckoned, and a picture is drawn only when it is wanted.</summary>
public sealed class OffScreen : Stage
{
    public OffScreen() => Background.HoldsFrames = true;

    public override void Step() => Game.Step(Robot.Frame);

    public override void Rest(bool isLate) => Thread.Sleep(isLate ? 16 : 1);

    public override SKImage Capture()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        Picture.Draw(surface);
        return surface.Snapshot();
    }
}

/// <summary>The game's own window, where everybody can watch the robot.</summary>
sealed class OnScreen(Window window) : Stage
{
    public override void Step()
    {
        if (!window.Step()) throw new RobotException("The window was closed");
    }

    public override void Idle() => Step();

    public override SKImage Capture() => window.Capture();
}
