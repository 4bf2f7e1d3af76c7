using Popup = Brindlecove.TQActionManager.Popup;

namespace Brindlecove;

// Whether the player's team may go into battle. When it may not, a banner says why and the town shows where to mend it.
public static partial class TQUtil
{
    const int HighestResidenceToRecommend = 3;

    /// <summary>Whether anybody of the team could go into battle now.</summary>
    public static bool HasFighter => TQMonsterManager.instance is not { } manager || manager.userTeam.Any(IsUsable);

    public static bool PreBattleCheck()
    {
        if (Hindrance() is not { } show) return true;
        show();
        return false;
    }

    /// <summary>The same without a word to the player.</summary>
    public static bool IsReadyForBattle => Hindrance() is null;

    // What tells the player why the team may not fight, and shows where to mend it.
    static Action? Hindrance()
    {
        if (TQWhiteboard.currentTutorial == CURRENT_TUTORIAL.INITIAL) return null;
        var team = TQMonsterManager.instance!.userTeam;
        var usable = team.Count(IsUsable);
        if (usable == 0) return NoTeamFail;
        if (team.Any(member => member is { monster.MonsterId: > 0 } && !IsUsable(member))) return CouldHaveMoreOnTeamFail;
        if (usable < team.Length && HasSpareZindle()) return CouldHaveMoreOnTeamFail;
        if (TQWhiteboard.currentlyUsedInventorySlots > TQWhiteboard.maxInventorySlots) return ResidenceFullFail;
        return null;
    }

    /// <summary>No Zindle of the team can fight.</summary>
    public static void NoTeamFail()
    {
        CloseAndShow(TQBuildingManager.teamCenter);
        Popup.DisplayRedError?.Invoke("You have no Heroes on your team. Manage your team now.");
        PointAtTeamButton();
    }

    /// <summary>The team has a member that cannot fight, or room for one that could.</summary>
    public static void CouldHaveMoreOnTeamFail()
    {
        CloseAndShow(TQBuildingManager.teamCenter);
        Popup.DisplayGreenError?.Invoke("You have healthy Heroes available! Manage your team now.");
        PointAtTeamButton();
    }

    public static void TooMuchPowerFail()
    {
        CloseAndShow(TQBuildingManager.teamCenter);
        Popup.DisplayRedError?.Invoke("Your team is over the power limit! Manage your team now.");
    }

    /// <summary>More Zindles than places: hire friends, feed some, build or upgrade a residence, or sell some.</summary>
    public static void ResidenceFullFail()
    {
        Popup.CloseAllPopups?.Invoke();
        if (!TQBonusSlotTutorial.CheckIfSlotAlreadyHired() && !TQTutorialManager.IsOn)
        {
            TQActionManager.Tutorial.CheckSlotTutorial?.Invoke();
            // Or nobody would know why the battle does not begin.
            Popup.DisplayRedError?.Invoke("Your residences are full.");
        }
        else if (IsLaboratoryIdle())
        {
            Show(TQBuildingManager.enhanceLabs.FirstOrDefault());
            Popup.DisplayRedError?.Invoke($"Your residences are full. Enhance {TQValues.monsterName}es to free up space.");
        }
        else if (!SendToBuildResidence())
        {
            Show(TQBuildingManager.residences.FirstOrDefault());
            Popup.DisplayRedError?.Invoke($"Your residences are full. Sell {TQValues.monsterName}es to free up space.");
        }
    }

    internal static bool IsUsable(PZMonster? zindle) => zindle is { monster.MonsterId: > 0, currHP: > 0, isAvailable: true };

    // A Zindle that could join the team at once and fits its power limit. Cakes and professors have a group, and are kept for better things than fights.
    static bool HasSpareZindle()
    {
        var manager = TQMonsterManager.instance!;
        var free = TQMonsterManager.TeamCostLimit - manager.currTeamPower;
        return free > 0 && manager.userMonsters.Count > 1 && manager.userMonsters.Exists(zindle =>
            zindle is { userMonster.TeamSlotNum: 0, currHP: > 0, isComplete: true, monster.MonsterGroup: "" } && zindle.teamCost <= free && zindle.isAvailable);
    }

    static bool IsLaboratoryIdle() =>
        TQEnhancementManager.instance is { hasEnhancement: false, currLabBuilding: { combinedProto.structInfo.Level: var level } lab }
        && level >= (lab.userStructProto is { IsComplete: true } ? 1 : 2);

    // True when there is room for one more residence. The advice to upgrade one leaves the advice to sell standing.
    static bool SendToBuildResidence()
    {
        if (TQBuildingManager.instance is not { buildersAvailable: > 0 } town
            || TQBuildingManager.currTownHall is not { } townHall
            || TQBuildingManager.residences.MinBy(LevelOf) is not { combinedProto: { } level } lowest) return false;
        var allowed = TQWhiteboard.calculateMaxQuantityOfStructId(lowest.baseStructId, townHall);
        if (TQWhiteboard.calculateCurrentQuntityOfStructId(lowest.baseStructId) < allowed)
        {
            Popup.DisplayRedError?.Invoke("Your residences are full. Build another one now");
            town.PointArrowToUpgradeStructId(lowest.baseStructId, allowed);
            return true;
        }
        if (LevelOf(lowest) <= HighestResidenceToRecommend && level.incompletePrereqList.Count == 0)
        {
            Popup.DisplayRedError?.Invoke("Your residences are full. Upgrade one now");
            town.MoveToStruct(lowest.baseStructId, allowed);
        }
        return false;
    }

    static int LevelOf(TQBuilding building) => building.combinedProto?.structInfo.Level ?? 0;

    static void CloseAndShow(TQBuilding? building)
    {
        Popup.CloseAllPopups?.Invoke();
        Show(building);
    }

    static void Show(TQBuilding? building)
    {
        if (building is not null) TQBuildingManager.PointAt(building);
    }

    static void PointAtTeamButton()
    {
        if (TQTaskBar.instance is { } bar) bar.manageTeamNeedsArrow = true;
    }
}
