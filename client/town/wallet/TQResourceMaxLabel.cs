/*
 * Shows the maximum of one resource in its node's label, read from the manager when enabled and
 * again at each announcement of new maxima.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Writes how much the storages hold of a resource.</summary>
public sealed class TQResourceMaxLabel : Component
{
    public ResourceType resourceType;

    Label? maxLabel;

    protected override void OnCreate() => maxLabel = Node.Get<Label>();

    protected override void Listen() => Hear(ref TQActionManager.UI.OnSetResourceMaxima, OnSetResourceMaxima);

    protected override void OnEnable() => OnSetResourceMaxima(TQResourceManager.maxes);

    /// <summary>
    /// Without a label the lookup is skipped as well; with one, a resource missing from the table
    /// throws.
    /// </summary>
    void OnSetResourceMaxima(Dictionary<ResourceType, int> maxes) => maxLabel?.Text = $" Max: {TQUtil.CommafyNumber(maxes[resourceType])}";
}
