using Engine;

namespace Brindlecove;

/// <summary>Makes a routine; a popup's button starts it and waits until it is done.</summary>
public delegate IEnumerator<Wait> WaitFunction();
