using Google.Protobuf;

namespace Brindlecove;

/// <summary>What the server sent unasked, on its way to the main thread, in the order it came.</summary>
sealed class PushQueue
{
    readonly Lock gate = new();
    readonly List<(string Tag, IMessage Message)> held = [];
    List<(string Tag, IMessage Message)> due = [], taken = [];
    bool holds;

    public void Add(string tag, IMessage message)
    {
        lock (gate) (holds ? held : due).Add((tag, message));
    }

    /// <summary>Keeps back what comes from now on.</summary>
    public void Hold()
    {
        lock (gate) holds = true;
    }

    public void Release()
    {
        lock (gate)
        {
            holds = false;
            due.AddRange(held);
            held.Clear();
        }
    }

    public void Clear()
    {
        lock (gate)
        {
            due.Clear();
            held.Clear();
        }
    }

    /// <summary>Takes out all that is due; the list is good until the next call.</summary>
    public List<(string Tag, IMessage Message)> Take()
    {
        lock (gate)
        {
            taken.Clear();
            (due, taken) = (taken, due);
            return taken;
        }
    }
}
