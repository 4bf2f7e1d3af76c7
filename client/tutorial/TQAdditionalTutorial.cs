/*
 * Sends the player from town into mission 2 and later mission 4, and holds the lessons around
 * those battles and the ones in town after them. A return to the city or a recheck runs
 * OnTutorialCheck, which starts only the two battle steps. The remaining lessons are offered as
 * pairs: a check that tells whether the moment has come, and an Init method that starts the
 * routine without asking again. Most checks pass through Found, which leaves the step in
 * currentStep. The town lessons hand on Recheck as their continuation, so that a further step can
 * follow.
 */
using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;
using Mode = Brindlecove.TQTaskButton.Mode;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>What a follow-up step is about.</summary>
public enum AdditionalTutorialSteps
{
    /// <summary>
    /// The first value is also the default, so currentStep reads TutorialFirstPvE before any check
    /// has succeeded.
    /// </summary>
    TutorialFirstPvE, TutorialStepUpgradeTownhall, TutorialStepPlaceBuilding, TutorialStepHeal, TutorialStepManageTeam, TutorialStepSecondPvE, TutorialStepSecretGift, TutorialStepDone,
}

/// <summary>Sends the player into the first missions. The other steps wait for somebody who needs them.</summary>
public sealed class TQAdditionalTutorial : TutorialKit
{
    /// <summary>
    /// Task ids, compared with the loaded dungeon and the completed list. TQGachaTutorial has its
    /// own constant for the first one, so the two must change together.
    /// </summary>
    const int FirstMission = 2, SecondMission = 4;

    public static TQAdditionalTutorial? Instance { get; private set; }

    /// <summary>The hint about elements has been given.</summary>
    bool isShown;

    /// <summary>What the last check has found.</summary>
    public AdditionalTutorialSteps currentStep { get; private set; }

