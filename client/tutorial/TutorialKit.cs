using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;
using Mode = Brindlecove.TQTaskButton.Mode;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>
/// The steps that everything guided is made of: somebody says a line, an arrow points at the one thing that can be tapped. A lesson is a
/// routine of them, begun with <see cref="Teach"/>, which gives everything back however it ends.
/// </summary>
public abstract class TutorialKit : Component
{
    /// <summary>Who speaks for the town.</summary>
    public const int GUIDE_ID = 2012;

    protected const float OnCard = TQTutorialArrow.OnCard;

    protected static TQTutorialManager Driver => TQTutorialManager.instance!;
    protected static TutorialUI Ui => Driver.TutorialUI;
    protected static TQDialogueUI leftDialogue => Ui.leftDialogue;
    protected static TQDialogueUI rightDialogue => Ui.rightDialogue;
    protected static TQBuildingManager Town => TQBuildingManager.instance!;

    protected static MonsterProto Fleecewell => TQDataManager.instance.Get<MonsterProto>(GUIDE_ID)!;

    /// <summary>For players; robots go their own ways.</summary>
    public static bool HasLessons { get; set; }

    /// <summary>No two at once, and none while the player is at something else.</summary>
    protected static bool CanTeach => HasLessons && !TQTutorialManager.IsOn && TQPopupManager.instance.topLayer == 0 && !TQBuildingManager.IsPlacing;

    /// <summary>Begins a lesson. The town is quiet and nothing can be tapped that no step points at.</summary>
    /// <param name="then">Once everything has been given back, unless the lesson was broken off.</param>
    protected static void Teach(IEnumerator<Wait> lesson, CURRENT_TUTORIAL kind = CURRENT_TUTORIAL.NONE, bool inTown = true, Action? then = null) => Driver.Guide(Framed(lesson, kind, inTown, then));

    static IEnumerator<Wait> Framed(IEnumerator<Wait> lesson, CURRENT_TUTORIAL kind, bool inTown, Action? then)
    {
        var notices = TQHudNotificationManager.Instance;
        Driver.inTutorial = true;
        Forbid();
        notices.ClearAll();
        notices.PauseNotifications();
        TQWhiteboard.currentTutorial = kind;
        if (inTown)
        {
            Town.FullDeselect();
            toggleUI(false);
        }
        try
        {
            if (inTown) yield return Wait.For(TownInSight());
            yield return Wait.For(lesson);
        }
        finally
        {
            Ui.Silence();
            TQTutorialArrow.instance.Deactivate();
            (Driver.currUi, Driver.disableInput, Driver.inTutorial) = (null, false, false);
            TQWhiteboard.currentTutorial = CURRENT_TUTORIAL.NONE;
            if (Ui.IsHudHidden) toggleUI(true);
            TQBuildingManager.instance?.RefreshSigns();
            notices.SoftResumeNotifications();
        }
        then?.Invoke();
    }

    /// <summary>Until the player sees the town, and nothing else. What still comes over it, such as the prize for an area, can be used.</summary>
    protected static IEnumerator<Wait> TownInSight()
    {
        for (var seen = 0f; seen < 1; seen += Time.Delta)
        {
            var popup = TQPopupManager.instance.top;
            Driver.currUi = popup?.Node ?? Driver.Node;
            if (popup is not null || TQSceneManager.instance is not { loadingState: false, isUncovering: false, cityState: true }) seen = 0;
            yield return Wait.Frame;
        }
        Forbid();
    }

    /// <summary>Until it holds, but no longer than it may take; then the lesson has to see what it can do.</summary>
    protected static IEnumerator<Wait> WaitFor(Func<bool> condition, float most = 5)
    {
        for (var time = 0f; time < most && !condition(); time += Time.Delta) yield return Wait.Frame;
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
        bubble.IsBeside = TQPopupManager.instance.topLayer > 0;
        return DoDialogue(bubble, speaker.ImagePrefix, speaker.ImagePrefix + look, speaker.DisplayName, line, wait, fullExit);
    }

    protected static IEnumerator<Wait> DoUIStep(Node ui, Direction side, float onIt = 0)
    {
        PointAt(ui, side, onIt);
        yield return Wait.For(Driver.WaitForClick());
        Forbid();
        TQTutorialArrow.instance.Deactivate();
    }

    /// <summary>Points there until it has had its effect; a tap on a corner of it may have none.</summary>
    protected static IEnumerator<Wait> PointUntil(Func<bool> isDone, Node ui, Direction side, float onIt = 0)
    {
        PointAt(ui, side, onIt);
        yield return Wait.Until(isDone);
        Forbid();
        TQTutorialArrow.instance.Deactivate();
    }

