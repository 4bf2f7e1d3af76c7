/*
 * Swaps the row of buttons when the selection in the town changes. A selection event only stores
 * the building and sends the old row away; Update waits until no old button is live, then fills
 * the row from the stored building and forgets it. The buttons come from a pool, are laid out by
 * SortButtons and act on taps themselves. A row must be filled while the building is still stored,
 * because AddButton passes on that field and not an argument.
 */
using Com.Sorvik.Proto;
using Engine;
using Mode = Brindlecove.TQTaskButton.Mode;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>What can be done with the selected building, at the foot of the town. The next row comes when the last one has left.</summary>
public sealed class TQTaskBar : Component, IUpdate
{
    /// <summary>
    /// TQTaskButton takes its size from these and half the gap as its touch margin, so a change
    /// here moves both the layout and the touch areas.
    /// </summary>
    public const float BUTTON_WIDTH = 96, BUTTON_HEIGHT = 96, Gap = 6;

    const float NameAbove = -50, ArrowsHeight = 70;

    public static TQTaskBar? instance { get; private set; }

    /// <summary>
    /// Holds the leaving buttons too, because Update looks here to learn whether the last one has
    /// gone.
    /// </summary>
    public readonly List<TQTaskButton> taskButtons = [];

    /// <summary>The next team button gets an arrow.</summary>
    public bool manageTeamNeedsArrow;

    readonly Label topText = new("", Styles.White(26)) { Top = NameAbove, Left = 0, Right = 0 };
    readonly Widget taskButtonGrid = new() { Inset = 0 };
    readonly TweenAlpha tweenAlph = new() { From = 0, To = 1, Duration = 0.15f };
    /// <summary>Where all upgrades are begun.</summary>
    public readonly Node upgradePopup = TQBuildingUpgradePopup.Make().Node;

    /// <summary>
    /// At most one of these two is set, and only while a selection waits for its row.
    /// </summary>
    TQBuilding? currBuilding;
    TQStaticBuilding? currStaticBuilding;

    /// <summary>Between the buttons that are always there.</summary>
    public static Node Make()
    {
        var bar = new TQTaskBar();
        return new Panel
        {
            Name = "TaskBar", Components = { bar, bar.tweenAlph },
            Children = { new Widget { Left = 240, Right = 310, Bottom = 16, Height = BUTTON_HEIGHT, Children = { bar.taskButtonGrid, bar.topText } } },
        }.Node;
    }

    /// <summary>
    /// With null the old row leaves and none follows, since Update then finds nothing waiting.
    /// </summary>
    public void OnBuildingSelect(TQBuilding? building)
    {
        (currBuilding, currStaticBuilding) = (building, null);
        Leave();
    }

    public void OnStaticBuildingSelect(TQStaticBuilding? building)
    {
        (currStaticBuilding, currBuilding) = (building, null);
        Leave();
    }

    public void CloseTaskBar()
    {
        topText.Text = "";
        MoveButtons();
    }

    public void MoveButtons()
    {
        foreach (var button in taskButtons) button.Pool();
    }

    public TQTaskButton AddButton(Mode mode)
    {
        var button = TQPoolManager.instance.Get<TQTaskButton>(TQTaskButton.Template, taskButtonGrid.Node);
        // A pooled button may have served another building before, so Setup has to give it its
        // mode, building and popup anew.
        button.Setup(mode, currBuilding, mode is Mode.UPGRADE or Mode.FINISH or Mode.INFO or Mode.FIX_LAB ? upgradePopup : null);
        taskButtons.Add(button);
        return button;
    }

    public void SortButtons()
    {
        for (var i = 0; i < taskButtons.Count; i++)
        {
            // The row is centred on zero in steps of 102: two buttons stand at -51 and 51, three
            // at -102, 0 and 102. The place is set before Enter, which takes the current position
            // as the end of its movement.
            taskButtons[i].bg.Place = new((i - (taskButtons.Count - 1) / 2f) * (BUTTON_WIDTH + Gap), 0);
            taskButtons[i].Enter(i);
        }
    }

    public void SetBuildingButtons(TQBuilding building)
    {
        topText.Text = "";
        if (building.isHovering) return;
        if (building.locallyOwned && !AddOwnButtons(building)) return;
        // This stands outside the test for ownership, so an obstacle gets its button even when it
        // is not locally owned.
        if (building.obstacle is { } obstacle) AddButton(obstacle.isRemoving ? Mode.FINISH : Mode.REMOVE_OBSTACLE);
        SortButtons();
        topText.Text = TitleOf(building);
    }

