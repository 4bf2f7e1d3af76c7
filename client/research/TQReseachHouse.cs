/*
 * Keeps the building's work bar and bubble in step with TQResearchManager. Events of research lead
 * to InitBar, which shows or hides the bar and then always runs CheckTag for the bubble; coming to
 * the city runs CheckTag alone.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>Over the Think Tank: what is being researched, or a reminder that nothing is.</summary>
public sealed class TQReseachHouse : TQBuildingFrame
{
    static TQResearchManager? Manager => TQResearchManager.Instance;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Research.OnResearchStart, InitBar);
        Hear(ref TQActionManager.Research.OnResearchComplete, InitBar);
        HearOfItself();
        Hear(ref TQActionManager.Scene.OnCity, CheckTag);
    }

    protected override void LookAnew() => InitBar();

    protected override void OnEnable() => CheckSoon();

    public void InitBar()
    {
        // Reading researchTimer creates the timer if there is none yet. An unfinished building
        // shows no bar even while research runs.
        if (Manager?.GetCurrentResearch() is { } research && Manager.researchTimer is { } timer && building.userStructProto is { IsComplete: true })
        {
            // TimeLeft is handed over as a method, so each call asks the manager's present timer,
            // also after that was replaced.
            building.workBar.init(timer.startTime, Manager.TimeLeft, canBeFree: true);
            building.workBar.SetTaskIcon(null, TQUtil.StripExtensions(research.IconImgName), "researchtreeicons");
        }
        else building.workBar.Active = false;
        CheckTag();
    }

    public override void CheckTag()
    {
        // Hidden first, so that no old bubble stays when a condition below no longer holds.
        bubbleIcon.Node.Active = false;
        if (Manager is { ActiveUserResearch: null, KnowsAll: false } && building.userStructProto is { IsComplete: true } && Precheck()) ShowBubble("researchbubble");
    }

    /// <summary>
    /// The event's research is not needed: the manager changes its record before raising either
    /// event, so after completion InitBar finds none active and hides the bar.
    /// </summary>
    void InitBar(ResearchProto research) => InitBar();
}
