/*
 * Keeps three signs over one hospital up to date: the patient in bed, the work bar with the time
 * left, and a bubble that counts the hurt. Refresh renews all three after the icon is enabled,
 * when the healing queue changes and when this building's upgrade begins or ends. News about the
 * player's other Zindles leads to the bubble alone, which gives way once somebody lies in the bed.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>Over a hospital: who is being healed and for how long or, while nobody is, how many are hurt.</summary>
public sealed class TQHospitalHoverIcon : TQBuildingFrame
{
    HospitalBed bed = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        bed = new HospitalBed(building);
        // Over the bed.
        building.workBar.Place = new(0, 64);
    }

    /// <summary>
    /// The work bar belongs to the building and not to this icon, so the shift that made room for
    /// the bed is taken back.
    /// </summary>
    protected override void OnDestroy()
    {
        bed.Node.Destroy();
        building.workBar.Place = default;
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Hospital.OnHospitalTimersStarted, InitBar);
        Hear(ref TQActionManager.Goon.OnHealQueueChanged, Refresh);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeComplete, RefreshProgressBars);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeBegin, RefreshProgressBars);
        Hear(ref TQActionManager.Goon.OnMonsterListChanged, CheckSoon);
        Hear(ref TQActionManager.Goon.OnStartEnhance, CheckTag);
        Hear(ref TQActionManager.Goon.OnEvolutionStart, CheckTag);
        Hear(ref TQActionManager.MiniJob.OnMiniJobBegin, CheckTag);
        Hear(ref TQActionManager.Scene.OnCity, CheckTag);
    }

    protected override void OnEnable()
    {
        After(0, Refresh);
        Talcor.MessageBroker.Subscribe(Talcor.Messages.MY_TEAM_CHANGED_NOTIFICATION, OnLent);
    }

    /// <summary>
    /// Has to name the same message and method as OnEnable, or the broker would go on calling a
    /// disabled icon.
    /// </summary>
    protected override void OnDisable() => Talcor.MessageBroker.UnSubscribe(Talcor.Messages.MY_TEAM_CHANGED_NOTIFICATION, OnLent);

    /// <summary>
    /// Once Precheck lets it through, the bubble is hidden first, so that each return after that
    /// leaves none. It comes back only if nobody is in bed and an available Zindle has less than
    /// full health.
    /// </summary>
    public override void CheckTag()
    {
        if (!Precheck()) return;
        bubbleIcon.Node.Active = false;
        if (building.hospital is not { goon: null }) return;
        var hurt = TQMonsterManager.instance?.userMonsters.Count(static zindle => zindle.isAvailable && zindle.currHP < TQWhiteboard.calculateMaxHealthForMonster(zindle)) ?? 0;
        // 9 hurt give "healredbubble9", 10 or more the exclamation mark, and 0 no bubble.
        if (hurt > 0) ShowBubble(hurt > 9 ? "healredbubbleexclamation" : $"healredbubble{hurt}");
    }

    /// <summary>Nobody is shown while builders are at work: then their own bar is.</summary>
    public void InitBar()
    {
        if (building is { hospital.goon: { Timer: { } timer } zindle, userStructProto.IsComplete: true })
        {
            var (bundle, picture) = GoonCardArt.PortraitOf(zindle.monster);
            // The bar keeps reading this one timer, so InitBar must run again when another
            // patient's turn comes.
            building.workBar.init(timer.startTime, () => timer.timeLeft, canBeFree: true);
            building.workBar.SetTaskIcon(zindle.teamIcon, picture, bundle);
        }
        else building.workBar.Active = false;
    }

    /// <summary>Puts whoever is first in the queue to bed.</summary>
    public void SetGoon() => bed.Show(building.hospital?.goon);

    void Refresh()
    {
        CheckTag();
        SetGoon();
        InitBar();
    }

    // One that was lent to a squad mate comes home beaten.
    void OnLent(string message, Dictionary<string, object?>? details) => CheckTag();

    void CheckTag(UserMiniJobProto job) => CheckTag();

    void RefreshProgressBars(TQBuilding changed)
    {
        // The event tells of whichever building has changed.
        if (changed == building) Refresh();
    }
}