    public void SetStaticBuildingButtons(TQStaticBuilding building)
    {
        topText.Text = TQStaticBuilding.nameDictionary[building.buildingType];
        AddButton(Mode.LEADERBOARD);
        // The second board is offered only while there is a current tournament. Both buttons are
        // set up without a building, as currBuilding is null here.
        if (TQClanEventManager.Instance?.currentTournament is not null) AddButton(Mode.CLAN_LEADERBOARD);
        SortButtons();
    }

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Town.OnBuildingSelect, OnBuildingSelect);
        Hear(ref TQActionManager.Town.OnStaticBuildingSelect, OnStaticBuildingSelect);
    }

    protected override void OnEnable() => topText.Text = "";

    void IUpdate.Update()
    {
        // The name makes room for an arrow.
        var top = TQTutorialArrow.IsAbove(taskButtonGrid.Node) ? NameAbove - ArrowsHeight : NameAbove;
        // The top is -50, or -120 below an arrow, and is written only when it changes.
        if (topText.Top != top) topText.Top = top;
        if (currBuilding is null && currStaticBuilding is null) return;
        foreach (var button in taskButtons)
            if (button.Node.IsLive) return;
        // The list may be emptied only now: cleared earlier, it would let the new row come in over
        // buttons that are still leaving.
        taskButtons.Clear();
        if (currBuilding is not null) SetBuildingButtons(currBuilding);
        if (currStaticBuilding is not null) SetStaticBuildingButtons(currStaticBuilding);
        tweenAlph.PlayForward();
        (currBuilding, currStaticBuilding) = (null, null);
    }

    void Leave()
    {
        tweenAlph.PlayReverse();
        MoveButtons();
    }

    /// <summary>False when the building cannot be used yet; the player has been told why.</summary>
    bool AddOwnButtons(TQBuilding building)
    {
        var level = building.combinedProto!;
        var info = level.structInfo;
        if (info.Level == 0 && !AddFixButtons(level)) return false;
        if (building.userStructProto is { IsComplete: false })
        {
            AddButton(Mode.FINISH);
            // Unfinished at level 1 means it is being built for the first time, so speeding up is
            // all it offers. At a higher level it keeps the buttons of its kind while the work
            // goes on.
            if (info.Level == 1) return true;
        }
        else if (info is { SuccessorStructId: > 0, Level: >= 1 }) AddButton(Mode.UPGRADE);
        foreach (var mode in ModesOf(level)) AddButton(mode);
        // ModesOf gives a team center exactly one mode, so the last button is the team button.
        // Another AddButton call placed before this would move the arrow to the wrong one.
        if (level.Type == StructType.TeamCenter && manageTeamNeedsArrow) PointAtTeam(taskButtons[^1]);
        if (building.collector is { } collector && level.Type == StructType.MoneyTree) AddButton(collector.isExpired ? Mode.RENEW : Mode.INFO);
        return true;
    }

    void PointAtTeam(TQTaskButton button)
    {
        // Clearing the flag makes one request give one arrow, not one at each selection.
        manageTeamNeedsArrow = false;
        TQTutorialArrow.instance.PointAt(button.Node, TQValues.Direction.EAST);
    }

    /// <summary>
    /// The order given here is the order from left to right. Mini jobs, lab and clan offer nothing
    /// at level 0, while the other kinds listed are not held back by their level.
    /// </summary>
    static IEnumerable<Mode> ModesOf(TQFullBuildingProto level) => level.Type switch
    {
        StructType.MiniJob when level.structInfo.Level >= 1 => [Mode.MINIJOB],
        StructType.Lab when level.structInfo.Level >= 1 => [Mode.ENHANCE],
        StructType.Evo => [Mode.EVOLVE],
        StructType.ResearchHouse => [Mode.RESEARCH],
        StructType.BattleItemFactory => [Mode.ITEM_FACTORY],
        StructType.Hospital => [Mode.HEAL],
        StructType.PvpBoard => [Mode.BOARD_BUILDER],
        StructType.Residence => [Mode.HIRE, Mode.SELL_MOBSTERS],
        StructType.TeamCenter => [Mode.TEAM],
        StructType.Clan when level.structInfo.Level >= 1 => [Mode.SQUAD],
        _ => [],
    };

    /// <summary>A ruin is mended after a certain battle.</summary>
    bool AddFixButtons(TQFullBuildingProto level)
    {
        // Only tasks among the next level's requirements count. A completed one adds the fix
        // button; the first one still open shows the message and ends the search. With no such
        // task the result is true and no button is added.
        foreach (var prereq in level.successor?.prereqs ?? [])
        {
            if (prereq.PrereqGameType != GameType.Task) continue;
            if (TQWhiteboard.UserTasksCompletedList.Exists(task => task.TaskId == prereq.PrereqGameEntityId))
            {
                AddButton(Mode.FIX_LAB);
                continue;
            }
            var place = TQDataManager.instance.Get<TaskMapElementProto>(prereq.PrereqGameEntityId);
            var task = place is null ? null : TQDataManager.instance.Get<FullTaskProto>(place.TaskId);
            TQActionManager.Popup.DisplayRedError?.Invoke($"Defeat Single Player Level {place?.MapElementId} \"{task?.Name}\" to unlock the {level.structInfo.Name}");
            return false;
        }
        return true;
    }

    static string TitleOf(TQBuilding building)
    {
        // Without structure data the title is the obstacle's name. A money tree with a collector
        // is told by its remaining time, ahead of the level, so level 0 reads as broken only for
        // the others.
        if (building.combinedProto?.structInfo is not { } info) return TQLocalizationManager.Get(building.obstacle?.obstacle.Name ?? "");
        if (info.StructType == StructType.MoneyTree && building.collector is { } mine)
            return mine.isExpired ? "Gem Mine (Expired)" : $"{info.Name} ({TQUtil.TimeStringLong(mine.timeTillExpiry, onlyOne: true)})";
        return info.Level >= 1 ? $"{TQLocalizationManager.Get(info.Name)} ({TQLocalizationManager.Get("LVL")} {info.Level})" : $"{info.Name} (Broken)";
    }
}
