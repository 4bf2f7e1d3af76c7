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

    /// <summary>Pairs that still lack something.</summary>
    public readonly List<TQEvoItem> NotReadyToEvolve = [];

    /// <summary>The level of the evolution chamber that this kind needs.</summary>
    public int EvoChamberLevelToEvolveMonster(int monsterId) => 0;

    public UserMonsterEvolutionProto? TryEvolveMonster(PZMonster zindle, PZMonster? partner) => null;

    public void Init(UserMonsterEvolutionProto? evolution) => tempEvolution = evolution;

    protected override void OnCreate() => instance = this;
}
