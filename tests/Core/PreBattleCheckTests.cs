/*
 * Checks which banners TQUtil.PreBattleCheck shows before a fight and whether it lets the player
 * go. The constructor loads four kinds of Zindle and sends the red and the green banners into one
 * list. Each test then puts Zindles on and off the team with Own and calls Check, which compares
 * the result and the banners together. Banners pile up, so a test that checks again after one was
 * shown clears the list first.
 */
using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Tests.Core;

/// <summary>Zindles cost 40 power (kind 1), 60 (kind 2) or 61 (kind 3), a professor 5 (kind 4); the limit is 100. There are 4 places.</summary>
public class PreBattleCheckTests : GameFixture
{
    readonly List<string> banners = [];

    public PreBattleCheckTests()
    {
        var data = new StaticDataProto
        {
            AllTownHalls = { new TownHallProto { StructInfo = Info(StructType.TownHall, 1), NumMonsterSlots = 4, NumResidences = 1 } },
            AllResidences = { new ResidenceProto { StructInfo = Info(StructType.Residence, 2) } },
            AllLabs = { new LabProto { StructInfo = Info(StructType.Lab, 3) } },
        };
        foreach (var (id, cost) in new[] { (1, 40), (2, 60), (3, 61), (4, 5) })
            data.AllMonsters.Add(new MonsterProto { MonsterId = id, MaxLevel = 1, MonsterGroup = id == 4 ? "Scientist" : "", LvlInfo = { new MonsterLevelInfoProto { Lvl = 1, Hp = 100, TeamCost = cost } } });
        Load(data);
        // Build does not set this field itself. Without a residence, the 4 places of the town hall
        // are all there are.
        TQBuildingManager.townHall = Build(1);
        TQActionManager.Popup.DisplayRedError = banners.Add;
        TQActionManager.Popup.DisplayGreenError = banners.Add;
    }

    void Check(params string[] expected)
    {
        // No banner expected means that the fight may start; any banner means that it may not.
        Assert.Equal(expected.Length == 0, TQUtil.PreBattleCheck());
        Assert.Equal(expected, banners);
    }

    const string NoTeam = "You have no Heroes on your team. Manage your team now.";
    const string Spare = "You have healthy Heroes available! Manage your team now.";
    const string Sell = "Your residences are full. Sell Heroes to free up space.";

    [Fact]
    public void A_team_without_a_living_Zindle_may_not_fight()
    {
        Own(health: 0, slot: 1);
        Check(NoTeam);
        Assert.True(TQTaskBar.instance!.manageTeamNeedsArrow);
    }

    [Fact]
    public void The_first_tutorial_fights_with_any_team()
    {
        TQWhiteboard.currentTutorial = CURRENT_TUTORIAL.INITIAL;
        Check();
    }

    [Fact]
    public void A_dead_member_has_to_go()
    {
        Own(slot: 1);
        Own(health: 0, slot: 2);
        Check(Spare);
    }

    [Theory]
    [InlineData(2, 100, true, true)]
    [InlineData(3, 100, true, false)] // over the power limit
    [InlineData(4, 100, true, false)] // a professor
    [InlineData(2, 0, true, false)]
    [InlineData(2, 100, false, false)]
    public void A_spare_Zindle_that_fits_has_to_come_along(int kind, int health, bool complete, bool expected)
    {
        // This member costs 40 and leaves 60 of the 100: kind 2 just fits, kind 3 is one too many.
        Own(slot: 1);
        Own(kind, health: health, complete: complete);
        Check(expected ? [Spare] : []);
    }

    [Fact]
    public void Too_many_Zindles_ask_for_the_way_out_that_is_open()
    {
        // Three members cost 120 together, so no spare one fits and the banner about healthy
        // Heroes stays away. The fourth Zindle fills the last place, the fifth is one too many.
        for (var slot = 1; slot <= 3; slot++) Own(slot: slot);
        Own();
        Check();
        Own();
        Check(Sell);

        // This residence has no NumMonsterSlots, so there are still 4 places for 5 Zindles.
        TQBuildingManager.residences.Add(Build(2));
        banners.Clear();
        Check("Your residences are full. Upgrade one now", Sell);

        // Changes the loaded record itself. Two residences are now allowed and one stands.
        TQBuildingManager.townHall!.combinedProto!.townHall!.NumResidences = 2;
        banners.Clear();
        Check("Your residences are full. Build another one now");

        // With a lab, the advice to enhance comes before the advice to build.
        TQBuildingManager.enhanceLabs.Add(Build(3));
        banners.Clear();
        Check("Your residences are full. Enhance Heroes to free up space.");
    }
}
