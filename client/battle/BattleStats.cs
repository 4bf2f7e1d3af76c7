/*
 * Declares the battle's statistics as a struct, so assignment copies them.
 */
namespace Brindlecove;

[Pending("the counts")]
public struct BattleStats;
