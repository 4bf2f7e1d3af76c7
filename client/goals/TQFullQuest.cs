/*
 * Carries no data; the quest manager's list uses it as its element type.
 */
namespace Brindlecove;

[Pending("everything")]
public sealed class TQFullQuest;
