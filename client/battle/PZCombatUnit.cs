/*
 * Links a component to its TQUnit, which may be null.
 */
using Engine;

namespace Brindlecove;

[Pending("all but its looks")]
public sealed class PZCombatUnit : Component
{
    public TQUnit? unit;
}
