/*
 * Keeps the work bar and the bubble over the evolution chamber in step with TQEvolutionManager.
 * The start of an evolution sets the bar up through InitBar, its end runs the bar out through
 * CompleteBar, and both go on to the bubble, which otherwise gives way to an active bar.
 */
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;

namespace Brindlecove;

/// <summary>Over the evolution chamber: who is evolving, that a pair could, or that scientists are about.</summary>
public sealed class TQEvoLab : TQBuildingFrame
{
    static TQEvolutionManager Manager => TQEvolutionManager.instance!;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnEvolutionStart, InitBar);
        Hear(ref TQActionManager.Goon.OnEvolutionComplete, CompleteBar);
        HearOfItself();
        Hear(ref TQActionManager.Scene.OnCity, CheckTag);
        Hear(ref TQActionManager.Goon.OnMonsterListChanged, CheckSoon);
    }

    protected override void LookAnew() => InitBar();

    protected override void OnEnable()
    {
        After(0, InitBar);
        Run(FollowEvents(EventType.Evolution));
    }

    public void InitBar()
    {
        // An evolution under way shows no bar while the chamber itself is incomplete.
        if (Manager is { isEvolving: true, evolvingMonster: { } zindle, evoTimer: { } timer } && building.userStructProto is { IsComplete: true })
        {
            var (bundle, picture) = GoonCardArt.PortraitOf(zindle.monster);
            building.workBar.init(timer.startTime, Manager.TimeLeft, canBeFree: true);
            building.workBar.SetTaskIcon(zindle.teamIcon, picture, bundle);
        }
        else building.workBar.Active = false;
        // Comes after the bar is settled, because CheckTag reads workBar.Active.
        CheckTag();
    }

    public void CompleteBar(PZMonster evolved)
    {
        if (building.workBar.Active) building.workBar.FastComplete();
        // CheckTag would hide the bubble if the bar is still active while it finishes, so it is
        // passed over here.
        CheckTagWithoutBarCheck();
    }

    public override void CheckTag()
    {
        if (building.workBar.Active) bubbleIcon.Node.Active = false;
        else CheckTagWithoutBarCheck();
    }

    public void CheckTagWithoutBarCheck()
    {
        if (!Precheck()) return;
        bubbleIcon.Node.Active = false;
        // A pair that can evolve goes before a live event; with neither, the bubble stays hidden.
        if (DoesEvoExist()) ShowBubble("evolvebubble");
        else if (TQEventManager.IsUnlocked && TQEventManager.instance?.GetOpenEvent(EventType.Evolution) is { } live) ShowBubble($"{live.ElementName}scientisteventlive");
    }

    /// <summary>Whether a pair could evolve now.</summary>
    public bool DoesEvoExist()
    {
        Manager.ReloadMonsterEvoData(throttled: true);
        return Manager.ReadyToEvolve.Count > 0;
    }
}
