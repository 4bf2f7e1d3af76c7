using System.Globalization;
using Engine;
using Talcor;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

/// <summary>What the push service calls. Everything arrives as text.</summary>
public sealed class GCMReceiver : Component
{
    internal static Action<string>? Failed, Registered, Unregistered;
    internal static Action<Parameters>? Received;
    internal static Action<int>? Deleted;

    static GCMReceiver() => GameState.Resetting += static () => (Failed, Registered, Unregistered, Received, Deleted) = (null, null, null, null, null);

    public void OnError(string errorId)
    {
        TQUtil.Log($"Error: {errorId}");
        Failed?.Invoke(errorId);
    }

    /// <summary>What is no JSON object is no notice.</summary>
    public void OnMessage(string message)
    {
        if (Util.TryDeSerializeJSON(message) is { } payload) Received?.Invoke(payload);
    }

    public void OnRegistered(string registrationId) => Registered?.Invoke(registrationId);
    public void OnUnregistered(string registrationId) => Unregistered?.Invoke(registrationId);

    /// <summary>So many notices were thrown away before the device could fetch them.</summary>
    public void OnDeleteMessages(string total) => Deleted?.Invoke(int.TryParse(total, CultureInfo.InvariantCulture, out var count) ? count : 0);
}
