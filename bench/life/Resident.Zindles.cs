/*
 * Decides which Zindles fight, heal, are fed, evolve, are sold or go on jobs. Power ranks them,
 * Best picks the top of that ranking, and IsNeeded protects whoever must not be fed away or sold.
 * Feed, Evolve and Work first finish what is free to finish, then begin the next thing in the same
 * call if nothing is running any more. Requests are followed by a wait, so that the next step sees
 * their result.
 */
using Brindlecove.App;
using Brindlecove.Rules;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Bench;

// Who fights, heals, eats, grows and works.
static partial class Resident
{
    static bool IsFighter(PZMonster zindle) => zindle.monster.MonsterId is < 200 or > 2000;

    /// <summary>
    /// Full health counts, not the present one, so a wound does not change the rank. The product is
    /// made as a double, which keeps large values from overflowing. Those who do not fight get 0
    /// and so come first when the weakest are picked.
    /// </summary>
    static double Power(PZMonster zindle) => IsFighter(zindle) ? (double)zindle.maxHP * zindle.totalDamage : 0;

    /// <summary>The strongest that are well and fit under the limit.</summary>
    public static void ChooseTeam()
    {
        var (team, limit) = (new List<PZMonster>(), TQMonsterManager.TeamCostLimit);
        // Goes from the strongest down, and whoever is too dear is skipped, not the end of the
        // search. With a limit of 100 and costs of 60, 50 and 30, the first and third are taken
        // and 10 is left.
        foreach (var zindle in Roster.userMonsters.Where(static zindle => zindle is { isAvailable: true, currHP: > 0 } && zindle.currHP > zindle.maxHP / 2 && IsFighter(zindle)).OrderByDescending(Power))
            if (team.Count < 3 && zindle.teamCost <= limit)
            {
                team.Add(zindle);
                limit -= zindle.teamCost;
            }
        // Those who leave go first, and the server's answers are awaited, so that their places and
        // cost are free before anybody is added.
        foreach (var member in Roster.userTeam.OfType<PZMonster>().Where(member => member.userMonster is not null && !team.Contains(member)).ToList()) Roster.RemoveFromTeam(member);
        Life.Answers();
        foreach (var member in team) Roster.AddToTeam(member);
        Life.Answers();
    }

    /// <summary>
    /// FightOn compares this with the power of the last defeat: after one at 10,000, the next level
    /// is tried only above 11,500.
    /// </summary>
    public static double TeamPower => Roster.userTeam.OfType<PZMonster>().Sum(Power);

    public static void Heal()
    {
        var hospitals = TQNewHospitalManager.instance!;
        foreach (var hurt in Roster.userMonsters.Where(static zindle => zindle.isAvailable && zindle.currHP < zindle.maxHP * 0.95 && IsFighter(zindle)).OrderByDescending(Power).ToList())
        {
            // The shortest queue with room. Without a bed or the money for this Zindle, the round
            // ends, even if a weaker one would cost less.
            var queue = hospitals.hospitalQueues.Where(static queue => queue.healingItems.Count < queue.queueSize).MinBy(static queue => queue.healingItems.Count);
            if (queue is null || !Has(ResourceType.Cash, hurt.healCost)) return;
            var price = hurt.healCost;
            Wallet.Spend(ResourceType.Cash, price);
            hospitals.addMonster(hurt.monsterUUID, queue.userHospitalStuctUuid, price, 0);
            // A healing item that is gone ends the wait too, not only one that has its answer.
            Robot.Wait(() => hurt.healingItem is not { isAsking: true }, "a bed");
            Done("healing");
        }
    }

    /// <summary>Two teams of the best get whoever is not needed. Two of a kind are kept, and professors.</summary>
    public static void Feed()
    {
        var manager = TQEnhancementManager.instance!;
        if (manager.currLab is null) return;
        EndMeal(manager);
        if (manager.hasEnhancement) return;
        var best = Best(6);
        // The weakest of the best six that can still grow is fed, which evens out the two teams.
        if (best.Where(static zindle => zindle.isAvailable && zindle.level < zindle.monster.MaxLevel).MinBy(Power) is not { } eater) return;
        manager.SetEnhancementMonster(eater);
        foreach (var eaten in Roster.userMonsters.Where(zindle => !IsNeeded(zindle, best)).OrderBy(Power).ToList())
        {
            // The money must do for all feeders and this one: with two chosen at a cost of 100
            // each, 300 are needed. A refusal by AddMonster ends the choice too.
            if (!Has(ResourceType.Oil, (manager.feeders.Count + 1) * eater.enhanceCost) || !manager.AddMonster(eaten)) break;
        }
        if (manager.feeders.Count == 0) return;
        var price = TQWhiteboard.calculateTotalOilCostForEnhancement(eater);
        if (!Wallet.Spend(ResourceType.Oil, price)) return;
        manager.DoSendStartEnhanceRequest(price, 0);
        Robot.Wait(() => manager.hasEnhancement, "a meal to begin");
        Done("feeding");
    }

    static void EndMeal(TQEnhancementManager manager)
    {
        if (manager is { hasEnhancement: true, finished: false, enhanceQueueTimer.isFree: true })
        {
            manager.DoCompleteEnhancementWithGems();
            Robot.Wait(() => manager.finished, "a meal");
        }
        // Reached after a free end just now as well as after a meal that ran its full time; both
        // are collected here.
        if (!manager.finished) return;
        var isDone = false;
        manager.DoCollectEnhancement(_ => isDone = true);
        Robot.Wait(() => isDone, "a meal");
        Done("fed");
    }

