using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// From the first coin to the last minute of a research.
public sealed partial class TQResearchManager
{
    /// <summary>After this many seconds the server is asked again whether a research is done.</summary>
    const float AskAgainAfter = 3;

    TQTimer? timer;
    Routine? checking;
    bool isStarting, isFinishing;

    /// <summary>What the player wants to begin, as soon as nothing else is under way.</summary>
    public ResearchProto? ResearchToStart { get; private set; }

    /// <summary>How long the present research still takes; none without one.</summary>
    public TQTimer? researchTimer
    {
        get
        {
            if (timer is not null || ActiveUserResearch is not { } record || TQWhiteboard.GetResearchById(record.ResearchId) is not { } research) return timer;
            timer = new TQTimer(GameActionType.PerformingResearch, record.UserResearchUuid, record.ResearchId, record.TimePurchased, TQWhiteboard.calculateMilliSecondsToResearch(research));
            timer.AddUsedItems();
            return timer;
        }
    }

    public long timeLeft => researchTimer?.timeLeft ?? 0;

    public long TimeLeft() => timeLeft;

    /// <summary>Pays for a rank and begins with it; while another one is under way, offers to finish that first.</summary>
    public void BuyResearch(ResearchProto research)
    {
        if (isStarting) return;
        ResearchToStart = research;
        if (ActiveUserResearch is not null) OfferToFinish();
        else TQResourceManager.instance!.Pay(research.CostType, research.CostAmt, () => BuyResearch(research), (paid, gems) => Run(StartResearch(research, paid, gems)));
    }

    /// <summary>Offers items or gems for the rest of the time; the last minutes are free.</summary>
    public void SpeedUpActiveResearch()
    {
        if (researchTimer is not { } timer) return;
        if (timer.isFree) SpeedUpActiveResearchWithGems();
        else TQItemManager.instance?.Init(timer, SpeedUpActiveResearchWithGems);
    }

    public void SpeedUpActiveResearchWithGems() => FinishNow(null);

    IEnumerator<Wait> StartResearch(ResearchProto research, int paid, int gems)
    {
        isStarting = true;
        // It may be paid with what was just collected.
        yield return TQResourceManager.instance!.RunCollectResources();
        yield return UWSNetworkManager.Instance.Ask(new PerformResearchRequestProto
        {
            Sender = TQWhiteboard.localMup, ResearchId = research.ResearchId, UserResearchUuid = GetUserResearchUUID(research), ClientTime = TQUtil.timeNowMillis,
            GemsCost = gems, ResourceCost = paid, ResourceType = research.CostType,
        }, out Answer<PerformResearchResponseProto> answer);
        isStarting = false;
        var reply = answer.Reply;
        if (reply is not { Status: ResponseStatus.Success })
        {
            TQUtil.LogError($"Problem starting research: {reply?.Status}");
            TQActionManager.Popup.DisplayRedError?.Invoke($"{research.Name} could not be started. Try again!");
            yield break;
        }
        TQAnalyticsManager.instance?.LogResearchTransaction(research.Name, research.CostType == ResourceType.Cash ? paid : 0, research.CostType == ResourceType.Oil ? paid : 0, gems);
        TQSolvaneManager.instance?.RecordResearchStart(research.Name, research.DurationMin * 60);
        if (ResearchToStart == research) ResearchToStart = null;
        UpdateRecord(research, reply.UserResearchUuid, complete: false);
        StartTimeCheck();
        TQActionManager.Research.OnResearchStart?.Invoke(research);
    }

    // A line keeps its record from rank to rank.
    void UpdateRecord(ResearchProto research, string uuid, bool complete)
    {
        AllUserResearchList.RemoveAll(record => record.UserResearchUuid == uuid);
        AllUserResearchList.Add(new UserResearchProto
        {
            UserResearchUuid = uuid, UserUuid = TQWhiteboard.localMup?.UserUuid ?? "", ResearchId = research.ResearchId, TimePurchased = TQUtil.timeNowMillis, Complete = complete,
        });
        timer = null;
    }

    void OfferToFinish()
    {
        if (researchTimer is not { } timer) return;
        TQPopupManager.CreatePopup("Research In Progress!", $"Speed research up for (g)  {timer.gemsNeededToComplete} and start this research?", ["Cancel", "Speed Up"],
            ["greymenuoption", "purplemenuoption"], [static () => TQActionManager.Popup.CloseTopPopupLayer?.Invoke(), WaitUntilFinish], "purple", b_localiseText: true);
    }

    void WaitUntilFinish()
    {
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
        var wanted = ResearchToStart;
        FinishNow(() =>
        {
            if (wanted is not null) BuyResearch(wanted);
        });
    }

    /// <summary>Takes the price that is shown: nothing in the last minutes.</summary>
    void FinishNow(Action? whenDone)
    {
        if (researchTimer is not { } timer || isFinishing) return;
        var gems = timer.timeLeft <= 0 ? 0 : timer.gemsNeededToComplete;
        if (gems == 0 || TQResourceManager.instance!.Spend(ResourceType.Gems, gems)) Run(Finish(gems, whenDone));
    }

    // Sees to it that the present research ends, also one that was done while the game was closed.
    void StartTimeCheck()
    {
        // An open page may have asked before the research house, which speeds it up, was there.
        timer = null;
        checking?.Stop();
        checking = Run(Steps());

        IEnumerator<Wait> Steps()
        {
            while (ActiveUserResearch is not null)
            {
                if (timeLeft <= 0 && !isFinishing)
                {
                    yield return Wait.For(Finish(0, null));
                    yield return Wait.Seconds(AskAgainAfter);
                }
                yield return Wait.Frame;
            }
        }
    }

    IEnumerator<Wait> Finish(int gems, Action? whenDone)
    {
        if (ActiveUserResearch is not { } record || GetCurrentResearch() is not { } research) yield break;
        isFinishing = true;
        yield return UWSNetworkManager.Instance.Ask(new FinishPerformingResearchRequestProto
        {
            Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, GemsCost = gems, UserResearchUuid = record.UserResearchUuid,
        }, out Answer<FinishPerformingResearchResponseProto> answer);
        // A Zindle that came with an answer before this one is treated like all others.
        yield return Wait.Frame;
        isFinishing = false;
        var status = answer.Reply?.Status;
        if (status == ResponseStatus.Success) Complete(research, record.UserResearchUuid, whenDone);
        else TQUtil.LogError($"Problem finishing research: {status}");
    }

    void Complete(ResearchProto research, string uuid, Action? whenDone)
    {
        TQNewHospitalManager.instance?.NoteProgress();
        // Nobody falls ill of it, or has to lie longer than was said.
        var cared = TQMonsterManager.instance!.userMonsters.Where(static zindle => zindle.currHP >= zindle.maxHP || zindle.isHealing).Select(static zindle => (zindle, zindle.maxHP)).ToList();
        UpdateRecord(research, uuid, complete: true);
        foreach (var (zindle, full) in cared) zindle.currHP += zindle.maxHP - full;
        TQSolvaneManager.instance?.RecordResearchEnd(research.Name);
        TQActionManager.Popup.DisplayGreenError?.Invoke($"{research.Name} has finished researching.");
        TQActionManager.Research.OnResearchComplete?.Invoke(research);
        TQMiniEventManager.instance?.CheckResearchStrength(research.ResearchId);
        TQAllRunningTimersList.Instance?.RemoveTimer(uuid);
        TQTimer.ForgetEnded();
        TQActionManager.UI.OnStrengthRecalculate?.Invoke();
        whenDone?.Invoke();
    }
}
