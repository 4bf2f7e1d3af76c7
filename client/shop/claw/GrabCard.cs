using Com.Sorvik.Proto;
using Engine;
using BoosterPackType = Com.Sorvik.Proto.BoosterPackProto.Types.BoosterPackType;

namespace Brindlecove;

/// <summary>A claw machine in the shop, with what the next go costs. It closes the shop when it opens.</summary>
public sealed class GrabCard : TitleCard
{
    public const float Wide = 372, High = 408;

    readonly BoosterPackProto pack;
    readonly TQBadge badge = new() { Right = -8, Top = -10 };
    readonly MenuButton grab = new("purple", "", "grabchip") { Right = 24, Bottom = 28, Size = new(172, 62), Touchable = false };

    public GrabCard(BoosterPackProto pack) : base(pack.BoosterPackName)
    {
        this.pack = pack;
        Size = new(Wide, High);
        Components.Add(new TQTriggerGachaButton { boosterId = pack.BoosterPackId, closeAll = true });
        Children.Add(new Sprite(TQUtil.StripExtensions(pack.MachineImgName)) { Left = 20, Bottom = 26 }.Within(170, 316));
        Children.Add(new Label(TQLocalizationManager.Get(pack.ListDescription), Styles.Body.In(Styles.Plum)) { Right = 24, Top = 84, Size = new(152, 150), Wraps = true });
        Children.Add(grab);
        Children.Add(badge);
    }

    protected override void Listen() => Hear(ref TQActionManager.Gacha.OnPurchaseBoosterSucces, Count);

    protected override void OnEnable()
    {
        base.OnEnable();
        Count();
    }

    void Count()
    {
        var (tickets, isDaily) = (TQWhiteboard.noOfFreeSpinsForBoosterPack(pack.BoosterPackId), pack.Type == BoosterPackType.Basic && TQGachaSpinner.hasFreeGachaSpin);
        badge.notifications = tickets + (isDaily ? 1 : 0);
        grab.Icon = isDaily || tickets > 0 ? "" : "grabchip";
        grab.Text = isDaily ? "DAILY SPIN!" : tickets == 1 ? "1 FREE SPIN!" : tickets > 1 ? $"{tickets} FREE SPINS!" : $"{pack.GachaCreditsPrice}";
    }
}
