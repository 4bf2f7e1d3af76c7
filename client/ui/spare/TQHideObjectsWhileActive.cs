using Engine;

namespace Brindlecove;

/// <summary>Hides other things, or reveals them, for as long as its own node is shown.</summary>
public sealed class TQHideObjectsWhileActive : Component
{
    public bool revealInstead, clearOnDisable, fadeAlpha = true;
    public float fadeTime = 0.3f;
    public List<Node> thingsToHide = [];

    readonly List<(float Alpha, bool Active)> original = [];

    public void AddItemToBeHidden(Node item)
    {
        if (IsRunning) Engine.Log.Warn("Objects added while active are ignored.");
        else if (!thingsToHide.Contains(item)) thingsToHide.Add(item);
    }

    protected override void OnEnable()
    {
        original.Clear();
        foreach (var thing in thingsToHide)
        {
            // Shown again before the last fade has ended, it keeps what that one was to bring back.
            var alpha = thing.Get<TweenAlpha>() is { IsPlaying: true } fade ? fade.To : thing.Get<Widget>()?.Alpha ?? 1;
            original.Add((alpha, thing.Active));
            Change(thing, revealInstead ? 1 : 0, revealInstead);
        }
    }

    protected override void OnDisable()
    {
        for (var i = 0; i < original.Count && i < thingsToHide.Count; i++) Change(thingsToHide[i], original[i].Alpha, original[i].Active);
        if (clearOnDisable) thingsToHide.Clear();
    }

    void Change(Node thing, float alpha, bool active)
    {
        if (thing.IsDestroyed) return;
        if (thing.Get<Widget>() is null) thing.Active = active;
        else thing.FadeTo(alpha, fadeAlpha ? fadeTime : 0);
    }
}
