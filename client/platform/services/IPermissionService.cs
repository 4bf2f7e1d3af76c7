namespace Brindlecove;

/// <summary>What the device lets the game do.</summary>
public interface IPermissionService
{
    bool IsGranted(string permission) => true;

    /// <summary>Whether the device would ask the player once more.</summary>
    bool CanAsk(string permission) => true;

    /// <summary>The device asks the player for all of them, in a window of its own.</summary>
    void Request(IReadOnlyList<string> permissions) { }

    /// <summary>The page of the device on which the player changes it.</summary>
    void OpenSettings() { }
}
