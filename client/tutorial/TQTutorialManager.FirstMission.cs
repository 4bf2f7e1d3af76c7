/*
 * Takes the player from the story to the real game: a last word in the town, a name, then the
 * first mission on the map. Callbacks from outside clear the waiting flags, and the coroutines
 * poll them. While the map covers the town, the story's units and buildings are removed and the
 * player's own town is loaded, which needs the tag from the startup answer. Only then is the level
 * released and the tutorial state ended.
 */
using Com.Sorvik.Proto;
using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// A name, and out into the world. Behind the map the player's own town takes the place of the one from the story.
public sealed partial class TQTutorialManager
{
    bool waitForFacebook = true, didJoinFacebook = true, waitingForUsername = true, waitingForStartupResponse = true, waitingForLoadPlayerCityResponse = true;
    string startupTagString = "";

    /// <summary>
    /// Waits for no decision about an account; it hides the enemies, turns the camera to the town
    /// hall if there is one, and lets the speech finish.
    /// </summary>
    IEnumerator<Wait> PostCombat_FacebookLogon()
    {
        foreach (var enemy in Enemies) enemy.ForceInvisible = true;
        if (TQBuildingManager.townHall is { } hall) Camera.DoCenterOnGroundPos(hall.trans.WorldPosition, TutorialValues.panToZiroTime);
        yield return Wait.For(Say(leftDialogue, ziro, "Your island is starting to look like a real secret base! There's just one last thing..."));
    }

    /// <summary>The player has linked an account of a social network, or not.</summary>
    public void OnMakeFacebookDecision(bool didJoin) => (didJoinFacebook, waitForFacebook) = (didJoin, false);

    IEnumerator<Wait> PostCombat_Username()
    {
        // Raised before the popup opens, because OnUsernameEnter is what lowers it and the wait
        // below would otherwise pass at once.
        waitingForUsername = true;
        var popup = TQCreateUserPopup.Make();
        // It is the player's for as long as it is open.
        currUi = popup.Node;
        popup.Open();
        Report(33, "EnterName");
        yield return Wait.Until(() => !waitingForUsername);
        Forbid();
        yield return Wait.For(Say(leftDialogue, ziro, "Is that really on your birth certificate? Seems legit I guess."));
        Report(34, "AttackMap");
    }

    /// <summary>The player has a name.</summary>
    public void OnUsernameEnter()
    {
        waitingForUsername = false;
        TQTaskMap.GetReady();
    }

    /// <summary>The player's state has come anew, under this tag.</summary>
    public void OnStartupReceived(string tagString) => (startupTagString, waitingForStartupResponse) = (tagString, false);

    /// <summary>The player's own town stands.</summary>
    public void OnLoadPlayerCityReceived() => waitingForLoadPlayerCityResponse = false;

    IEnumerator<Wait> PostCombat_SendOnFirstMission()
    {
        yield return Wait.For(Say(leftDialogue, guide, "Yippee! Now let's go recruit some Heroes to join your team."));
        TutorialUI.attackButton.Active = true;
        yield return Wait.For(DoUIStep(TutorialUI.attackButton, Direction.NORTH));
        Report(35, "AttackMapOpened", skipped: false);

        TQMapTaskPopup? level = null;
        // The level is stored by the condition itself, so it is set once the wait is over.
        yield return Wait.Until(() => (level = TQTaskMap.instance?.switcher.Shown) is not null);
        // The account is still being made; who is in a hurry is told so.
        level!.IsHeldBack = true;
        PointAt(level.EnterButton, Direction.WEST);
        // The flag is not raised again here, so an answer that came while the player was still
        // typing a name counts and this passes at once.
        yield return Wait.For(HoldOnWhile(() => waitingForStartupResponse));
        CleanUpTutorial();
        // Raised before loading starts; raised afterwards, it could wipe out an answer that had
        // already come, and the wait would never end.
        waitingForLoadPlayerCityResponse = true;
        Town.RunLoadPlayerCity(startupTagString);
        yield return Wait.For(HoldOnWhile(() => waitingForLoadPlayerCityResponse));
        Camera.Reset();
        level.IsHeldBack = false;
        PointAt(level.EnterButton, Direction.WEST);
        yield return Wait.For(WaitForClick());

        // The click has come, so the gate opens again: with currUi left set, taps elsewhere would
        // stay blocked.
        currUi = null;
        inTutorial = false;
        StartMapUnitMovement();
        TQTutorialArrow.instance.Deactivate();
        TQWhiteboard.currentTutorial = CURRENT_TUTORIAL.NONE;
        TutorialUI.ToggleHud(true);
        TQHudNotificationManager.Instance.SoftResumeNotifications();
        Report(36, "Complete", skipped: false);
        TQSolvaneManager.instance?.RecordTutorialComplete("main_onboarding");
    }

    /// <summary>
    /// Looks once a frame and shows the message at most once per frame with a tap. Clearing the
    /// flag first keeps an earlier tap from causing one; if there is nothing to wait for, it ends
    /// without a frame's delay.
    /// </summary>
    IEnumerator<Wait> HoldOnWhile(Func<bool> isWaiting)
    {
        clicked = false;
        while (isWaiting())
        {
            if (clicked) TQActionManager.Popup.DisplayRedError?.Invoke("Hold on, we are still creating your account!");
            clicked = false;
            yield return Wait.Frame;
        }
    }

    /// <summary>
    /// Must run before the player's town is loaded, since it empties playerUnits, which
    /// StartMapUnitMovement later expects to hold the new units.
    /// </summary>
    void CleanUpTutorial()
    {
        TutorialUI.boat.Active = false;
        foreach (var unit in Cast) RecycleCityUnit(unit);
        Town.playerUnits.Clear();
        GiveFightersBack();
        Grid.ClearBlocks();
        TQBuildingManager.buildingsBuiltInTutorial.Clear();
        Town.RecycleCity();
    }

    static void RecycleCityUnit(TQUnit unit)
    {
        // Speed, jump node and tiredness are reset before the unit goes to the pool, so that its
        // next use does not start with the story's settings.
        var walker = unit.Node.Get<TQCityUnit>()!;
        (walker.speed, walker.jumpNode) = (1, null);
        unit.IsTired = false;
        unit.Pool();
    }

    static void StartMapUnitMovement()
    {
        foreach (var unit in Town.playerUnits.Values) unit.Node.Get<TQCityUnit>()!.Init();
    }
}
