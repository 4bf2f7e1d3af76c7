/*
 * Plays the first run from the end of the battle to the first mission, as a chain of coroutines of
 * which each begins once the one before has ended. MainTutorial starts PostCombat_MainTutorial,
 * either after the battle or right after SetupTutorial if the saved phase says the battle is over.
 * The steps rely on the units and on userMonster, which CallCast and MakeTeam have filled. The
 * skip path shares PostCombat_Setup, LookAt and the building ids, so a change to these shows there
 * too.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;
using Direction = Brindlecove.TQValues.Direction;
using Mode = Brindlecove.TQTaskButton.Mode;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

// Back in town: the enemies leave, the wounded is healed, and the first building goes up.
public sealed partial class TQTutorialManager
{
    /// <summary>What the server adds to every new town.</summary>
    const int CashPrinter = 1, OilDrill = 100, OilSilo = 300;

    IEnumerator<Wait> PostCombat_MainTutorial()
    {
        TQWhiteboard.currSceneType = SceneType.CITY;
        // MainTutorial compares this saved phase, so a restart from here on leaves out the opening
        // and the battle.
        TQTutorialSave.UpdateSavedPhase((int)TUT_PHASE.POST_COMBAT);
        PostCombat_Setup();
        // The clouds part first, and the player sees who is still there.
        yield return Wait.Seconds(2);
        yield return Wait.For(PostCombat_DialogueAndRunaway());
        yield return Wait.For(PostCombat_HealMobsterTutorial());
        yield return Wait.For(PostCombat_BuildBuildings());
        // Whoever quits from here on is sent through SkipTutorialClicked next time: healing and
        // building are not played again, and SkipTutorial puts up the three buildings.
        TQTutorialSave.UpdateSavedPhase((int)TUT_PHASE.ENTER_NAME);
        yield return Wait.For(PostCombat_FacebookLogon());
        yield return Wait.For(PostCombat_Username());
        yield return Wait.For(PostCombat_SendOnFirstMission());
    }

    /// <summary>
    /// Sets everything outright, because it also runs after a restart or a skip, when nobody may
    /// have landed or fought.
    /// </summary>
    void PostCombat_Setup()
    {
        GemToMovePos = null;
        TQActionManager.Scene.OnCity?.Invoke();
        Look(TutorialValues.showdownView, 0);
        ziroUnit.Node.Active = true;
        userUnit.Node.Get<TQCityUnit>()!.Stop();
        userUnit.IsTired = true;
        guideUnit.IsTired = false;
        userUnit.sprite.Node.Position = userUnit.sprite.Node.Position with { Y = 0 };
        PositionUnitsPostCombat();
        TutorialUI.boat.Active = true;
        TutorialUI.boat.Position = At(TutorialValues.boatDockPos);
        LandEnemies();
    }

    void PositionUnitsPostCombat()
    {
        // The alpha of 1 undoes an earlier Hide. The cells one and two steps out are blocked, and
        // the casts cut off fractions: from an X of 4.5, a step of 1 gives 5 and 6.
        foreach (var (unit, place) in (ReadOnlySpan<(TQUnit, Vector2)>)
            [(ziroUnit, TutorialValues.postCombatZiroPosition), (guideUnit, TutorialValues.postCombatGuidePosition), (userUnit, TutorialValues.postCombatUserMobsterPosition)])
        {
            unit.Node.Position = Grid.GridToWorld(place);
            unit.alpha = 1;
            // Nothing is built where they stand.
            foreach (var step in TQGridNode.moveDirs)
                for (var far = 1; far <= 2; far++) Grid.BlockSpace((int)(place.X + step.X * far), (int)(place.Y + step.Y * far));
        }
    }

    IEnumerator<Wait> PostCombat_DialogueAndRunaway()
    {
        (userUnit.direction, guideUnit.direction, ziroUnit.direction) = (Direction.SOUTH, Direction.SOUTH, Direction.SOUTH);
        Report(21, "PostBattleConfrontation");
        yield return Wait.For(Say(rightDialogue, enemyBoss, "Ohhh, bet you feel like a big man beating a chicken. This isn’t over, I’ll be back!"));
        yield return Transition.DoFadeIn();
        // Nobody walks off: cast, boat and view change while the screen is dark.
        Hide(Cast);
        MoveUnitsOutOfTheWay();
        LookAt(Hospital, 0);
        yield return Transition.DoFadeOut();
    }

    void MoveUnitsOutOfTheWay() => TutorialUI.boat.Active = false;

    static TQBuilding Hospital => TQNewHospitalManager.instance!.hospitalQueues[0].myHospital!;

    IEnumerator<Wait> PostCombat_HealMobsterTutorial()
    {
        userMonster.currHP = 6;
        yield return Wait.For(Say(leftDialogue, ziro, "In case you didn't notice, your buddy is kinda... dying."));
        Report(22, "EnterHospital");
        yield return Wait.For(PickBuilding(Hospital));
        yield return Wait.For(TapAction(Mode.HEAL));

        TQGoonCard? card = null;
        // The condition also fills card, and is tried again until there is a live one.
        yield return Wait.Until(() => (card = TQHealScreen.instance?.Cards.FirstOrDefault()) is { Node.IsLive: true });
        Report(23, "BeginHealQueue");
        // He speaks from the side on which there are no cards.
        yield return Wait.For(Say(rightDialogue, ziro, $"Tap on {userMobster.DisplayName} to insert him into the healing queue.", wait: false));
        var strip = TQHealScreen.instance!.currQueue;
        // Ends when the queue holds something, not on the tap itself. The line was said with wait
        // off, so it stays until it is pushed out below.
        yield return Wait.For(PointUntil(() => strip.currHeals.Count > 0, card!.Node, Direction.EAST, OnCard));
        rightDialogue.DoPushOut();
        yield return Wait.For(DoUIStep(strip.speedUpButton.Node, Direction.SOUTH));
        Report(24, "SpeedupHealQueue");
        strip.breakTimerLoop = true;
        userMonster.currHP = userMonster.maxHP;
        yield return Wait.Seconds(0.4f);
        yield return Wait.For(CloseTopPage());
        Report(25, "ExitHospital");
    }

    IEnumerator<Wait> PostCombat_BuildBuildings()
    {
        userUnit.IsTired = false;
        yield return Wait.Seconds(0.3f);
        yield return Wait.For(Say(leftDialogue, ziro, $"If you're going to try and fight {enemyBoss.DisplayName} and his men, you'll need cash. Build a Cash Printer now!"));
        // BuildStructure first points at the shop button, which SetupTutorial has hidden with the
        // HUD.
        TutorialUI.resourceBars.Active = TutorialUI.shopButton.Active = true;
        TQResourceManager.instance!.DetermineResourceMaxima();
        TQResourceManager.TellAll();
        Report(26, "BeginBuildingOne");
        // Oil is what the building costs, not what it yields.
        yield return Wait.For(BuildStructure(StructType.ResourceGenerator, ResourceType.Oil));
        Report(27, "SpeedupBuildingOne");
        // The player's own building is unveiled and cheered first.
        yield return Wait.Seconds(2);
        // The Cash Printer is left out, as the player has just built one; SkipTutorial puts up all
        // three.
        foreach (var building in (int[])[OilDrill, OilSilo])
        {
            AddSkipTutorialBuildings(building, center: true);
            yield return Wait.Seconds(0.6f);
        }
        yield return Wait.Seconds(0.6f);
        yield return Wait.For(Say(leftDialogue, ziro, "While you are at it, we also constructed an Oil Drill and Oil Silo for you."));
    }

    static void LookAt(TQBuilding building, float seconds) => Camera.DoCenterOnGroundPos(building.trans.WorldPosition, TutorialValues.cameraSize, seconds);
}
