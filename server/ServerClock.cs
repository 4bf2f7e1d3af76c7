namespace Brindlecove.Server;

/// <summary>The server's time, in milliseconds since 1970. Tests may move it.</summary>
public sealed class ServerClock
{
    long moved;

    public long Now => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds() + Interlocked.Read(ref moved);

    public TimeSpan Moved => TimeSpan.FromMilliseconds(Interlocked.Read(ref moved));

    public void Move(TimeSpan by) => Interlocked.Add(ref moved, (long)by.TotalMilliseconds);
}
