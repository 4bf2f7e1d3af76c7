namespace Brindlecove;

/// <summary>What a finger can drag across the town.</summary>
public interface TQIPlaceable
{
    void MoveRelative(TCKTouchData touch);
}

/// <summary>What a tap in the town can pick.</summary>
public interface TQISelectable
{
    void Select();
    void Deselect();
}
