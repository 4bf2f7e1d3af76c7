/*
 * Marks a building that the player may move by laying four arrows around it. Make builds the node
 * from one component and its arrows; on creation the component starts to listen for building
 * selections and hides itself. After that, each selection either hangs the bar on the chosen
 * building and spreads the arrows by its footprint, or hides the bar.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Four arrows around the selected building: it can be dragged to another place.</summary>
public sealed class TQHoverBar : Component
{
    readonly Node ArrowDown = Arrow("hoverarrowdown"), ArrowLeft = Arrow("hoverarrowleft"), ArrowRight = Arrow("hoverarrowright"), ArrowUp = Arrow("hoverarrowup");

    public static Node Make()
    {
        var bar = new TQHoverBar();
        return new Node("HoverBar") { Components = { bar }, Children = { bar.ArrowDown, bar.ArrowLeft, bar.ArrowRight, bar.ArrowUp } };
    }

    public void AttachToPlayerStructure(TQBuilding? building)
    {
        // Null for no building, for one that is not locally owned, and during the tutorial; the
        // bar is then hidden.
        var level = building is { locallyOwned: true } && !TQTutorialManager.IsOn ? building.combinedProto : null;
        Node.Active = level is not null;
        if (level is null) return;
        Node.Parent = building!.trans;
        (Node.Position, Node.Scale) = (default, Vector3.One);
        var cell = TQGridManager.instance!.spaceSize;
        // Half a cell aside they are seen beside the building, not below it.
        var (across, along) = (new Vector3((level.structInfo.Width + 1) / 2f, 0, -0.5f) * cell, new Vector3(-0.5f, 0, (level.structInfo.Height + 1) / 2f) * cell);
        // At width 3, across is (2, 0, -0.5) cells, so the left and right arrows stand two cells
        // either side of the middle.
        var middle = building.trans.WorldPosition;
        ArrowDown.WorldPosition = middle - along;
        ArrowUp.WorldPosition = middle + along;
        ArrowLeft.WorldPosition = middle - across;
        ArrowRight.WorldPosition = middle + across;
    }

    public void AttachToUnit(TQUnit unit) => Node.Active = false;

    protected override void OnCreate()
    {
        TQActionManager.Town.OnBuildingSelect += AttachToPlayerStructure;
        Node.Active = false;
    }

    /// <summary>
    /// Without this the selection event would go on calling a bar that is gone.
    /// </summary>
    protected override void OnDestroy() => TQActionManager.Town.OnBuildingSelect -= AttachToPlayerStructure;

    static Node Arrow(string picture) => new(picture) { Components = { new WorldSprite(picture) { Order = TownGround.Selection } } };
}
