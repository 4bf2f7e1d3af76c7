using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Who has no patience for stories goes on with the name. What the story would have built is built all the same.
public sealed partial class TQTutorialManager
{
    /// <summary>The gate knows the skip button by its name.</summary>
    public const string Skip = "SkipTutorial";

    /// <summary>What a step pointed at before the player was asked.</summary>
    Node? savedCurrUI;

    public void ConfirmSkip()
    {
        Hold(true);
        (savedCurrUI, currUi) = (currUi, null);
        TQSolvaneManager.instance?.RecordSkipClick();
        TQPopupManager.CreatePopup("Skip Tutorial?", "Would you like to skip the tutorial?", ["Cancel", "Skip"], ["greymenuoption", "greenmenuoption"], [GoOn, Leave]);

        void GoOn()
        {
            Close();
            currUi = savedCurrUI;
        }

        void Leave()
        {
            TQSolvaneManager.instance?.RecordSkipConfirm();
            TQAnalyticsManager.instance?.LogTutorialSkipClicked();
            Close();
            SkipTutorialClicked();
        }

        void Close()
        {
            Hold(false);
            TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
        }
    }

    public void SkipTutorialClicked()
    {
        Transition.SetAlpha(0);
        StopSteps();
        TutorialUI.Silence();
        Forbid();
        didSkip = true;
        PostCombat_Setup();
        Hide(Enemies);
        TutorialUI.boat.Active = false;
        userMonster.currHP = userMonster.maxHP;
        userUnit.IsTired = false;
        Guide(SkipTutorial());
    }

    IEnumerator<Wait> SkipTutorial()
    {
        TutorialUI.SkipTutorialButton.Active = false;
        if (TQBuildingManager.townHall is { } hall) LookAt(hall, 0);
        yield return Wait.Frame;
        foreach (var building in (int[])[CashPrinter, OilDrill, OilSilo])
        {
            AddSkipTutorialBuildings(building, center: false);
            yield return Wait.Frame;
        }
        yield return Wait.For(PostCombat_FacebookLogon());
        yield return Wait.For(PostCombat_Username());
        yield return Wait.For(PostCombat_SendOnFirstMission());
    }

    /// <summary>Puts up a finished building: where the player's own town will have it, or else near the middle of the screen.</summary>
    void AddSkipTutorialBuildings(int structId, bool center)
    {
        var level = TQDataManager.instance.Get<TQFullBuildingProto>(structId)!;
        var middle = Grid.ScreenToPoint(new(Screen.Width / 2f, Screen.Height / 2f));
        var cell = TQBuildingManager.FindSpaceInRange(level.structInfo.Width, level.structInfo.Height, middle) ?? new TQGridNode();
        var building = Town.MakeBuildingAt(level, cell.x, cell.z, hover: false);
        var record = building.userStructProto!;
        (record.Coordinates, record.IsComplete) = (cell.ToCoordinates(), true);
        TQBuildingManager.UserStructsList.Add(record);
        building.ToggleConfirmationBox(false);
        building.SetupSprite(level.structInfo.ImgName, ignoreConstructionSprite: true);
        Town.AddToFunctionalityLists(building);
        TQBuildingManager.buildingsBuiltInTutorial.Add(building);
        TownEffects.Landing(building);
        if (!center) return;
        Camera.DoCenterOnGroundPos(building.trans.WorldPosition, 0.2f);
        building.Celebrate();
    }
}
