using Engine;

namespace Brindlecove;

/// <summary>
/// Tabs on the top edge of a panel, of which it is a child: <c>new TabRow { Tabs = { { "Buildings", "icon-hammer", buildings }, ... } }</c>
/// A tab shows its contents and hides those of the others. The first one is open whenever the row appears.
/// </summary>
public sealed class TabRow : Widget
{
    const float Tall = 62, Step = 184;

    readonly TQResetTabAdvanced start = new();

    public TabRow()
    {
        (Left, Top) = (24, -Tall + 2);
        Components.Add(start);
        Tabs = new(this);
    }

    public TabList Tabs { get; }

    public TQTabAdvanced this[int index] => Tabs.All[index];

    public sealed class TabList(TabRow row) : System.Collections.IEnumerable
    {
        internal readonly List<TQTabAdvanced> All = [];

        public void Add(string title, string icon = "", Node? contents = null, TQBadge? badge = null)
        {
            var tab = new PanelTab { tabContents = contents };
            row.Children.Add(tab.Make(title, icon, badge, All.Count * Step));
            All.Add(tab);
            foreach (var one in All) one.tabList = [.. All.Where(other => other != one)];
            row.start.defaultTab ??= tab;
            row.Size = new(All.Count * Step - 8, Tall);
        }

        System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => All.GetEnumerator();
    }

    /// <summary>The open tab is a little higher, and its title has no outline.</summary>
    sealed class PanelTab : TQTabAdvanced
    {
        static readonly TextStyle open = Styles.Dark(22), closed = Styles.White(22);

        public Button Make(string title, string picture, TQBadge? badge, float left)
        {
            label = new Label(title, closed);
            return button = new Button(inactiveTab)
            {
                Name = title, Left = left, Bottom = 0, Width = Step - 8, PressedSprite = "menuinactivetabpressed", Components = { this },
                Children =
                {
                    new Stack { Place = new(-1, -5), MaxWidth = Step - 32, Children = { new Sprite(picture) { Height = 32, Active = picture.Length > 0 }, label } },
                    badge is null ? null : Corner(badge),
                },
            };
        }

        public override void InitActive()
        {
            label!.Style = open;
            base.InitActive();
            button!.PressedSprite = activeTab;
            button.Height = Tall;
        }

        public override void InitInactive()
        {
            label!.Style = closed;
            base.InitInactive();
            button!.PressedSprite = "menuinactivetabpressed";
            button.Height = Tall - 6;
        }

        static TQBadge Corner(TQBadge badge)
        {
            (badge.Right, badge.Top) = (-4, -8);
            return badge;
        }
    }
}
