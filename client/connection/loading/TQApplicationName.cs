/*
 * Copies Application.Name into the node's Label once, when the component starts.
 */
using Engine;

namespace Brindlecove;

/// <summary>Shows the game's name.</summary>
public sealed class TQApplicationName : Component
{
    protected override void OnStart() => Node.Get<Label>()!.Text = Application.Name;
}