    /// <summary>Only this can be tapped, and the arrow stands at its edge.</summary>
    protected static void PointAt(Node ui, Direction side, float onIt = 0)
    {
        Driver.currUi = ui;
        TQTutorialArrow.instance.PointAt(ui, side, onIt);
    }

    protected static void PointAt(TQBuilding building)
    {
        Driver.currUi = building.Node;
        TQTutorialArrow.instance.PointAt(building);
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
        yield return Wait.For(WaitFor(() => ActionFor(mode) is not null));
        if (ActionFor(mode) is { } button) yield return Wait.For(DoUIStep(button.gameObj, SideOf(button)));
    }

    /// <summary>Brings somebody's card into sight, and waits until the tap on it has had its effect.</summary>
    protected static IEnumerator<Wait> TapCard(Func<TQMobsterGrid?> list, PZMonster zindle, Func<bool> isDone)
    {
        yield return Wait.For(WaitFor(() => list() is { IsRunning: true, Count: > 0 }));
        // Whoever scrolls the card away gets it back at once. Another one may stand for the Zindle then, as after a change of the window's size.
        while (!isDone() && list() is { IsRunning: true } grid)
        {
            grid.ScrollTo(zindle);
            yield return Wait.For(WaitFor(() => grid.FindCard(zindle) is { Node.IsLive: true }));
            if (grid.FindCard(zindle) is not { Node.IsLive: true } card) break;
            PointAt(card.Node, Direction.EAST, OnCard);
            do yield return Wait.Frame;
            while (!isDone() && card.Node.IsLive && card.monster == zindle && grid.IsInSight(zindle));
        }
        Forbid();
        TQTutorialArrow.instance.Deactivate();
    }

    protected static IEnumerator<Wait> GuideSays(string line, bool wait = true) => Say(leftDialogue, Fleecewell, line, "P2TutBig", wait);

    protected static TQTaskButton? ActionFor(TQTaskButton.Mode mode) => TQTaskBar.instance!.taskButtons.Find(button => button.currMode == mode && button.Node.IsLive && !button.isLeaving);

    /// <summary>Beside the last one there is room; the others have a neighbour there.</summary>
    protected static Direction SideOf(TQTaskButton button) => TQTaskBar.instance!.taskButtons[^1] == button ? Direction.EAST : Direction.NORTH;

    /// <summary>Leads through the shop: one building is picked, placed and finished.</summary>
    protected static IEnumerator<Wait> BuildStructure(StructType structType, ResourceType buildResource)
    {
        yield return Wait.For(DoUIStep(Ui.shopButton, Direction.NORTH));
        TQBuildingCard? card = null;
        yield return Wait.Until(() => (card = TQBuildingMenu.instance?.cards.Find(Fits)) is { Node.IsLive: true });
        // The first ones are in sight already.
        if (TQBuildingMenu.instance!.cards.IndexOf(card!) > 1) TQBuildingMenu.instance.CenterOnCard(card!.Node);
        yield return Wait.For(PointUntil(static () => Town.hoveringToBuild is not null, card!.Node, Direction.EAST, OnCard));
        // The shop takes the arrow along as it closes.
        yield return Wait.Until(static () => TQBuildingMenu.instance is not { IsRunning: true });
        yield return Wait.For(PointUntil(static () => Town.hoveringToBuild is null, Town.hoveringToBuild!.ConfirmButton, Direction.EAST));
        TQTaskButton? finish = null;
        yield return Wait.Until(() => (finish = ActionFor(Mode.FINISH)) is not null || Town.currentUnderConstruction is null);
        if (finish is not null) PointAt(finish.gameObj, SideOf(finish));
        yield return Wait.Until(static () => Town.currentUnderConstruction is null);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingFinishNow);
        Forbid();
        TQTutorialArrow.instance.Deactivate();
        TQActionManager.Popup.CloseAllPopups?.Invoke();

        bool Fits(TQBuildingCard one) => one.building!.structInfo is { } info && info.StructType == structType && info.BuildResourceType == buildResource;
    }

    protected static IEnumerator<Wait> CloseTopPage()
    {
        if (TQPopupManager.instance.top?.Node.GetBelow<CloseButton>() is { } close) yield return Wait.For(DoUIStep(close.Node, Direction.WEST));
    }

    protected static void Recheck() => TQActionManager.Tutorial.RecheckTutorial?.Invoke();

    protected static void Complete(string name)
    {
        TQSolvaneManager.instance?.RecordTutorialComplete(name);
        TQAnalyticsManager.instance?.LogAdditionalTutorialComplete(name);
    }
}
