namespace Brindlecove;

/// <summary>What a queue says to a Zindle that wants to join it.</summary>
public enum QueueAddStatus { NONE, QUEUE_FULL, ALREADY_IN_QUEUE, IN_QUEUE_NOT_AVAILABLE, RESTRICTED, IS_IN_TEAM, FAIL, SUCCESS }
