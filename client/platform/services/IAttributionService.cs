namespace Brindlecove;

/// <summary>Knows where the player heard of the game.</summary>
public interface IAttributionService
{
    /// <summary>How it calls this device; none when it does not know it.</summary>
    string? DeviceId => null;

    /// <summary>What it knows, as a JSON object.</summary>
    string Data => "";

    /// <summary>Calls whenever it has learnt something, and once in any case.</summary>
    void Start(Action changed) => changed();
}
