/*
 * Carries only the Pending mark; the type has no members.
 */
namespace Brindlecove;

[Pending("a squad mate's call to avenge a lost battle")]
public sealed class PvpClanAvenging;
