/*
 * Lays out one quest over the log: the giver's portrait, the description, a row for each job and
 * the rewards. The constructor builds the fixed parts once, hidden, and Load fills them again for
 * whichever quest was tapped, taking job rows from the pool and giving the old ones back. OnResize
 * sets the widths and decides whether the portrait has room. Leaving goes through the back action
 * given by the owner.
 */
using Engine;

namespace Brindlecove;

/// <summary>One quest: who asks for it, its jobs and what it brings. It lies over the log, whose tabs are gone meanwhile.</summary>
public sealed class TQQuestDetails : Sprite
{
    /// <summary>
    /// Strip is where the content starts: the title bar begins at 9 and is 84 high, so it ends at
    /// 93.
    /// </summary>
    const float Portrait = 268, WithPortrait = 900, Strip = 94, Rewards = 158;

    readonly Label questName = new("", Styles.Title) { Left = 92, Pivot = Pivots.Left }, questDescription = new("", Styles.Text(24)) { Top = Strip + 14, Wraps = true, Pivot = Pivots.TopLeft };
    readonly Label questGiverName = new("", Styles.White(22)) { Place = new(0, 1), Width = 200 };
    readonly Sprite questGiverThumb = new() { Bottom = 44, Size = new(Portrait, Portrait) };
    readonly Sprite questGiver;
    /// <summary>
    /// The rewards panel reaches 24 + 158 = 182 from the bottom and the grid stops at 194, which
    /// leaves a gap of 12.
    /// </summary>
    readonly RowGrid taskGrid = new(400, 78, gap: 8) { Right = 24, Bottom = Rewards + 36 };
    readonly Stack rewardGrid = new() { Bottom = 14, Gap = 12, Pivot = Pivots.Bottom };
    readonly Sprite rewards;
    readonly List<TQQuestTaskEntry> tasks = [];

    public TQQuestDetails(Action back) : base("itemsquare")
    {
        (Name, Left, Right, Top, Bottom, Solid, Active) = ("Details", 0, 0, -60, 0, true, false);
        questGiver = new Sprite("card-back-light")
        {
            // As high as the picture, whose ears may end at its edge.
            Left = 30, Top = Strip + 24, Size = new(Portrait, Portrait + 44),
            Children = { questGiverThumb, new Sprite("youwonitemborder") { Inset = -6 }, new Sprite("dialoguename") { Bottom = 18, Size = new(244, 54), Children = { questGiverName } } },
        };
        rewards = new Sprite("panel-inset") { Right = 24, Bottom = 24, Height = Rewards, Children = { new Label("REWARDS", Styles.Dark(22)) { Left = 24, Top = 8 }, rewardGrid } };
        Children.Add(new Sprite("panel-dark")
        {
            Left = 9, Right = 9, Top = 9, Height = 84, Children = { new Button("backbutton") { Left = 10, PressedSprite = "backbuttonpressed", OnClick = back }, questName },
        });
        foreach (var part in (Widget[])[questGiver, questDescription, taskGrid, rewards]) Children.Add(part);
    }

    public void Load(TQFullQuest quest)
    {
        Active = true;
        var record = quest.quest;
        (questName.Text, questDescription.Text, questGiverName.Text) = (record.Name, record.Description, record.QuestGiverName);
        questGiverThumb.SpriteName = $"{record.QuestGiverImagePrefix}Card";
        if (TQQuestEntry.GiverOf(record) is { } kind) questGiver.SpriteName = $"card-back-{kind.MonsterElement}".ToLowerInvariant();
        // The old rows go back to the pool before new ones are taken, and the list must be empty
        // because its count numbers the new rows from 1.
        foreach (var old in tasks) old.Pool();
        tasks.Clear();
        // TQFullQuest adds a blank record for a job that has none, so jobs not yet begun get a row
        // too.
        foreach (var job in quest.userQuest.UserQuestJobs)
        {
            var row = TQPoolManager.instance.Get<TQQuestTaskEntry>(TQQuestTaskEntry.Template, taskGrid.List);
            row.Init(quest, job, tasks.Count + 1);
            tasks.Add(row);
        }
        // Needs the new description to be set already, as its printed height moves the grid. The
        // text starts at 108, so one 60 high ends at 168 and the grid starts at 178.
        taskGrid.Top = Strip + 24 + questDescription.PrintedSize.Y;
        taskGrid.Reposition();
        taskGrid.View.ResetPosition();
        // Walks over a copy, so that destroying a box cannot disturb the loop.
        foreach (var old in rewardGrid.Node.Children.ToArray()) old.Destroy();
        foreach (var box in TQQuestRewardBox.Of(record)) rewardGrid.Children.Add(box);
        Alpha = 0;
        Node.FadeTo(1, 0.15f);
    }

    // On narrow screens the jobs need all the room.
    protected override void OnResize()
    {
        base.OnResize();
        questGiver.Active = Width >= WithPortrait;
        // At a width of 1000 the portrait shows, the column starts at 328 and the description is
        // 632 wide; at 800 it starts at 24 and is 736 wide.
        var left = questGiver.Active ? Portrait + 60 : 24;
        taskGrid.Left = questDescription.Left = rewards.Left = left;
        questDescription.Width = Width - left - 40;
        questName.Width = Width - 220;
        rewardGrid.MaxWidth = Width - left - 48;
    }
}
