using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>Puts the player record in force that the server pushes after a change, and tells everybody.</summary>
public sealed class TQUpdateUserClientManager
{
    /// <summary>The tag of the request whose push may fill the stores over their top. It serves one push only.</summary>
    public static string? BypassResourceCapacityCheckTag;

    public static TQUpdateUserClientManager Instance { get; } = new();

    public void Subscribe(Action<FullUserProto> handler) => TQActionManager.ResponseHandlers.OnUpdateUserClient += handler;

    public void Unscribe(Action<FullUserProto> handler) => TQActionManager.ResponseHandlers.OnUpdateUserClient -= handler;

    public void UpdateUserClient(string tag, UpdateClientUserResponseProto push)
    {
        if (push.Sender is not { } user) return;
        var byPassCheck = tag == BypassResourceCapacityCheckTag;
        if (byPassCheck) BypassResourceCapacityCheckTag = null;
        TQWhiteboard.UpdateUser(user, push.TimeOfUserUpdate);
        TQResourceManager.instance?.UpdateUserClientHandler(user, byPassCheck);
        TQActionManager.ResponseHandlers.OnUpdateUserClient?.Invoke(user);
    }
}
