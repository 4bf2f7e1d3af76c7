using Engine;

namespace Brindlecove;

/// <summary>Seen only in towns that are not the player's own.</summary>
public sealed class TQHideOnHome : Component
{
    protected override void OnCreate() => TQActionManager.Scene.OnCity += Show;

    protected override void OnDestroy() => TQActionManager.Scene.OnCity -= Show;

    void Show() => Node.Active = TQWhiteboard.currCityType == CityType.NEUTRAL;
}
