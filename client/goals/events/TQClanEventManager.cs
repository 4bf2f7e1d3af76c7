using Engine;

namespace Brindlecove;

[Pending("tournaments")]
public sealed class TQClanEventManager : Component
{
    public static TQClanEventManager? Instance;

    /// <summary>The squad war in force; none before one is known.</summary>
    public UserTournament? currentTournament { get; private set; }

    public void handleStartup() { }

    protected override void OnCreate() => Instance = this;
}
