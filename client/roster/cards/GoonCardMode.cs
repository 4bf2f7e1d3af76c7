namespace Brindlecove;

/// <summary>The lists and queues in which the card of a Zindle stands.</summary>
public enum GoonCardMode { NONE, HEAL, SELL, PICK_ENHANCE, DO_ENHANCE, TEAM, PICK_EVOLVE, MINI_JOB }
