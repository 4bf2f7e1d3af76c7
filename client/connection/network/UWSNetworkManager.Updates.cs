namespace Brindlecove;

// Changes that are shown before the server has agreed to them.
public sealed partial class UWSNetworkManager
{
    static readonly Lock updates = new();
    static readonly Dictionary<string, List<GameStateUpdate>> updatesDict = [];

    /// <summary>Makes a change that belongs to the request with the update's tag.</summary>
    public void AddToUnrespondedUpdate(GameStateUpdate update)
    {
        lock (updates)
        {
            if (!updatesDict.TryGetValue(update.tag, out var list)) updatesDict.Add(update.tag, list = []);
            list.Add(update);
        }
        update.Update();
    }

    /// <summary>The server refused: takes the request's changes back.</summary>
    public void RemoveAndUndoAllUpdatesForTag(string tag)
    {
        List<GameStateUpdate>? list;
        lock (updates) updatesDict.Remove(tag, out list);
        if (list is null) return;
        foreach (var update in list) update.Undo();
    }

    /// <summary>The server agreed, or told the new state itself: the request's changes stay.</summary>
    public void RemoveAllUpdatesForTag(string tag)
    {
        lock (updates) updatesDict.Remove(tag);
    }
}
