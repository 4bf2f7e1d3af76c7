/*
 * Decides which monsters the grid lists and in which order. ListMonsters sorts with SetSort and
 * then asks ShouldGoonBeAdded about each monster; PutBack sorts again to find the place of a
 * returning card. The filter goes by cardMode, the order by the screen's mode. The filter also
 * writes to monstersAddedToScreen, which ListMonsters empties beforehand.
 */
namespace Brindlecove;

// Who belongs in a list, and in which order.
public sealed partial class TQMobsterGrid
{
    /// <summary>Whether a Zindle is listed. One that has its card elsewhere on the page is noted.</summary>
    public bool ShouldGoonBeAdded(GoonCardMode cardMode, PZMonster goon)
    {
        var status = goon.monsterStatus;
        var isFree = status is MonsterStatus.HEALTHY or MonsterStatus.INJURED;
        switch (cardMode)
        {
            case GoonCardMode.HEAL: return status == MonsterStatus.INJURED;
            case GoonCardMode.SELL: return isFree || status is MonsterStatus.COMBINING or MonsterStatus.INCOMPLETE;
            case GoonCardMode.PICK_EVOLVE: return isFree && goon.monster.EvolutionMonsterId >= 1;
            case GoonCardMode.TEAM:
                // True does not put this one in the list: ListMonsters leaves out whoever was
                // noted here, and a card is made for it separately.
                if (goon.teamSlot > 0) monstersAddedToScreen.Add(goon);
                return true;
            case GoonCardMode.DO_ENHANCE:
                // The monster being enhanced cannot be fed to itself. With nobody chosen the right
                // side is null, so a monster that has a UUID passes on to the next test.
                if (goon.monsterUUID == TQEnhancementManager.instance?.enhancementMonster?.monsterUUID) return false;
                if (status == MonsterStatus.SACRIFICING) monstersAddedToScreen.Add(goon);
                return isFree || status == MonsterStatus.SACRIFICING;
            default: return isFree;
        }
    }

    /// <summary>
    /// Sorts the given list in place. List.Sort is not stable, hence the UUID as the last word on a
    /// tie.
    /// </summary>
    public void SetSort(List<PZMonster> zindles)
    {
        Comparison<PZMonster> order = mode switch
        {
            GoonScreenMode.DO_ENHANCE => DoEnhanceSort,
            GoonScreenMode.PICK_ENHANCE => PickEnhanceSort,
            GoonScreenMode.SELL => CompareSellPrices,
            _ => MobsterCompare,
        };
        // Equals keep their places however often the list is sorted.
        zindles.Sort((a, b) => order(a, b) is not 0 and var difference ? difference : string.CompareOrdinal(a.monsterUUID, b.monsterUUID));
    }

    /// <summary>
    /// The monsters' natural order; CompareSellPrices ends with its reverse.
    /// </summary>
    public static int MobsterCompare(PZMonster a, PZMonster b) => a.CompareTo(b);

    /// <summary>The least valuable first, those under lock last.</summary>
    public static int CompareSellPrices(PZMonster a, PZMonster b) =>
        a.isProtected != b.isProtected ? (a.isProtected ? 1 : -1)
        : a.isComplete != b.isComplete ? (a.isComplete ? 1 : -1)
        : b.CompareTo(a);

    /// <summary>The most nourishing first.</summary>
    public static int DoEnhanceSort(PZMonster a, PZMonster b)
    {
        if (a.isProtected != b.isProtected) return a.isProtected ? 1 : -1;
        var (xpA, xpB) = (a.enhanceXP, b.enhanceXP);
        // The swapped operands make the order descending, so 500 XP comes before 200. Equal XP
        // falls back on the natural order.
        return xpA != xpB ? xpB.CompareTo(xpA) : a.CompareTo(b);
    }

    public static int PickEnhanceSort(PZMonster a, PZMonster b)
    {
        // Those at their top level go last, even behind ones that cannot be told apart otherwise;
        // among the rest, whoever is being enhanced comes first.
        var (isMaxA, isMaxB) = (a.level >= a.monster.MaxLevel, b.level >= b.monster.MaxLevel);
        if (isMaxA != isMaxB) return isMaxA ? 1 : -1;
        return a.isEnhancing != b.isEnhancing ? (a.isEnhancing ? -1 : 1) : a.CompareTo(b);
    }
}
