/*
 * Keeps the components that want calls and passes the steps of a frame on to them. Join and Leave
 * maintain the lists, and StartSoon queues for Start. LateUpdate has to run after Update, as it
 * ends by closing the gaps that Leave made in both lists. An exception in one component's update
 * is logged and the others still get their turn.
 */
namespace Engine;

/// <summary>Who is called in each frame. Components may come and go while the calls are running.</summary>
sealed class Updates
{
    readonly List<IUpdate?> updates = [];
    readonly List<ILateUpdate?> lateUpdates = [];
    readonly HashSet<Component> running = [];
    List<Component> starting = [], startingNow = [];
    bool gaps;

    public void Join(Component component)
    {
        running.Add(component);
        if (component is IUpdate update) updates.Add(update);
        if (component is ILateUpdate late) lateUpdates.Add(late);
    }

    public void Leave(Component component)
    {
        running.Remove(component);
        if (component is IUpdate update) Blank(updates, update);
        if (component is ILateUpdate late) Blank(lateUpdates, late);
    }

    public void StartSoon(Component component) => starting.Add(component);

    public void Start()
    {
        // StartOnce may queue more components. The swap sends those to the other list, so the loop
        // over this one stays valid, and the next round starts them within the same call.
        while (starting.Count > 0)
        {
            (starting, startingNow) = (startingNow, starting);
            foreach (var component in startingNow) component.StartOnce();
            startingNow.Clear();
        }
    }

    public void Update()
    {
        // Counted beforehand, so a component that joins during the loop waits for the next call.
        var count = updates.Count;
        for (var i = 0; i < count; i++)
        {
            if (updates[i] is not { } update) continue;
            try { update.Update(); }
            catch (Exception error) { Log.Error($"{update.GetType().Name} failed in a frame", error); }
        }
    }

    public void LateUpdate()
    {
        var count = lateUpdates.Count;
        for (var i = 0; i < count; i++)
        {
            if (lateUpdates[i] is not { } late) continue;
            try { late.LateUpdate(); }
            catch (Exception error) { Log.Error($"{late.GetType().Name} failed late in a frame", error); }
        }
        if (!gaps) return;
        updates.RemoveAll(static u => u is null);
        lateUpdates.RemoveAll(static u => u is null);
        gaps = false;
    }

    public void Pause(bool paused)
    {
        // Walks a copy, because a component joining from OnPause would otherwise break the
        // enumeration.
        foreach (var component in running.ToArray()) component.Guard(c => c.OnPause(paused));
    }

    public void Quit()
    {
        foreach (var component in running.ToArray()) component.Guard(static c => c.OnQuit());
    }

    void Blank<T>(List<T?> list, T item) where T : class
    {
        var index = list.IndexOf(item);
        if (index < 0) return;
        // Removing the entry would shift the later ones down, and a loop in progress would skip
        // one.
        list[index] = null;
        gaps = true;
    }
}
