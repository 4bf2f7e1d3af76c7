using Com.Sorvik.Proto;
using Engine;
using Kind = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

// What a go costs, and what the server says to it. While it lasts the player can do nothing else; whatever ends it gives that back.
public sealed partial class TQGachaSpinner
{
    /// <summary>What a go has brought: the prizes, of which the wheel shows the first, and all that the player has of them.</summary>
    readonly record struct Winnings(IReadOnlyList<BoosterItemProto> Prizes, UserRewardProto Granted)
    {
        public BoosterItemProto Prize => Prizes[0];

        /// <summary>What came out of each ball. Two pieces of the same Zindle are two prizes.</summary>
        public List<FullUserMonsterProto> Zindles => [.. Prizes.Select(static prize => prize.Reward).Where(static reward => reward.Typ == Kind.Monster).Select(Find).OfType<FullUserMonsterProto>()];

        // Somebody whole, or with pieces that are still missing.
        FullUserMonsterProto? Find(RewardProto reward) =>
            Granted.UpdatedOrNewMonsters.Where(zindle => zindle.MonsterId == reward.StaticDataId).MinBy(zindle => zindle.IsComplete != reward.Amt > 0);
    }

    Routine? going;

    public required TQGachaScreen gachaScreen { get; init; }

    /// <summary>One a day costs nothing, at whichever machine.</summary>
    public static bool hasFreeGachaSpin => Grabs.IsFree(TQWhiteboard.localUser?.LastFreeBoosterPackTime ?? long.MaxValue, TQUtil.timeNowMillis);

    public int noOfFreeSpinsForCurrentBoosterPack => boosterPack is { } pack ? TQWhiteboard.noOfFreeSpinsForBoosterPack(pack.BoosterPackId) : 0;

    /// <summary>What the player is short of for the next go; nothing as long as there is a free one.</summary>
    public int MissingTokens => boosterPack is not { } pack || hasFreeGachaSpin || noOfFreeSpinsForCurrentBoosterPack > 0 ? 0
        : Math.Max(0, pack.GachaCreditsPrice - TQResourceManager.resources[ResourceType.GachaCredits]);

