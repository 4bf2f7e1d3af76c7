/*
 * Holds no state; its time update returns false on each call.
 */
using Engine;

namespace Brindlecove;

[Pending("a request for revenge in the chat")]
public sealed class TQChatClanAvengeCell : Component
{
    public bool UpdateTimeForClanAvenging() => false;
}
