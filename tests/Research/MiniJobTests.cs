/*
 * Plays mini jobs from the offer to the pay, with a game client and a server that both run in the
 * test. Settle() gives the player a Job Board on the server and restarts the game so that it loads
 * the board and the first jobs. Pays() and GiveNotices() change the server's player directly,
 * while the tests act through taps or through the job manager. Assertions after a Restart() check
 * what the server has kept, not what the client remembers.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using RewardType = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove.Tests.Research;

/// <summary>Jobs for idle Zindles, with the real server.</summary>
public class MiniJobTests : TownGame
{
    const int Newcomer = 58;

    static TQMiniJobManager Jobs => TQMiniJobManager.instance!;

    /// <summary>
    /// Looked up anew at each use, so after a Restart() it gives the Zindle from the newly loaded
    /// roster and not an old object.
    /// </summary>
    static PZMonster First => TQMonsterManager.instance!.userMonsters.First(zindle => zindle.isComplete);

    /// <summary>A player with a Job Board, and jobs on it.</summary>
    void Settle()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn => turn.PlayerOf(me).Town.OwnerNormStructs.Add(new FullUserStructureProto
        {
            UserStructUuid = "board", UserUuid = me, StructId = 600, IsComplete = true, Coordinates = new() { X = 5, Y = 10 }, PurchaseTime = turn.Now, LastRetrieved = turn.Now,
        })).Wait();
        // The board was added on the server alone, so the game has to load again before it can
        // know of it.
        Restart();
        Robot.Wait(() => Jobs.userMiniJobs.Count == 3, "the first jobs");
    }

    [Fact]
    public void A_team_goes_out_comes_back_a_little_battered_and_is_paid()
    {
        Settle();
        var (zindle, job) = (First, Jobs.userMiniJobs[0]);
        TQGoonScreen.Open(GoonScreenMode.MINIJOB);
        Robot.Tap(job.MiniJob.Name);
        Robot.Run(0.8f);
        var offer = TQMiniJobPopup.instance!.Node.GetBelow<TQMobsterGrid>()!.FindCard(zindle)!.Face;
        // The bar shows the share of the required health that this Zindle brings, capped at 1: 30
        // of 40 gives 0.75, and 50 of 40 still gives 1.
        Assert.Equal(Math.Min(1, (float)zindle.currHP / job.MiniJob.HpRequired), offer.Node.GetBelow<Bar>()!.Value, 0.01f);
        Robot.Wait($"ATTACK: {(int)zindle.totalDamage}");
        Robot.Tap($"MiniJobTeamView/{zindle.monster.DisplayName}");
        Robot.Run(0.8f);
        Robot.Tap("Start!");
        Robot.Wait(() => Jobs.currActiveJob is not null, "the team to leave");
        Assert.Equal(MonsterStatus.ON_MINI_JOB, zindle.monsterStatus);

        Pass(TimeSpan.FromMinutes(15));
        // Has to come after the start, because Pays() looks for the job that has begun, and before
        // the Restart(), which brings the new rewards to the client.
        Pays(Reward(RewardType.Cash, 70), Reward(RewardType.Oil, 30), Reward(RewardType.Monster, 1, Newcomer));
        Restart();
        Robot.Wait(() => Jobs.isCompleted, "the team to come back");
        // Read after the Restart(), since Pays() has also set the server's cash and oil to 100.
        var (cash, oil, health) = (Cash, Oil, First.currHP);
        TQGoonScreen.Open(GoonScreenMode.MINIJOB);
        Robot.Run(0.5f);
        // The refusal meets the first "Collect" alone. The job must stay completed after it, so
        // that the second tap can still fetch the pay.
        Server.Faults.Refuse(EventProtocolRequest.CRedeemMiniJobEvent);
        Robot.Tap("Collect");
        Robot.Wait("The job could not be collected. Please try again.");
        Assert.True(Jobs.isCompleted);
        Robot.Tap("Collect");
        Robot.Wait(() => Jobs.currActiveJob is null, "the pay");
        Robot.Run(0.5f);
        // The loss is measured and not foretold: the test asks that some health is gone, and later
        // that the server has kept the same loss.
        var lost = health - First.currHP;
        Assert.True(lost > 0);
        Assert.Equal((cash + 70, oil + 30, 1), (Cash, Oil, Newcomers()));
        Restart();
        Assert.Equal((cash + 70, oil + 30, 1), (Cash, Oil, Newcomers()));
        // Two of the three jobs are left, as the paid one is gone.
        Assert.Equal((health - lost, 2), (First.currHP, Jobs.userMiniJobs.Count));
    }

    [Fact]
    public void A_team_leaves_and_is_paid_while_new_jobs_are_on_their_way()
    {
        Settle();
        Server.Faults.Delay = TimeSpan.FromMilliseconds(200);
        Pass(TimeSpan.FromHours(5));
        // Two frames let the game notice the elapsed time, but are meant to be too short for the
        // answer, which the server holds back for 200 ms. The job thus begins while the request is
        // under way.
        Robot.Frames(2);
        // Null means that no answer has come yet, which keeps waiting apart from a refusal.
        bool? hasLeft = null, isPaid = null;
        Jobs.BeginJob(Jobs.userMiniJobs[0], [First], left => hasLeft = left);
        Robot.Wait(() => hasLeft is not null, "the team to leave");
        Pass(TimeSpan.FromHours(5));
        Robot.Wait(() => Jobs.isCompleted, "the team to come back");
        Robot.Frames(2);
        Jobs.RedeemCurrJob(paid => isPaid = paid);
        Robot.Wait(() => isPaid is not null, "the pay");
        Assert.Equal((true, true), (hasLeft, isPaid));
    }

    static int Newcomers() => TQMonsterManager.instance!.userMonsters.Count(zindle => zindle.monster.MonsterId == Newcomer);

    static RewardProto Reward(RewardType type, int amount, int id = 0) => new() { Typ = type, Amt = amount, StaticDataId = id };

    void Pays(RewardProto one, RewardProto two, RewardProto three)
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            (turn.PlayerOf(me).User.Cash, turn.PlayerOf(me).User.Oil) = (100, 100);
            // Single() throws unless exactly one job has begun, so call this only while a team is
            // out.
            var job = turn.PlayerOf(me).MiniJobs.UserMiniJobProtos.Single(job => job.TimeStarted > 0);
            // The rewards go into a copy of the job, so that whoever else holds the old message
            // does not see them change.
            job.MiniJob = new(job.MiniJob) { RewardOne = one, RewardTwo = two, RewardThree = three };
        }).Wait();
    }

    /// <summary>
    /// The item is added on both sides, to the client's bag and to the server's, so they agree
    /// without a restart.
    /// </summary>
    void GiveNotices()
    {
        TQItemManager.instance!.AddItem(61, 1);
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn => turn.PlayerOf(me).Items.UserItems.Add(new UserItemProto { ItemId = 61, Quantity = 1 })).Wait();
    }

    [Fact]
    public void New_notices_replace_all_jobs_that_nobody_has_begun()
    {
        Settle();
        GiveNotices();
        var before = Jobs.userMiniJobs.Select(job => job.UserMiniJobUuid).ToList();
        TQGoonScreen.Open(GoonScreenMode.MINIJOB);
        Robot.Run(0.5f);
        Robot.Tap("Refresh");
        Robot.Wait("REFRESH MINI JOBS");
        Robot.Run(0.5f);
        Robot.Tap("Fresh Notices/Use");
        // Waits until none of the old ids is left; the number alone would not tell, as it is 3
        // before and after.
        Robot.Wait(() => !Jobs.userMiniJobs.Exists(job => before.Contains(job.UserMiniJobUuid)), "other jobs");
        Assert.Equal((3, 0), (Jobs.userMiniJobs.Count, TQItemManager.instance!.GetUserItemCount(61)));
        Assert.Equal(3, Jobs.userMiniJobs.Select(job => job.MiniJob.MiniJobId).Distinct().Count());
    }
}
