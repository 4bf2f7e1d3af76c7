/*
 * Lights the building under the mouse; FollowPointer compares each find with pointedAt, so Light
 * is called only on a change.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

// Whatever can be picked in town is a little brighter below the mouse.
public sealed partial class TQBuildingManager
{
    TQBuilding? pointedAt;
    Vector2 pointer;

    void FollowPointer()
    {
        var isTouched = Input.Touches.Count > 0;
        // A resting pointer needs no new search, but a touch goes on, to put the light out.
        if (Input.Pointer == pointer && !isTouched) return;
        pointer = Input.Pointer;
        var isFree = !isTouched && hoveringToBuild is null && !TQTutorialManager.IsOn && TQSceneManager.instance is { cityState: true } && !UiInput.IsOverInterface(Input.MouseId);
        var now = isFree ? SelectBuildingFromScreen(pointer) : null;
        if (now == pointedAt) return;
        pointedAt?.Light(false);
        now?.Light(true);
        pointedAt = now;
    }
}
