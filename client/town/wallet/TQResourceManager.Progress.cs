using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Experience and levels, and what else the server is told about the wallet.
public sealed partial class TQResourceManager
{
    /// <summary>A level was asked for.</summary>
    bool checkingEXP;

    /// <summary>Adds experience, and asks for the next level when that is reached. Levels come one at a time.</summary>
    public void GainExp(int amount)
    {
        _exp += amount;
        if (TQWhiteboard.localUser is not { } user) return;
        user.Experience = _exp;
        if (user.Level < 1 || user.Level >= TQWhiteboard.constants!.MaxLevelForUser || TQTutorialManager.IsOn) return;
        if (checkingEXP || TQWhiteboard.nextLevelInfo is not { } next || _exp < next.RequiredExperience) return;
        checkingEXP = true;
        Run(LevelUp());
    }

    /// <summary>Tells the server of something spent. The wallet stays as it is.</summary>
    public Routine TrySendUpdateUserCurrencySpend(int cash, int oil, int gems, string reason) => Run(SendUpdateUserCurrencySpend(new()
    {
        Sender = TQWhiteboard.localMup,
        CashSpent = cash,
        OilSpent = oil,
        GemsSpent = gems,
        Reason = reason,
        ClientTime = TQUtil.timeNowMillis,
    }));

    /// <summary>For whoever makes the game: gives the player something.</summary>
    public void CheatMoney(int amt, DevRequest requestType) => SendDevRequest(new() { DevRequest = requestType, Quantity = amt });

    /// <summary>For whoever makes the game: the player begins anew.</summary>
    public void CheatReset()
    {
        Preferences.Set("CleanStart", "Yeah");
        Preferences.Save();
        SendDevRequest(new() { DevRequest = DevRequest.ResetAccount });
    }

    IEnumerator<Wait> LevelUp()
    {
        var request = new LevelUpRequestProto { Sender = TQWhiteboard.localMup, NextLevel = _level + 1 };
        yield return UWSNetworkManager.Instance.Ask(request, out Answer<LevelUpResponseProto> answer);
        var status = answer.Reply?.Status;
        if (status == ResponseStatus.Success)
        {
            _level++;
            TQWhiteboard.localUser?.Level = _level;
            TQActionManager.UI.OnLevelUp?.Invoke();
        }
        else TQUtil.LogWarning($"Problem leveling up: {status}");
        checkingEXP = false;
    }

    static IEnumerator<Wait> SendUpdateUserCurrencySpend(UpdateUserCurrencyRequestProto request)
    {
        yield return UWSNetworkManager.Instance.Ask(request, out Answer<UpdateUserCurrencyResponseProto> answer);
        var status = answer.Reply?.Status;
        if (status != ResponseStatus.Success) TQUtil.LogWarning($"Problem changing user currency: {status}");
    }

    static void SendDevRequest(DevRequestProto request)
    {
        request.Sender = TQWhiteboard.localMup;
        UWSNetworkManager.Instance.SendRequest(request, EventProtocolRequest.CDevEvent, DealWithDevResponse);
    }

    static void DealWithDevResponse(string tagString)
    {
        var status = UWSNetworkManager.Instance.GetResponse<DevResponseProto>(tagString)?.Status;
        if (status != ResponseStatus.Success) TQUtil.LogWarning($"Problem dev cheating: {status}");
    }
}
