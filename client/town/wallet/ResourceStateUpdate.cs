using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>More or less of a resource, before the server has agreed.</summary>
public sealed class ResourceStateUpdate : GameStateUpdate
{
    /// <summary>Only as much as there is room for.</summary>
    public bool enforceMax;
    public ResourceType resourceType;

    int added, takenOver;

    public ResourceStateUpdate initWithTag(ResourceType resourceType, string tag, int change)
    {
        updateWithTag(resourceType, tag, change, enforceMax: true);
        return this;
    }

    public void updateWithTag(ResourceType resourceType, string tag, int change, bool enforceMax) =>
        (this.resourceType, this.tag, this.change, this.enforceMax) = (resourceType, tag, change, enforceMax);

    public override void Update()
    {
        var before = TQResourceManager.resources[resourceType];
        TQResourceManager.instance?.ResourceStateUpdate(resourceType, change, enforceMax, updateUI: true);
        (added, takenOver) = (TQResourceManager.resources[resourceType] - before, TQResourceManager.TakenOver);
    }

    /// <summary>Takes back what was really added, unless the server has told the amounts since: then this is no part of them.</summary>
    public override void Undo()
    {
        if (takenOver == TQResourceManager.TakenOver) TQResourceManager.instance?.ResourceStateUpdate(resourceType, -added, enforceMax: false, updateUI: true);
    }
}
