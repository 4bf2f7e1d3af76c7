using Com.Sorvik.Proto;
using Goal = Com.Sorvik.Proto.MiniEventGoalProto.Types.MiniEventGoalType;

namespace Brindlecove.Rules;

/// <summary>Which goal of an event a deed belongs to, where each kind of it has one of its own.</summary>
public static class EventGoals
{
    static readonly (string League, Goal Goal)[] wins =
    [
        ("Bronze", Goal.PvpWinAgainstBronze), ("Silver", Goal.PvpWinAgainstSilver), ("Gold", Goal.PvpWinAgainstGold), ("Platinum", Goal.PvpWinAgainstPlatinum),
        ("Diamond", Goal.PvpWinAgainstDiamond),
    ];

    /// <param name="common">The goal for common ones; those for the better qualities follow it.</param>
    public static Goal Of(Goal common, Quality quality) => quality is >= Quality.Common and <= Quality.Epic ? common + (quality - Quality.Common) : Goal.NoGoal;

    /// <summary>A won attack on somebody of this league.</summary>
    public static Goal OfWin(PvpLeagueProto? league)
    {
        foreach (var (name, goal) in wins)
            if (league?.LeagueName.Contains(name) == true) return goal;
        return Goal.NoGoal;
    }

    /// <summary>Something used in a battle against a player.</summary>
    public static Goal OfUse(BattleItemProto? item) =>
        item is { BattleItemType: >= BattleItemType.HealingPotion and <= BattleItemType.Putty and var type } ? Goal.UseHealthPotionInPvp + (type - BattleItemType.HealingPotion) : Goal.NoGoal;

    /// <summary>A grab at the claw machine that stands at this place among them.</summary>
    public static Goal OfGrab(int place, bool inBulk) => inBulk ? Goal.SpinMulti : place switch { 0 => Goal.SpinBasicGrab, 1 => Goal.SpinUltimateGrab, _ => Goal.NoGoal };

    /// <summary>Whether it is there to be fed to others.</summary>
    public static bool IsCake(MonsterProto kind) => kind.MonsterGroup.Contains("ViziRer");
}
