using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using SkiaSharp;
using Popup = Brindlecove.TQMapTaskPopupSwitcher.Popup;
using Status = Brindlecove.TQMapTaskButton.TaskStatusType;

namespace Brindlecove;

/// <summary>
/// The campaign: eight cities above one another, with a road from the first level to the last. It opens at the next level to beat, whose
/// popup stands beside the road.
/// </summary>
public sealed class TQTaskMap : Panel
{
    /// <summary>The levels count their places in a city that is so wide and high.</summary>
    const float CityUnits = 328;

    /// <summary>Signs that are made for a road so wide get smaller beside a narrower one.</summary>
    const float SignedWidth = 640, FromRoad = 52;

    /// <summary>Levels of this section are there to try skills in; the map does not lead to them.</summary>
    public const string SKILL_SECTION = "test me real good";

    /// <summary>How far the way back reaches from the left.</summary>
    public const float Corner = 84;

    /// <summary>The clouds beside the road, which reach over its edge.</summary>
    const float BankWidth = MapPopup.Room - 24, Overhang = 84, CloudStep = 92;

    static readonly Color firstGround = Color.Hex(0xa2db64), lastGround = Color.Hex(0xb894c4);

    readonly Widget map = new() { Pivot = Pivots.TopLeft }, land = new(), signs = new(), glows = new(), levels = new();
    readonly MapRoad road = new();
    readonly ScrollView view = new() { Left = 0, Right = 0, Top = 0, Bottom = 0, WheelStep = 160 };
    readonly TQMapAvatar avatar;
    readonly Widget ways;

    /// <summary>The country goes on where the map is pulled beyond its ends.</summary>
    readonly ColorBox ground = new() { Inset = 0, Solid = true };

    /// <summary>What stands beside the road stands out from the country, which is only mirrored there: two shades, so that nobody looks at it.</summary>
    readonly Widget shade = CloudBank();

    static Art? clouds;

    static Widget CloudBank() => new()
    {
        Right = 0, Top = 0, Bottom = 0, Width = BankWidth,
        Children = { new ColorBox(Color.Hex(0xcfcbee)) { Inset = 0 }, new Sprite { Art = clouds ??= Clouds(), Mode = SpriteMode.Tiled, Left = -Overhang, Right = 0, Top = 0, Bottom = 0 } },
    };

    /// <summary>Each of them by itself would cost more in every frame than all the rest of the map.</summary>
    static Art Clouds()
    {
        var (cloud, size) = (Art.Find("mapcloud").Picture, new Vector2(BankWidth + Overhang, 2 * CloudStep));
        return new Art { Name = "cloud bank", Size = size, Picture = Art.Record(size, Draw) };

        void Draw(SKCanvas canvas)
        {
            for (var row = 0; row < 3; row++)
            {
                using var shade = SKColorFilter.CreateBlendMode(new SKColor(Color.Mix(Color.White, Color.Hex(0xb9b5e2), row * 0.3f).ToArgb()), SKBlendMode.Modulate);
                using var paint = new SKPaint { ColorFilter = shade };
                // Those above and below reach into it, so that it goes on without a seam.
                for (var i = -3; i < 3; i++)
                {
                    var place = SKMatrix.CreateScaleTranslation(0.9f, 0.9f, 17 + row * 84 + (i + row & 1) * 26, -60 + i * CloudStep + row * 34);
                    canvas.DrawPicture(cloud, place, paint);
                }
            }
        }
    }

    /// <summary>Battles against players, beside the road wherever no level is open.</summary>
    readonly Widget pvpHud = new() { Name = "PvpHud", Right = 0, Top = MapPopup.Head, Bottom = 0, Children = { new TQMyPvpDetails() } };

    TQMapTaskButton? nextTask;

    /// <summary>Chooses the next level, unless the player is quicker.</summary>
    Routine? choosing;

