using System.Numerics;
using System.Text;
using Engine;

namespace Brindlecove.App;

/// <summary>
/// Finds what is on the screen by what a person would call it: the node's name, the text of a label, or the picture it shows.
/// "Row 3/Buy" is the Buy somewhere below Row 3; "Buy#2" is the second one.
/// </summary>
static class Finder
{
    /// <summary>The first one in sight.</summary>
    public static Node? Seen(string name) => All(name).FirstOrDefault(IsSeen);

    /// <summary>The place where the first one that a finger can get at is touched.</summary>
    public static bool Reachable(string name, out Vector2 place)
    {
        foreach (var node in All(name))
            if (Reachable(node, out place)) return true;
        place = default;
        return false;
    }

    public static bool Reachable(Node node, out Vector2 place)
    {
        place = PlaceOf(node)?.Center ?? default;
        return PlaceOf(node) is not null && IsOnTop(node, place);
    }

    /// <summary>Says why something cannot be touched.</summary>
    public static string Explain(string name)
    {
        if (All(name).FirstOrDefault() is not { } node) return "there is none" + Similar(name);
        if (PlaceOf(node) is not { } box) return $"{node} shows nothing";
        if (!Picture.Contains(box.Center)) return $"{node} is outside the screen";
        if (Ui.Touched(Robot.Flip(box.Center)) is { } other) return $"{other.Node} lies over it";
        return Shown(node) is null ? "something stands in front of it" : $"{node} takes no touches";
    }

    /// <summary>The rectangle of a node in the picture; only a point for things that stand in the world.</summary>
    public static Box? PlaceOf(Node node)
    {
        if (Shown(node) is not { } widget) return SpotOf(node) is { } spot ? new Box(spot.X, spot.Y, 0, 0) : null;
        var area = widget.Area;
        Box? box = null;
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(area.X, area.Y), new(area.Right, area.Y), new(area.X, area.Top), new(area.Right, area.Top)])
        {
            var place = Robot.Flip(Ui.ToPixels(widget.ToScreen(corner)));
            var point = new Box(place.X, place.Y, 0, 0);
            box = box?.With(point) ?? point;
        }
        return box;
    }

    // Where it can be touched: the middle of its collider, or else its own place.
    static Vector2? SpotOf(Node node)
    {
        if (EyeFor(node) is not { } camera) return null;
        if (node.GetBelow<Collider>(alsoInactive: false) is { } collider) return Robot.Flip(camera.ToScreen(collider.Node.ToWorld(collider.Center)));
        return node.GetBelow<Visual>(alsoInactive: false) is { } visual ? Robot.Flip(camera.ToScreen(visual.Node.WorldPosition)) : null;
    }

    static Camera? EyeFor(Node node) => Camera.All.LastOrDefault(camera => (camera.Mask & 1 << node.Layer) != 0);

    /// <summary>The running tree as text: names, what is shown, and where.</summary>
    public static string Tree(Node root)
    {
        var text = new StringBuilder();
        Write(root, 0);
        return text.ToString();

        void Write(Node node, int depth)
        {
            if (!node.IsLive) return;
            text.Append(' ', depth * 2).Append(node.Name);
            foreach (var component in node.Components)
            {
                if (component.GetType().Name != node.Name) text.Append(' ').Append(component.GetType().Name);
                if (!component.Enabled) text.Append("(off)");
            }
            if (node.Get<Label>() is { } label) text.Append($" \"{label.Text}\"");
            if (node.Get<Sprite>() is { SpriteName.Length: > 0 } sprite) text.Append($" [{sprite.SpriteName}]");
            if (node.Get<Widget>() is { } widget && PlaceOf(node) is { } box)
                text.Append($"  {box.X:0},{box.Y:0} {box.Width:0}x{box.Height:0}").Append(widget.SeenAlpha < 0.01f ? " unseen" : "");
            else if ((node.Get<Visual>() ?? (Component?)node.Get<Collider>()) is not null && SpotOf(node) is { } spot) text.Append($"  {spot.X:0},{spot.Y:0}");
            text.AppendLine();
            foreach (var child in node.Children) Write(child, depth + 1);
        }
    }

    static Box Picture => new(0, 0, Screen.Width, Screen.Height);

    static IEnumerable<Node> All(string name)
    {
        var skip = 0;
        if (name.LastIndexOf('#') is > 0 and var mark && int.TryParse(name[(mark + 1)..], out var number)) (name, skip) = (name[..mark], number - 1);
        var found = new List<Node>();
        Gather(Game.Root, name.Split('/'), 0, found);
        return found.Skip(skip);
    }

    static void Gather(Node node, string[] path, int at, List<Node> found)
    {
        foreach (var child in node.Children)
        {
            if (!child.IsLive) continue;
            var matches = Matches(child, path[at]);
            if (matches && at == path.Length - 1) found.Add(child);
            Gather(child, path, matches && at < path.Length - 1 ? at + 1 : at, found);
        }
    }

    static bool Matches(Node node, string name) =>
        node.Name == name || node.Get<Label>()?.Text == name || node.Get<Sprite>()?.SpriteName == name || node.Get<WorldSprite>()?.SpriteName == name || node.Get<Button>()?.NormalSprite == name;

    static bool IsSeen(Node node) =>
        Shown(node) is not { } widget || widget.SeenAlpha > 0.01f && PlaceOf(node) is { } box && box.Meets(Picture);

    // A text on a button is touched through the button, a picture through what lies on it.
    static bool IsOnTop(Node node, Vector2 place)
    {
        if (!Picture.Contains(place)) return false;
        var touched = Ui.Touched(Robot.Flip(place))?.Node;
        if (touched is null && Shown(node) is null)
        {
            if (node.GetBelow<Collider>(alsoInactive: false) is null) return true;
            touched = Collider.Cast(EyeFor(node)!.Through(Robot.Flip(place)), 1 << node.Layer)?.Collider.Node;
        }
        return touched is not null && (touched.IsBelow(node) || node.IsBelow(touched) && !IsCutOff(node, place));
    }

    // Scrolled out of its list, where a touch meets what is behind.
    static bool IsCutOff(Node node, Vector2 place)
    {
        for (var panel = Shown(node)?.Panel; panel is not null; panel = panel.Panel)
            if (panel.Clips && !panel.View.Contains(panel.FromScreen(Ui.FromPixels(Robot.Flip(place))))) return true;
        return false;
    }

    // What stands in the world is touched there, and not at the signs that hang over it.
    static Widget? Shown(Node node) => node.Get<Widget>() ?? (node.Get<Collider>() is null ? node.GetBelow<Widget>(alsoInactive: false) : null);

    static string Similar(string name)
    {
        var all = new List<Node>();
        Walk(Game.Root);
        var close = all.Select(node => node.Name).Where(other => other.Contains(name, StringComparison.OrdinalIgnoreCase) || name.Contains(other, StringComparison.OrdinalIgnoreCase)).Distinct().Take(5).ToList();
        return close.Count == 0 ? "" : $", but there is {string.Join(", ", close)}";

        void Walk(Node node)
        {
            foreach (var child in node.Children)
            {
                if (!child.IsLive) continue;
                all.Add(child);
                Walk(child);
            }
        }
    }
}
