/*
 * Offers one kind of building on a card with two faces, and turns a tap into a purchase, a flip
 * back or an error message. The constructor builds the widgets once; Init fills them and has to
 * come before DetermineCount or a purchase, which read building. DetermineCount works out whether
 * the kind can be built and sets state, whose setter dresses the card and picks the face. A flip
 * is a routine of its own that changes faces while the card is edge on.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// One kind of building in the shop. Its front has time, count and price; a tap takes it into the town. The "i" turns it over to what the
/// building is for. A kind that cannot be built now shows only its shape, and why.
/// </summary>
public sealed class TQBuildingCard : Widget
{
    public enum State { ACTIVE, INACTIVE }

    public const string FRONT_IMAGE = "menusquareactive", BACK_IMAGE = "menusquareinactive";

    public static readonly TQPrefab Template = new(static () => new TQBuildingCard().Node);

    /// <summary>
    /// Sticks out 20 above the card, which the 22 of TagRoom leaves space for.
    /// </summary>
    public readonly Sprite recommendedTag = new("recommendedtag") { Right = -10, Top = -20 };
    public readonly BuildingPicture buildingSprite = new("") { Place = new(0, 37) };
    public readonly IconText timeToBuild = new("icon-clock", "") { Left = 18, Bottom = 94, Gap = 4 }, builtCount = new("icon-hammer", "") { Right = 24, Bottom = 94, Gap = 4 };
    public readonly MenuButton cost = new("green", "0", "moneysmall") { Bottom = 26, Height = 60 };
    public readonly Label
        description = new("", Styles.Small) { Width = 188, Wraps = true, Place = new(0, -106) },
        backDescription = new("", Styles.Dark(20)) { Width = 170, Wraps = true, Place = new(0, -106) };

    /// <summary>Above the card, so that the list does not cut off its tag.</summary>
    internal const float TagRoom = 22;

    readonly TitleCard card;
    readonly Node front, back;
    readonly Sprite sign = new("icon-lock") { Place = new(0, 27) };

    /// <summary>The motions that turn it edge on; backwards they show the other side.</summary>
    readonly Tween[] flipTweens;

    /// <summary>
    /// Tells of a turn made by DoFlip. A blocked card shows its back through state without setting
    /// this, so a tap on it gets as far as the error message.
    /// </summary>
    bool flipped;
    State _state;
    Routine? turning;

    public TQBuildingCard()
    {
        // The room is added above and below, 376 + 44 = 420, so the card itself stays in the
        // middle.
        Size = new(232, 376 + 2 * TagRoom);
        var info = new Button("buildinginfo") { Right = 16, Top = 62, Size = new(36, 36), OnClick = Flip };
        cost.OnClick = BuyBuilding;
        front = new Node("Front") { Children = { Face(timeToBuild, builtCount, cost, info) } };
        back = new Node("Back") { Children = { Face(sign, description, backDescription) } };
        var turn = new TweenScale { From = Vector3.One, To = new(0.02f, 1, 1), Duration = 0.1f, Curve = Ease.InOutSine };
        flipTweens = [turn];
        card = new TitleCard("") { OnClick = OnClick, Components = { turn }, Children = { buildingSprite, front, back, recommendedTag } };
        Children.Add(card);
    }

    /// <summary>The first level of its kind.</summary>
    public TQFullBuildingProto? building { get; private set; }

    public State state
    {
        get => _state;
        // Runs in full even when the value is the same, so setting ACTIVE again also brings the
        // front back.
        set
        {
            _state = value;
            card.NormalSprite = on ? FRONT_IMAGE : BACK_IMAGE;
            buildingSprite.Dark = !on;
            Show(isFront: on);
        }
    }

    public bool on { get => state == State.ACTIVE; set => state = value ? State.ACTIVE : State.INACTIVE; }

    public void Init(TQFullBuildingProto proto, bool recommended)
    {
        // A card taken from the pool may have been left in mid-turn. The routine is stopped first,
        // or it could still swap the faces of the new building; sampling at 0 then gives the card
        // its full width.
        turning?.Stop();
        foreach (var tween in flipTweens) tween.Sample(0);
        flipped = false;
        building = proto;
        var info = proto.structInfo;
        card.Title = TQLocalizationManager.Get(info.Name);
        timeToBuild.Text = TQUtil.TimeStringShort(TQWhiteboard.calculateMilliSecondsBuild(info));
        description.Text = TQLocalizationManager.Get(info.Description);
        // The picture goes by the bare file name: "mill.png" becomes "mill".
        buildingSprite.Building = Path.GetFileNameWithoutExtension(info.ImgName);
        cost.Text = TQUtil.CommafyNumber(info.BuildCost);
        if (info.BuildResourceType != ResourceType.NoResource) cost.Icon = info.BuildResourceType == ResourceType.Cash ? "moneysmall" : "oilsmall";
        DetermineCount(recommended);
        SetName();
    }

    public void DetermineCount(bool recommended)
    {
        // Starts from a card that can be built and has no tag, which clears what an earlier call
        // left; Block below overrides it where needed.
        state = State.ACTIVE;
        recommendedTag.Active = false;
        var info = building!.structInfo;
        var town = TQBuildingManager.instance!;
        var count = town.GetBuildingTypeCount(info.StructType, info.BuildResourceType);
        // With no town hall the limit is 0, so the kind counts as full.
        var max = TQBuildingManager.currTownHall is { } hall ? TQWhiteboard.calculateMaxQuantityOfStructId(building.structId, hall) : 0;
        builtCount.Text = $"{count}/{max}";

        // A missing prerequisite is named before the limit is looked at. With 2 of 2 built and
        // none missing, the card names the town hall or research that allows a third; only if
        // there is neither does it say that the maximum is reached.
        var requirement = building.incompletePrereqList.FirstOrDefault() ?? (count >= max ? WhatAllowsMore(town) : null);
        if (requirement is not null)
        {
            var verb = requirement.PrereqGameType == GameType.Research ? "Research " : "Requires";
            Block($"{verb} {TQWhiteboard.GetRequirementString(requirement)}", Styles.Red);
        }
        else if (count >= max) Block("Max Number Built", Styles.Plum, "readyforupgradebigcheck");
        else recommendedTag.Active = recommended;
    }

    /// <summary>Takes the building into the town, to be placed.</summary>
    public void BuildingPurchase()
    {
        TQBuildingManager.instance!.MakeHoverBuilding(building!, centerCamera: true);
        TQActionManager.Popup.CloseAllPopups?.Invoke();
    }

    public void BuyBuilding() => BuildingPurchase();

    public void OnClick()
    {
        // A card turned by hand first turns back, so reading the description never leads straight
        // to a purchase.
        if (flipped) Flip();
        else if (on) BuildingPurchase();
        else if (!TQTutorialManager.IsOn) TQActionManager.Popup.DisplayRedError?.Invoke(backDescription.Text);
    }

    public void Flip()
    {
        // Passes when no turn was ever started or the last one is done. A tap in mid-turn is
        // dropped, so two routines never drive the same tweens.
        if (!TQTutorialManager.IsOn && turning is not { Done: false }) turning = card.Run(DoFlip());
    }

    IEnumerator<Wait> DoFlip()
    {
        foreach (var tween in flipTweens) tween.PlayForward();
        foreach (var tween in flipTweens)
            while (tween.Progress < 1) yield return Wait.Frame;
        // By now the card is at 0.02 of its width, so the change of face and frame is hardly seen;
        // the tweens then run backwards to full width.
        flipped = !flipped;
        Show(isFront: !flipped);
        card.NormalSprite = flipped ? BACK_IMAGE : FRONT_IMAGE;
        foreach (var tween in flipTweens) tween.PlayReverse();
        foreach (var tween in flipTweens)
            while (tween.Progress > 0) yield return Wait.Frame;
    }

    /// <summary>
    /// Asks for a town hall first and for research second; null means that neither raises the
    /// limit.
    /// </summary>
    PrereqProto? WhatAllowsMore(TQBuildingManager town)
    {
        if (town.CalculateNextTownHallForQuantityIncreaseForStructId(building!.structId) is { } hall)
            return new() { Quantity = 1, PrereqGameType = GameType.Structure, PrereqGameEntityId = hall.StructInfo.StructId };
        if (town.CalculateNextResearchForQuantityIncreaseForStructId(building.structId) is { } research)
            return new() { Quantity = 1, PrereqGameType = GameType.Research, PrereqGameEntityId = research.ResearchId };
        return null;
    }

    /// <summary>
    /// The reason is put on the back and is also what OnClick shows as the error. Setting the state
    /// turns that back to the viewer.
    /// </summary>
    void Block(string reason, Color color, string picture = "icon-lock")
    {
        sign.SpriteName = picture;
        (backDescription.Text, backDescription.Color) = (reason, color);
        state = State.INACTIVE;
    }

    void Show(bool isFront)
    {
        (front.Active, back.Active) = (isFront, !isFront);
        // Both kinds of back share one face: a card that can be built has its description there, a
        // blocked one the sign and the reason.
        sign.Active = backDescription.Active = !on;
        description.Active = on;
    }

    static Widget Face(params Widget[] parts)
    {
        var face = new Widget { Inset = 0 };
        foreach (var part in parts) face.Children.Add(part);
        return face;
    }

    /// <summary>
    /// Generators and storages are told apart by their resource, so a building of those types must
    /// have its generator or storage filled in.
    /// </summary>
    void SetName() => Node.Name = building!.Type switch
    {
        StructureInfoProto.Types.StructType.ResourceGenerator => building.generator!.ResourceType == ResourceType.Cash ? "Cash Printer" : "Oil Drill",
        StructureInfoProto.Types.StructType.ResourceStorage => building.storage!.ResourceType == ResourceType.Cash ? "Cash Vault" : "Oil Storage",
        StructureInfoProto.Types.StructType.Hospital => "Hospital",
        StructureInfoProto.Types.StructType.Residence => "Residence",
        StructureInfoProto.Types.StructType.Evo => "EVO Chamber",
        StructureInfoProto.Types.StructType.PvpBoard => "Board Builder",
        StructureInfoProto.Types.StructType.ResearchHouse => "University",
        StructureInfoProto.Types.StructType.BattleItemFactory => "Item Factory",
        _ => "Lab",
    };
}