    TQTaskMap()
    {
        Name = "AttackMap";
        Active = false;
        var (rise, fall) = (new TweenAlpha { From = 0, To = 1, Duration = 0.18f }, new TweenAlpha { From = 1, To = 0, Duration = 0.15f });
        var popup = new TQPopup { inTweens = { rise }, outTweens = { fall } };
        foreach (var part in (Component[])[rise, fall, popup, new TQCloseOnBackButton()]) Components.Add(part);
        switcher = new TQMapTaskPopupSwitcher { Covers = Cover };
        avatar = new TQMapAvatar { Way = Way };
        foreach (var part in (Widget[])[land, signs, road, glows, levels, avatar]) map.Children.Add(part);
        view.Children.Add(map);
        view.OnClipMove = _ => ground.Color = -view.ClipOffset.Y > map.Height / 2 ? firstGround : land.Node.Children[^1].Get<MapCity>()!.Seen(lastGround);
        ways = new Widget
        {
            Right = 0, Height = 56,
            Children =
            {
                new Stack
                {
                    Gap = 8,
                    Children =
                    {
                        new MenuButton("purple", "Players", "icon-sword") { Size = new(154, 56), Style = Styles.White(22), OnClick = switcher.Close },
                        new MenuButton("yellow", "Events", "icon-star") { Size = new(154, 56), Style = Styles.White(22), OnClick = switcher.ShowEvents },
                    },
                },
            },
        };
        foreach (var part in (Widget[])[ground, view, shade, pvpHud, switcher, ways, new BackButton { Left = 16, Top = 14 }]) Children.Add(part);
    }

    public static TQTaskMap? instance { get; private set; }

    public readonly Dictionary<int, TQMapTaskButton> taskButtons = [];

    public TQMapTaskPopupSwitcher switcher { get; }

    /// <summary>What the popups leave to the road.</summary>
    public static float PanelWidth => Ui.Screen.Width - MapPopup.Room;

    static IReadOnlyCollection<FullCityProto> Cities => TQDataManager.instance.GetAll<FullCityProto>().Values;

    public static TQTaskMap Make() => instance = new();

    /// <summary>Does what would hold up the first tap: paints in the background what the player will see, and brings all parts to life once, unseen.</summary>
    public static void GetReady()
    {
        if (Cities.Count == 0) return;
        var popups = TQPopupManager.instance.popups;
        if (popups.attackMap is null)
        {
            popups.attackMap = Make().Node;
            UiRoot.Instance.PopupLayer.Children.Add(popups.attackMap);
            popups.attackMap.Active = true;
            popups.attackMap.Active = false;
            popups.attackMap.Parent = null;
        }
        var won = TQQuestManager.instance!.taskDict;
        var next = TQDataManager.instance.GetAll<TaskMapElementProto>().Values.FirstOrDefault(task => !won.ContainsKey(task.TaskId));
        var seen = Cities.Skip((next is null ? Cities.Count : (int)(next.YPos / CityUnits)) - 1).Take(3).ToList();
        Atlas.Prepare([.. seen.Select(city => $"taskmap{city.CityId}"), .. seen.SelectMany(city => MapLife.Pictures(city.CityId)), "mapcloud", "mapdot"], Screen.Scale * PanelWidth / MapCity.Side);
        Atlas.Prepare(
        [
            .. seen.Select(city => city.AttackMapLabelImgName), "openearth", "lockedcity", "bossplate", "lockedboss", "mapavatarframe", "mapglowring",
            "itemsquare", "backbutton", "closebutton", "searchfield", "youwonitembg", "youwonitemborder", "moneystack", .. TQMyPvpDetails.Pictures,
        ]);
    }

    /// <summary>Opens the next level to beat.</summary>
    public void SelectNextTask() => nextTask?.Select();

    /// <summary>Opens the furthest level that the player can fight and in which this Zindle lives. Without one the map opens the next level, as always.</summary>
    public void SelectTaskAgainst(int monsterId)
    {
        var there = taskButtons.Values.LastOrDefault(button => button.Status != Status.Locked && TQDataManager.instance.Get<FullTaskProto>(button.mapTask.TaskId)!.MonsterIds.Contains(monsterId));
        if (there is null) return;
        choosing?.Stop();
        ScrollTo(there);
        choosing = After(0.12f, there.Select);
    }

    void Cover(bool isCovered)
    {
        choosing?.Stop();
        pvpHud.Node.FadeTo(isCovered ? 0 : 1, 0.2f);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Ui.Cover = this;
        if (taskButtons.Count == 0) Build();
        LayOut();
        SetupTasks();
    }

    protected override void OnResize()
    {
        base.OnResize();
        if (taskButtons.Count == 0) return;
        LayOut();
        if (avatar.StandAgain() is { } here) ScrollTo(here);
    }

