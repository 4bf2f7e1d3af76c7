/*
 * Stands between the game and Platform.PushRegistration. Initialize creates a GCMReceiver, hangs
 * it in the node tree and hands it to the service; what the service reports there goes on to the
 * callbacks set here. Registration ids and server flags are not kept in this class but read from
 * and written to the service.
 */
using Engine;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

/// <summary>Makes the device known to those who send notices to it. Its reminders are in the other part.</summary>
public static partial class GCM
{
    static GCMReceiver? _receiver;

    /// <summary>
    /// Forgetting the receiver at a reset lets the next Initialize build a new one. GCMReceiver
    /// drops the callbacks at a reset too, so they have to be set again.
    /// </summary>
    static GCM() => GameState.Resetting += static () => _receiver = null;

    static IPushRegistration Service => Platform.PushRegistration;

    /// <summary>Begins to listen, once.</summary>
    public static void Initialize()
    {
        // While the service is unavailable nothing is stored, so a later call can still succeed.
        if (_receiver is not null || !Service.IsAvailable) return;
        _receiver = new();
        Game.Root.Children.Add(new Node(nameof(GCMReceiver)) { Components = { _receiver } });
        Service.Start(_receiver);
    }

    /// <summary>Says something in passing.</summary>
    public static void ShowToast(string message) => TQActionManager.Popup.DisplayBlueError?.Invoke(message);

    /// <summary>
    /// Several senders travel as one text: "a" and "b" become "a,b".
    /// </summary>
    public static void Register(params string[] senderIds) => Service.Register(string.Join(',', senderIds));
    public static void Unregister() => Service.Unregister();
    public static bool IsRegistered() => Service.IsRegistered;
    public static string? GetRegistrationId() => Service.RegistrationId;

    public static void SetRegisteredOnServer(bool isRegistered) => Service.IsRegisteredOnServer = isRegistered;
    public static bool IsRegisteredOnServer() => Service.IsRegisteredOnServer;
    public static void SetRegisterOnServerLifespan(long lifespan) => Service.LifespanOnServer = lifespan;
    public static long GetRegisterOnServerLifespan() => Service.LifespanOnServer;

    // Whoever is named last hears of it; with none, nobody does.
    public static void SetErrorCallback(Action<string>? callback) => GCMReceiver.Failed = callback;
    /// <summary>
    /// The callbacks are static, so they can be set before or after the receiver exists.
    /// </summary>
    public static void SetMessageCallback(Action<Parameters>? callback) => GCMReceiver.Received = callback;
    public static void SetRegisteredCallback(Action<string>? callback) => GCMReceiver.Registered = callback;
    public static void SetUnregisteredCallback(Action<string>? callback) => GCMReceiver.Unregistered = callback;
    public static void SetDeleteMessagesCallback(Action<int>? callback) => GCMReceiver.Deleted = callback;
}
