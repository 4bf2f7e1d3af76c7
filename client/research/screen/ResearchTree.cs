using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The lines of one domain, in rows from the first steps to the last, joined to what they build on. A tree is made when it is first opened,
/// and read anew whenever it opens again.
/// </summary>
public sealed class ResearchTree : Widget
{
    const float RowHeight = 196, LineStart = 180, Edge = 16, Margin = 12, BarRoom = 24;

    readonly ScrollView view = new() { Left = Margin, Right = Margin + BarRoom, Top = 14, Bottom = 28 };
    readonly Dictionary<ResearchDomain, DomainTree> researchTrees = [];
    readonly BottomInfoTab[] bottomTabs;
    int inActiveTab;

    public ResearchTree()
    {
        Inset = 0;
        // A tree that stands in the middle leaves room above that scrolls with it.
        view.Children.Add(new Widget { Pivot = Pivots.TopLeft, Size = new(1, 1), Touchable = false });
        bottomTabs = [new(this) { Active = false }, new(this) { Active = false }];
        var bar = view.VerticalBar = new ScrollBar("scrolltrack", "scrollthumb") { Right = 20, Top = 20, Bottom = 24, Width = 20 };
        Children.Add(new Sprite("itemsquare") { Left = Edge, Right = Edge, Top = 12, Bottom = 12, Children = { view, bar, bottomTabs[0], bottomTabs[1] } });
    }

    public ResearchDomain currentDomain { get; private set; } = ResearchDomain.NoDomain;

    public ResearchNodeEntry? currentSelectedNode { get; private set; }

    static TQResearchManager Manager => TQResearchManager.Instance!;

    IEnumerable<ResearchNodeEntry> Nodes => researchTrees.TryGetValue(currentDomain, out var tree) ? tree.Nodes : [];

    public void Init(ResearchDomain domain)
    {
        currentDomain = domain;
        if (!researchTrees.ContainsKey(domain)) researchTrees.Add(domain, Build(domain));
        foreach (var (other, tree) in researchTrees) tree.Root.Active = other == domain;
        foreach (var tab in bottomTabs) tab.Drop();
        LayOut();
        RefreshActiveTree();
        view.ResetPosition();
    }

    /// <summary>Reads all of it anew: a rank, a lock, a building may have changed.</summary>
    public void RefreshActiveTree()
    {
        foreach (var node in Nodes) node.Refresh();
        if (currentSelectedNode is { } selected && bottomTabs.Any(tab => tab.Active && tab.entry == selected)) Select(selected);
    }

    public void Select(ResearchNodeEntry node)
    {
        foreach (var other in Nodes)
        {
            other.SetNormal();
            if (other != node) other.SetGreyMode();
        }
        if (node.unlocked) node.SetBlueMode();
        else
        {
            node.HighlightBranch();
            node.SetRedMode();
        }
        if (currentSelectedNode != node || !bottomTabs[1 - inActiveTab].Active) OpenBottomTab(node);
        else bottomTabs[1 - inActiveTab].Init(node);
        currentSelectedNode = node;
        Uncover(node);
    }

    // What was tapped must not lie behind what is told of it.
    void Uncover(ResearchNodeEntry node)
    {
        var scale = node.Node.Parent!.Scale.Y;
        var covered = (RowHeight / 2 - node.Place.Y) * scale - node.Node.Parent.Place.Y + view.ClipOffset.Y - (view.Height - BottomInfoTab.Room);
        if (covered > 0) view.CurrentMomentum = new(0, covered / (view.MomentumAmount * 0.1f));
    }

    public void OpenInfo(ResearchNodeEntry node) => TQResearchScreen.Instance?.OpenInfo(Manager.GetCurrentResearchForResearchProto(node.AssociatedResearch));

    void OpenBottomTab(ResearchNodeEntry node)
    {
        bottomTabs[inActiveTab].Init(node);
        inActiveTab = 1 - inActiveTab;
        bottomTabs[inActiveTab].CloseTab();
    }

    // What belongs together stands in one column, by its priority; a row is a tier.
    DomainTree Build(ResearchDomain domain)
    {
        var lines = (Manager.ResearchTreeByType.GetValueOrDefault(domain) ?? []).Keys.Select(name => Manager.GetCurrentResearchForResearchName(name)!).ToList();
        var columns = lines.Select(research => research.Priority).Distinct().Order().ToList();
        var rows = lines.Select(Manager.GetTierForResearch).Distinct().Order().ToList();
        var nodes = lines.ConvertAll(research => new ResearchNodeEntry(this, research)
        {
            Place = new((columns.IndexOf(research.Priority) - (columns.Count - 1) / 2f) * ResearchNodeEntry.Room, -(rows.IndexOf(Manager.GetTierForResearch(research)) + 0.5f) * RowHeight),
        });
        // The tabs at the foot must not cover the last row.
        var root = new Widget { Children = { new Widget { Pivot = Pivots.Top, Size = new(columns.Count * ResearchNodeEntry.Room, rows.Count * RowHeight + BottomInfoTab.Room) } } };
        foreach (var node in nodes) AddBranches(root, node, nodes);
        foreach (var node in nodes) root.Children.Add(node);
        view.Children.Add(root);
        return new(root, nodes, new(columns.Count * ResearchNodeEntry.Room, rows.Count * RowHeight + BottomInfoTab.Room));
    }

    // In narrow windows all of it is a little smaller. The view follows this widget only later.
    void LayOut()
    {
        if (!researchTrees.TryGetValue(currentDomain, out var tree)) return;
        var room = Width - 2 * (Edge + Margin) - BarRoom;
        var scale = Math.Min(1, room / tree.Size.X);
        tree.Root.Scale = scale;
        tree.Root.Place = new(room / 2, -Math.Max(0, Height - 52 - tree.Size.Y * scale) / 2);
    }

    static void AddBranches(Widget root, ResearchNodeEntry node, List<ResearchNodeEntry> all)
    {
        foreach (var name in Manager.GetPrereqResearchNames(node.AssociatedResearch))
        {
            if (all.Find(other => other.AssociatedResearch.Name == name) is not { } parent) continue;
            var (from, to) = (parent.Place, node.Place);
            var (top, bottom) = (from.Y + RowHeight / 2 - LineStart, to.Y + RowHeight / 2 - 12);
            var branch = new Branch(to.X - from.X, top - bottom) { Place = new((from.X + to.X) / 2, (top + bottom) / 2) };
            root.Children.Add(branch);
            node.AddToParent(parent, branch);
        }
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Research.OnResearchStart, Refresh);
        Hear(ref TQActionManager.Research.OnResearchComplete, Refresh);
    }

    protected override void OnResize()
    {
        base.OnResize();
        LayOut();
        view.FitContent();
    }

    void Refresh(ResearchProto changed) => RefreshActiveTree();

    sealed record DomainTree(Widget Root, List<ResearchNodeEntry> Nodes, System.Numerics.Vector2 Size);
}
