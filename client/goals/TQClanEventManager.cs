/*
 * Sets a static reference to itself on creation, which is null until then.
 */
using Engine;

namespace Brindlecove;

[Pending("tournaments")]
public sealed class TQClanEventManager : Component
{
    public static TQClanEventManager? instance;

    public void handleStartup() { }

    protected override void OnCreate() => instance = this;
}
