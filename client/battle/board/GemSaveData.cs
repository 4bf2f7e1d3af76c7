namespace Brindlecove;

/// <summary>One cell of a saved board.</summary>
[Pending("what is in the cell")]
public sealed class GemSaveData;
