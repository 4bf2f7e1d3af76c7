using System.Numerics;
using Engine;

namespace Brindlecove.Tests;

/// <summary>Finds what players would call broken: things that leave the screen, texts over texts or too small, controls that cannot be reached.</summary>
public static class LayoutCheck
{
    /// <summary>Looks at a live page on a narrow, a usual and a wide screen, and on half a one.</summary>
    public static void FitsEveryScreen(Node page)
    {
        foreach (var (width, height) in new[] { (960, 720), (960, 1080), (1280, 720), (1680, 720) })
        {
            Screen.Resize(width, height);
            Game.Step(1 / 60f);
            Game.Step(1 / 60f);
            Assert.True(Faults(page) is [], $"{width}x{height}:\n{string.Join("\n", Faults(page))}");
        }
    }

    public static List<string> Faults(Node page)
    {
        var widgets = new List<Widget>();
        page.GetAllBelow(widgets, alsoInactive: false);
        widgets.RemoveAll(widget => widget is Panel { Clips: false } || widget.SeenAlpha < 0.01f || IsClipped(widget) || widget.Node.Get<CoverScreen>() is not null);

        var faults = new List<string>();
        var screen = Ui.Screen.Grow(1);
        foreach (var widget in widgets)
        {
            var box = OnScreen(widget);
            if (!screen.Contains(new(box.X, box.Y)) || !screen.Contains(new(box.Right, box.Top)))
                faults.Add($"{Describe(widget)} leaves the screen");
            if (widget.Node.Get<IClick>() is not null && TouchedAt(box.Center) is var touched && touched?.Node.IsBelow(widget.Node) != true)
                faults.Add($"{Describe(widget)} is covered by {(touched is null ? "nothing that can be touched" : Describe(touched))}");
        }
        foreach (var list in widgets.OfType<ScrollView>())
            if (Math.Min(list.Width, list.Height) < 40 && list.Node.Children.Count > 0) faults.Add($"{Describe(list)} has no room for what it holds");
        var labels = widgets.OfType<Label>().Where(label => label.Text.Trim().Length > 0).ToList();
        faults.AddRange(labels.Where(label => label.PrintedLetters < 13).Select(label => $"{Describe(label)} is too small to read"));
        for (var i = 0; i < labels.Count; i++)
            for (var j = i + 1; j < labels.Count; j++)
                if (Letters(labels[i]).Meets(Letters(labels[j]))) faults.Add($"{Describe(labels[i])} runs into {Describe(labels[j])}");
        return faults;
    }

    static Widget? TouchedAt(Vector2 point) => Ui.Touched(Ui.ToPixels(point));

    // What a scroll view holds may be outside of it, and may be cut.
    static bool IsClipped(Widget widget)
    {
        for (var panel = widget.Panel; panel is not null; panel = panel.Panel)
            if (panel.Clips) return true;
        return false;
    }

    // A list that has scrolled is seen where it was.
    static Box OnScreen(Widget widget) => Between(widget, widget is Panel panel ? panel.View : widget.Area);

    // The room between lines and beside the letters may overlap.
    static Box Letters(Label label) => Between(label, Box.Around(label.Area.Center, label.PrintedSize)).Grow(-4);

    static Box Between(Widget widget, Box area)
    {
        var (a, b) = (widget.ToScreen(new(area.X, area.Y)), widget.ToScreen(new(area.Right, area.Top)));
        return new Box(a.X, a.Y, 0, 0).With(new Box(b.X, b.Y, 0, 0));
    }

    static string Describe(Widget widget) => widget is Label label ? $"\"{label.Text}\"" : $"{widget.Node}";
}
