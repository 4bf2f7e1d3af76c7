/*
 * Marks a node as an obstacle, adding nothing to Component.
 */
using Engine;

namespace Brindlecove;

[Pending("everything")]
public sealed class TQObstacle : Component;
