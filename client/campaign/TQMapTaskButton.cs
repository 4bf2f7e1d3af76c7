/*
 * Tells apart locked, completed and undefeated tasks on the map.
 */
using Engine;

namespace Brindlecove;

[Pending("everything but its states")]
public sealed class TQMapTaskButton : Component
{
    public enum TaskStatusType { Locked, Completed, Undefeated }
}
