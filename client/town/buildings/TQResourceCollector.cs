/*
 * Nothing is counted up while a building produces: currMoney is worked out from the rate and the
 * time since lastTime, up to the capacity. CheckMoney looks once a second and puts up the sign.
 * Collect passes the amount to the wallet and moves lastTime, which is what empties the building.
 * Rate and capacity are kept after the first reading until Reckon drops them, after an upgrade or
 * a finished research.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// Makes a building produce: it reckons what has gathered since the last time, puts a sign over the roof when that is worth a tap,
/// and hands it over. The amounts are the client's own reckoning; the server has the last word.
/// </summary>
public sealed class TQResourceCollector : Component
{
    const float UnblockClickTime = 10, IconFadeTime = 0.3f;

    /// <summary>
    /// Init sets both from the level, and either may be null. Without a generator the resource is
    /// gems.
    /// </summary>
    ResourceGeneratorProto? _generator;
    MoneyTreeProto? _gemGenerator;
    TQBuilding _building = null!;
    /// <summary>
    /// 0 means not read yet, here and for the capacity.
    /// </summary>
    float _productionRate;
    int _capacity;

    static TQResourceManager wallet => TQResourceManager.instance!;

    /// <summary>The sign is up.</summary>
    public bool collectIconActive { get; private set; }

    /// <summary>After a tap that could not take everything, the next one selects the building.</summary>
    public bool unblockClick { get; private set; }

    public void Init(TQFullBuildingProto level) => (_generator, _gemGenerator) = (level.generator, level.moneyTree);

    protected override void OnCreate() => _building = Node.Get<TQBuilding>()!;

    protected override void Listen()
    {
        Hear(ref _building.upgrade.OnFinishUpgrade, Reckon);
        Hear(ref TQActionManager.Research.OnResearchComplete, OnFinishResearch);
    }

    protected override void OnEnable() => Run(CheckMoney());

    protected override void OnDisable() => TakeSignDown();

    public ResourceType resource => _generator?.ResourceType ?? ResourceType.Gems;

    public bool isGenerating => _building.userStructProto is { IsComplete: true, UserStructUuid: not "" } && !_building.upgrade.progressBar.upgrading;

    /// <summary>Units an hour, research included.</summary>
    public float productionRate => _productionRate == 0 ? _productionRate = _building.combinedProto!.ProductionRate : _productionRate;

    public int capacity => _capacity == 0 ? _capacity = _building.combinedProto!.StorageCapacity : _capacity;

    public long lastTime
    {
        get => _building.userStructProto!.LastRetrieved;
        set => _building.userStructProto!.LastRetrieved = value;
    }

    public int secsSinceCollect
    {
        get
        {
            if (!isGenerating) return 0;
            // timeTillExpiry is negative by the time since the end, so adding it cuts off what
            // came later. Last collected 10 hours ago and expired 4 hours ago leaves 6 hours; a
            // collection after the end leaves 0.
            var elapsed = TQUtil.timeNowMillis - lastTime;
            // A gem mine has made nothing since it ran out.
            if (timeTillExpiry < 0) elapsed = Math.Max(0, elapsed + timeTillExpiry);
            return (int)(elapsed / 1000f);
        }
    }

    /// <summary>
    /// At 600 an hour, 1,800 seconds make 300; a capacity of 250 would hold it at 250.
    /// </summary>
    public int currMoney => (int)Math.Min(productionRate * (secsSinceCollect / 3600f), capacity);

    /// <summary>Six minutes' worth; less is not worth a sign.</summary>
    public int moneyThreshold => (int)productionRate / 10;

    public bool hasMoney => currMoney > moneyThreshold;

    /// <summary>
    /// Room for a single unit is enough; Collect deals with what does not fit.
    /// </summary>
    public bool canCollect => hasMoney && TQResourceManager.resources[resource] < TQResourceManager.maxes[resource];

    /// <summary>0 for all that never ends.</summary>
    public long timeTillExpiry => _gemGenerator is null ? 0
        : _building.userStructProto!.PurchaseTime + TQUtil.DaysToMilliseconds(_gemGenerator.DaysOfDuration) - TQUtil.timeNowMillis;

    /// <summary>
    /// Also true without a money tree, because timeTillExpiry is 0 then.
    /// </summary>
    public bool isExpired => timeTillExpiry <= 0;

    /// <summary>
    /// The days for renewal run from the last collection or the expiry, whichever came first, and
    /// count only once nothing is left to collect. Expired on day 30, collected on day 32 and with
    /// 7 days for renewal, it is past renewing after day 37.
    /// </summary>
    public bool isNoLongerValidRenewal => currMoney <= 0 && _gemGenerator is not null
        && TQUtil.timeNowMillis > Math.Min(lastTime, TQUtil.timeNowMillis + timeTillExpiry) + TQUtil.DaysToMilliseconds(_gemGenerator.DaysForRenewal);

    /// <summary>
    /// With room for 600 more at 200 an hour this is 3 hours, or 10,800,000 ms.
    /// </summary>
    public long timeUntilFull => (long)((capacity - currMoney) / productionRate * 3_600_000);

    void OnFinishResearch(ResearchProto research) => Reckon();

    // Rate and capacity may have grown.
    void Reckon()
    {
        (_productionRate, _capacity) = (0, 0);
        // The generators are taken anew as well. Since only one rate is kept, all the time since
        // lastTime is then reckoned at the new one.
        Init(_building.combinedProto!);
    }

    IEnumerator<Wait> CheckMoney()
    {
        for (; ; )
        {
            // Repeated while the sign is up, so that its picture changes when the wallet fills or
            // gets room again.
            if (hasMoney && !TQTutorialManager.IsOn) PutSignUp();
            if (isGenerating) _building.OnUpdateValues?.Invoke();
            yield return Wait.Seconds(1);
        }
    }

    void PutSignUp()
    {
        _building.ShowIcon((canCollect ? TQResourceManager.readyIcons : TQResourceManager.overflowIcons)[resource]);
        collectIconActive = true;
    }

    void TakeSignDown()
    {
        _building.hoverIcon.Node.Active = collectIconActive = unblockClick = false;
        // HideHoverIcon may have been under way and left the icon faded.
        _building.hoverIcon.Alpha = 1;
    }

    /// <summary>Hands over what there is, or tells that there is no room for it.</summary>
    public void Collect()
    {
        if (unblockClick || !hasMoney) return;
        if (!canCollect)
        {
            Run(HideHoverIcon());
            TQActionManager.Popup.DisplayRedError?.Invoke(!TQBuildingManager.instance!.CanStoreMore(resource) ? "Your storage is full."
                : resource == ResourceType.Cash ? "Your storage is full. Upgrade or build more Cash Vaults to store more."
                : "Your storage is full. Upgrade or build more Oil Silos to store more");
            return;
        }
        // Kept in a variable because currMoney changes as soon as lastTime is set below.
        var amount = currMoney;
        var overflow = wallet.GetOverFlow(resource, amount);
        TQSoundManager.instance?.PlayOneShot(resource == ResourceType.Cash ? TQSoundManager.collectCash : TQSoundManager.collectOil);
        ShowCollected(amount - overflow);
        // The wallet is given the whole amount, while the words over the roof and the report name
        // only what fits.
        wallet.CollectFromBuilding(resource, amount, _building.structUUID, productionRate);
        Report(amount - overflow);

        // What did not fit stays in the building.
        lastTime = TQUtil.timeNowMillis - (long)(3_600_000 / productionRate * overflow);
        // The overflow was turned back into time: 50 units at 200 an hour put lastTime 900,000 ms
        // back, so currMoney still reads 50. That is above the threshold of 20, so the icon fades
        // and the next tap goes to the building.
        if (hasMoney) Run(HideHoverIcon());
        else TakeSignDown();
        TQActionManager.Town.OnCollectFromBuilding?.Invoke(_building);
    }

    void ShowCollected(int amount)
    {
        _building.Bounce();
        TownEffects.Coins(_building, resource, amount);
        TownEffects.Words(_building, $"+{TQUtil.CommafyNumber(amount)}", resource switch
        {
            ResourceType.Cash => TQResourceCollectLabel.cashCollectionFont,
            ResourceType.Oil => TQResourceCollectLabel.oilCollectionFont,
            _ => TQResourceCollectLabel.gemCollectionFont,
        });
    }

    void Report(int amount)
    {
        TQAnalyticsManager.instance?.LogCollectResource(_building.staticStruct.Name, resource == ResourceType.Cash ? amount : 0,
            resource == ResourceType.Oil ? amount : 0, resource == ResourceType.Gems ? amount : 0);
        if (resource == ResourceType.Cash) TQSolvaneManager.instance?.RecordCashCollected(amount);
        if (resource == ResourceType.Oil) TQSolvaneManager.instance?.RecordOilCollected(amount);
        TQActionManager.Quest.OnMoneyCollected?.Invoke(resource, amount);
    }

    IEnumerator<Wait> HideHoverIcon()
    {
        // Raised before the fade, so that Collect refuses from the first moment. It drops after
        // the fade out, the wait and the fade in, 10.6 seconds in all.
        unblockClick = true;
        yield return _building.hoverIcon.Node.FadeTo(0, IconFadeTime);
        yield return UnblockClickTime;
        yield return _building.hoverIcon.Node.FadeTo(1, IconFadeTime);
        unblockClick = collectIconActive = false;
    }
}
