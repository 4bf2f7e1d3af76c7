using Engine;

namespace Brindlecove.App;

/// <summary>Pages that can be shown alone, by name: <c>--page Splash</c>. Add yours here to look at it while you build it.</summary>
public static class Pages
{
    static readonly Dictionary<string, Func<Node>> all = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Splash"] = SplashPage.Make,
        ["Gallery"] = () => Gallery.Page().Node,
    };

    public static IEnumerable<string> Names => all.Keys;

    public static Node Make(string name) =>
        all.TryGetValue(name, out var make) ? make() : throw new RobotException($"There is no page {name}; there are {string.Join(", ", Names)}");
}
