using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>The screen for all that is done with Zindles, for players with few, many and very many of them.</summary>
static class RosterPages
{
    [Page("Team", GoonScreenMode.TEAM, 40)]
    [Page("TeamOfTwo", GoonScreenMode.TEAM, 2)]
    [Page("TeamOf500", GoonScreenMode.TEAM, 500)]
    [Page("Sell", GoonScreenMode.SELL, 40)]
    static Node Make(GoonScreenMode mode, int zindles)
    {
        // A Team Center that lets some of them join.
        SampleTown.Make([.. SampleTown.DayOld.Select(id => id == 1000 ? 1005 : id)]);
        Game.Root.Add(new UWSNetworkManager { Enabled = false });
        TQMonsterManager.instance!.Init(Zindles(zindles));
        return new Node("Roster") { Components = { new Opener(mode) } };
    }

    /// <summary>As they come in a long game: of all kinds and levels, some hurt, locked or still in pieces.</summary>
    static IEnumerable<FullUserMonsterProto> Zindles(int count)
    {
        var kinds = TQDataManager.instance.GetList<MonsterProto>().Where(kind => kind.LvlInfo.Count > 0).OrderBy(kind => kind.MonsterId).ToList();
        for (var i = 0; i < count; i++)
        {
            var kind = kinds[i * 37 % kinds.Count];
            var isWhole = i % 7 != 6;
            yield return new()
            {
                UserMonsterUuid = $"zindle {i}", UserUuid = "me", MonsterId = kind.MonsterId, CurrentLvl = 1 + (i % 3 == 0 ? 0 : i * 7) % kind.MaxLevel,
                IsComplete = isWhole, NumPieces = isWhole || i % 14 == 13 && kind.MinutesToCombinePieces > 0 ? kind.NumPuzzlePieces : kind.NumPuzzlePieces - 1, CombineStartTime = TQUtil.timeNowMillis,
                CurrentHealth = i % 5 == 3 ? 20 : i % 11 == 10 ? 0 : 99_999, IsRestrictd = i % 9 == 8, TeamSlotNum = i < 2 ? i + 1 : 0,
                OffensiveSkillId = kind.BaseOffensiveSkillId, DefensiveSkillId = kind.BaseDefensiveSkillId,
            };
        }
    }

    sealed class Opener(GoonScreenMode mode) : Component
    {
        protected override void OnStart() => TQGoonScreen.Open(mode);
    }
}
