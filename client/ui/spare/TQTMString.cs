using Engine;

namespace Brindlecove;

/// <summary>Puts the name of the game before the text of its label.</summary>
public sealed class TQTMString : Component
{
    protected override void OnStart()
    {
        if (Node.Get<Label>() is { } label) label.Text = Application.Name + label.Text;
    }
}
