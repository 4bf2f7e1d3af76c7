using Engine;
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>What a building with a function of its own tells the player by a bubble over its roof.</summary>
public abstract class TQBuildingFrame : Component
{
    protected const int SECONDS_IN_MINUTE = 60;
    protected const long MILISECONDS_IN_MINUTE = 60_000;

    Routine? checking;

    protected TQBuilding building { get; private set; } = null!;

    public WorldSprite bubbleIcon => building.bubbleIcon;

    /// <summary>The frame of this kind of building; none for kinds that say nothing.</summary>
    public static TQBuildingFrame? For(StructType type) => type switch
    {
        StructType.Residence => new TQResidence(),
        StructType.TeamCenter => new TQTeamCenter(),
        StructType.ResearchHouse => new TQReseachHouse(),
        StructType.MiniJob => new TQPier(),
        StructType.Hospital => new TQHospitalHoverIcon(),
        StructType.Lab => new TQLaboratory(),
        StructType.Evo => new TQEvoLab(),
        StructType.BattleItemFactory => new TQItemFactory(),
        StructType.Clan => new TQClanHouse(),
        StructType.MoneyTree => new TQGemMine(),
        _ => null,
    };

    /// <summary>Decides whether the bubble shows, and what is in it.</summary>
    public abstract void CheckTag();

    protected override void OnCreate() => building = Node.Get<TQBuilding>()!;

    /// <summary>For those that show what is going on: they look anew when the town is there, and when this building's upgrade begins or ends.</summary>
    protected void HearOfItself()
    {
        Hear(ref TQActionManager.Loading.OnBuildingsLoaded, LookAnew);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeBegin, OnUpgrade);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeComplete, OnUpgrade);
    }

    protected virtual void LookAnew() => CheckTag();

    void OnUpgrade(TQBuilding changed)
    {
        if (changed == building) LookAnew();
    }

    /// <summary>For those that tell of the week's events, which come, go and open again with the clock alone.</summary>
    protected IEnumerator<Wait> FollowEvents(EventType type)
    {
        for (var told = TQEventManager.instance?.GetOpenEvent(type); ;)
        {
            yield return Wait.Seconds(1);
            var open = TQEventManager.instance?.GetOpenEvent(type);
            if (open == told) continue;
            told = open;
            CheckTag();
        }
    }

    protected static bool Precheck() => !TQTutorialManager.IsOn;

    /// <summary>In the next frame, once, however many Zindles have come or gone in this one.</summary>
    protected void CheckSoon()
    {
        if (checking is not { Done: false }) checking = After(0, CheckTag);
    }

    protected void ShowBubble(string sprite)
    {
        bubbleIcon.SpriteName = sprite;
        bubbleIcon.Node.Active = true;
    }
}
