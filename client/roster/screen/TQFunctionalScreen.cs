using Engine;

namespace Brindlecove;

/// <summary>
/// A page of the Zindle screen. It fills the room below the bar; its tree belongs into the constructor. To add one, enter it at its mode in
/// <see cref="TQGoonScreen"/>.
/// </summary>
public abstract class TQFunctionalScreen : Widget
{
    protected TQFunctionalScreen() => Inset = 0;

    /// <summary>Whether the arrows may stop here now.</summary>
    public abstract bool IsAvailable { get; }

    /// <summary>Fills the page; it is on the screen already, or about to slide in.</summary>
    public virtual void Init() { }

    /// <summary>The page is left: cards go back to their pools.</summary>
    public virtual void Reset() { }

    /// <summary>The page has slid in and stands still.</summary>
    public virtual void OnFinishedAnimating() { }
}
