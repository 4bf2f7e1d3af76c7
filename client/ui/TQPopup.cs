/*
 * Marks a node as a popup, with no behaviour of its own.
 */
using Engine;

namespace Brindlecove;

[Pending("opening and closing")]
public class TQPopup : Component;
