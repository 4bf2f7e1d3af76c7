using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Shows by the building itself how full it is.</summary>
public sealed class TQResourceStorage : Component
{
    const int FillPictures = 5;

    /// <summary>The house behind keeps its face.</summary>
    static readonly Vector3 BeforeTheRoof = TownScene.Above(-62);

    TQBuilding building = null!;

    protected override void OnCreate() => building = Node.Get<TQBuilding>()!;

    public float capacity => TQWhiteboard.calculateStorageCapacity(building.combinedProto!);

    /// <summary>From 0 to 1.</summary>
    public float currFill { get; private set; }

    public void SetAmount(float amount)
    {
        currFill = capacity is > 0 and var most ? amount / most : 0;
        // One that is only being built holds nothing yet.
        var stands = building.staticStructForCurrentConstructionLevel is not null;
        building.bubbleIcon.Node.Active = stands && currFill >= 1;
        building.bubbleIcon.SpriteName = "fullbubble";
        building.bubbleIcon.Node.Position = BeforeTheRoof;
        var kind = building.combinedProto!.storage!.ResourceType == ResourceType.Cash ? "vaultfill" : "oilsilofill";
        building.filling.SpriteName = stands ? $"{kind}{(int)Math.Clamp(MathF.Ceiling(currFill * (FillPictures - 1)), 0, FillPictures - 1)}" : "";
    }
}
