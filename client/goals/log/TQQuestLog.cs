using Engine;
using Talcor;

namespace Brindlecove;

/// <summary>The log of the goals: achievements on its first tab, quests on its second, and behind each of those its jobs and rewards.</summary>
public sealed class TQQuestLog : SheetWindow, IUpdate
{
    const int QuestTab = 1;

    public static TQQuestLog? instance { get; private set; }

    static TQQuestLog() => GameState.Resetting += static () => instance = null;

    readonly TabRow tabs = new();
    readonly TQBadge achievementBadge = new(), questBadge = new();
    readonly RowGrid
        achievementGrid = new(800, TQAchievementEntry.High, gap: 8) { Left = 24, Right = 24, Top = 24, Bottom = 24 },
        questGrid = new(TQQuestEntry.Narrowest, TQQuestEntry.High) { Left = 24, Right = 24, Top = 24, Bottom = 24 };
    readonly EmptyNote noQuests = new("You have helped the whole town!");
    readonly List<TQAchievementEntry> achievements = [];
    readonly List<TQQuestEntry> quests = [];
    readonly TQQuestDetails details;

    Routine? filling, exchanging;
    Action? closed;

    public TQQuestLog() : base("Goals")
    {
        instance = this;
        details = new(ReturnToList);
        tabs.Tabs.Add("ACHIEVEMENTS", "achievementmedal", achievementGrid.Node, achievementBadge);
        tabs.Tabs.Add("QUESTS", "questmedal", questGrid.Node, questBadge);
        tabs[QuestTab].button!.OnClick = SetupQuestList;
        questGrid.Node.Children.Add(noQuests);
        foreach (var part in (Widget[])[tabs, achievementGrid, questGrid, details]) Children.Add(part);
    }

    /// <summary>Opens it over the town.</summary>
    /// <param name="closed">Called when the player has left it.</param>
    /// <param name="atQuests">Shows what is to be done next.</param>
    public static void Show(Action? closed = null, bool atQuests = false)
    {
        TQPopupManager.instance.popups.questPopup ??= new TQQuestLog().Node;
        instance!.closed = closed;
        instance.Open();
        if (!atQuests) return;
        instance.tabs[QuestTab].OnClick();
        instance.SetupQuestList();
    }

    /// <summary>The rank after this one takes its place; the last one stays, as it is done.</summary>
    public void Replace(TQAchievementEntry row)
    {
        exchanging = Run(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.For(row.SlideOut());
            row.Init(row.Achievement.successor ?? row.Achievement);
            achievementGrid.Reposition();
            row.SlideIn();
        }
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.UI.OnQuestEntryClicked, OnQuestEntryClicked);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        MessageBroker.Subscribe(Messages.ACHIEVEMENTS_CHANGED_NOTIFICATION, HandleAchievementChanged);
        TQSolvaneManager.instance?.RecordAchievementsView();
        details.Active = false;
        tabs.Active = true;
        InitAchievements();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        MessageBroker.UnSubscribe(Messages.ACHIEVEMENTS_CHANGED_NOTIFICATION, HandleAchievementChanged);
        var told = closed;
        closed = null;
        told?.Invoke();
    }

    protected override bool StepBack()
    {
        if (!details.Active) return false;
        ReturnToList();
        return true;
    }

    void IUpdate.Update()
    {
        Count(achievementBadge, TQAchievementManager.instance?.Waiting ?? 0);
        // One that has just been accepted joins the others.
        if (Count(questBadge, TQQuestManager.instance?.newQuests ?? 0) && questGrid.Active && !details.Active) SetupQuestList();
    }

    static bool Count(TQBadge badge, int count)
    {
        if (badge.notifications == count) return false;
        badge.notifications = count;
        return true;
    }

    // Whoever reads a quest goes on reading.
    void HandleAchievementChanged(string path, Dictionary<string, object?>? values) => InitAchievements();

    // Rows that are there already change where they stand; the others come one a frame.
    void InitAchievements()
    {
        filling?.Stop();
        exchanging?.Stop();
        filling = Run(Steps(Chosen()));

        IEnumerator<Wait> Steps(List<TQFullAchievement> chosen)
        {
            for (; achievements.Count > chosen.Count; achievements.RemoveAt(achievements.Count - 1)) achievements[^1].Pool();
            for (var i = 0; i < achievements.Count; i++)
            {
                // One may be on its way out.
                achievements[i].Node.StopTweens();
                achievements[i].Init(chosen[i]);
            }
            achievementGrid.Reposition();
            while (achievements.Count < chosen.Count)
            {
                yield return Wait.Frame;
                var row = TQPoolManager.instance.Get<TQAchievementEntry>(TQPrefabList.achievementEntry, achievementGrid.List);
                row.Init(chosen[achievements.Count]);
                achievements.Add(row);
                achievementGrid.Reposition();
            }
        }
    }

    /// <summary>One rank of each: the first that is not collected or, when all are, the last. What waits comes first, what is collected last.</summary>
    static List<TQFullAchievement> Chosen()
    {
        var goals = TQAchievementManager.instance!;
        return [.. goals.staticAchievements.Keys.Select(goals.Of).OfType<TQFullAchievement>().Where(IsShown)
            .OrderBy(static mine => mine.userAchievement.IsRedeemed).ThenByDescending(static mine => mine.userAchievement.IsComplete).ThenBy(static mine => mine.achievement.Priority)];

        bool IsShown(TQFullAchievement mine) => mine.achievement switch
        {
            _ when mine.userAchievement.IsRedeemed => mine.achievement is { SuccessorId: 0, Priority: not 0 },
            { PrerequisiteId: 0 } first => first.Priority != 0,
            var later => goals.GetUsersAchievementById(later.PrerequisiteId) is { userAchievement.IsRedeemed: true },
        };
    }

    void SetupQuestList()
    {
        foreach (var old in quests) old.Pool();
        quests.Clear();
        // What can be collected comes first, as among the achievements.
        foreach (var quest in TQQuestManager.instance!.currQuests.OrderByDescending(static quest => quest.complete))
        {
            var entry = TQPoolManager.instance.Get<TQQuestEntry>(TQQuestEntry.Template, questGrid.List);
            entry.Init(quest);
            quests.Add(entry);
        }
        noQuests.Active = quests.Count == 0;
        questGrid.Reposition();
    }

    void OnQuestEntryClicked(TQFullQuest quest)
    {
        quest.newQuest = false;
        tabs.Active = questGrid.Active = false;
        details.Load(quest);
    }

    void ReturnToList()
    {
        details.Active = false;
        tabs.Active = true;
        tabs.Select(QuestTab);
        SetupQuestList();
    }
}
