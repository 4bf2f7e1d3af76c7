namespace Brindlecove;

/// <summary>The gem inside a lock or a vine.</summary>
public sealed class PZInnerGem
{
    public GemType gemType;

    /// <summary>The way a rocket flies.</summary>
    public bool isHorizontal;

    /// <summary>Counted from 1; 0 for none.</summary>
    public int colorIndex;
}
