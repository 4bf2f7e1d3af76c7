/*
 * Shows one claw machine with its picture, its text, a sample of its balls and a button. The
 * constructor lays out what stays the same. Count fills in the badge and the button, each time the
 * card is enabled and after each purchase, since both depend on the free goes that are left.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A claw machine in the shop, with what the next go costs. It closes the shop when it opens.</summary>
public sealed class GrabCard : TitleCard
{
    public const float Wide = 372, High = 408;

    readonly BoosterPackProto pack;
    readonly TQBadge badge = new() { Right = -8, Top = -10 };
    readonly MenuButton grab = new("purple", "", "grabchip") { Right = 16, Bottom = 24, Size = new(152, 60), Style = Styles.White(22) };

    public BoosterPackProto Machine => pack;

    public GrabCard(BoosterPackProto pack) : base(pack.BoosterPackName)
    {
        this.pack = pack;
        Size = new(Wide, High);
        // One trigger is both the card's component and the button's handler, so the two cannot
        // lead to different machines.
        var trigger = new TQTriggerGachaButton { boosterId = pack.BoosterPackId, closeAll = true };
        Components.Add(trigger);
        grab.OnClick = trigger.OnClick;
        Children.Add(new Sprite(TQUtil.StripExtensions(pack.MachineImgName)) { Left = 16, Bottom = 26 }.Within(190, 320));
        Children.Add(new Label(TQLocalizationManager.Get(pack.ListDescription), Styles.Body.In(Styles.Plum)) { Right = 18, Top = 74, Size = new(146, 110), Wraps = true });
        // What the balls in it look like.
        Children.Add(new Widget
        {
            Right = 18, Top = 196, Size = new(146, 110),
            Children = { new Grid { Pivot = Pivots.Center, CellWidth = 62, CellHeight = 58, MaxPerLine = 2, Children = { Balls(pack) } } },
        });
        Children.Add(grab);
        Children.Add(badge);
    }

    /// <summary>
    /// Distinct has to come before Take, or four prizes with the same picture could fill the grid
    /// of two by two. Sorting by picture name keeps the choice independent of the order of the
    /// prizes.
    /// </summary>
    static IEnumerable<Widget> Balls(BoosterPackProto pack) =>
        pack.DisplayItems.Select(static item => TQGachaItem.PictureOf(item.Reward)).Distinct().Order().Take(4).Select(static picture => new Sprite(picture).Within(52, 52));

    protected override void Listen() => Hear(ref TQActionManager.Gacha.OnPurchaseBoosterSucces, Count);

    protected override void OnEnable()
    {
        base.OnEnable();
        Count();
    }

    void Count()
    {
        // The badge counts all free goes, while the button names the next one: with the daily go
        // and 2 tickets they show 3 and "DAILY SPIN!", afterwards 2 and "2 FREE SPINS!". At 0 the
        // chip and the price return.
        var free = FreeGoes.At(pack);
        badge.notifications = free.Count;
        (grab.Icon, grab.Text) = free.Count > 0 ? ("", free.Text) : ("grabchip", $"{pack.GachaCreditsPrice}");
    }
}
