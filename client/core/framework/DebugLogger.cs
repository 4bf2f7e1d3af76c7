using Engine;

namespace Talcor;

/// <summary>Writes to the engine's log. The context is the object that a message is about.</summary>
public static class DebugLogger
{
    public const string DEBUG_FLAG = "DEBUG";

    public static void Log(object message, object? context = null) => Engine.Log.Info(With(message, context));
    public static void LogWarning(object message, object? context = null) => Engine.Log.Warn(With(message, context));
    public static void LogError(object message, object? context = null) => Engine.Log.Error(With(message, context));
    public static void LogException(Exception exception, object? context = null) => Engine.Log.Error(With("Exception", context), exception);

    static string With(object message, object? context) => context is null ? $"{message}" : $"{message} ({context})";
}
