using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Ends a request that cannot be granted; nothing of it happens.</summary>
public sealed class Refusal(ResponseStatus status) : Exception(status.ToString())
{
    public ResponseStatus Status => status;

    public static void If(bool refused, ResponseStatus status)
    {
        if (refused) throw new Refusal(status);
    }
}