    void Build()
    {
        foreach (var city in Cities)
        {
            land.Children.Add(new MapCity(city.CityId));
            signs.Children.Add(new Sprite(city.AttackMapLabelImgName) { Children = { Lettering(city) } });
        }
        foreach (var task in TQDataManager.instance.GetAll<TaskMapElementProto>().Values)
        {
            if (task.SectionName == SKILL_SECTION || !TQDataManager.instance.Has<FullTaskProto>(task.TaskId)) continue;
            var button = new TQMapTaskButton(task);
            taskButtons.Add(task.TaskId, button);
            road.Add(new Vector2(task.XPos, task.YPos) * (MapCity.Side / CityUnits));
            glows.Children.Add(button.Glow);
            levels.Children.Add(button);
        }
    }

    // The signs have their room for letters each in another place.
    static Label Lettering(FullCityProto city)
    {
        var label = new Label(city.Name, Styles.White(22));
        if (Art.Find(city.AttackMapLabelImgName) is not { Lettering: { Width: > 0 } room } sign) return label;
        label.Place = new(room.Center.X - sign.Size.X / 2, sign.Size.Y / 2 - room.Center.Y);
        label.Width = room.Width;
        return label;
    }

    // All of it follows the width of the road.
    void LayOut()
    {
        var width = PanelWidth;
        var (height, scale) = (Cities.Count * width, width / MapCity.Side);
        map.Size = new(Ui.Screen.Width, height);
        for (var i = 0; i < Cities.Count; i++)
        {
            var (city, sign) = (land.Node.Children[i].Get<MapCity>()!, signs.Node.Children[i].Get<Sprite>()!);
            (city.Scale, city.Place) = (scale, new(width / 2, -height + (i + 0.5f) * width));
            var at = city.Sign * scale;
            sign.Scale = Math.Min(1, width / SignedWidth);
            // The first one stands at the map's end, which nothing may reach beyond, and so leaves the road its room at the side.
            sign.Place = new(at.X + (i == 0 ? FromRoad * sign.Scale : 0), -height + Math.Max((i + 1) * width - at.Y, sign.Height * sign.Scale / 2));
        }
        (road.Scale, road.Place) = (scale, new(0, -height));
        foreach (var button in taskButtons.Values) button.Place = OnMap(new Vector2(button.mapTask.XPos, button.mapTask.YPos) * (MapCity.Side / CityUnits));
        pvpHud.Left = switcher.Left = ways.Left = width;
        // They stay with what stands below them, in the middle of a high window.
        ways.Top = 10 + Math.Max(0, (Ui.Screen.Height - MapPopup.Head - MapPopup.High) / 2);
    }

    Vector2 OnMap(Vector2 onRoad) => onRoad * road.Scale + road.Place;

    IEnumerable<Vector2> Way(TQMapTaskButton from, TQMapTaskButton to)
    {
        var all = taskButtons.Values.ToList();
        return road.Way(all.IndexOf(from), all.IndexOf(to)).Select(OnMap);
    }

    void SetupTasks()
    {
        nextTask = null;
        TQMapTaskButton? last = null;
        var won = TQQuestManager.instance!.taskDict;
        foreach (var button in taskButtons.Values)
        {
            var task = TQDataManager.instance.Get<FullTaskProto>(button.mapTask.TaskId)!;
            button.Status = won.ContainsKey(task.TaskId) ? Status.Completed : task.PrerequisiteTaskId != 0 && !won.ContainsKey(task.PrerequisiteTaskId) ? Status.Locked : Status.Undefeated;
            if (button.Status == Status.Completed) last = button;
            if (button.Status == Status.Undefeated) nextTask = button;
        }
        if ((nextTask ?? last) is not { } here) return;
        ShowProgress(here);
        // Whoever has just won walks on from there.
        if (!avatar.Stands && last is not null) avatar.MoveToNewTask(last);
        ScrollTo(here);
        pvpHud.Node.StopTweens();
        pvpHud.Alpha = nextTask is null ? 1 : 0;
        if (nextTask is null) avatar.MoveToNewTask(here);
        else choosing = After(0.12f, SelectNextTask);
    }

    // What is new since the player looked last is seen to happen.
    void ShowProgress(TQMapTaskButton here)
    {
        var isNews = avatar.Stands;
        road.Reach(taskButtons.Values.ToList().IndexOf(here), isNews);
        for (var i = 0; i < Cities.Count; i++) land.Node.Children[i].Get<MapCity>()!.Open(i <= (int)(here.mapTask.YPos / CityUnits), isNews);
    }

    void ScrollTo(TQMapTaskButton button)
    {
        var hidden = map.Height - view.Height;
        if (hidden > 0) view.SetDragAmount(new(0, Math.Clamp((-button.Place.Y - view.Height / 2) / hidden, 0, 1)));
    }
}
