/*
 * Offers OnClick, which takes no arguments and changes no state.
 */
using Engine;

namespace Brindlecove;

[Pending("leaving a battle against a player")]
public sealed class PZQuitPvPButton : Component
{
    public void OnClick() { }
}
