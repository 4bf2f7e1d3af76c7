namespace Brindlecove;

/// <summary>A battle as it stood at its last quiet moment; the server keeps it while the game is closed.</summary>
[Pending("the rest of the battle")]
public sealed class PZCombatSave
{
    /// <summary>The run it belongs to.</summary>
    public string userTaskUuid = "";
    public PZCombatSkillSave? skillSave;
}
