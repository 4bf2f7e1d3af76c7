using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("evolving Zindles")]
public sealed class TQEvolutionManager : Component
{
    public static TQEvolutionManager? instance;

    public UserMonsterEvolutionProto? tempEvolution;

    public bool IsMonsterEvolving(string uuid) => tempEvolution is { } evolution
        && (evolution.UserMonsterUuids.Contains(uuid) || evolution.CatalystUserMonsterUuid == uuid);

    public bool hasEvolution => tempEvolution is { UserMonsterUuids.Count: > 0 };

    public void Init(UserMonsterEvolutionProto? evolution) => tempEvolution = evolution;

    protected override void OnCreate() => instance = this;
}
