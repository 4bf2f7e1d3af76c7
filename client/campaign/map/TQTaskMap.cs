using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using Status = Brindlecove.TQMapTaskButton.TaskStatusType;

namespace Brindlecove;

/// <summary>
/// The campaign: eight cities above one another, with a road from the first level to the last. It opens at the next level to beat, whose
/// popup stands beside the map; in narrow windows it covers a part of it.
/// </summary>
public sealed class TQTaskMap : Panel
{
    /// <summary>The levels count their places in a city that is so wide and high; a city's picture has so many pixels.</summary>
    const float CityUnits = 328, CityPixels = 1024;

    const float Narrow = 1000, LeastMap = 560;

    readonly Widget map = new() { Pivot = Pivots.TopLeft }, land = new(), glows = new(), levels = new();
    readonly ScrollView view = new() { Left = 0, Top = 0, Bottom = 0, WheelStep = 160 };
    readonly TQMapAvatar avatar = new();

    /// <summary>Battles against players, beside the map wherever no level is open.</summary>
    readonly Widget pvpHud = new() { Name = "PvpHud", Right = 0, Top = 0, Bottom = 0, Children = { new TQMyPvpDetails() } };

    TQMapTaskButton? nextTask;

    TQTaskMap()
    {
        Name = "AttackMap";
        Active = false;
        var (rise, fall) = (new TweenAlpha { From = 0, To = 1, Duration = 0.18f }, new TweenAlpha { From = 1, To = 0, Duration = 0.15f });
        var popup = new TQPopup { inTweens = { rise }, outTweens = { fall } };
        foreach (var part in (Component[])[rise, fall, popup, new TQCloseOnBackButton()]) Components.Add(part);
        switcher = new TQMapTaskPopupSwitcher { Covers = Cover };
        foreach (var part in (Widget[])[land, glows, levels, avatar]) map.Children.Add(part);
        view.Children.Add(map);
        Children.Add(new Sprite("pagebg") { Solid = true, Components = { new CoverScreen() } });
        Children.Add(view);
        Children.Add(pvpHud);
        Children.Add(switcher);
        Children.Add(new BackButton { Left = 16, Top = 14 });
        Children.Add(new Stack
        {
            Left = 90, Top = 17, Gap = 8,
            Children =
            {
                new MenuButton("purple", "Players", "icon-sword") { Size = new(154, 56), Style = Styles.White(22), OnClick = ShowPlayers },
                new MenuButton("yellow", "Events", "icon-star") { Size = new(154, 56), Style = Styles.White(22), OnClick = switcher.ShowEvents },
            },
        });
    }

    public static TQTaskMap? instance { get; private set; }

    public readonly Dictionary<int, TQMapTaskButton> taskButtons = [];

    public TQMapTaskPopupSwitcher switcher { get; }

    static bool IsNarrow => Ui.Screen.Width < Narrow;

    static float PanelWidth => IsNarrow ? Ui.Screen.Width : Math.Max(LeastMap, Ui.Screen.Width - TQMapTaskPopup.Room);

    static int Cities => TQDataManager.instance.GetAll<FullCityProto>().Count;

    public static TQTaskMap Make() => instance = new();

    /// <summary>Opens the next level to beat.</summary>
    public void SelectNextTask() => nextTask?.Select();

    // Where the panel covers a part of the map, it comes when it is asked for, and goes again.
    void ShowPlayers()
    {
        pvpHud.Active = !IsNarrow || !pvpHud.Active || switcher.curPopup != TQMapTaskPopupSwitcher.Popup.NONE;
        switcher.Close();
    }

    void Cover(bool isCovered)
    {
        if (!IsNarrow) pvpHud.Node.FadeTo(isCovered ? 0 : 1, 0.2f);
        else if (isCovered) pvpHud.Active = false;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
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
        foreach (var city in TQDataManager.instance.GetAll<FullCityProto>().Values)
        {
            land.Children.Add(new Sprite($"taskmap{city.CityId}"));
            land.Children.Add(new Sprite(city.AttackMapLabelImgName) { Children = { Lettering(city) } });
        }
        foreach (var task in TQDataManager.instance.GetAll<TaskMapElementProto>().Values)
        {
            if (!TQDataManager.instance.Has<FullTaskProto>(task.TaskId)) continue;
            var button = new TQMapTaskButton(task);
            taskButtons.Add(task.TaskId, button);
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

    // All of it follows the width of the map.
    void LayOut()
    {
        var width = PanelWidth;
        var height = Cities * width;
        view.Width = width;
        map.Size = new(width, height);
        for (var i = 0; i < Cities; i++)
        {
            var (picture, sign) = (land.Node.Children[2 * i].Get<Sprite>()!, land.Node.Children[2 * i + 1].Get<Sprite>()!);
            picture.Size = new(width, width + 1);
            picture.Place = new(width / 2, -height + (i + 0.5f) * width);
            var at = SignOf(picture) * (width / CityPixels);
            // The first one stands at the map's end, which nothing may reach beyond.
            sign.Place = new(at.X, -height + Math.Max((i + 1) * width - at.Y, sign.Height / 2));
        }
        foreach (var button in taskButtons.Values) button.Place = new Vector2(button.mapTask.XPos, button.mapTask.YPos) * (width / CityUnits) + new Vector2(0, -height);
        pvpHud.Left = switcher.Left = Ui.Screen.Width - TQMapTaskPopup.Room;
        pvpHud.Node.StopTweens();
        (pvpHud.Active, pvpHud.Alpha) = (!IsNarrow, IsNarrow || switcher.curPopup == TQMapTaskPopupSwitcher.Popup.NONE ? 1 : 0);
    }

    static Vector2 SignOf(Sprite city) => city.Art is { } art ? art.Sign : default;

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
        // Whoever has just won walks on from there.
        if (last is not null) avatar.MoveToNewTask(last);
        ScrollTo(here);
        if (nextTask is not null) After(0.45f, SelectNextTask);
        else avatar.MoveToNewTask(here);
    }

    void ScrollTo(TQMapTaskButton button)
    {
        var hidden = map.Height - view.Height;
        if (hidden > 0) view.SetDragAmount(new(0, Math.Clamp((-button.Place.Y - view.Height / 2) / hidden, 0, 1)));
    }
}
