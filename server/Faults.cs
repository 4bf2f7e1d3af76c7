using System.Collections.Concurrent;
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Trouble on demand, for tests: each kind strikes the next request with the code.</summary>
public sealed class Faults
{
    readonly ConcurrentDictionary<int, Fault> next = [];
    int until;
    bool isLastLost;

    /// <summary>How much later every request arrives.</summary>
    public TimeSpan Delay { get; set; }

    /// <summary>The request never arrives.</summary>
    public void Drop(EventProtocolRequest code) => next[(int)code] = new(IsLost: true);

    /// <summary>The request is refused, whatever it asks.</summary>
    public void Refuse(EventProtocolRequest code, ResponseStatus status = ResponseStatus.FailOther) => next[(int)code] = new(status);

    /// <summary>The connection breaks before the answer. The request is carried out, unless it is lost on its way; nothing after it is heard.</summary>
    public void Disconnect(EventProtocolRequest code, bool isLost = false) => next[(int)code] = new(IsLost: isLost, Breaks: true);

    /// <summary>The same at the request of this number from now on, whatever it asks; at none for 0.</summary>
    public void DisconnectAt(int number, bool isLost) => (until, isLastLost) = (number, isLost);

    /// <summary>What was asked when the connection broke like that.</summary>
    public EventProtocolRequest LastBreak { get; private set; }

    internal Fault? Take(int code)
    {
        if (until == 0 || Interlocked.Decrement(ref until) > 0) return next.TryRemove(code, out var fault) ? fault : null;
        LastBreak = (EventProtocolRequest)code;
        return new(IsLost: isLastLost, Breaks: true);
    }
}

sealed record Fault(ResponseStatus? Status = null, bool IsLost = false, bool Breaks = false);
