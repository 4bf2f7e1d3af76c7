using Engine;

namespace Brindlecove;

/// <summary>Replaces tags in the text of its label.</summary>
public sealed class TQTagReplace : Component
{
    public List<string> tagList = [];

    protected override void OnStart()
    {
        if (Node.Get<Label>() is not { } label) return;
        foreach (var tag in tagList) label.Text = label.Text.Replace(tag, TQStringTagsManager.getValue(tag));
    }
}
