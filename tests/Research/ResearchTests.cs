/*
 * Follows a research through buying, waiting, finishing and being refused. Settle() prepares the
 * player on the server and restarts the game; the tests then either tap through the screens with
 * Begin() or call the research manager directly. Buying is answered later by the server, so tests
 * wait for ActiveUserResearch before they rely on it. Pass() moves time on, and Restart() shows
 * whether the result outlives the running game.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Research;

/// <summary>Research from the first tap to what it brings, with the real server.</summary>
public class ResearchTests : TownGame
{
    const int ThinkTank = 1301;

    static TQResearchManager Mine => TQResearchManager.Instance!;

    /// <summary>A player with a Think Tank and a full purse.</summary>
    void Settle()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto
            {
                UserStructUuid = "tank", UserUuid = me, StructId = ThinkTank, IsComplete = true, Coordinates = new() { X = 5, Y = 10 }, PurchaseTime = turn.Now, LastRetrieved = turn.Now,
            });
            // Vaults 200 and 300 become 205 and 305. Changing a building while the list is walked
            // is fine, as the list itself stays the same.
            foreach (var vault in player.Town.OwnerNormStructs.Where(building => building.StructId is 200 or 300)) vault.StructId += 5;
            (player.User.Cash, player.User.Oil) = (9000, 9000);
        }).Wait();
        Restart();
    }

    /// <summary>
    /// Levels count from 1 and the list from 0, so level 1 is read at index 0.
    /// </summary>
    static ResearchProto Rank(string name, int level) => Mine.ResearchListForResearchName(name)[level - 1];

    /// <summary>
    /// Leads to the page of the named research and stops before the purchase: the caller still has
    /// to tap the price. The short runs between the taps let the pages move on before the next one.
    /// </summary>
    static void Begin(string name)
    {
        TQGoonScreen.Open(GoonScreenMode.SELECT_RESEARCH);
        Robot.Tap("Zindles/Battle");
        Robot.Wait("Warm Vest");
        Robot.Run(0.6f);
        Robot.Tap(name);
        Robot.Run(0.6f);
        Robot.Tap("BottomInfoTab/Research");
        Robot.Wait("Ready for Research!");
        Robot.Run(0.5f);
    }

    [Fact]
    public void A_research_is_paid_ends_while_the_game_is_closed_and_works()
    {
        Settle();
        var pipper = TQDataManager.instance.GetList<MonsterProto>().First(kind => kind.MonsterElement == Element.Fire);
        // Builds a Zindle of level 10 just to read its greatest health. It never joins the roster,
        // so a change in the number comes from the research and not from the Zindle.
        int Health() => new PZMonster(new FullUserMonsterProto { MonsterId = pipper.MonsterId, CurrentLvl = 10, IsComplete = true }).maxHP;
        var (oil, before) = (Oil, Health());

        Begin("Warm Vest");
        Robot.Tap("ResearchInfo/2,000");
        Robot.Wait("Currently Researching!");
        // Once begun, the oil is paid, but the health is unchanged and the level still 0: the
        // effect comes with the end, not with the purchase.
        Assert.Equal((oil - 2000, before, 0), (Oil, Health(), Mine.GetCurrentResearchForResearchProto(Rank("Warm Vest", 1)).Level));

        Pass(TimeSpan.FromHours(2));
        Restart();
        Robot.Wait(() => Mine.IsResearchComplete(Rank("Warm Vest", 1)), "the server to agree");
        Assert.True(Health() > before);
        Assert.Null(Mine.researchTimer);
        // Whoever was well does not fall ill of it, here nor on the server.
        for (var i = 0; i < 2; i++)
        {
            // A higher maximum would leave everybody slightly hurt if current health did not rise
            // with it. The second round repeats the check after one more load from the server.
            Assert.All(TQMonsterManager.instance!.userMonsters, static zindle => Assert.Equal(zindle.maxHP, zindle.currHP));
            Restart();
        }
    }

    [Fact]
    public void It_takes_no_longer_when_somebody_looks_at_it_while_the_game_starts_over()
    {
        Settle();
        Mine.BuyResearch(Rank("Warm Vest", 1));
        Robot.Wait(() => Mine.ActiveUserResearch is not null, "the server");
        var end = Mine.researchTimer!.finishTime;
        ZIVLoader.instance!.LogoutAndReload();
        // Waits for the old Think Tank to vanish first. Without this the next wait could be met at
        // once by the town that is about to be torn down.
        Robot.Wait(static () => TQBuildingManager.researchHouse is null, "the start");
        // This condition reads the timer again and again while the game loads, which is the
        // looking that must not move its end.
        Robot.Wait(static () => Mine.researchTimer is not null && TQBuildingManager.researchHouse is not null, "the Think Tank");
        WaitForTown();
        // Some slack is left because the finish time is worked out anew after loading.
        Assert.InRange(Mine.researchTimer!.finishTime, end - 2000, end + 2000);
    }

    [Fact]
    public void The_wanted_research_follows_when_the_running_one_is_finished_for_gems()
    {
        Settle();
        Mine.BuyResearch(Rank("Warm Vest", 1));
        Mine.BuyResearch(Rank("Thick Bark", 1)); // a second tap before the answer
        Robot.Wait(() => Mine.ActiveUserResearch is not null, "the server");
        // The second purchase came before the first was answered, and must not have replaced it.
        Assert.Equal("Warm Vest", Mine.GetCurrentResearch()!.Name);

        // The price is noted before the popup opens, as it belongs to the running research and is
        // gone once that is finished.
        var (gems, price) = (Gems, Mine.researchTimer!.gemsNeededToComplete);
        // Now a research is known to be running, so this purchase opens a popup instead. After
        // "Speed Up" the wanted research starts without another tap.
        Mine.BuyResearch(Rank("Thick Bark", 1));
        Robot.Wait("Research In Progress!");
        Robot.Run(0.5f);
        Robot.Tap("Speed Up");
        Robot.Wait(() => Mine.GetCurrentResearch()?.Name == "Thick Bark", "the wanted research");
        Assert.True(Mine.IsResearchComplete(Rank("Warm Vest", 1)));
        Robot.Run(0.5f);
        Assert.Equal(gems - price, Gems);
    }

    [Fact]
    public async Task Nobody_is_called_to_the_Think_Tank_when_everything_is_known()
    {
        Settle();
        // The bubble has to be seen once before, or its absence at the end would prove nothing.
        Robot.Wait("researchbubble");
        var me = TQWhiteboard.localMup!.UserUuid;
        // Records the last rank of each research as complete, found by its lack of a successor
        // (SuccId 0). The lower ranks are not added.
        await Server.Do(turn => turn.PlayerOf(me).Research.UserResearchs.Add(turn.Content.Research.Values.Where(static rank => rank.SuccId == 0)
            .Select(rank => new UserResearchProto { UserResearchUuid = $"{rank.ResearchId}", UserUuid = me, ResearchId = rank.ResearchId, Complete = true })));
        Restart();
        Robot.Run(1);

        Assert.False(Robot.Sees("researchbubble"));
        TQGoonScreen.Open(GoonScreenMode.SELECT_RESEARCH);
        Robot.Wait("You know everything there is to know!");
    }

    [Fact]
    public void A_refused_research_has_not_begun_and_costs_nothing()
    {
        Settle();
        var oil = Oil;
        Server.Faults.Refuse(EventProtocolRequest.CPerformResearchEvent);
        Mine.BuyResearch(Rank("Warm Vest", 1));
        Robot.Wait("Warm Vest could not be started. Try again!");
        Robot.Run(0.5f);
        Assert.Null(Mine.ActiveUserResearch);
        Assert.Equal(oil, Oil);
    }

    [Fact]
    public void A_refused_end_is_asked_for_again()
    {
        Settle();
        Mine.BuyResearch(Rank("Warm Vest", 1));
        Robot.Wait(() => Mine.ActiveUserResearch is not null, "the server");
        // Set before the time passes, so that the refusal is waiting when the game reports the
        // end.
        Server.Faults.Refuse(EventProtocolRequest.CFinishPerformingResearchEvent);
        Pass(TimeSpan.FromHours(2));
        Robot.Run(1);
        Assert.False(Mine.IsResearchComplete(Rank("Warm Vest", 1)));
        // The test does nothing more here: the game itself has to ask again, and the second
        // request is let through.
        Robot.Wait(() => Mine.ActiveUserResearch is null, "the second answer");
    }
}