    /// <summary>
    /// Kept are the busy, those in the team, the locked, the best, and those waiting to evolve
    /// while there are fewer than four of the kind. Below three of a kind, it also stays if its
    /// number is 301 to 399 or if one of the kind is among the best or waits to evolve. So two of
    /// such a kind both stay, while at three this last rule holds none of them.
    /// </summary>
    static bool IsNeeded(PZMonster zindle, List<PZMonster> best) => zindle is not { isAvailable: true, teamSlot: 0, userMonster.IsRestrictd: false } || best.Contains(zindle) || WaitsToEvolve(zindle) && Roster.MonsterCountbyId((int)zindle.monster.MonsterId) < 4
        || Roster.MonsterCountbyId((int)zindle.monster.MonsterId) < 3 && (zindle.monster.MonsterId is > 300 and < 400 || Roster.userMonsters.Any(kept => kept.monster == zindle.monster && (best.Contains(kept) || WaitsToEvolve(kept))));

    static bool WaitsToEvolve(PZMonster zindle) => zindle.monster.EvolutionMonsterId > 0 && zindle.level >= zindle.monster.MaxLevel;

    static List<PZMonster> Best(int count = 3) => [.. Roster.userMonsters.Where(IsFighter).OrderByDescending(Power).Take(count)];

    public static void Evolve()
    {
        var manager = TQEvolutionManager.instance!;
        if (manager is { isEvolving: true, evoTimer.isFree: true })
        {
            manager.FinishWithGems(null);
            Robot.Wait(() => !manager.isEvolving, "an evolution");
            Done("evolved");
        }
        if (manager.isEvolving) return;
        manager.ReloadMonsterEvoData(throttled: false);
        // The first pair with all three Zindles at hand and a fitting chamber. If its price cannot
        // be paid, no other pair is tried.
        var pair = manager.ReadyToEvolve.FirstOrDefault(static pair => pair is { isReadyForEvolution: true, GetMainMonster.isAvailable: true, GetSecondMonster.isAvailable: true, GetCatalystMonster.isAvailable: true }
            && Evolving.HasChamber(TQWhiteboard.records, pair.GetMainMonster.monster));
        if (pair is null || !Has(ResourceType.Oil, Evolving.Price(pair.GetMainMonster.monster))) return;
        manager.TryEvolveMonster(pair.GetMainMonster, pair.GetSecondMonster);
        manager.StartEvolution(null);
        Robot.Wait(() => manager.isEvolving, "an evolution to begin");
        Done("evolving");
    }

    /// <summary>Makes room: the weakest of all are sold.</summary>
    public static void Sell()
    {
        var over = TQWhiteboard.currentlyUsedInventorySlots - TQWhiteboard.maxInventorySlots;
        if (over <= 0) return;
        // The best three are spared here, not six as in Feed, so the fourth to sixth may be sold.
        // With 53 Zindles in 50 places the three weakest spare ones go, or fewer if there are not
        // so many.
        var best = Best();
        var sold = Roster.userMonsters.Where(zindle => !IsNeeded(zindle, best)).OrderBy(Power).Take(over).ToList();
        if (sold.Count == 0) return;
        Roster.SellRequest(sold);
        Life.Answers();
        Done("sale");
    }

    /// <summary>Whoever does not fight goes on a job.</summary>
    public static void Work()
    {
        var manager = TQMiniJobManager.instance!;
        if (manager.currJobCenter is null) return;
        if (manager is { currActiveJob.TimeCompleted: 0, jobTimer.isFree: true })
        {
            manager.CompleteCurrentJobWithGems();
            Robot.Wait(() => manager.isCompleted, "a job");
        }
        // The reward is fetched before a new job is looked for, because an active job ends the
        // method below.
        if (manager.isCompleted)
        {
            bool? isPaid = null;
            manager.RedeemCurrJob(paid => isPaid = paid);
            Robot.Wait(() => isPaid is not null, "a job's reward");
            Done("job's reward");
        }
        if (manager.currActiveJob is not null) return;
        var best = Best();
        foreach (var job in manager.userMiniJobs.Where(static job => job.TimeStarted == 0).OrderByDescending(static job => job.MiniJob.Quality).ToList())
        {
            // The team and the best three stay at home for fights. If the others are not enough
            // for this job, the next one in quality is tried, and after one start the method is
            // done.
            var team = Roster.userMonsters.Where(zindle => zindle is { isAvailable: true, teamSlot: 0, currHP: > 0 } && IsFighter(zindle) && !best.Contains(zindle)).OrderByDescending(Power).Take(job.MiniJob.MaxNumMonstersAllowed).ToList();
            if (!MiniJobs.IsEnough(job.MiniJob, TQWhiteboard.records.Benefits, [.. team.Select(static zindle => (zindle.growth, zindle.currHP))])) continue;
            bool? isAway = null;
            manager.BeginJob(job, team, agreed => isAway = agreed);
            Robot.Wait(() => isAway is not null, "a job to begin");
            Done("job");
            return;
        }
    }
}
