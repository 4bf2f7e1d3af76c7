using Engine;

namespace Brindlecove;

/// <summary>Shows which version of the game this is.</summary>
public sealed class TQSetVersionLabel : Component
{
    protected override void OnStart() => Node.Get<Label>()!.Text = $"Ver: {Application.Version} Build: {GameConfig.Build}";
}
