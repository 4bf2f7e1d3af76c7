using Engine;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>What a building with a function of its own tells the player by a bubble over its roof.</summary>
public abstract class TQBuildingFrame : Component
{
    protected const int SECONDS_IN_MINUTE = 60;
    protected const long MILISECONDS_IN_MINUTE = 60_000;

    protected TQBuilding building { get; private set; } = null!;

    public WorldSprite bubbleIcon => building.bubbleIcon;

    /// <summary>The frame of this kind of building; none for kinds that say nothing.</summary>
    [Pending("squads and the gem mine")]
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
        _ => null,
    };

    /// <summary>Decides whether the bubble shows, and what is in it.</summary>
    public abstract void CheckTag();

    protected override void OnCreate() => building = Node.Get<TQBuilding>()!;

    protected static bool Precheck() => TQTutorialManager.instance is not { inTutorial: true };

    public void FirstFrameCheck()
    {
        Run(WaitThenCheck());

        IEnumerator<Wait> WaitThenCheck()
        {
            yield return Wait.Frame;
            CheckTag();
        }
    }

    protected void ShowBubble(string sprite)
    {
        bubbleIcon.SpriteName = sprite;
        bubbleIcon.Node.Active = true;
    }
}
