using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The player's Zindles and the team of three.</summary>
[Pending("all but looking at them")]
public sealed class TQMonsterManager : Component
{
    public const int TEAM_SLOTS = 3;

    public static TQMonsterManager? instance;

    public List<PZMonster> userMonsters = [];
    public PZMonster?[] userTeam = new PZMonster?[TEAM_SLOTS];

    public int currTeamPower => userTeam.Sum(zindle => zindle is { currHP: > 0 } ? zindle.teamCost : 0);

    public PZMonster? GetMonsterByMonsterUUID(string uuid) => userMonsters.Find(zindle => zindle.monsterUUID == uuid);

    [Pending("new and changed Zindles")]
    public void UpdateOrAddAll(List<FullUserMonsterProto> records) { }

    protected override void OnCreate() => instance = this;
}
