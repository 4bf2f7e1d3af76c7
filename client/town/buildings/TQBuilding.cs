using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>
/// Something that stands on the town's grid: a building of the player's, one that is being bought, or an obstacle.
/// The other parts of the class hold its looks, how it is picked and moved, and how it is bought.
/// </summary>
public sealed partial class TQBuilding : Component, TQITakesGridSpace, TQIPlaceable, TQISelectable
{
    /// <summary>The level it has, or is getting; none for obstacles.</summary>
    public TQFullBuildingProto? combinedProto;

    /// <summary>The player's record; none for obstacles.</summary>
    public FullUserStructureProto? userStructProto;
    public TQObstacle? obstacle;
    public string structUUID = "";

    /// <summary>The cell of its lowest corner.</summary>
    public Vector2 groundPos;
    public int width = 1, length = 1;
    public bool locked, selected;

    /// <summary>Only the player's own buildings can be moved.</summary>
    public bool locallyOwned = true;

    /// <summary>What its kind does in town.</summary>
    public TQResourceCollector? collector;
    public TQResourceStorage? storage;
    public TQBuildingFrame? frame;

    /// <summary>Who is healed here.</summary>
    public HospitalQueue? hospital;

    public Action? OnSelect, OnDeselect, OnUpdateValues;

    /// <summary>What a tap on the icon over the building does.</summary>
    public Action? OnLockIconClicked;

    /// <summary>Takes the taps.</summary>
    internal Collider box { get; private set; } = null!;

    public TQBuildingUpgrade upgrade { get; private set; } = null!;
    public Node trans => Node;
    public bool walkable => false;

    /// <summary>Buildings and obstacles come out of one pool.</summary>
    public static readonly TQPrefab Template = new(static () => new Node("Building") { Components = { new TQBuilding() } });

    static TQGridManager grid => TQGridManager.instance!;
    static TQBuildingManager manager => TQBuildingManager.instance!;

    protected override void OnCreate()
    {
        MakeLooks();
        var progress = Node.Add(new TQBuildingProgressBar(bar));
        upgrade = Node.Add(new TQBuildingUpgrade(this, progress));
        box = Node.Add(new Collider { Shape = point => IsAt(sprite, grid.cityCamera!.ToScreen(point)) });
        Node.Add(new TQPlacementGrid(this));
    }

    // The town goes out of sight during a battle, and comes back as it was.
    protected override void OnEnable()
    {
        if (combinedProto is not null) WatchResource(true);
    }

    protected override void OnDisable()
    {
        TQActionManager.Town.PlaceBuilding -= Place;
        WatchResource(false);
    }

    /// <summary>One that the player owns.</summary>
    public void Init(FullUserStructureProto proto)
    {
        userStructProto = proto;
        combinedProto = TQDataManager.instance.Get<TQFullBuildingProto>(proto.StructId);
        structUUID = proto.UserStructUuid;
        Setup();
    }

    public void Init(UserObstacleProto proto) => Init(new TQObstacle(this, proto), proto.UserObstacleUuid);

    /// <summary>An obstacle of the tutorial's town, which the server does not know.</summary>
    public void Init(MinimumObstacleProto proto) => Init(new TQObstacle(this, proto), "");

    void Init(TQObstacle thing, string uuid)
    {
        (combinedProto, userStructProto, structUUID) = (null, null, uuid);
        obstacle = Node.Add(thing);
        Setup();
        locallyOwned = false;
        thing.Resume();
    }

    /// <summary>One that the player has picked in the shop and not bought yet.</summary>
    public void Init(TQFullBuildingProto level)
    {
        combinedProto = level;
        structUUID = $"{Guid.NewGuid()}";
        userStructProto = new FullUserStructureProto { StructId = level.structId, UserStructUuid = structUUID };
        Setup();
        ToggleConfirmationBox(true);
        confirmationButtons.ShowFits(Fits);
    }

    public void Setup()
    {
        Refresh();
        locallyOwned = true;
        if (combinedProto is null) return;
        WatchResource(true);
        AddFunction(combinedProto);
        upgrade.Init(combinedProto.structInfo, userStructProto!);
    }

    void AddFunction(TQFullBuildingProto level)
    {
        switch (level.Type)
        {
            case StructType.ResourceGenerator or StructType.MoneyTree:
                collector = new TQResourceCollector();
                collector.Init(level);
                OnLockIconClicked = collector.Collect;
                break;
            case StructType.ResourceStorage:
                storage = new TQResourceStorage();
                break;
        }
        frame = TQBuildingFrame.For(level.Type);
        foreach (var function in Functions) Node.Add(function);
    }

    /// <summary>A gem mine has two: it produces, and it tells when it has run dry.</summary>
    IEnumerable<Component> Functions => ((Component?[])[collector, storage, frame]).OfType<Component>();

    /// <summary>Gives the building back; another one will be made of it.</summary>
    public void Pool()
    {
        if (selected) manager.FullDeselect();
        grid.RemoveBuilding(this);
        foreach (var function in Functions) function.Remove();
        if (obstacle is not null) manager.obstacles.Remove(this);
        obstacle?.Remove();
        (collector, storage, frame, hospital, obstacle, OnLockIconClicked) = (null, null, null, null, null, null);
        (combinedProto, userStructProto, known) = (null, null, null);
        upgrade.Forget();
        TQPoolManager.instance.Pool(Node);
    }

    // Its levels

    /// <summary>The level it works at: during an upgrade still the old one.</summary>
    public StructureInfoProto staticStruct => staticStructForCurrentConstructionLevel ?? combinedProto!.structInfo;

    /// <summary>The same; none while it is being built for the first time.</summary>
    public StructureInfoProto? staticStructForCurrentConstructionLevel =>
        userStructProto is { IsComplete: true } ? combinedProto!.structInfo : combinedProto?.predecessor?.structInfo;

    /// <summary>The level of a residence up to which friends have unlocked more places.</summary>
    public TQFullBuildingProto? staticStructForFBLevel => AtLevel(userStructProto?.FbInviteStructLvl ?? 0);

    public TQFullBuildingProto? staticStructForNextFBLevel => AtLevel((userStructProto?.FbInviteStructLvl ?? 0) + 1);

    public int numBonusSlots
    {
        get
        {
            if (userStructProto is not { FbInviteStructLvl: > 0 }) return 0;
            var slots = 0;
            for (var level = staticStructForFBLevel; level is not null; level = level.predecessor) slots += level.residence?.NumBonusMonsterSlots ?? 0;
            return slots;
        }
    }

    public int baseStructId => userStructProto is null ? 0 : TQWhiteboard.baseStructIdForStructId(userStructProto.StructId);

    TQFullBuildingProto? AtLevel(int level) => combinedProto?.allFamily.Find(other => other.structInfo.Level == level);

    // Its timers

    public long timeLeft => obstacle?.millisLeft ?? upgrade.timeRemaining;

    public bool timerCanBeFree => obstacle?.timerCanBeFree ?? upgrade.timerCanBeFree;

    /// <summary>The server is asked whether it is done.</summary>
    public bool isEnding => obstacle?.isAsking ?? upgrade.isEnding;

    /// <summary>Finishes at once what builders do here. False when the player was first offered items, or could not pay.</summary>
    public bool CompleteWithGems(bool withItems) =>
        obstacle is not null ? obstacle.FinishWithGems(null, withItems) : upgrade.timeRemaining > 0 && upgrade.FinishWithPremium(true, null, withItems);
}
