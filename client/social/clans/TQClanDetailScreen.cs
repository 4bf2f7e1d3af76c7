using Engine;

namespace Brindlecove;

/// <summary>One squad and its members.</summary>
[Pending("the screen")]
public sealed class TQClanDetailScreen : Component
{
    public static TQClanDetailScreen? instance;

    /// <summary>Something has changed in the player's squad.</summary>
    public void Refresh() { }

    protected override void OnCreate() => instance = this;
}
