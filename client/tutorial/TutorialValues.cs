using System.Numerics;

namespace Brindlecove;

/// <summary>Where things happen in the first run, how fast, and how far. Places are cells of the town.</summary>
public static class TutorialValues
{
    /// <summary>How near the camera looks at who speaks.</summary>
    public const float cameraSize = 6;

    /// <summary>The road to the pier, on which everybody comes and goes.</summary>
    public const float Pier = 8.5f;

    public static readonly Vector2
        greetingView = new(Pier, 8), showdownView = new(Pier, 3.5f),
        enemyStartPos = new(Pier, -2),
        boatStartPos = new(-10, -5.5f), boatDockPos = new(4.8f, -5.2f),
        postCombatZiroPosition = new(8.8f, 7), postCombatGuidePosition = new(11, 6), postCombatUserMobsterPosition = new(Pier, 5);

    public const float enemyEnterJumpHeight = 1, enemyEnterJumpTime = 0.5f;

    /// <summary>In battle everything is larger than in town.</summary>
    public const float puzzlePixelMod = 50;
    public const float hopHeight = 1, hopTime = 0.3f, bossStompHeight = 1.6f, bossStompTime = 0.5f;

    public const float enemyMoveSpeed = 3, swaggyMoveSpeed = 3, guidMoveSpeed = 3;
    public const float panFromBoatTime = 1, panToZiroTime = 0.6f;
}
