namespace Brindlecove;

public sealed partial class PZSkillManagerNew
{
    /// <summary>The skills' part of a saved battle. It is written anew with each save, and read once when the battle is resumed.</summary>
    public PZCombatSkillSave savedState = new();

    public void SaveSkillsState() { }

    /// <summary>Takes up the skills of a saved battle; its fighters stand on the field already.</summary>
    public void Load() { }
}
