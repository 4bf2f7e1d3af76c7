using Com.Sorvik.Proto;
using Engine;
using StructRetrieval = Com.Sorvik.Proto.RetrieveCurrencyFromNormStructureRequestProto.Types.StructRetrieval;

namespace Brindlecove;

// What the player collects from buildings. A tap on each of ten buildings makes one request.
public sealed partial class TQResourceManager
{
    const float COLLECT_TIME_OUT = 1, MillisecondsPerHour = 3_600_000;

    /// <summary>What the server does not know yet.</summary>
    RetrieveCurrencyFromNormStructureRequestProto? retrieveRequest;

    /// <summary>What the wallet has taken of it. The server's amounts are without that.</summary>
    readonly List<(ResourceType Resource, int Amount, string Building)> untold = [];

    bool awaitingCollectionResponse;
    int currCollectRequests;

    /// <summary>
    /// Adds what a building has made. What there is no room for stays in it: the building counts again from a moment that leaves just so much.
    /// </summary>
    public void CollectFromBuilding(ResourceType resource, int amount, string userStructUuid, float productionRate)
    {
        var overflow = GetOverFlow(resource, amount);
        Collect(resource, amount);
        untold.Add((resource, amount - overflow, userStructUuid));
        retrieveRequest ??= new();
        retrieveRequest.Sender = TQWhiteboard.localMupWithResources;
        retrieveRequest.StructRetrievals.Add(new StructRetrieval
        {
            UserStructUuid = userStructUuid,
            AmountCollected = amount,
            TimeOfRetrieval = TQUtil.timeNowMillis - (overflow == 0 ? 0 : (long)(MillisecondsPerHour / productionRate * overflow)),
        });
        Run(WaitForMoreCollects());
    }

    /// <summary>
    /// Tells the server now what was collected. Whoever is about to ask for something that costs what was just collected waits for this:
    /// <c>yield return TQResourceManager.instance.RunCollectResources();</c>
    /// </summary>
    public Routine RunCollectResources() => Run(CollectResources());

    /// <summary>Collects from all buildings at once.</summary>
    public void SendRetriveResourceRequestImmidiate()
    {
        foreach (var building in TQBuildingManager.collectors) building.collector!.Collect();
    }

    /// <summary>Milliseconds until every building that makes the resource is full.</summary>
    public long TimeUntilResourceCollectorsFull(ResourceType resource) => TQBuildingManager.collectors
        .Where(building => building.collector!.resource == resource).Select(building => building.collector!.timeUntilFull).DefaultIfEmpty(0).Max();

    /// <summary>The player leaves: nothing collected may be lost, also while an answer is awaited.</summary>
    internal void SendCollectionsAtOnce()
    {
        if (retrieveRequest is not null) UWSNetworkManager.Instance.SendRequest(TakeBatch(), EventProtocolRequest.CRetrieveCurrencyFromNormStructureEvent);
    }

    protected override void OnPause(bool paused) => SendCollectionsAtOnce();

    IEnumerator<Wait> WaitForMoreCollects()
    {
        currCollectRequests++;
        yield return COLLECT_TIME_OUT;
        if (--currCollectRequests == 0) RunCollectResources();
    }

    IEnumerator<Wait> CollectResources()
    {
        while (retrieveRequest is not null && awaitingCollectionResponse) yield return Wait.Frame;
        if (retrieveRequest is null) yield break;
        awaitingCollectionResponse = true;
        var sent = untold.ToArray();
        yield return UWSNetworkManager.Instance.Ask(TakeBatch(), out Answer<RetrieveCurrencyFromNormStructureResponseProto> answer);
        awaitingCollectionResponse = false;
        if (answer.Reply is { Status: ResponseStatus.Success }) yield break;
        TQActionManager.Popup.DisplayRedError?.Invoke("Failed to retrieve resource from generator");
        foreach (var (_, amount, building) in sent) PutBack(amount, building);
    }

    // The server has left it in the building, and has told the wallet so.
    static void PutBack(int amount, string userStructUuid)
    {
        if (TQBuildingManager.instance?.buildings.GetValueOrDefault(userStructUuid)?.collector is { } collector)
            collector.lastTime -= (long)(MillisecondsPerHour / collector.productionRate * amount);
    }

    RetrieveCurrencyFromNormStructureRequestProto TakeBatch()
    {
        var batch = retrieveRequest!;
        retrieveRequest = null;
        untold.Clear();
        return batch;
    }
}
