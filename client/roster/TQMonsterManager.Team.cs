using Com.Sorvik.Proto;

namespace Brindlecove;

// Who fights.
public sealed partial class TQMonsterManager
{
    bool isAddingSoon;

    /// <summary>The beaten do not count.</summary>
    public int currTeamPower => userTeam.Sum(PowerOf);

    /// <summary>What the living members may cost together.</summary>
    public static int TeamCostLimit => Teams.CostLimit(TQWhiteboard.records);

    /// <summary>Whether it would cost too much beside those who stay when it joins.</summary>
    public bool FitsPowerLimit(PZMonster zindle) => zindle.teamCost + currTeamPower - (NextPlace is >= 0 and var place ? PowerOf(userTeam[place]) : 0) <= TeamCostLimit;

    // A free place, else that of the first who cannot fight now; -1 where all three can.
    int NextPlace => Array.FindIndex(userTeam, IsFree) is >= 0 and var free ? free : Array.FindIndex(userTeam, static member => !TQUtil.IsUsable(member));

    static int PowerOf(PZMonster? member) => member is { currHP: > 0 } ? member.teamCost : 0;

    public void ReBuildTeam()
    {
        Array.Clear(userTeam);
        foreach (var zindle in userMonsters)
            if (zindle.teamSlot is > 0 and <= TEAM_SLOTS) userTeam[zindle.teamSlot - 1] = zindle;
    }

    /// <summary>Puts a Zindle into a free place, or into that of one who is beaten or busy elsewhere; tells the player when it cannot.</summary>
    public bool AddToTeam(PZMonster zindle)
    {
        if (Array.IndexOf(userTeam, zindle) >= 0) return true;
        if (!FitsPowerLimit(zindle))
            return Refuse($"You need a higher power limit to add {zindle.monster.DisplayName} to your team. Upgrade your Team Center!");
        var slot = NextPlace;
        if (slot < 0) return Refuse("Team is full!");
        if (userTeam[slot] is { monster.MonsterId: > 0 } idle) SendHome(idle);
        else TQAnalyticsManager.instance?.LogAddZindleToTeam(zindle.monster.DisplayName, zindle.level, zindle.monster.EvolutionLevel, zindle.monster.Quality);
        userTeam[slot] = zindle;
        if (zindle.userMonster is not null)
        {
            zindle.userMonster = zindle.userMonster.Clone();
            zindle.userMonster.TeamSlotNum = slot + 1;
        }
        UWSNetworkManager.Instance.SendRequest(
            new AddMonsterToBattleTeamRequestProto { Sender = TQWhiteboard.localMup, TeamSlotNum = slot + 1, UserMonsterUuid = zindle.monsterUUID },
            EventProtocolRequest.CAddMonsterToBattleTeamEvent, DealWithAddResponse);
        TQActionManager.Goon.OnMonsterAddTeam?.Invoke(zindle);
        TQActionManager.Goon.OnTeamChanged?.Invoke();
        return true;
    }

    public void RemoveFromTeam(PZMonster zindle)
    {
        if (zindle.teamSlot is > 0 and <= TEAM_SLOTS) userTeam[zindle.teamSlot - 1] = null;
        UWSNetworkManager.Instance.SendRequest(
            new RemoveMonsterFromBattleTeamRequestProto { Sender = TQWhiteboard.localMup, UserMonsterUuid = zindle.monsterUUID },
            EventProtocolRequest.CRemoveMonsterFromBattleTeamEvent, DealWithRemoveResponse);
        if (zindle.userMonster is not null) zindle.userMonster.TeamSlotNum = 0;
        TQActionManager.Goon.OnMonsterRemoveTeam?.Invoke(zindle);
        TQActionManager.Goon.OnTeamChanged?.Invoke();
    }

    // The member's card goes back to the list, where there is one.
    void SendHome(PZMonster member)
    {
        if (TQTeamScreen.instance is { IsRunning: true } screen && screen.CardOf(member) is { } card) card.RemoveFromTeam();
        else RemoveFromTeam(member);
    }

    static bool Refuse(string why)
    {
        TQActionManager.Popup.DisplayRedError?.Invoke(why);
        return false;
    }

    static bool IsFree(PZMonster? member) => member is null or { monster.MonsterId: < 1 };

    static void DealWithAddResponse(string tag) =>
        Check(UWSNetworkManager.Instance.GetResponse<AddMonsterToBattleTeamResponseProto>(tag)?.Status, "Problem adding monster to team: ");

    static void DealWithRemoveResponse(string tag) =>
        Check(UWSNetworkManager.Instance.GetResponse<RemoveMonsterFromBattleTeamResponseProto>(tag)?.Status, "Problem removing monster from team: ");

    // Team and server must not drift apart: a refusal starts the game anew from what the server knows.
    static void Check(ResponseStatus? status, string problem)
    {
        if (status == ResponseStatus.Success) return;
        TQUtil.LogError(problem + status);
        TQSceneManager.ReconnectPopup();
    }

    // A player who has just won the first battles gets the team filled up.
    void OnCity()
    {
        var isAfterFirstBattle = TQWhiteboard.loadedDungeon?.TaskId == 2 || TQWhiteboard.UserTasksCompletedList.Count == 1;
        if (!isAfterFirstBattle || isAddingSoon) return;
        isAddingSoon = true;
        After(0.5f, AutoAddZindleToTeam);
    }

    void AutoAddZindleToTeam()
    {
        isAddingSoon = false;
        if (!Array.Exists(userTeam, IsFree)) return;
        foreach (var zindle in userMonsters)
            if (zindle is { teamSlot: 0, isAvailable: true } && AddToTeam(zindle)) return;
    }
}
