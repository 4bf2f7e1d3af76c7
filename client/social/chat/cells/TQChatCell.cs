using Engine;

namespace Brindlecove;

/// <summary>What stands below the words of a bubble, as wide as they are, or wider.</summary>
public abstract class TQChatCell : Widget
{
    protected TQChatCell(float narrowest, float height) => (Narrowest, Height) = (narrowest, height);

    public float Narrowest { get; }
}
