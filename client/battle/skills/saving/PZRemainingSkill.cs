using System.Text.Json.Serialization;

namespace Brindlecove;

/// <summary>How many turns a skill had left when its Zindle left the field.</summary>
public sealed class PZRemainingSkill(string uid, int turns, PZSkillController? appliedController, string animBundleName)
{
    [JsonConstructor]
    public PZRemainingSkill(string uid, int turns, int instanceID, string animBundleName) : this(uid, turns, null, animBundleName) =>
        this.instanceID = instanceID;

    public readonly string uid = uid, animBundleName = animBundleName;
    public readonly int turns = turns;

    /// <summary>The skill's number in a saved battle.</summary>
    public int instanceID = appliedController?.SavedInstanceID ?? 0;

    [JsonIgnore] public PZSkillController? appliedController = appliedController;
}
