using Com.Sorvik.Proto;
using Goal = Com.Sorvik.Proto.MiniEventGoalProto.Types.MiniEventGoalType;

namespace Brindlecove;

// What others tell of what the player has done. The server hears the same from its Deeds.
public sealed partial class TQMiniEventManager
{
    /// <summary>A building has reached this level.</summary>
    public void CheckBuildStrength(int structId)
    {
        if (TQDataManager.instance.Get<TQFullBuildingProto>(structId) is { } level) Count(Goal.GainBuildingStrength, Strengths.Gained(TQDataManager.instance, level.structInfo));
    }

    public void CheckResearchStrength(int researchId)
    {
        if (TQDataManager.instance.Get<ResearchProto>(researchId) is { } rank) Count(Goal.GainResearchStrength, Strengths.Gained(TQDataManager.instance, rank));
    }

    public void CheckCompleteMiniJob(Quality quality) => Count(EventGoals.Of(Goal.CompleteCommonJob, quality), 1);

    /// <summary>A grab of the claw machine is over.</summary>
    public void CheckBoosterPack(int boosterPackId, bool multiSpin)
    {
        var place = 0;
        foreach (var id in TQDataManager.instance.GetAll<BoosterPackProto>().Keys)
        {
            if (id == boosterPackId) Count(EventGoals.OfGrab(place, multiSpin), 1);
            place++;
        }
    }

    public void CheckEnhanceXp(int experience, Quality quality) => Count(EventGoals.Of(Goal.EnhanceCommon, quality), experience);
    public void CheckEnhanceStrengthGained(int strength) => Count(Goal.GainEnhanceStrength, strength);
    public void CheckViziRerEnhanceStrengthGained(int strength) => Count(Goal.GainEnhanceStrengthFromCakeKid, strength);
    public void CheckEnhanceViziRerFeeder(int count) => Count(Goal.EnhanceCakeKidFeeder, count);
    public void CheckEvolutionStrengthGained(int strength) => Count(Goal.GainEvolutionStrength, strength);

    /// <summary>The player has asked the squad to avenge an attack.</summary>
    public void CheckAvengeRequest() => Count(Goal.BattleAvengeRequest, 1);

    /// <summary>The player has helped so many times.</summary>
    public void CheckClanHelp(int amount) => Count(Goal.ClanHelp, amount);

    /// <summary>The player has lent a squad mate a Zindle of this strength.</summary>
    public void checkClanDonate(int strength)
    {
        Count(Goal.ClanDonate, 1);
        Count(Goal.DonateZindleStrength, strength);
    }

    public void CheckPvpResourceWinningsWithCash(int cash, int oil)
    {
        Count(Goal.StealCash, cash);
        Count(Goal.StealOil, oil);
    }

    public void CheckPvpCaughtMonster(Quality quality) => Count(EventGoals.Of(Goal.PvpCatchCommon, quality), 1);
    public void CheckRevengeWin() => Count(Goal.BattleRevengeWin, 1);
    public void CheckAvengeWin() => Count(Goal.BattleAvengeWin, 1);
    public void CheckPvpWinAgainstLeagueId(int leagueId) => Count(EventGoals.OfWin(TQDataManager.instance.Get<PvpLeagueProto>(leagueId)), 1);

    /// <summary>What was used in a battle against a player, won or lost.</summary>
    public void CheckUseBattleItemsInPvp(IReadOnlyDictionary<int, int> used)
    {
        foreach (var (id, quantity) in used) Count(EventGoals.OfUse(TQDataManager.instance.Get<BattleItemProto>(id)), quantity);
    }

    void Count(Goal goal, int amount) => HandleUserProgressOnMiniEventGoal((int)goal, amount);
}
