using Google.Protobuf;

namespace Brindlecove;

/// <summary>What the server has answered, by the tag of the request, until whoever asked takes it. For every thread.</summary>
public sealed class ReplyTable
{
    readonly Lock gate = new();
    readonly Dictionary<string, List<IMessage?>> replies = [];

    public bool Has(string tag)
    {
        lock (gate) return replies.ContainsKey(tag);
    }

    /// <summary>Files a reply; none stands for one that says nothing to us, so that whoever waits need not wait on.</summary>
    public void File(string tag, IMessage? reply)
    {
        lock (gate)
        {
            if (!replies.TryGetValue(tag, out var list)) replies.Add(tag, list = []);
            list.Add(reply);
        }
    }

    /// <summary>Takes out the oldest reply of this kind.</summary>
    public T? Take<T>(string tag) where T : class, IMessage
    {
        lock (gate)
        {
            if (!replies.TryGetValue(tag, out var list)) return null;
            var at = list.FindIndex(reply => reply is T);
            if (at < 0) return null;
            var found = (T)list[at]!;
            list.RemoveAt(at);
            if (list.Count == 0) replies.Remove(tag);
            return found;
        }
    }
}
