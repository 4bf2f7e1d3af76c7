using Engine;

namespace Brindlecove;

public static class TQPoolable
{
    /// <summary>Puts the whole object that this component belongs to back into its pool.</summary>
    public static void Pool(this Component component) => TQPoolManager.instance.Pool(component.Node);
}
