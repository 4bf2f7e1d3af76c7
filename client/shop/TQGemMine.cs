using Engine;

namespace Brindlecove;

/// <summary>A gem mine in the town. When it has run dry it looks it, and asks to be renewed.</summary>
public sealed class TQGemMine : TQBuildingFrame
{
    public bool IsActive => !building.isDry;

    public override void CheckTag()
    {
        bubbleIcon.Node.Active = false;
        // What is still to be collected comes first.
        if (Precheck() && !IsActive && building.collector is { collectIconActive: false }) ShowBubble("renewbubble");
    }

    protected override void OnEnable() => Run(Watch());

    // Time alone makes it dry, and a purchase lets it work again.
    IEnumerator<Wait> Watch()
    {
        bool? wasActive = null;
        while (true)
        {
            if (wasActive != IsActive)
            {
                building.SetupSprite(building.combinedProto!.structInfo.ImgName, ignoreConstructionSprite: false);
                if (wasActive == false) building.Celebrate("Renewed!");
            }
            wasActive = IsActive;
            CheckTag();
            yield return 1;
        }
    }
}
