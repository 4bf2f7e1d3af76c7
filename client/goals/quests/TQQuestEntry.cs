/*
 * Shows one quest as a row of the log, with the giver's face, the name and either the progress or
 * a collect button. Rows come from a pool through Template, so Init sets them up anew for each
 * quest. A tap runs Open, which completes a finished quest by way of the resource manager, or else
 * announces the quest so that the log can show its details.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A quest in the log. A tap leads to its jobs or, when all of them are done, to its rewards.</summary>
public sealed class TQQuestEntry : Button
{
    public const float High = 114, Narrowest = 400;

    public static readonly TQPrefab Template = new(static () => new TQQuestEntry().Node);

    readonly TQChatAvatar giver = new(84) { Left = 16 };
    readonly Label questName = new("", Styles.Dark(26)) { Left = 118, Pivot = Pivots.Left }, questProgress = new("", Styles.Dark(28).In(Styles.Plum)) { Right = 28, Pivot = Pivots.Right };
    readonly Sprite newQuestLabel = new("dialoguename") { Right = -6, Top = -4, Size = new(100, 42), Children = { new Label("NEW", Styles.White(20)) { Place = new(0, 1) } } };
    readonly Sprite collect = new("greenmenuoption") { Right = 18, Size = new(142, 62), Children = { new Label("COLLECT", Styles.White(22)) { Place = new(0, 2) } } };

    TQFullQuest? fullQuest;

    public TQQuestEntry() : base("listrow")
    {
        (Name, Size, PressedColor, OnClick) = ("Quest", new(488, High), Color.White, Open);
        foreach (var part in (Widget[])[giver, questName, questProgress, collect, newQuestLabel]) Children.Add(part);
    }

    public void Init(TQFullQuest quest)
    {
        fullQuest = quest;
        Name = questName.Text = quest.quest.Name;
        questProgress.Text = quest.progressString;
        NormalSprite = quest.complete ? "listrowselected" : "listrow";
        (newQuestLabel.Active, collect.Active, questProgress.Active) = (quest.newQuest, quest.complete, !quest.complete);
        // GiverOf searches the monsters for the first whose image prefix equals the giver's, and
        // yields null when none does.
        if (GiverOf(quest.quest) is { } kind) giver.Init(kind);
        // Must follow the switching of the collect button, which decides the width. A row 488 wide
        // leaves the name 198 with the button and 274 without.
        FitName();
    }

    /// <summary>The Zindle whose face the one who asks for it has.</summary>
    public static MonsterProto? GiverOf(FullQuestProto quest) => TQDataManager.instance.GetAll<MonsterProto>().Values.FirstOrDefault(kind => kind.ImagePrefix == quest.QuestGiverImagePrefix);

    void Open()
    {
        if (fullQuest is { complete: true } done)
        {
            // Completion sits in the callback, so the quest is not completed until Accept runs it.
            // Popups are closed first, ahead of whatever completing brings up.
            TQResourceManager.instance!.Accept(done.quest.CashReward, done.quest.OilReward, () =>
            {
                TQActionManager.Popup.CloseAllPopups?.Invoke();
                TQQuestManager.instance!.CompleteQuest(done);
            });
            return;
        }
        TQActionManager.UI.OnQuestEntryClicked?.Invoke(fullQuest!);
        // Hides the mark on this row only; the log clears the quest's own newQuest when it hears
        // the tap.
        newQuestLabel.Active = false;
    }

    protected override void OnResize()
    {
        base.OnResize();
        FitName();
    }

    // The button takes more than the numbers.
    void FitName() => questName.Width = Width - (collect.Active ? 290 : 214);
}
