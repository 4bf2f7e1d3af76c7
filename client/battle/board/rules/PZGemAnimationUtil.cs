namespace Brindlecove;

/// <summary>The pace of the board, in seconds and in cells.</summary>
public static class PZGemAnimationUtil
{
    public const float
        SwapTime = 0.2f,

        /// <summary>From a match until the gems above begin to fall, and from the last landing to the next match.</summary>
        PopTime = 0.14f, Beat = 0.09f,

        /// <summary>Cells a second, and a part of a molotov waits for the one before it.</summary>
        RocketSpeed = 17, MolotovSpeed = 15, DelayPerPart = 0.1f,

        /// <summary>How long an explosion keeps everything in the air.</summary>
        BlastTime = 0.24f,

        /// <summary>What the last flame needs to go out.</summary>
        FlameTime = 0.25f,

        /// <summary>Between two gems when two molotovs clear the board.</summary>
        WipeTime = 0.05f,

        EatTime = 0.5f,

        /// <summary>There is time to read why, before the gems set off.</summary>
        ShuffleDelay = 0.5f, ShuffleTime = 0.6f;

    /// <summary>Falling gems gather speed, until the air holds them.</summary>
    const float Gravity = 150, MostSpeed = 21, SpeedUpTime = MostSpeed / Gravity, SpeedUpWay = MostSpeed * SpeedUpTime / 2;

    /// <summary>How long a gem falls until it has come so many cells.</summary>
    public static float TimeOfFall(float cells) =>
        cells < SpeedUpWay ? MathF.Sqrt(2 * cells / Gravity) : SpeedUpTime + (cells - SpeedUpWay) / MostSpeed;

    /// <summary>How many cells a gem has fallen after this time.</summary>
    public static float WayOfFall(float time) =>
        time < SpeedUpTime ? Gravity * time * time / 2 : SpeedUpWay + (time - SpeedUpTime) * MostSpeed;
}
