using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Research;

/// <summary>Jobs for idle Zindles, with the real server.</summary>
public class MiniJobTests : TownGame
{
    static TQMiniJobManager Jobs => TQMiniJobManager.instance!;

    static PZMonster First => TQMonsterManager.instance!.userMonsters.First(zindle => zindle.isComplete);

    /// <summary>A player with a Job Board, and jobs on it.</summary>
    void Settle()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn => turn.PlayerOf(me).Town.OwnerNormStructs.Add(new FullUserStructureProto
        {
            UserStructUuid = "board", UserUuid = me, StructId = 600, IsComplete = true, Coordinates = new() { X = 5, Y = 10 }, PurchaseTime = turn.Now, LastRetrieved = turn.Now,
        })).Wait();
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
        Robot.Tap($"MiniJobTeamView/{zindle.monster.DisplayName}");
        Robot.Run(0.8f);
        Robot.Tap("Start!");
        Robot.Wait(() => Jobs.currActiveJob is not null, "the team to leave");
        Assert.Equal(MonsterStatus.ON_MINI_JOB, zindle.monsterStatus);

        Pass(TimeSpan.FromMinutes(15));
        Restart();
        Robot.Wait(() => Jobs.isCompleted, "the team to come back");
        var (cash, health) = (Cash, First.currHP);
        TQGoonScreen.Open(GoonScreenMode.MINIJOB);
        Robot.Run(0.5f);
        Server.Faults.Refuse(EventProtocolRequest.CRedeemMiniJobEvent);
        Robot.Tap("Collect");
        Robot.Wait("The job could not be collected. Please try again.");
        Assert.True(Jobs.isCompleted);
        Robot.Tap("Collect");
        Robot.Wait(() => Jobs.currActiveJob is null, "the pay");
        Robot.Run(0.5f);
        var lost = health - First.currHP;
        Assert.True(lost > 0 && Cash >= cash, $"{lost} lost, {Cash - cash} won");
        Restart();
        Assert.Equal((health - lost, 2), (First.currHP, Jobs.userMiniJobs.Count));
    }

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
        Robot.Wait(() => !Jobs.userMiniJobs.Exists(job => before.Contains(job.UserMiniJobUuid)), "other jobs");
        Assert.Equal((3, 0), (Jobs.userMiniJobs.Count, TQItemManager.instance!.GetUserItemCount(61)));
        Assert.Equal(3, Jobs.userMiniJobs.Select(job => job.MiniJob.MiniJobId).Distinct().Count());
    }
}
