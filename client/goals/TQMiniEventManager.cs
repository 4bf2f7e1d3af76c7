/*
 * Gives the rest of the game one place to report deeds to, from buildings and research to
 * enhancing and battles. The methods that take these reports have empty bodies, so a call stores
 * nothing, sends nothing and returns at once.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("the mini event")]
public sealed class TQMiniEventManager : Component
{
    /// <summary>
    /// Null until OnCreate has run, so early callers must allow for that; a component created later
    /// takes the place of the earlier one.
    /// </summary>
    public static TQMiniEventManager? instance;

    public void Init(UserMiniEventProto? miniEvent) { }
    public void CheckBuildStrength(int structId) { }
    public void HandleUserProgressOnMiniEventGoal(int goalType, int amount) { }
    public void CheckResearchStrength(int researchId) { }
    public void HandleUpdateMiniEventResponseProto(UpdateMiniEventResponseProto message) { }

    public void CheckEnhanceXp(int experience, Quality quality) { }
    public void CheckEnhanceStrengthGained(int strength) { }
    public void CheckViziRerEnhanceStrengthGained(int strength) { }
    public void CheckEvolutionStrengthGained(int strength) { }
    public void CheckEnhanceViziRerFeeder(int count) { }

    public void CheckPvpResourceWinningsWithCash(int cash, int oil) { }
    public void CheckPvpCaughtMonster(Quality quality) { }
    public void CheckRevengeWin() { }
    public void CheckAvengeWin() { }
    public void CheckPvpWinAgainstLeagueId(int leagueId) { }
    public void CheckUseBattleItemsInPvp(IReadOnlyDictionary<int, int> used) { }

    protected override void OnCreate() => instance = this;
}
