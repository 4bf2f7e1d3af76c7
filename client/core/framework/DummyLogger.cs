namespace Talcor;

/// <summary>Stands in for <see cref="DebugLogger"/> where nothing is to be written.</summary>
public static class DummyLogger
{
    public const string DUMMY_LOGGER_FLAG = "ENABLE_DUMMY_LOGGER";

    public static void Log(object message, object? context = null) { }
    public static void LogWarning(object message, object? context = null) { }
    public static void LogError(object message, object? context = null) { }
    public static void LogException(Exception exception, object? context = null) { }
}
