using Engine;

namespace Brindlecove;

/// <summary>
/// Tabs on the top edge of a panel, of which it is a child: <c>new TabRow { Tabs = { { "Buildings", "icon-hammer", buildings }, ... } }</c>
/// A tab shows its contents and hides those of the others. The first one is open whenever the row appears, unless it <see cref="Remembers"/>.
/// </summary>
public sealed class TabRow : Widget
{
    const float Tall = 62, Narrow = 176, Gap = 8, WithIcon = 92, WithoutIcon = 48;

    readonly TQResetTabAdvanced start = new();

    public TabRow()
    {
        (Left, Top) = (24, -Tall + 2);
        Components.Add(start);
        Tabs = new(this);
    }

    public TabList Tabs { get; }

    /// <summary>Stays as it is when it appears again; whoever shows the pages opens a tab.</summary>
    public bool Remembers { set => start.defaultTab = value ? null : Tabs.All.FirstOrDefault(); }

    public TQTabAdvanced this[int index] => Tabs.All[index];

    /// <summary>Opens a tab, or none for -1.</summary>
    public void Select(int index)
    {
        for (var i = 0; i < Tabs.All.Count; i++)
            if (i == index) Tabs.All[i].InitActive();
            else Tabs.All[i].InitInactive();
    }

    public sealed class TabList(TabRow row) : System.Collections.IEnumerable
    {
        internal readonly List<TQTabAdvanced> All = [];

        public void Add(string title, string icon = "", Node? contents = null, TQBadge? badge = null)
        {
            var tab = new PanelTab { tabContents = contents };
            var left = All.Sum(static other => other.button!.Width + Gap);
            row.Children.Add(tab.Make(title, icon, badge, left));
            All.Add(tab);
            foreach (var one in All) one.tabList = [.. All.Where(other => other != one)];
            row.start.defaultTab ??= tab;
            row.Size = new(left + tab.button!.Width, Tall);
        }

        System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => All.GetEnumerator();
    }

    /// <summary>The open tab is a little higher, and its title has no outline.</summary>
    sealed class PanelTab : TQTabAdvanced
    {
        static readonly TextStyle open = Styles.Dark(22), closed = Styles.White(22);

        public Button Make(string title, string picture, TQBadge? badge, float left)
        {
            (label, icon) = (new Label(title, closed), new Sprite(picture) { Height = 32, Active = picture.Length > 0 });
            var width = Math.Max(Narrow, label.WidthOf(title) + (picture.Length > 0 ? WithIcon : WithoutIcon));
            return button = new Button(inactiveTab)
            {
                Name = title, Left = left, Bottom = 0, Width = width, PressedSprite = "menuinactivetabpressed", Components = { this },
                Children =
                {
                    new Stack { Place = new(-1, -5), Children = { icon, label } },
                    badge is null ? null : Corner(badge),
                },
            };
        }

        public override void InitActive()
        {
            label!.Style = open;
            base.InitActive();
            button!.PressedSprite = activeTab;
            button.Still = true;
            button.Height = Tall;
        }

        public override void InitInactive()
        {
            label!.Style = closed;
            base.InitInactive();
            button!.PressedSprite = "menuinactivetabpressed";
            button.Still = false;
            button.Height = Tall - 6;
        }

        static TQBadge Corner(TQBadge badge)
        {
            (badge.Right, badge.Top) = (-4, -8);
            return badge;
        }
    }
}
