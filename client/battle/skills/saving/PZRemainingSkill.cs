using System.Text.Json.Serialization;

namespace Brindlecove;

/// <summary>How many turns a skill had left when its Zindle left the field.</summary>
public sealed class PZRemainingSkill(string uid, int turns, PZSkillController? appliedController)
{
    [JsonConstructor]
    public PZRemainingSkill(string uid, int turns, int instanceID) : this(uid, turns, null) => this.instanceID = instanceID;

    public readonly string uid = uid;
    public readonly int turns = turns;

    /// <summary>The skill's number in a saved battle.</summary>
    public int instanceID;

    [JsonIgnore] public PZSkillController? appliedController = appliedController;
}
