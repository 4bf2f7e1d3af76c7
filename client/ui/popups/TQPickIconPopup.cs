using Engine;

namespace Brindlecove;

/// <summary>The icons that a squad can choose from; the screen that wants one hears of it by <c>UI.OnChangeClanIcon</c>.</summary>
public sealed class TQPickIconPopup : Component
{
    const int Icons = 18, PerLine = 6;

    readonly List<TQPickIconEntry> badges = [];

    public required Grid grid { get; init; }

    /// <summary>Lies behind the icon that was picked.</summary>
    public required Node selectionBg { get; init; }

    public static PopupWindow Make()
    {
        var selection = new Sprite("cardselected") { Size = new(96, 96), Active = false };
        var grid = new Grid { Pivot = Pivots.Center, CellWidth = 92, CellHeight = 100, MaxPerLine = PerLine, Place = new(0, -16) };
        var window = new PopupWindow("Pick an Icon", PopupWindow.Medium) { Children = { new Node("Selection") { Children = { selection } }, grid } };
        window.Components.Add(new TQPickIconPopup { grid = grid, selectionBg = selection.Node });
        return window;
    }

    public void Init()
    {
        for (var id = 1; id <= Icons; id++) AddClanIcon(id);
        grid.Reposition();
    }

    public void AddClanIcon(int iconId)
    {
        var entry = TQPoolManager.instance.Get<TQPickIconEntry>(TQPickIconEntry.Template, grid.Node);
        entry.Init(iconId, selectionBg);
        entry.Node.Scale = System.Numerics.Vector3.One;
        badges.Add(entry);
    }

    protected override void OnEnable() => Init();

    protected override void OnDisable()
    {
        // The frame lies on the icon that was picked, and must not go with it.
        selectionBg.Active = false;
        selectionBg.Parent = Node;
        foreach (var badge in badges) badge.Pool();
        badges.Clear();
    }
}
