namespace Brindlecove;

/// <summary>The skills' part of a saved battle: plain values that are written and read as they are.</summary>
[Pending("what is saved")]
public sealed class PZCombatSkillSave;
