using Com.Sorvik.Proto;
using Engine;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>The buildings that the shop offers: those that can be had first, the recommended ones at their head.</summary>
public sealed class TQBuildingMenu : Component
{
    const int GemMineId = 10000;
    const float ToFrame = 10;

    /// <summary>What a panel with the strip needs; in tall windows it stands in the middle.</summary>
    public const float Height = 472;

    public static TQBuildingMenu? instance { get; private set; }

    /// <summary>The cards now shown, in their order; the gem mine's is not among them.</summary>
    public readonly List<TQBuildingCard> cards = [];

    public MoneyTreeCard? moneyTreeCard { get; private set; }

    readonly ScrollList strip;
    readonly CenterOnChild centerOnChild = new() { Enabled = false };

    public TQBuildingMenu()
    {
        strip = new ScrollList(Movement.Horizontal) { Left = 24, Right = 24, Top = 38 - TQBuildingCard.TagRoom, Bottom = 20, Gap = 16, Components = { this } };
        // Cards pass below the frame of the panel, not out of thin air.
        (strip.View.Left, strip.View.Right, strip.View.Margin) = (-ToFrame, -ToFrame, ToFrame);
        strip.Content.Components.Add(centerOnChild);
    }

    /// <summary>A strip of cards that fills the panel it is put in.</summary>
    public static ScrollList Make() => new TQBuildingMenu().strip;

    public void Init()
    {
        cards.Clear();
        var offered = TQDataManager.instance.GetAll<TQFullBuildingProto>().Values.Where(IsOffered).ToList();
        offered.Sort(SortingDelegate);
        foreach (var level in offered)
            if (level.Type != StructType.MoneyTree) AddCard(level);
        // It stands last as long as it cannot be bought.
        if (offered.Find(static level => level.structId == GemMineId) is { } mine && !TQTutorialManager.IsOn)
        {
            AddMoneyTreeCard();
            moneyTreeCard!.Init(mine);
        }
        strip.Content.Reposition();
    }

    public void Refresh()
    {
        if (!Node.IsLive) return;
        Clear();
        Init();
    }

    public void AddCard(TQFullBuildingProto proto)
    {
        var card = TQPoolManager.instance.Get<TQBuildingCard>(TQBuildingCard.Template, strip.Content.Node);
        card.Init(proto, TQWhiteboard.isTypeRecommended((int)proto.Type) > 0);
        cards.Add(card);
    }

    public void AddMoneyTreeCard() => moneyTreeCard = TQPoolManager.instance.Get<MoneyTreeCard>(MoneyTreeCard.Template, strip.Content.Node);

    /// <summary>Below 0 when the first one stands before the other.</summary>
    public static int SortingDelegate(TQFullBuildingProto z1, TQFullBuildingProto z2)
    {
        var (place1, place2) = (PlaceOf(z1), PlaceOf(z2));
        return place1 != place2 ? place2.CompareTo(place1) : z1.structId.CompareTo(z2.structId);

        static (bool, int) PlaceOf(TQFullBuildingProto level) =>
            IsAvailable(level) ? (true, TQWhiteboard.isTypeRecommended((int)level.Type)) : (false, 0);
    }

    public void ShowArrowOnStruct(int StructId)
    {
        var kind = TQWhiteboard.baseStructIdForStructId(StructId);
        if (cards.Find(card => card.building!.baseLevel.structId == kind) is not { } card) return;
        CenterOnCard(card.Node);
        TQTutorialArrow.instance.PointAt(card.Node, TQValues.Direction.EAST, TQTutorialArrow.OnCard);
    }

    /// <summary>A strip that has only just opened has its size in the next frame.</summary>
    public void CenterOnCard(Node pointToObj) => After(0.05f, () => centerOnChild.CenterOn(pointToObj));

    protected override void OnCreate() => instance = this;

    protected override void OnStart() => TQLocalizationManager.RegisterToOnLanguageChange(Refresh);

    // What is new stands at the head.
    protected override void OnEnable()
    {
        Clear();
        Init();
        strip.View.ResetPosition();
    }

    protected override void OnDisable() => Clear();

    void Clear()
    {
        foreach (var card in cards) card.Pool();
        cards.Clear();
        moneyTreeCard?.Pool();
        moneyTreeCard = null;
    }

    static bool IsOffered(TQFullBuildingProto level) => level.structInfo.PredecessorStructId <= 0
        && level.Type is not (StructType.TownHall or StructType.TeamCenter or StructType.Lab)
        && (level.Type != StructType.MoneyTree || TQWhiteboard.calculateCurrentQuntityOfStructId(level.structId) < 1);

    static bool IsAvailable(TQFullBuildingProto level) => TQBuildingManager.currTownHall is { } hall
        && TQWhiteboard.calculateCurrentQuntityOfStructId(level.structId) < TQWhiteboard.calculateMaxQuantityOfStructId(level.structId, hall)
        && level.incompletePrereqList.Count == 0;
}
