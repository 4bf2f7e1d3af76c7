using Engine;

namespace Brindlecove;

/// <summary>Asks to keep files on the device, once a run, some seconds after its screen has appeared.</summary>
public sealed class AskPermission(float seconds = 1) : Component
{
    static bool hasStorageRequestedPermissions;

    static AskPermission() => GameState.Resetting += static () => hasStorageRequestedPermissions = false;

    protected override void OnEnable() => After(seconds, () =>
    {
        if (hasStorageRequestedPermissions) return;
        hasStorageRequestedPermissions = true;
        Game.Root.GetOrAdd<AndroidPermissionManager>().ManagePermission(Etcetera.Permissions.WRITE_EXTERNAL_STORAGE);
    });
}