    /// <summary>The free one of the day, then a ticket, then tokens.</summary>
    public void SingleSpin()
    {
        if (spinning || !revealed || boosterPack is not { } pack) return;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.collectGems);
        if (hasFreeGachaSpin) Begin(DailySpin(pack, isFree: true));
        else if (noOfFreeSpinsForCurrentBoosterPack > 0) Begin(ItemSpin(pack));
        else if (Wallet.Spend(ResourceType.GachaCredits, pack.GachaCreditsPrice, () => SpinIfStillAt(pack))) Begin(DailySpin(pack, isFree: false));
    }

    public void MultiSpin()
    {
        if (spinning || !revealed || boosterPack is not { } pack) return;
        if (TQItemManager.instance is not { hasHighRollerMode: true })
            new TQInviteToPurchasePopup().Init("Unlock High Roller Mode", "Purchase a Package that includes\"High Roller Mode\" to Unlock", OnPurchaseHighRollerClicked);
        else if (Wallet.Spend(ResourceType.GachaCredits, Grabs.Price(TQDataManager.instance, pack, inBulk: true))) Begin(HighRollerSpin(pack));
    }

    /// <summary>Buys the tokens that are missing for one go, and takes it.</summary>
    public void ExchangeGemsForGachaCredits()
    {
        if (boosterPack is not { } pack) return;
        if (MissingTokens is > 0 and var missing) Wallet.SpendGemsForOtherResource(ResourceType.GachaCredits, missing, () => SpinIfStillAt(pack));
        else SingleSpin();
    }

    public static void OnPurchaseHighRollerClicked() => TQItemSelectionPopup.CloseAllAndGoToShop();

    protected override void OnDisable()
    {
        base.OnDisable();
        going?.Stop();
    }

    static TQResourceManager Wallet => TQResourceManager.instance!;

    static TQTutorialManager Guide => TQTutorialManager.instance!;

    // Tokens may take a while to come, and the player may have gone elsewhere.
    void SpinIfStillAt(BoosterPackProto pack)
    {
        if (TQPopupManager.instance.IsThisTopLayer(gachaScreen.selfPopup) && boosterPack == pack) SingleSpin();
    }

    // It ends with the connection at the latest.
    void Begin(IEnumerator<Wait> steps) => going = Guide.Guide(Held(steps));

    IEnumerator<Wait> Held(IEnumerator<Wait> steps)
    {
        Hold(true);
        try
        {
            yield return Wait.For(steps);
        }
        finally
        {
            spinning = false;
            TQSoundManager.instance?.StopLoop();
            gachaScreen.machine.Rest();
            Hold(false);
            ResetSpinner();
        }
    }

    void Hold(bool isHeld)
    {
        Guide.disableInput = isHeld;
        revealed = !isHeld;
        gachaScreen.ShowBusy(isHeld);
    }

    IEnumerator<Wait> DailySpin(BoosterPackProto pack, bool isFree)
    {
        yield return Ask(pack, isFree, inBulk: false, out var answer);
        if (answer.Reply is not { Status: ResponseStatus.Success } reply)
        {
            Fail(answer.Reply?.Status);
            yield break;
        }
        if (isFree) TQWhiteboard.localUser?.LastFreeBoosterPackTime = TQUtil.timeNowMillis;
        TQWhiteboard.UpdateGameStateForRewardProto(reply.Reward);
        yield return Wait.For(TurnAndShow(pack, new(reply.Prize, reply.Reward)));
        GrabReport.Send(pack, reply.Prize[0], reply.Reward, isFree ? 0 : pack.GachaCreditsPrice, isDaily: isFree);
    }

    IEnumerator<Wait> ItemSpin(BoosterPackProto pack)
    {
        var items = TQItemManager.instance!;
        if (items.GetItemsForType(ItemType.BoosterPack, pack.BoosterPackId, GameActionType.NoHelp).FindLast(ticket => items.GetUsableCount(ticket.ItemId) > 0) is not { } ticket)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("Attempting to get free booster pack without voucher");
            yield break;
        }
        TradeItemForBoosterResponseProto? reply = null;
        items.DoTradeForBoosters(ticket, answer => reply = answer);
        gachaScreen.UpdateSpinCountForCurrentPack();
        yield return Wait.Until(() => reply is not null);
        if (reply is not { Status: ResponseStatus.Success })
        {
            Fail(reply?.Status);
            yield break;
        }
        yield return Wait.For(TurnAndShow(pack, new([reply.Prize], reply.Rewards)));
        GrabReport.Send(pack, reply.Prize, reply.Rewards, 0, isTicket: true);
    }

    IEnumerator<Wait> HighRollerSpin(BoosterPackProto pack)
    {
        yield return Ask(pack, isFree: false, inBulk: true, out var answer);
        if (answer.Reply is not { Status: ResponseStatus.Success } reply)
        {
            Fail(answer.Reply?.Status);
            yield break;
        }
        TQWhiteboard.UpdateGameStateForRewardProto(reply.Reward);
        yield return Wait.For(TurnAndShow(pack, new(reply.Prize, reply.Reward), isMultiSpin: true));
        GrabReport.SendHighRoller(pack, reply.Prize[0], reply.Reward);
    }

    static Wait Ask(BoosterPackProto pack, bool isFree, bool inBulk, out Answer<PurchaseBoosterPackResponseProto> answer) => UWSNetworkManager.Instance.Ask(new PurchaseBoosterPackRequestProto
    {
        Sender = TQWhiteboard.localMup, BoosterPackId = pack.BoosterPackId, ClientTime = TQUtil.timeNowMillis, DailyFreeBoosterPack = isFree, BuyingInBulk = inBulk,
        GachaCreditsChange = -Grabs.Price(TQDataManager.instance, pack, inBulk),
    }, out answer);

    // What was paid ahead comes back with the wallet that the server tells.
    void Fail(ResponseStatus? status)
    {
        TQUtil.LogError($"Purchase booster fail: {status}");
        TQActionManager.Popup.DisplayRedError?.Invoke("That did not work. Try again!");
        gachaScreen.UpdateSpinCountForCurrentPack();
        TQActionManager.Gacha.OnPurchaseBoosterFail?.Invoke();
    }

    /// <summary>The player has it all by now. This is the fun of it.</summary>
    IEnumerator<Wait> TurnAndShow(BoosterPackProto pack, Winnings won, bool isMultiSpin = false)
    {
        gachaScreen.UpdateSpinCountForCurrentPack();
        gachaScreen.machine.Begin();
        yield return Wait.For(SpinForTime(minSpinTime, isMultiSpin));
        TQMiniEventManager.instance?.CheckBoosterPack(pack.BoosterPackId, isMultiSpin);
        var zindles = won.Zindles;
        if (!isMultiSpin || zindles.Count == 0)
        {
            var place = lastToLoop;
            place.Setup(won.Prize);
            gachaScreen.machine.Dive();
            yield return Wait.For(Settle(place));
            TQSoundManager.instance?.StopLoop();
            place.LightUp();
            gachaScreen.machine.Catch(TQGachaItem.PictureOf(won.Prize.Reward));
            yield return 0.9f;
        }
        if (zindles.Count > 0) gachaScreen.reveal.Show(zindles, isMultiSpin);
        else new TQItemPopup().OpenWithItemProto(won.Prize);
        TQActionManager.Gacha.OnPurchaseBoosterSucces?.Invoke();
    }
}
