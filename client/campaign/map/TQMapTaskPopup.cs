/*
 * Shows one level beside the map and is filled anew by init each time a level is chosen. The
 * level's full task is looked up by its id and handed to the taskable, which answers the button's
 * click. Banner, figure and prizes then follow from the map element and the status.
 */
using Com.Sorvik.Proto;
using Engine;
using Status = Brindlecove.TQMapTaskButton.TaskStatusType;

namespace Brindlecove;

/// <summary>One level of the campaign: who waits there, what there is to win, and the way into the fight.</summary>
public sealed class TQMapTaskPopup : MapPopup
{
    const float PrizeScale = 0.84f;

    static readonly Dictionary<Element, string> backgrounds = new()
    {
        [Element.Fire] = "firedailylab", [Element.Earth] = "earthdailylab", [Element.Water] = "waterdailylab", [Element.Light] = "lightdailylab",
        [Element.Dark] = "nightdailylab", [Element.Rock] = "rockdailylab",
    };

    readonly Sprite DoneTick = new("requirementmet") { Right = 74, Top = 20, Size = new(46, 46) };
    readonly Label level = new("", Styles.Title) { Left = 40, Top = 20, Pivot = Pivots.TopLeft }, levelTitle = new("", Styles.Dark(28)) { Top = 348, Width = 350 };
    /// <summary>
    /// The stack lies in a widget scaled to 0.84, so its limit is counted before scaling: 372 /
    /// 0.84 is about 443, which takes up 372 in the popup.
    /// </summary>
    readonly Stack rewards = new() { Gap = 8, MaxWidth = 372 / PrizeScale };
    readonly MenuButton button = new("orange", "Fight!", "icon-sword") { Bottom = 26, Size = new(224, 72) };
    readonly TQTaskable taskable = new();

    public TQMapTaskPopup()
    {
        button.Components.Add(taskable);
        button.OnClick = taskable.OnClick;
        Make(level, DoneTick, levelTitle, new Widget { Top = 394, Size = new(350, 92), Children = { new Widget { Scale = PrizeScale, Children = { rewards } } } }, button);
    }

    public FullTaskProto? task { get; private set; }

    public Node EnterButton => button.Node;

    /// <summary>The way into the fight looks open, and is not yet.</summary>
    public bool IsHeldBack { set => taskable.locked = value; }

    public int taskId => task?.TaskId ?? -1;

    public void init(TaskMapElementProto element, Status status)
    {
        task = TQDataManager.instance.Get<FullTaskProto>(element.TaskId);
        // With no full task for this id, task is null, taskId gives -1 and nothing below is filled
        // in.
        if (task is null) return;
        var isLocked = status == Status.Locked;
        (taskable.task, taskable.locked) = (task, isLocked);
        // A locked level hides its element behind the same banner for all, and an element without
        // an entry in the table gets the rainbow.
        banner.SpriteName = isLocked ? "lockeddailylab" : backgrounds.GetValueOrDefault(element.Element, "rainbowbar");
        level.Text = $"{TQLocalizationManager.Get("LEVEL")} {element.MapElementId}";
        levelTitle.Text = TQLocalizationManager.Get(task.Name);
        DoneTick.Active = status == Status.Completed;
        ShowCharacter(element.CharacterImgName);
        ShowRewards(element, status);
        button.Usable = !isLocked;
    }

    void ShowCharacter(string name)
    {
        // The figure is found by its image prefix and not by an id. A name that fits no monster
        // hides the figure.
        var kind = TQDataManager.instance.GetAll<MonsterProto>().Values.FirstOrDefault(kind => kind.ImagePrefix == name);
        figure.Active = kind is not null;
        if (kind is not null) figure.Show(kind);
    }

    // A level that is beaten shows only what is still to be collected.
    void ShowRewards(TaskMapElementProto element, Status status)
    {
        // The popup is used again for other levels, so the old prizes go first. The copy lets them
        // be destroyed while they are walked through.
        foreach (var old in rewards.Node.Children.ToArray()) old.Destroy();
        // Null means not beaten yet: null != 0 is true, so both prizes are shown with the
        // element's full amounts. A beaten level with 0 cash and 50 oil unclaimed shows only the
        // oil, and one without an entry counts as 0 for both. The pieces below are shown either
        // way.
        var left = status == Status.Completed ? TQWhiteboard.UserTasksCompletedList.Find(done => done.TaskId == element.TaskId) ?? new() : null;
        if (left?.UnclaimedCash != 0) Add(prize => prize.InitCash(left?.UnclaimedCash ?? element.CashReward));
        if (left?.UnclaimedOil != 0) Add(prize => prize.InitOil(left?.UnclaimedOil ?? element.OilReward));
        foreach (var quality in task!.Rarities) Add(prize => prize.InitPiece(quality, GetShortenedRarity(quality)));
        rewards.Reposition();

        void Add(Action<PZPrize> show)
        {
            var prize = new PZPrize();
            show(prize);
            rewards.Children.Add(prize);
        }
    }

    /// <summary>
    /// Names of six letters or more are cut to three, so "Common" would give "Com", while a shorter
    /// one like "Rare" stays whole.
    /// </summary>
    public static string GetShortenedRarity(Quality quality) => $"{quality}" is { Length: >= 6 } name ? name[..3] : $"{quality}";
}
