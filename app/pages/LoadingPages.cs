using Engine;

namespace Brindlecove.App;

/// <summary>What stands over the town while something is on its way.</summary>
static class LoadingPages
{
    [Page("Nothing")]
    public static Node Nothing() => new("Nothing");

    [Page("Name")]
    public static Node Name() => TQCreateUserPopup.Make().Node;

    [Page("Loading")]
    public static Node OverTown()
    {
        var screen = TQLoadingScreen.Make();
        screen.Node.Active = true;
        return new Node("Page") { Children = { TownScene.Make(), screen.Node } };
    }
}
