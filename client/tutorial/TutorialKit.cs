using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

/// <summary>
/// The steps that everything guided is made of: somebody says a line, an arrow points at the one thing that can be tapped. A lesson is a
/// routine of them, begun with <see cref="Teach"/>, which gives everything back however it ends.
/// </summary>
public abstract class TutorialKit : Component
{
    /// <summary>Who speaks for the town.</summary>
    public const int GUIDE_ID = 2012;

    protected static TQTutorialManager Driver => TQTutorialManager.instance!;
    protected static TutorialUI Ui => Driver.TutorialUI;
    protected static TQDialogueUI leftDialogue => Ui.leftDialogue;
    protected static TQDialogueUI rightDialogue => Ui.rightDialogue;
    protected static TQBuildingManager Town => TQBuildingManager.instance!;

    protected static MonsterProto Fleecewell => TQDataManager.instance.Get<MonsterProto>(GUIDE_ID)!;

    /// <summary>Begins a lesson. The town is quiet and nothing can be tapped that no step points at.</summary>
    protected static void Teach(IEnumerator<Wait> lesson, CURRENT_TUTORIAL kind = CURRENT_TUTORIAL.NONE, bool inTown = true) => Driver.Guide(Framed(lesson, kind, inTown));

    static IEnumerator<Wait> Framed(IEnumerator<Wait> lesson, CURRENT_TUTORIAL kind, bool inTown)
    {
        var notices = TQHudNotificationManager.Instance;
        Driver.inTutorial = true;
        Forbid();
        notices.ClearAll();
        notices.PauseNotifications();
        TQWhiteboard.currentTutorial = kind;
        if (inTown) toggleUI(false);
        try { yield return Wait.For(lesson); }
        finally
        {
            Ui.Silence();
            TQTutorialArrow.instance.Deactivate();
            (Driver.currUi, Driver.disableInput, Driver.inTutorial) = (null, false, false);
            TQWhiteboard.currentTutorial = CURRENT_TUTORIAL.NONE;
            if (inTown) toggleUI(true);
            notices.SoftResumeNotifications();
        }
    }

    /// <summary>Shows or hides what lies over the town, and the Zindles that stroll there.</summary>
    protected static void toggleUI(bool state)
    {
        Ui.ToggleHud(state);
        foreach (var unit in Town.playerUnits.Values)
        {
            unit.Node.Active = state;
            if (state) unit.Node.Get<TQCityUnit>()?.Init();
        }
    }

    /// <summary>Nothing can be tapped until the next step.</summary>
    protected static void Forbid() => Driver.currUi = Driver.Node;

    /// <param name="wait">Until the player has tapped, and the line has left.</param>
    /// <param name="fullExit">The speaker leaves, too.</param>
    protected static IEnumerator<Wait> DoDialogue(TQDialogueUI dialogueUI, string bundleName, string imageName, string mobsterName, string dialogue, bool wait, bool fullExit)
    {
        if (wait) Driver.currUi = dialogueUI.clickbox.Node;
        yield return dialogueUI.RunDialogue(bundleName, imageName, mobsterName, TQLocalizationManager.Get(dialogue), wait);
        if (!wait) yield break;
        TQActionManager.UI.OnDialogueClicked += Driver.OnClick;
        try { yield return Wait.For(Driver.WaitForClick()); }
        finally { TQActionManager.UI.OnDialogueClicked -= Driver.OnClick; }
        Forbid();
        yield return fullExit ? dialogueUI.RunPushOut() : dialogueUI.RunDialogueOut();
    }

    /// <param name="look">How the speaker looks: "TutBig", with happy or angry eyes, with crossed arms.</param>
    protected static IEnumerator<Wait> Say(TQDialogueUI bubble, MonsterProto speaker, string line, string look = "TutBig", bool wait = true, bool fullExit = true)
    {
        bubble.IsBeside = !wait && TQPopupManager.instance.topLayer > 0;
        return DoDialogue(bubble, speaker.ImagePrefix, speaker.ImagePrefix + look, speaker.DisplayName, line, wait, fullExit);
    }

    protected static IEnumerator<Wait> DoUIStep(Node ui, float distance, Direction direction, bool isbuilding = false)
    {
        PointAt(ui, distance, direction, isbuilding);
        yield return Wait.For(Driver.WaitForClick());
        Forbid();
        TQTutorialArrow.instance.Deactivate();
    }

    /// <summary>Points there until it has had its effect; a tap on a corner of it may have none.</summary>
    protected static IEnumerator<Wait> PointUntil(Func<bool> isDone, Node ui, float distance, Direction direction)
    {
        PointAt(ui, distance, direction);
        yield return Wait.Until(isDone);
        Forbid();
        TQTutorialArrow.instance.Deactivate();
    }

    /// <summary>Only this can be tapped, and the arrow stands beside it.</summary>
    protected static void PointAt(Node ui, float distance, Direction direction, bool isbuilding = false)
    {
        Driver.currUi = ui;
        TQTutorialArrow.instance.Init(ui, distance, direction, 1, isbuilding);
    }

    /// <summary>Over its roof.</summary>
    protected static void PointAt(TQBuilding building)
    {
        Driver.currUi = building.Node;
        TQTutorialArrow.instance.Init(building.sprite.Node, building.Height + 24, Direction.NORTH, 0.02f, isBuilding: true);
    }

    /// <summary>Looks at a building, and waits until the player has picked it.</summary>
    protected static IEnumerator<Wait> PickBuilding(TQBuilding building)
    {
        TQTownCamera.instance!.DoCenterOnGroundPos(building.trans.WorldPosition, 0.25f);
        PointAt(building);
        yield return Wait.Until(() => Town.selectedBuilding == building);
        Forbid();
        TQTutorialArrow.instance.Deactivate();
    }

    /// <summary>Until the picked building offers this, and the player has tapped it.</summary>
    protected static IEnumerator<Wait> TapAction(TQTaskButton.Mode mode)
    {
        TQTaskButton? button = null;
        yield return Wait.Until(() => (button = ActionFor(mode)) is not null);
        yield return Wait.For(DoUIStep(button!.gameObj, 110, Direction.EAST));
    }

    protected static TQTaskButton? ActionFor(TQTaskButton.Mode mode) => TQTaskBar.instance!.taskButtons.Find(button => button.currMode == mode && button.Node.IsLive && !button.isLeaving);

    protected static void Complete(string name)
    {
        TQSolvaneManager.instance?.RecordTutorialComplete(name);
        TQAnalyticsManager.instance?.LogAdditionalTutorialComplete(name);
    }
}
