using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;

namespace Brindlecove;

/// <summary>
/// Over the laboratory: who is being fed, that the result waits, or what could be done there. After a certain mission it is swept up by itself.
/// </summary>
public sealed class TQLaboratory : TQBuildingFrame
{
    /// <summary>Its signs hang before the flask, so that the house behind can be seen and touched.</summary>
    static readonly Vector3 BeforeTheFlask = TownScene.Above(-80);

    Routine? mending;

    static TQEnhancementManager Manager => TQEnhancementManager.instance!;

    int level => building.combinedProto!.structInfo.Level;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnStartEnhance, InitBar);
        Hear(ref TQActionManager.Goon.OnEnhanceComplete, CompleteBar);
        HearOfItself();
        Hear(ref TQActionManager.Goon.OnEnhanceCollected, CheckTag);
        Hear(ref TQActionManager.Goon.OnMonsterListChanged, CheckSoon);
        Hear(ref TQActionManager.Scene.OnCity, CheckTag);
    }

    protected override void LookAnew() => InitBar();

    protected override void OnEnable()
    {
        After(0, InitBar);
        Run(FollowEvents(EventType.Enhance));
    }

    public void InitBar()
    {
        if (Manager is { hasEnhancement: true, finished: false, enhancementMonster: { } fed } && building.userStructProto is { IsComplete: true })
        {
            var (bundle, picture) = GoonCardArt.PortraitOf(fed.monster);
            building.workBar.init(Manager.startTime, Manager.TimeLeft, canBeFree: true);
            building.workBar.SetTaskIcon(fed.teamIcon, picture, bundle);
        }
        else building.workBar.Active = false;
        CheckTag();
    }

    /// <summary>The bar runs full, and then the result waits.</summary>
    public void CompleteBar()
    {
        if (building.workBar.Active)
        {
            building.workBar.BarCompleted += CheckWithoutBarCheck;
            building.workBar.FastComplete();
        }
        CheckTag();
    }

    public override void CheckTag()
    {
        BuildLabWithTutorial();
        if (building.workBar.Active) bubbleIcon.Node.Active = false;
        else CheckWithoutBarCheck();
    }

    public void CheckWithoutBarCheck()
    {
        bubbleIcon.Node.Active = false;
        if (Precheck() && Bubble() is { } bubble) ShowBubble(bubble);
        bubbleIcon.Node.Position = BeforeTheFlask;
    }

    string? Bubble()
    {
        if (level == 0) return building.combinedProto!.successor is { incompletePrereqList.Count: 0 } ? "fixbubble" : "lockedbubble";
        if (Manager.finished) return "completebubble1";
        if (TQEventManager.IsUnlocked && TQEventManager.instance?.GetOpenEvent(EventType.Enhance) is { } live) return $"{live.ElementName}cakeeventlive";
        if (Manager.hasEnhancement) return null;
        return TQMonsterManager.instance?.userMonsters.Count(static zindle => zindle.level < zindle.monster.MaxLevel && zindle.monsterStatus is MonsterStatus.HEALTHY or MonsterStatus.INJURED) >= 2 ? "enhancebubble" : null;
    }

    /// <summary>The player has just won the mission that opens it, for the first time.</summary>
    public void BuildLabWithTutorial()
    {
        if (TQWhiteboard.dungeonToLoad is { HasBeatenTaskBefore: false } && TQWhiteboard.loadedDungeon is { } won
            && building.combinedProto?.successor?.prereqs.TrueForAll(prereq => prereq.PrereqGameType != GameType.Task || prereq.PrereqGameEntityId == won.TaskId) == true) JustBuildLab();
    }

    public void JustBuildLab()
    {
        if (level == 0 && mending is not { Done: false } && building.combinedProto!.successor is { incompletePrereqList.Count: 0 }) mending = Run(Mend());
    }

    // Before the player's eyes, once nothing lies over the town.
    IEnumerator<Wait> Mend()
    {
        yield return Wait.Seconds(0.5f);
        yield return Wait.Until(static () => TQPopupManager.instance.topLayer == 0);
        TQTownCamera.instance?.DoCenterOnGroundPos(building.trans.WorldPosition, 0.4f);
        yield return Wait.Seconds(0.4f);
        yield return Wait.For(building.upgrade.UpgradeAndCompleteFreeBuilding(() => TQSceneManager.instance!.WhenTownIsOpen(TellMended)));
    }

    // The player may be on the way into the next battle, where a lesson would wait for the town for ever.
    void TellMended()
    {
        if (TQEnhanceTutorial.Instance?.OnTutorialCheck() == true) return;
        TQActionManager.Popup.DisplayGreenError?.Invoke($"The {building.combinedProto!.structInfo.Name} works again: feed your Zindles!");
        TQBuildingManager.PointAt(building);
    }
}
