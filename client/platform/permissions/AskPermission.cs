using Engine;

namespace Brindlecove;

/// <summary>Asks for a permission, to keep files on the device unless told otherwise, once a run, some seconds after its screen has appeared.</summary>
public sealed class AskPermission(float seconds = 1, string permission = Etcetera.Permissions.WRITE_EXTERNAL_STORAGE) : Component
{
    static bool hasStorageRequestedPermissions;

    static AskPermission() => GameState.Resetting += static () => hasStorageRequestedPermissions = false;

    protected override void OnEnable() => After(seconds, () =>
    {
        if (hasStorageRequestedPermissions) return;
        hasStorageRequestedPermissions = true;
        Game.Root.GetOrAdd<AndroidPermissionManager>().ManagePermission(permission);
    });
}
