using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Shows the player's name as soon as it is known.</summary>
public sealed class TQUsernameLabel : Component
{
    protected override void Listen() => Hear(ref TQActionManager.Loading.OnStartup, Show);

    void Show(StartupResponseProto response)
    {
        if (response.Sender is { } user) Node.Get<Label>()?.Text = user.Name;
    }
}
