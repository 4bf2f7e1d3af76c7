/*
 * Ties a node in the town to its records: combinedProto describes the building's kind and level,
 * userStructProto the one the player owns. Either may be null, so readers must check.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One building placed in the town.</summary>
[Pending("everything but its records")]
public sealed class TQBuilding : Component, TQITakesGridSpace
{
    public TQFullBuildingProto? combinedProto;
    public FullUserStructureProto? userStructProto;

    public System.Numerics.Vector2 groundPos;
    public int width, length;

    public Node trans => Node;
    public bool walkable => false;

    /// <summary>
    /// Gives 0 for a building without an owned record.
    /// </summary>
    public int baseStructId => userStructProto is null ? 0 : TQWhiteboard.baseStructIdForStructId(userStructProto.StructId);

    [Pending("places that friends unlocked")]
    public int numBonusSlots => 0;

    [Pending("the arrow above the building")]
    public void SetArrow(bool removeArrowOnNextClick) { }
}
