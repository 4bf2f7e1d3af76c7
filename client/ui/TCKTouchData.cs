namespace Brindlecove;

[Pending("all that it says of a touch")]
public sealed class TCKTouchData;
