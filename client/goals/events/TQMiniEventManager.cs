using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("the mini event")]
public sealed class TQMiniEventManager : Component
{
    public static TQMiniEventManager? instance;

    /// <summary>The event in force; none before the first one.</summary>
    public UserMiniEventProto? miniEventProto { get; private set; }

    /// <summary>Its button in the town.</summary>
    public TQMiniEventButton? miniEventButton => TQMiniEventButton.instance;

    public bool HasMiniEvent => miniEventProto is { MiniEventId: not 0 };

    public bool HasEventEnded => true;

    /// <summary>Milliseconds until it ends, 0 without one.</summary>
    public long TimeLeft => 0;

    public void Init(UserMiniEventProto? miniEvent) { }

    /// <summary>Shows or hides the button, which gives way to that of the squad goals.</summary>
    public void UpdateMiniEventButton() { }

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

    /// <summary>A grab of the claw machine is over.</summary>
    public void CheckBoosterPack(int boosterPackId, bool multiSpin) { }

    /// <summary>The player has asked the squad to avenge an attack.</summary>
    public void CheckAvengeRequest() { }

    /// <summary>The player has helped so many times.</summary>
    public void CheckClanHelp(int amount) { }

    /// <summary>The player has lent a squad mate a Zindle of this strength.</summary>
    public void checkClanDonate(int strength) { }

    protected override void OnCreate() => instance = this;
}
