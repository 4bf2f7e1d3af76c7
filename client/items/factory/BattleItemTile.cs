/*
 * Shows one item of the factory's range, with its price when researched and as a locked silhouette
 * otherwise. The constructor builds what stays the same; Refresh fills in the picture, price and
 * lock state, so it has to run before the tile is complete and again whenever research changes.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Something that the factory can make: a tap puts it into the queue. What has to be researched first is only a silhouette.</summary>
public sealed class BattleItemTile : Button
{
    readonly Sprite battleItemSprite = new() { Left = 18, Top = 17, Size = new(58, 58) };
    readonly Label locked = new("LOCKED", Styles.Dark(22)) { Left = 18, Bottom = 19 };
    readonly IconText itemCreateCostLabel;
    static readonly Effect confetti = Effects.Confetti with { Sizes = new(0.5f, 0.9f) };

    Particles? sparkles;
    /// <summary>
    /// False until the first Refresh, so that an item researched long ago appears without a
    /// celebration.
    /// </summary>
    bool wasShown;

    public BattleItemTile(BattleItemProto item) : base("itemsquare")
    {
        battleItemProto = item;
        Name = item.Name;
        Size = new(198, 126);
        PressedColor = Color.White;
        // A locked tile takes taps too: BuyBattleItem then names the missing research instead of
        // queueing anything.
        OnClick = () => BattleItemsManager.instance!.BuyBattleItem(item);
        itemCreateCostLabel = new IconText(WalletPlace.IconOf(item.CreateResourceType), "", Styles.Dark(24), 30) { Left = 18, Bottom = 16 };
        Children.Add(battleItemSprite);
        Children.Add(new Label(item.Name, Styles.Dark(20)) { Left = 86, Right = 18, Top = 17, Height = 56, Wraps = true, Align = TextAlign.Left });
        Children.Add(itemCreateCostLabel);
        Children.Add(locked);
        Children.Add(new Button("buildinginfo") { Name = "Info", Right = 14, Bottom = 15, Size = new(36, 36), OnClick = () => ItemSelectionPopup.Instance.InitWithInfoMode(item) });
    }

    public BattleItemProto battleItemProto { get; }

    /// <summary>What flies into the queue.</summary>
    public Sprite Icon => battleItemSprite;

    public void Refresh()
    {
        var isUnlocked = BattleItemsManager.instance!.IsBattleItemUnlocked(battleItemProto.BattleItemId);
        // Here locked.Active still tells the state of the previous Refresh, so this test must come
        // before the labels are switched below. Once they are, a further Refresh finds the label
        // off and does not celebrate again.
        if (isUnlocked && locked.Active && wasShown && IsRunning) Reveal();
        wasShown = true;
        TQSpriteUtil.instance?.SetSprite("researchtreeicons", TQUtil.StripExtensions(battleItemProto.ImgName), battleItemSprite, dontMakePixelPerfect: true);
        NormalSprite = isUnlocked ? "itemsquare" : "itemsquaregrey";
        battleItemSprite.Silhouette = isUnlocked ? null : Styles.Ink;
        (itemCreateCostLabel.Active, locked.Active) = (isUnlocked, !isUnlocked);
        itemCreateCostLabel.Text = TQUtil.CommafyNumber(TQWhiteboard.calculateCostToCreateBattleItem(battleItemProto));
    }

    // Its recipe has just been found.
    void Reveal()
    {
        // The present scale is kept as the goal: a tile at 1 drops to 0.8 and springs back to 1.
        var size = Scale;
        Scale = 0.8f * size;
        Node.ScaleTo(size, 0.5f).With(Ease.OutBack);
        // The particles are made at the first reveal and kept for later bursts.
        if (sparkles is null) Children.Add(new Node("Sparkles") { Components = { (sparkles = new Particles(32)) } });
        sparkles.Burst(confetti);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.SecretGiftOpened);
    }
}
