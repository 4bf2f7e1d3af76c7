/*
 * Declares a class without members, so instances differ only by identity.
 */
namespace Brindlecove;

[Pending("everything")]
public sealed class PZSkillIconData;
