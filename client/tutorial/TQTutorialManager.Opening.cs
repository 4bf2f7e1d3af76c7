/*
 * Builds the town of the first run from TQWhiteboard.tutorialConstants and plays the scene that
 * leads up to the battle. FirstRun waits for SetupTutorial before MainTutorial, whether the run is
 * new or resumed, so the phase that comes next finds a fresh town, a cast and a team.
 * PreCombat_MainTutorial follows if the saved phase is below COMBAT. The units, their kinds and
 * userMonster are fields that stay null until CallCast and MakeTeam have run, and the later phases
 * go on using them.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// The town of the first run, who is in it, and how the enemies land.
public sealed partial class TQTutorialManager
{
    /// <summary>Who takes part.</summary>
    MonsterProto userMobster = null!, guide = null!, ziro = null!, enemyOne = null!, enemyTwo = null!, enemyBoss = null!;

    /// <summary>The same, in town.</summary>
    TQUnit userUnit = null!, guideUnit = null!, ziroUnit = null!, enemyOneUnit = null!, enemyTwoUnit = null!, bossUnit = null!;

    /// <summary>
    /// The player's own fighter, made in MakeTeam. Roster and team hold this same object, so the
    /// wound and the healing after the battle are set here and show in both.
    /// </summary>
    PZMonster userMonster = null!;

    /// <summary>Where everybody stands once the enemies have landed.</summary>
    static readonly TQGridNode
        enemyOnePlace = new(TutorialValues.Pier - 2, 0.5f, Direction.NORTH), enemyTwoPlace = new(TutorialValues.Pier + 1.5f, 0.5f, Direction.NORTH), bossPlace = new(TutorialValues.Pier, 2, Direction.NORTH),
        guidePlace = new(TutorialValues.Pier, 8, Direction.SOUTH), userPlace = new(TutorialValues.Pier, 5, Direction.SOUTH);

    /// <summary>
    /// False if there are no constants or if one of the six ids has no MonsterProto.
    /// StartBeginningTutorial then goes straight to town, which is why SetupTutorial and Kind can
    /// do without null checks.
    /// </summary>
    static bool HasCast => TQWhiteboard.tutorialConstants is { } story
        && Array.TrueForAll([story.StartingMonsterId, story.GuideMonsterId, story.MarkZMonsterId, story.EnemyMonsterId, story.EnemyMonsterIdTwo, story.EnemyBossMonsterId], TQDataManager.instance.Has<MonsterProto>);

    static TQTownCamera Camera => TQTownCamera.instance!;
    static TQGridManager Grid => TQGridManager.instance!;
    static TQScreenTransition Transition => TQScreenTransition.instance!;

    /// <summary>
    /// Put together anew at each read, so it follows the fields; read before CallCast, it would
    /// hold nulls.
    /// </summary>
    IEnumerable<TQUnit> Enemies => [enemyOneUnit, enemyTwoUnit, bossUnit];
    IEnumerable<TQUnit> Cast => [userUnit, guideUnit, ziroUnit, .. Enemies];

    /// <summary>Builds the town and its people anew, wherever the first run goes on.</summary>
    IEnumerator<Wait> SetupTutorial()
    {
        var start = TQWhiteboard.tutorialConstants!;
        inTutorial = true;
        Forbid();
        TQHudNotificationManager.Instance.ClearAll();
        TQHudNotificationManager.Instance.PauseNotifications();
        var wallet = TQResourceManager.resources;
        (wallet[ResourceType.Cash], wallet[ResourceType.Oil], wallet[ResourceType.Gems], wallet[ResourceType.GachaCredits]) = (start.CashInit, start.OilInit, start.GemsInit, start.GachaCreditsInit);
        // The grid is set up before buildings, obstacles and KeepFree claim cells on it, and the
        // list is emptied before AddBuilding fills it, so no record of an earlier town is left in
        // it.
        Town.RecycleCity();
        Grid.InitHome();
        TQBuildingManager.UserStructsList = [];
        foreach (var (structure, i) in start.TutorialStructures.Select(static (structure, i) => (structure, i))) AddBuilding(structure, i);
        foreach (var obstacle in start.TutorialObstacles) Town.MakeTutorialObstacle(obstacle);
        Town.RefreshUpgradeStatus();
        KeepFree();
        CallCast(start);
        MakeTeam();
        Grid.Node.Parent!.Find("Outskirts")!.Children.Add(TutorialUI.boat);
        TutorialUI.boat.Position = At(TutorialValues.boatStartPos);
        TutorialUI.boat.Active = true;
        TutorialUI.ToggleHud(false);
        TQActionManager.Scene.OnCity?.Invoke();
        Look(TutorialValues.greetingView, 0);
        Hide(Enemies);
        // The player is to see it from the first word on.
        yield return Wait.Until(static () => TQSceneManager.instance is { loadingState: false, isUncovering: false });
    }

    /// <summary>
    /// The place in the list serves as id, for the record and the building alike: the third
    /// structure gets "2" in both.
    /// </summary>
    static void AddBuilding(TutorialStructProto structure, int index)
    {
        var building = Town.MakeTutorialBuilding(structure, index);
        var record = building.userStructProto!;
        (record.IsComplete, record.UserStructUuid, building.structUUID) = (true, $"{index}", $"{index}");
        TQBuildingManager.UserStructsList.Add(record);
        building.combinedProto!.setPredeccesorsComplete(true);
        building.SetupSprite(building.combinedProto.structInfo.ImgName, ignoreConstructionSprite: true);
        Town.AddToFunctionalityLists(building);
    }

    // Where the player's own town has a building that this one lacks, so that nothing else moves when it takes over.
    static void KeepFree()
    {
        // A square of two by two cells, from (10, 5) to (11, 6).
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(10, 5), (11, 5), (10, 6), (11, 6)]) Grid.BlockSpace(x, y);
    }

    /// <summary>
    /// Looks up the kinds first, since each unit is made from its kind, and gives every unit an
    /// index of its own, 0 to 5. The enemies share one starting cell until LandEnemies spreads them
    /// out.
    /// </summary>
    void CallCast(StartupResponseProto.Types.TutorialConstants start)
    {
        userMobster = Kind(start.StartingMonsterId);
        guide = Kind(start.GuideMonsterId);
        ziro = Kind(start.MarkZMonsterId);
        enemyOne = Kind(start.EnemyMonsterId);
        enemyTwo = Kind(start.EnemyMonsterIdTwo);
        enemyBoss = Kind(start.EnemyBossMonsterId);
        userUnit = Call(userMobster, new(3, 10), 0, TutorialValues.swaggyMoveSpeed);
        guideUnit = Call(guide, new(TutorialValues.Pier, 5), 1, TutorialValues.guidMoveSpeed);
        ziroUnit = Call(ziro, new(4.5f, 4.5f), 2, TutorialValues.swaggyMoveSpeed);
        ziroUnit.direction = Direction.SOUTH;
        // He is made now but stays switched off until PostCombat_Setup brings him in.
        ziroUnit.Node.Active = false;
        enemyOneUnit = Call(enemyOne, TutorialValues.enemyStartPos, 3, TutorialValues.enemyMoveSpeed);
        enemyTwoUnit = Call(enemyTwo, TutorialValues.enemyStartPos, 4, TutorialValues.enemyMoveSpeed);
        bossUnit = Call(enemyBoss, TutorialValues.enemyStartPos, 5, TutorialValues.enemyMoveSpeed);

        static MonsterProto Kind(int id) => TQDataManager.instance.Get<MonsterProto>(id)!;
    }

    static TQUnit Call(MonsterProto kind, Vector2 place, int index, float speed)
    {
        var unit = Town.MakeTutorialUnit(kind.MonsterId, place, index);
        unit.Node.Get<TQCityUnit>()!.speed = speed;
        return unit;
    }

    // Only the first one is the player's to keep; the other one helps out.
    void MakeTeam()
    {
        // The helper, at level 15, goes into the team but not into userMonsters. Clearing empties
        // the array without shortening it, so the slots after the second stay null.
        var roster = TQMonsterManager.instance!;
        userMonster = new PZMonster(userMobster, 1, false) { userMonster = new() { UserMonsterUuid = "1", MonsterId = userMobster.MonsterId, CurrentLvl = 1, IsComplete = true, TeamSlotNum = 1 } };
        roster.userMonsters.Clear();
        roster.userMonsters.Add(userMonster);
        Array.Clear(roster.userTeam);
        (roster.userTeam[0], roster.userTeam[1]) = (userMonster, new PZMonster(ziro, 15, false));
    }

    IEnumerator<Wait> PreCombat_MainTutorial()
    {
        TQWhiteboard.currSceneType = SceneType.CITY;
        // Saved at the start, so whoever quits during this scene sees it again from the greeting.
        TQTutorialSave.UpdateSavedPhase((int)TUT_PHASE.PRE_COMBAT);
        guideUnit.direction = Direction.SOUTH;
        yield return Wait.Frame;
        guideUnit.animat = AnimationType.STAY;
        Report(1, "GuideGreeting");
        // Without the full exit the speaker stays when the line has gone; ForceOut removes him
        // below, in the dark.
        yield return Wait.For(Say(leftDialogue, guide, "Hey Stranger! Welcome to our tiny town. Isn't it great?", fullExit: false));

        TQSoundManager.instance?.PlayOneShot(TQSoundManager.boatScene);
        yield return Transition.DoFadeIn();
        // From here on the story can no longer be skipped with the button.
        TutorialUI.SkipTutorialButton.Active = false;
        guideUnit.direction = Direction.SOUTH;
        leftDialogue.ForceOut();
        TutorialUI.boat.Position = At(TutorialValues.boatDockPos);
        Report(2, "EnemyTeamDisembark");
        Look(TutorialValues.showdownView, TutorialValues.panFromBoatTime);
        LandEnemies();
        guideUnit.animat = AnimationType.IDLE;
        yield return Transition.DoFadeOut();
        // The player sees who has come before they speak.
        yield return Wait.Seconds(1);
        yield return Wait.For(Say(rightDialogue, enemyBoss, "What's up, peasants? Nice island. I will be taking it now."));

        Report(3, "EnemyBossThreat");
        yield return Transition.DoFadeIn();
        Report(4, "EnemyTwoThreat");
        guideUnit.IsTired = true;
        Report(5, "GuideScared");
        // Both are moved in the dark. The guide was called to row 5, which the player's fighter
        // now takes, and goes back to row 8.
        Stand(userUnit, userPlace);
        Stand(guideUnit, guidePlace);
        userUnit.animat = AnimationType.STAY;
        userUnit.Node.Get<TQCityUnit>()!.tutRushing = false;
        yield return Transition.DoFadeOut();
        yield return Wait.Seconds(0.6f);
        yield return Wait.For(Say(leftDialogue, userMobster, "I'll take care of this, but I'll need your help!", "ArmsCrossed"));

        userUnit.animat = AnimationType.IDLE;
        // From row 5 to 3.2, that is 1.8 cells towards the boss, who stands in row 2. The walk is
        // not waited for, so the jump begins along with it.
        userUnit.Node.Get<TQCityUnit>()!.TutorialPath([new TQGridNode(TutorialValues.Pier, 3.2f, Direction.SOUTH)]);
        userUnit.DoJump(1.5f, 1);
        yield return Wait.Seconds(0.3f);
        Report(6, "FriendEnterFight");
    }

    // Small things

    static Vector3 At(Vector2 cell) => Grid.GridToWorld(cell, gridOffset: true);

    static void Look(Vector2 cell, float seconds) => Camera.DoCenterOnGroundPos(At(cell), TutorialValues.cameraSize, seconds);

    /// <summary>
    /// Called again by PostCombat_Setup, because in a resumed or skipped run the enemies may still
    /// be at their starting cell.
    /// </summary>
    void LandEnemies()
    {
        Stand(enemyOneUnit, enemyOnePlace);
        Stand(enemyTwoUnit, enemyTwoPlace);
        Stand(bossUnit, bossPlace);
    }

    static void Stand(TQUnit unit, TQGridNode place) => unit.Node.Get<TQCityUnit>()!.SetPosition(place);

    /// <summary>
    /// Changes just the alpha: the nodes stay active and can still be placed. An alpha of 1 brings
    /// a unit back, as in PositionUnitsPostCombat.
    /// </summary>
    static void Hide(IEnumerable<TQUnit> units)
    {
        foreach (var unit in units) unit.alpha = 0;
    }
}