    protected override void OnCreate() => Instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Scene.OnCity, OnTutorialCheck);
        Hear(ref TQActionManager.Tutorial.RecheckTutorial, OnTutorialCheck);
    }

    /// <summary>
    /// Mission 4 also waits for IsBoughtRiggedBoosterPack, which TQGachaTutorial sets when its
    /// lesson begins. After a lost mission 2 that is still loaded, isTaskCompleted(2) is true but
    /// IsWon(2) is false, so neither branch starts anything.
    /// </summary>
    public void OnTutorialCheck()
    {
        if (!CanTeach || !TQUtil.IsReadyForBattle || TQLoadSavedTask.instance is { hasSavedTask: true }) return;
        if (!isTaskCompleted(FirstMission)) Teach(DoSendToBattle(FirstMission));
        // Whoever has lost the first one cannot go there yet.
        else if (IsWon(FirstMission) && !isTaskCompleted(SecondMission) && TQWhiteboard.localUser is { IsBoughtRiggedBoosterPack: true }) Teach(DoSendToBattle(SecondMission));
    }

    /// <summary>One that was only begun counts as well, so that nobody is sent there again at once.</summary>
    public static bool isTaskCompleted(int taskId) => IsWon(taskId) || IsLoaded(taskId);

    /// <summary>
    /// Sends nobody; it only tells whether the mission has been neither won nor loaded.
    /// </summary>
    public static bool SendToBattle(int taskId) => !isTaskCompleted(taskId);

    static bool IsWon(int taskId) => TQWhiteboard.UserTasksCompletedList.Exists(done => done.TaskId == taskId);

    /// <summary>
    /// With no dungeon loaded, null is compared with the id, which gives false.
    /// </summary>
    static bool IsLoaded(int taskId) => TQWhiteboard.loadedDungeon?.TaskId == taskId;

    static int Won => TQWhiteboard.UserTasksCompletedList.Count;

    static IEnumerator<Wait> DoSendToBattle(int task)
    {
        Ui.attackButton.Active = true;
        yield return Wait.For(DoUIStep(Ui.attackButton, Direction.EAST));
        // The wait can end with nothing shown, so what it waited for is tested again before it is
        // used.
        yield return Wait.For(WaitFor(static () => TQTaskMap.instance?.switcher.Shown is not null));
        if (TQTaskMap.instance is not { } map) yield break;
        // The map may open on another level. It is moved on once, and if the wanted level still
        // does not appear the routine ends rather than point at the wrong enter button.
        if (map.switcher.Shown?.taskId != task) map.SelectNextTask();
        yield return Wait.For(WaitFor(() => map.switcher.Shown?.taskId == task));
        if (map.switcher.Shown is not { } level || level.taskId != task) yield break;
        yield return Wait.For(DoUIStep(level.EnterButton, Direction.WEST));
        if (task == SecondMission) TQSolvaneManager.instance?.RecordTutorialComplete("additional_onboarding");
    }

    // Elements

    public bool IsThisSecondBattle()
    {
        // Asking uses up the answer: with mission 4 loaded and one mission won, the first call
        // sets isShown and returns true, and the next returns false. More than one win means that
        // this is no longer the second battle.
        if (isShown || !IsLoaded(SecondMission) || Won > 1) return false;
        return isShown = true;
    }

    public void CheckElementalTut()
    {
        // CanTeach has to be asked first. The other way round, a moment at which no lesson may
        // start would set isShown and lose the hint.
        if (CanTeach && IsThisSecondBattle()) Teach(ShowElementalInfo(), inTown: false);
    }

    static IEnumerator<Wait> ShowElementalInfo()
    {
        // Gems cannot be moved while the lesson runs. The finally block gives the input back, so
        // any new early exit belongs inside the try.
        var hands = TCKControlManager.instance!;
        hands.TakeGemInput = false;
        try
        {
            yield return Wait.For(GuideSays("To inflict maximum damage, you need to match up the optimal elements"));
            // This line does not wait for a tap, so it stays up while the arrow points at the
            // elements, and has to be pushed out by hand afterwards.
            yield return Wait.For(GuideSays("Tap here to check what is the best element to use against the opponent", wait: false));
            yield return Wait.For(DoUIStep(PZCombatManager.instance!.View.elements.Node, Direction.WEST));
            leftDialogue.DoPushOut();
            TQActionManager.Puzzle.ForceOpenElementalInfo?.Invoke();
            Complete("elemental_onboarding");
        }
        finally { hands.TakeGemInput = true; }
    }

    // Home again

    public bool isFirstPvEComplete() => Found(IsLoaded(FirstMission), AdditionalTutorialSteps.TutorialFirstPvE);

    public bool isSecondPvEComplete() => Found(IsLoaded(SecondMission), AdditionalTutorialSteps.TutorialStepSecondPvE);

    /// <summary>
    /// Both checks look only at which dungeon is loaded, not at whether it was won, so the caller
    /// must know that the battle is over. DoGoHomeTutorial relies on the win or lose popup being
    /// there.
    /// </summary>
    public void OnBattleComplete()
    {
        if (isFirstPvEComplete() || isSecondPvEComplete()) InitGoHomeTutorial();
    }

    public void InitGoHomeTutorial() => Teach(DoGoHomeTutorial(), inTown: false);

    static IEnumerator<Wait> DoGoHomeTutorial()
    {
        yield return Wait.For(DoUIStep(PZCombatManager.instance!.winLosePopup!.DoneButton, Direction.EAST));
        // After mission 2 the lesson ends with the tap on the button; only mission 4 goes on to
        // refresh the ad button.
        if (!IsLoaded(SecondMission)) yield break;
        yield return Wait.Seconds(0.25f);
        TQActionManager.AdEvents.RefreshAdButton?.Invoke();
    }

    // In town

    public bool isUpgradeTutorialAvailable() => Found(isTaskCompleted(FirstMission) && TQBuildingUpgradeTutorial.CanUpgrade, AdditionalTutorialSteps.TutorialStepUpgradeTownhall);

    /// <summary>
    /// The routine is shared with TQBuildingUpgradeTutorial, which starts it without a
    /// continuation; from here Recheck follows.
    /// </summary>
    public void InitUpgradeTutorial() => TQBuildingUpgradeTutorial.InitUpgradeTutorial(Recheck);

    /// <summary>
    /// Fits just the gap after the first upgrade: one mission won, a Town Hall at level 2 with no
    /// upgrade running, and no clan house yet. A second win closes it.
    /// </summary>
    public bool isPlaceClanBuildingAvailable() => Found(isTaskCompleted(FirstMission) && Won == 1 && TQBuildingManager.currTownHall?.StructInfo.Level == 2
        && TQBuildingManager.townHall is { upgrade.isComplete: true } && TQBuildingManager.currClanHouse is null, AdditionalTutorialSteps.TutorialStepPlaceBuilding);

    public void InitPlaceBuildingTutorial() => Teach(DoPlaceBuildingTutorial(), then: Recheck);

    static IEnumerator<Wait> DoPlaceBuildingTutorial()
    {
        Ui.shopButton.Active = true;
        yield return Wait.For(BuildStructure(StructType.Clan, ResourceType.Cash));
        Town.FullDeselect();
    }

    /// <summary>
    /// Zero wins are allowed too, so that a player who lost mission 2 while it is still loaded
    /// learns to heal. A member with 40 of 100 points is enough; empty slots are passed over.
    /// </summary>
    public bool isHealTutorialAvailable() => Found(isTaskCompleted(FirstMission) && Won <= 1
        && Array.Exists(TQMonsterManager.instance!.userTeam, static member => member is { monster.MonsterId: > 0 } && member.currHP < member.maxHP), AdditionalTutorialSteps.TutorialStepHeal);

    public void InitHealTutorial() => Teach(DoHealTutorial(), then: Recheck);

    static IEnumerator<Wait> DoHealTutorial()
    {
        // The hospital is taken from the first queue; if there is none, the lesson ends without a
        // word.
        if (TQNewHospitalManager.instance?.hospitalQueues.FirstOrDefault()?.myHospital is not { } hospital) yield break;
        yield return Wait.For(PickBuilding(hospital));
        yield return Wait.For(TapAction(Mode.HEAL));
        yield return Wait.For(WaitFor(static () => TQHealScreen.instance is { Cards.Count: > 0 }));
        if (TQHealScreen.instance is not { Cards: [var card, ..], currQueue: var queue }) yield break;
        // HealDone is true while nothing is being healed. The arrow therefore stays at the card
        // until it turns false, which shows that the Zindle has been put in, and then at the
        // speed-up button until it is true again.
        yield return Wait.For(PointUntil(() => !queue.HealDone, card.Node, Direction.EAST, OnCard));
        yield return Wait.For(PointUntil(() => queue.HealDone, queue.speedUpButton.Node, Direction.WEST));
        yield return Wait.For(CloseTopPage());
        Town.FullDeselect();
    }

    /// <summary>
    /// With two Zindles owned and one of them on the team, the other must be the newcomer to add.
    /// This check does not touch currentStep.
    /// </summary>
    public static bool isManageTeamTutorialAvailable() => isTaskCompleted(FirstMission) && Won < 2 && TQMonsterManager.instance is { userMonsters.Count: 2 } roster
        && roster.userTeam.Count(static member => member is { monster.MonsterId: > 0 }) == 1;

    public void InitManageTeamTutorial() => Teach(DoManageTeamTutorial(), then: Recheck);

    static IEnumerator<Wait> DoManageTeamTutorial()
    {
        // Whoever has no team slot and is available is the newcomer. He is picked before the page
        // opens, and a slot above 0 later proves that he was added.
        if (TQBuildingManager.teamCenter is not { } center || TQMonsterManager.instance!.userMonsters.Find(static zindle => zindle is { teamSlot: 0, isAvailable: true }) is not { } newcomer) yield break;
        yield return Wait.For(PickBuilding(center));
        center.SetUnlocked();
        yield return Wait.For(TapAction(Mode.TEAM));
        yield return Wait.For(TapCard(static () => TQTeamScreen.instance?.Grid, newcomer, () => newcomer.teamSlot > 0));
        yield return Wait.For(CloseTopPage());
    }

    /// <summary>
    /// A failed check leaves currentStep as it was, so it names the last step that was found, not
    /// the last one asked for. Where several checks succeed in a row, the later one wins.
    /// </summary>
    bool Found(bool isIt, AdditionalTutorialSteps step)
    {
        if (isIt) currentStep = step;
        return isIt;
    }
}
