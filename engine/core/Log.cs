namespace Engine;

/// <summary>Where the engine reports what went wrong. Tests listen, so that no error passes unseen.</summary>
public static class Log
{
    public static event Action<string, Exception?>? Failed;

    public static void Info(string text) => Console.WriteLine(text);

    public static void Warn(string text) => Console.Error.WriteLine($"warning: {text}");

    public static void Error(string text, Exception? cause = null)
    {
        Console.Error.WriteLine(cause is null ? $"error: {text}" : $"error: {text}: {cause}");
        Failed?.Invoke(text, cause);
    }
}
