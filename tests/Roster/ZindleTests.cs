/*
 * Tries single heroes and the manager that holds them, on made-up kinds in place of real game
 * data. The constructor loads two kinds, Own puts a hero of such a kind into the player's hands,
 * and each test reads values from the hero or passes records to TQMonsterManager. Records go in
 * through Init or UpdateOrAdd, which match them to their kinds by MonsterId.
 */
using Com.Sorvik.Proto;
using Brindlecove.Tests.Core;
using Engine;

namespace Brindlecove.Tests;

public class ZindleTests : GameFixture
{
    /// <summary>
    /// Gives rows for levels 1 and 10, so what a hero has in between must be worked out from these
    /// two.
    /// </summary>
    static MonsterProto Kind(int id, int teamCost = 5, int minutes = 0) => new()
    {
        MonsterId = id, DisplayName = $"Kind {id}", MonsterElement = Element.Fire, MaxLevel = 10, NumPuzzlePieces = 4, MinutesToCombinePieces = minutes,
        LvlInfo =
        {
            new MonsterLevelInfoProto { Lvl = 1, Hp = 100, Speed = 10, TeamCost = teamCost, SellAmount = 20, HpExponentBase = 1, StrengthExponent = 1, Strength = 10 },
            new MonsterLevelInfoProto { Lvl = 10, Hp = 1000, Speed = 16, TeamCost = teamCost, SellAmount = 200, HpExponentBase = 1, StrengthExponent = 1, Strength = 100 },
        },
    };

    /// <summary>
    /// xUnit makes a new instance for each case, so the kinds are loaded afresh. Kind 2 costs 101
    /// by itself, which is over the limit even with an empty team.
    /// </summary>
    public ZindleTests() => Load(new StaticDataProto { AllMonsters = { Kind(1), Kind(2, teamCost: 101) } });

    [Fact]
    public void A_level_that_its_kind_does_not_have_starts_it_anew() => Assert.Equal(1, Own(level: 11).level);

    /// <summary>
    /// Level 9 keeps the 10 of the first row; a straight line between the rows would give about
    /// 15.3.
    /// </summary>
    [Theory]
    [InlineData(9, 10)]
    [InlineData(10, 16)]
    public void Only_the_highest_level_is_faster(int level, float speed) => Assert.Equal(speed, Own().SpeedAtLevel(level));

    [Fact]
    public void What_it_sells_for()
    {
        Assert.Equal(200, Own(level: 10).sellValue);
        Assert.Equal(1, Own(complete: false).sellValue);
        var locked = Own();
        // Set on the record after the hero was built, so sellValue has to heed the record's lock.
        locked.userMonster!.IsRestrictd = true;
        Assert.Equal(0, locked.sellValue);
    }

    [Fact]
    public void The_roster_is_sorted_by_worth()
    {
        // Listed in just the reverse of the expected order, so a sort that does nothing fails.
        var (inPieces, weak, strong) = (Own(complete: false), Own(level: 2), Own(level: 9));
        List<PZMonster> zindles = [inPieces, weak, strong];
        zindles.Sort();
        Assert.Equal([strong, weak, inPieces], zindles);
    }

    [Fact]
    public void A_team_that_is_full_or_would_cost_too_much_takes_nobody()
    {
        var banners = new List<string>();
        TQActionManager.Popup.DisplayRedError += banners.Add;
        // Tried while the team is empty, so cost is the reason here; the next refusal comes after
        // three slots are filled.
        Assert.False(TQMonsterManager.instance!.AddToTeam(Own(monsterId: 2)));
        for (var slot = 1; slot <= 3; slot++) Own(slot: slot);
        Assert.False(TQMonsterManager.instance.AddToTeam(Own()));
        Assert.Equal(["You need a higher power limit to add Kind 2 to your team. Upgrade your Team Center!", "Team is full!"], banners);
    }

    [Fact]
    public void A_kind_that_nobody_knows_does_not_cost_the_player_the_others()
    {
        // Kind 99 has no static data and its record is dropped. Slot numbers begin at 1, so slot 2
        // is userTeam[1].
        TQMonsterManager.instance!.Init([new() { UserMonsterUuid = "a", MonsterId = 99 }, new() { UserMonsterUuid = "b", MonsterId = 1, TeamSlotNum = 2 }]);
        Assert.Equal("b", Assert.Single(TQMonsterManager.instance.userMonsters).monsterUUID);
        Assert.Equal("b", TQMonsterManager.instance.userTeam[1]?.monsterUUID);
    }

    [Fact]
    public void Pieces_that_take_no_time_are_put_together_in_the_next_frame()
    {
        Game.Root.Add(new UWSNetworkManager());
        // Four pieces are the full number for kind 1, and its zero minutes make the combining due
        // at once.
        TQMonsterManager.instance!.UpdateOrAdd(new() { UserMonsterUuid = "a", MonsterId = 1, NumPieces = 4 });
        ((IUpdate)TQMonsterManager.instance).Update();
        Assert.Equal(["a"], TQMonsterManager.monsterIdsToFinishCombining);
    }

    [Fact]
    public void An_update_does_not_begin_the_time_of_pieces_anew()
    {
        Load(new StaticDataProto { AllMonsters = { Kind(3, minutes: 10) } });
        // Started 300 of its 600 seconds ago, so about 300,000 ms are left; the range allows ten
        // seconds for a slow run.
        var record = new FullUserMonsterProto { UserMonsterUuid = "a", MonsterId = 3, NumPieces = 4, CombineStartTime = TQUtil.timeNowMillis - 300_000 };
        var left = TQMonsterManager.instance!.UpdateOrAdd(record).combineTimeLeft;
        Assert.InRange(left, 290_000, 300_000);
        // Without a start time in the record, the one already known for "a" must go on; a new
        // start would show 600,000.
        record.CombineStartTime = 0;
        Assert.InRange(TQMonsterManager.instance.UpdateOrAdd(record).combineTimeLeft, 290_000, left);
    }

    [Fact]
    public void Food_that_was_only_thought_of_changes_nothing()
    {
        var zindle = Own(level: 10);
        var speed = zindle.speed;
        // The result is dropped because what counts is whether the call leaves traces in the
        // hero's speed.
        zindle.GetExpProtoWithMonsters([]);
        zindle.userMonster!.CurrentLvl = zindle.level = 10;
        Assert.Equal(speed, zindle.speed);
    }
}
