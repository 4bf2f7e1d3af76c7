using Engine;

namespace Brindlecove;

/// <summary>Shows a text that ships with the game.</summary>
public sealed class TQLoadAndDisplayText(string fileName) : Component
{
    protected override void OnStart() => Node.Get<Label>()!.Text = Resources.Text($"TextAssets/{fileName}") ?? "";
}
