using Engine;

namespace Brindlecove;

/// <summary>The ground of a place away from home.</summary>
public sealed class TQCityBackground : Component
{
    /// <summary>Half of what it covers, in units of the world.</summary>
    public static float mapWidth, mapHeight;

    public required WorldSprite missionGround { get; init; }

    protected override void OnCreate() => InitMission();

    public void InitMission()
    {
        var half = missionGround.Art!.Size / (2 * TQGridManager.instance!.cityCamera!.ArtScale);
        (mapWidth, mapHeight) = (half.X, half.Y);
    }
}
