/*
 * Takes a team monster, or null, through Init.
 */
using Engine;

namespace Brindlecove;

[Pending("a place of the team as a round icon")]
public sealed class TQGoonCircleIcon : Component
{
    public void Init(PZMonster? monster) { }
}
