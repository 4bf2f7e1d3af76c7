namespace Brindlecove;

/// <summary>What a Zindle is up to, as cards and buildings show it.</summary>
public enum MonsterStatus { HEALTHY, INJURED, HEALING, ENHANCING, EVOLVING, COMBINING, INCOMPLETE, ON_MINI_JOB, SACRIFICING }
