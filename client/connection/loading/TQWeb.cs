using Engine;

namespace Brindlecove;

/// <summary>Opens a page outside the game when its node is tapped; the player stays logged in meanwhile.</summary>
public sealed class TQWeb(string url) : Component, IClick
{
    void IClick.OnClick()
    {
        ZIVLoader.instance!.is_showingWebView = true;
        Device.Open(url);
    }
}
