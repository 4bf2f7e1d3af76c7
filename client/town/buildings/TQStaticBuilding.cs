using Engine;

namespace Brindlecove;

[Pending("everything")]
public class TQStaticBuilding : Component;
