/*
 * Plays a simulated career through the campaign and prints the odds of each new level and the days
 * each city takes. Run walks through days and visits; Visit collects oil, then fights, heals and
 * feeds, and ends with a long feeding and Evolve. GoIntoBattle picks the fight: the next level
 * goes to Fight, anything else to Reckon, which only estimates. The methods share static state,
 * above all the roster, the oil and now, a clock in days, and nothing resets it between calls of
 * Run.
 */
using Brindlecove.App;
using Brindlecove.Rules;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Bench;

/// <summary>
/// Somebody plays the campaign from the second city on: three visits a day, a good move every other time, the daily events, all that is
/// left over fed to the three best, and earlier levels again after a defeat. Tells each level's odds as he comes to it, and what each city took:
/// <c>career SEED</c>, or <c>career SEED on</c> for somebody who plays on for two hours on the first day. New levels are fought in the real
/// battle; the many fights besides are reckoned, with skills as so much strength.
/// </summary>
static class CareerBench
{
    /// <summary>
    /// Times are in days, so a visit of 25 minutes is about 0.017.
    /// </summary>
    const double Minute = 1 / 1440.0, VisitTakes = 25 * Minute, PlaysOn = 120 * Minute, FirstCityTakes = 35 * Minute, HoursOfOil = 15;

    /// <summary>A move with its share of the fight, and a look at the board.</summary>
    const double MoveTakes = 5.5 / 60 * Minute;

    /// <summary>
    /// In Reckon, Skills raises the damage of both sides. ShareOfOil is the part of the oil
    /// produced that Visit adds to the store.
    /// </summary>
    const float Skills = 1.15f, ShareOfOil = 0.5f;

    static readonly double[] visits = [8 / 24.0, 13 / 24.0, 20 / 24.0];

    /// <summary>The days on which a player with two builders reaches each town hall.</summary>
    static readonly double[] halls = [0, 0.02, 0.5, 2.6, 7, 12, 21, 31, 48, 70];

    static readonly Content content = Content.Load(ServerOptions.ShippedContent);
    /// <summary>
    /// One enemy for each stage, the first listed. A task without stages gives an empty sequence,
    /// which Reckon counts as won in no moves.
    /// </summary>
    static readonly ILookup<int, TaskStageMonsterProto> enemies = content.Own.TaskStages.ToLookup(stage => stage.TaskId, stage => stage.Stage.StageMonsters[0]);
    static readonly Benefits research = new(content, []);
    static readonly Dictionary<int, List<int[]>> moves = [];
    /// <summary>
    /// Keyed by task and summed power, so an unchanged team is not reckoned a hundred times again;
    /// two teams of equal power share a result.
    /// </summary>
    static readonly Dictionary<(int, float), float> odds = [];

    /// <summary>
    /// One Zindle in the player's roster. Health is the share that is left, from 0 to 1, and FreeAt
    /// the moment on the clock until which it is busy. The level is worked out from Experience
    /// whenever Skills is read, so the two cannot fall out of step.
    /// </summary>
    sealed class Owned(MonsterProto kind)
    {
        public MonsterProto Kind = kind;
        public int Experience;
        public float Health = 1;
        public double FreeAt;

        public Zindle Skills => new(Kind, (int)Rules.Experience.Level(Kind, Experience));
        public bool IsFree => FreeAt <= now;
        public bool IsFighter => Kind.MonsterId is < 200 or > 2000;
        /// <summary>
        /// Full health times attack, whatever the present wounds: twice as much of both makes four
        /// times the power.
        /// </summary>
        public float Power => IsFighter ? (float)Skills.Health(research) * Skills.Attack(research) : 0;
        public override string ToString() => $"{Kind.DisplayName} {Skills.Level}";
    }

    sealed class Recorder : IPuzzleWatcher
    {
        public readonly List<int[]> Moves = [];
        /// <summary>
        /// Stores a copy, so the record holds whatever becomes of the array afterwards.
        /// </summary>
        void IPuzzleWatcher.Moved(int[] broken, int combo, bool isFree) => Moves.Add([.. broken]);
    }

    static readonly List<Owned> roster = [];
    /// <summary>
    /// Pieces won so far of each kind. The count is never lowered; Drop goes by its remainder.
    /// </summary>
    static readonly Dictionary<int, int> pieces = [];
    /// <summary>
    /// By event id, the moment from which the event can be played again.
    /// </summary>
    static readonly Dictionary<int, double> rests = [];
    static readonly HashSet<int> known = [];
    static double now, hospitalFreeAt, oil = 2000;
    static long healed, fed;

    /// <summary>
    /// The index of the last entry in halls that has been reached, plus one: on day 3 that entry is
    /// 2.6 at index 3, so the hall is 4.
    /// </summary>
    static int Hall => Math.Max(1, Array.FindLastIndex(halls, day => day <= now) + 1);

    /// <summary>Buildings keep up with the town hall.</summary>
    static T Working<T>() where T : class => content.Buildings.Where(level => level.Kind is T).OrderBy(level => Math.Abs(level.Info.Level - Hall)).Select(level => (T)(object)level.Kind).First();

    // The level to win next, how often it was tried, and how strong the team was that lost there; the city since it was begun.
    static FullTaskProto[] levels = [];
    /// <summary>
    /// Starting at index 6 counts the first six levels as won, so Earlier has something to choose
    /// from at once. tries belongs to the present level, battles to the present city.
    /// </summary>
    static int next = 6, tries, battles;
    static float lostWith;
    static double began;

    public static void Run(string[] args)
    {
        TQWhiteboard.constants = content.Constants;
        Chance.Seed(args is [var seed, ..] ? int.Parse(seed) : 1);
        var playsOn = args is [_, "on"];
        foreach (var kind in (int[])[1, 4, 7, 10, 4]) roster.Add(new(content.Monsters[kind]));
        // Only tasks with an even id count as levels, and GoOn takes six of them for a city.
        levels = [.. content.Data.AllTasks.Where(task => task.TaskId % 2 == 0).OrderBy(task => task.TaskId)];
        for (var day = 0; day < 200 && next < levels.Length; day++)
        {
            // A new day, a new try.
            lostWith = 0;
            foreach (var visit in visits)
            {
                var isLong = playsOn && day == 0 && visit == visits[0];
                // Battles may carry a visit past its end, so Max keeps the clock from going back.
                now = isLong ? FirstCityTakes : Math.Max(now, day + visit);
                Visit(day, isLong ? PlaysOn : VisitTakes);
            }
        }
    }

    static void Visit(int day, double takes)
    {
        // At hall 1 a generator brings 200 an hour, so a visit adds 200 * 15 / 3 * 0.5 = 500 for
        // each; at hall 3 it is 980.
        oil += Working<TownHallProto>().NumResourceTwoGenerators * 200 * Math.Pow(1.4, Hall - 1) * HoursOfOil / visits.Length * ShareOfOil;
        // Each round takes a minute besides what the battle adds to now, so waiting for a busy
        // team uses up the visit too.
        for (var end = now + takes; now < end && next < levels.Length; now += Minute)
        {
            var team = Team(roster);
            if (team.Exists(zindle => !zindle.IsFree)) continue;
            GoIntoBattle(team, day);
            Heal(team);
            Feed(mayTake: 2 * Minute);
        }
        // 0.3 days is about seven hours, so this feeding may run on long after the visit.
        Feed(mayTake: 0.3);
        Evolve();
    }

    /// <summary>The event of the day if it can be won, else the next level, or an earlier one until the team is stronger than when it lost.</summary>
    static void GoIntoBattle(List<Owned> team, int day)
    {
        var power = team.Sum(zindle => zindle.Power);
        // Odds comes last because it may reckon a hundred battles. Days of the week count from 1,
        // so days 0 and 7 both give 1.
        var weekly = content.Data.PersistentEvents.FirstOrDefault(weekly => (int)weekly.DayOfWeek == day % 7 + 1 && rests.GetValueOrDefault(weekly.EventId) < now && Odds(team, power, weekly.TaskId) > 0.7f);
        if (weekly is not null) rests[weekly.EventId] = now + weekly.CooldownMinutes * Minute;
        // After a defeat at power 100 the team needs more than 110; a lostWith of 0 lets it try at
        // once.
        var isNext = weekly is null && power > lostWith * 1.1f;
        var task = weekly?.TaskId ?? (isNext ? levels[next].TaskId : Earlier(levels[..next]));
        // Only the first try at a level prints its odds, before the battle that counts.
        if (isNext && tries++ == 0) Tell(levels[next], team);
        var (hasWon, count) = isNext ? Fight(team, task) : Reckon(team, task);
        battles++;
        now += count * MoveTakes;
        if (hasWon) Drop(task, isNext);
        if (!isNext) return;
        lostWith = hasWon ? 0 : power;
        if (hasWon) GoOn();
    }

    /// <summary>
    /// Called after each new level won. The city's counters are printed and cleared only when next
    /// reaches a multiple of six: at 12, the levels at index 6 to 11 are done and appear as city 2.
    /// </summary>
    static void GoOn()
    {
        if (tries > 1) Console.WriteLine($"    after {tries} tries, day {now:0.0}");
        tries = 0;
        if (++next % 6 != 0) return;
        Console.WriteLine($"=== city {next / 6}: {now - began:0.0} days, {battles} battles, healing {healed:N0}, feeding {fed:N0}, {known.Count} kinds, hall {Hall}");
        (began, battles, healed, fed) = (now, 0, 0, 0);
    }

    static void Tell(FullTaskProto level, List<Owned> team)
    {
        var (won, count, lost) = Chances(team, level.TaskId, 4, Fight);
        Console.WriteLine($"{level.TaskId,3} {level.Name,-26} day {now,5:0.0}  {won,4:P0} {count * MoveTakes / Minute,4:0.0} min {lost,4:P0} lost  {string.Join(", ", team)}");
    }

    /// <summary>The strongest that fit under the limit.</summary>
    static List<Owned> Team(IEnumerable<Owned> from)
    {
        var (team, limit) = (new List<Owned>(), Working<TeamCenterProto>().TeamCostLimit);
        // One that costs too much is passed over, and a weaker one may still fit. Busy ones are
        // chosen too; Visit then waits for them instead of sending a weaker team.
        foreach (var zindle in from.Where(zindle => zindle.IsFighter).OrderByDescending(zindle => zindle.Power))
            if (team.Count < 3 && zindle.Skills.TeamCost <= limit)
            {
                team.Add(zindle);
                limit -= zindle.Skills.TeamCost;
            }
        return team;
    }

    /// <summary>Worth feeding: a higher form can become more.</summary>
    static List<Owned> Promising() => [.. roster.Where(zindle => zindle.IsFighter).OrderByDescending(zindle => zindle.Kind.EvolutionLevel).ThenByDescending(zindle => zindle.Power).Take(3)];

    /// <summary>
    /// The kind that evolves into this one, or null for a first form.
    /// </summary>
    static MonsterProto? Younger(MonsterProto kind) => content.Monsters.Values.FirstOrDefault(younger => younger.EvolutionMonsterId == kind.MonsterId);

    /// <summary>A level again: one with what somebody needs to evolve, or one of the last.</summary>
    static int Earlier(FullTaskProto[] won)
    {
        // Wanted are the kinds, younger forms and catalysts of those promising Zindles that have
        // the level to evolve, as long as the roster holds fewer than two of them.
        var wanted = Promising().Where(zindle => Evolving.HasLevel(zindle.Skills)).SelectMany(zindle => new[] { zindle.Kind, Younger(zindle.Kind) }).OfType<MonsterProto>()
            .SelectMany(kind => new[] { kind.MonsterId, kind.EvolutionCatalystMonsterId }).Where(kind => roster.Count(zindle => zindle.Kind.MonsterId == kind) < 2).ToHashSet();
        var useful = won.Where(task => enemies[task.TaskId].Any(enemy => wanted.Contains(enemy.PuzzlePieceMonsterId))).ToArray();
        // If any level is useful, one of those is taken half the time; otherwise it is one of the
        // last four won.
        var from = useful.Length > 0 && Chance.Next() < 0.5f ? useful : won[^Math.Min(4, won.Length)..];
        return from[Chance.Range(0, from.Length)].TaskId;
    }

    static float Odds(List<Owned> team, float power, int task) => odds.TryGetValue((task, power), out var won) ? won : odds[(task, power)] = Chances(team, task, 100, Reckon).Won;

    /// <summary>
    /// Averages over several fights: the share won, the moves played and the share of health lost.
    /// Health returns to 1 after each, so one trial does not wear the team down for the next.
    /// </summary>
    static (float Won, float Moves, float Lost) Chances(List<Owned> team, int task, int times, Func<List<Owned>, int, (bool HasWon, int Moves)> fight)
    {
        var (won, count, lost) = (0f, 0f, 0f);
        for (var i = 0; i < times; i++)
        {
            var (hasWon, played) = fight(team, task);
            (won, count, lost) = (won + (hasWon ? 1 : 0), count + played, lost + 1 - team.Average(zindle => zindle.Health));
            foreach (var zindle in team) zindle.Health = 1;
        }
        return (won / times, count / times, lost / times);
    }

    /// <summary>
    /// Plays the level out through FightsBench, which gets only kinds and levels, and copies the
    /// health left back by position. One survivor is enough to win.
    /// </summary>
    static (bool HasWon, int Moves) Fight(List<Owned> team, int task)
    {
        var (health, moves, _) = FightsBench.Play(task, team.Select(zindle => (zindle.Kind.MonsterId, zindle.Skills.Level)));
        for (var i = 0; i < team.Count; i++) team[i].Health = health[i];
        return (health.Max() > 0, moves);
    }

    /// <summary>
    /// Estimates a battle without a board: each move of the player's is drawn at random from those
    /// recorded for the task's board. The enemies come one after another, and the first Zindle
    /// still standing fights until it falls. Wounds stay on the team afterwards, for Heal to deal
    /// with.
    /// </summary>
    static (bool HasWon, int Moves) Reckon(List<Owned> team, int task)
    {
        var (board, count) = (Moves(content.Find<FullTaskProto>(task)!.BoardId), 0);
        foreach (var record in enemies[task])
        {
            var enemy = new Zindle(content.Monsters[record.MonsterId], record.Level);
            // An enemy attack of 100 with a multiplier of 1 becomes 345, and the random factor
            // below makes each hit 207 to 345 before the elements count.
            var (health, attack, isFirst) = ((float)enemy.EnemyHealth, 3 * enemy.Attack(research) * record.DmgMultiplier * Skills, true);
            while (health > 0)
            {
                if (team.Find(zindle => zindle.Health > 0) is not { } fighter) return (false, count);
                var skills = fighter.Skills;
                // A new plan is made whenever the last runs out or a fighter falls; only the first
                // one against each enemy gets the 1.
                foreach (var turn in TurnPlan.Make(skills.Speed(research), enemy.Speed(research), isFirst ? 1 : 0))
                {
                    isFirst = false;
                    if (turn == CombatTurn.ENEMY)
                        fighter.Health = Math.Max(0, fighter.Health - attack * (0.6f + 0.4f * Chance.Next()) * TQUtil.GetTypeDamageMultiplier(skills.Kind.MonsterElement, enemy.Kind.MonsterElement) / skills.Health(research));
                    else
                        for (var move = 0; move < 3; move++, count++)
                        {
                            var gems = board[Chance.Range(0, board.Count)];
                            // Index 0 holds the gems of element 1, hence i + 1. Each colour
                            // strikes with its own attack.
                            for (var i = 0; i < gems.Length; i++) health -= gems[i] * skills.Attack(research, (Element)(i + 1)) * Skills * TQUtil.GetTypeDamageMultiplier(enemy.Kind.MonsterElement, skills.Kind.MonsterElement);
                        }
                    // Leaves the plan as soon as one side is down, so the fallen do not strike
                    // again.
                    if (health <= 0 || fighter.Health <= 0) break;
                }
            }
        }
        return (true, count);
    }

    /// <summary>What some moves on a board break of each colour.</summary>
    static List<int[]> Moves(int boardId)
    {
        if (moves.TryGetValue(boardId, out var found)) return found;
        var (layout, player) = (content.Data.Boards.First(board => board.BoardId == boardId), new Recorder());
        // Twelve boards with fixed seeds give up to 30 moves each, kept for the rest of the
        // career. A board ends early when the robot finds no move, and must come to rest before
        // the next one.
        for (var i = 0; i < 12; i++)
        {
            var puzzle = new Puzzle(layout.Width, layout.Height, player, dice: new Random(i));
            puzzle.Lay(layout.Properties, $"{layout.OrbElements}");
            for (var move = 0; move < 30 && BoardRobot.Move(puzzle, Chance.Next() < 0.5f); move++)
                while (!puzzle.IsResting) puzzle.Advance(1);
        }
        return moves[boardId] = player.Moves;
    }

    static void Drop(int task, bool isFirstWin)
    {
        foreach (var stage in content.Own.TaskStages.Where(stage => stage.TaskId == task))
        {
            var kind = content.Monsters[stage.Stage.StageMonsters[0].PuzzlePieceMonsterId];
            // A first win makes the piece certain only in stages marked for it; otherwise chance
            // decides.
            if (!(isFirstWin && stage.FirstWin) && Chance.Next() >= stage.PieceChance) continue;
            // With five pieces to a Zindle, the fifth, the tenth and so on each complete one.
            if ((pieces[kind.MonsterId] = pieces.GetValueOrDefault(kind.MonsterId) + 1) % kind.NumPuzzlePieces != 0) continue;
            roster.Add(new(kind) { FreeAt = now + kind.MinutesToCombinePieces * Minute });
            known.Add(kind.MonsterId);
        }
    }

    /// <summary>One after the other, in as many hospitals as there are at this hall.</summary>
    static void Heal(List<Owned> team)
    {
        // The hospitals work as one queue at their joint speed: two with a multiplier of 1.5 heal
        // three times as fast.
        var speed = Working<TownHallProto>().NumHospitals * Working<HospitalProto>().SecsToFullyHealMultiplier;
        foreach (var zindle in team.Where(zindle => zindle.Health < 0.9f))
        {
            var (skills, missing) = (zindle.Skills, 1 - zindle.Health);
            healed += (long)(missing * skills.Curve(skills.First.CostToFullyHeal, skills.Last.CostToFullyHeal, skills.Last.CostToFullyHealExponent));
            var takes = missing * skills.Curve(skills.First.SecsToFullyHeal, skills.Last.SecsToFullyHeal, skills.Last.SecsToFullyHealExponent) / speed / 60 * Minute;
            // Each patient starts when the one before is done. Health is full at once, but FreeAt
            // keeps the Zindle away until the healing would be over.
            zindle.FreeAt = hospitalFreeAt = Math.Max(now, hospitalFreeAt) + takes;
            zindle.Health = 1;
        }
    }

    /// <summary>The weakest of the three gets all that nobody needs; at the end of a visit it may take its time.</summary>
    static void Feed(double mayTake)
    {
        var best = Promising();
        // One that has the level to evolve needs no more food. A busy one is considered only when
        // there is time to wait, at the end of a visit.
        if (best.Where(zindle => (zindle.IsFree || mayTake > 0.1) && !Evolving.HasLevel(zindle.Skills)).MinBy(zindle => zindle.Power) is not { } eater) return;
        // Spares up to two of each promising kind and of its younger form, which Join will need,
        // besides the best and the present team.
        var kept = best.SelectMany(zindle => new[] { zindle.Kind, Younger(zindle.Kind) }).OfType<MonsterProto>().SelectMany(kind => roster.Where(zindle => zindle.Kind == kind).Take(2)).Concat(best).Concat(Team(roster)).ToHashSet();
        var (lab, start) = (Working<LabProto>(), now);
        // ToList is needed because the loop removes feeders from the roster the query reads.
        foreach (var feeder in roster.Where(zindle => !kept.Contains(zindle) && zindle.IsFree && zindle.Kind.MonsterId is < 300 or > 2000).OrderBy(zindle => zindle.Power).Take(lab.QueueSize).ToList())
        {
            // Read anew for each feeder, since the experience just gained may have raised the
            // level and with it time and price.
            var skills = eater.Skills;
            var takes = skills.Curve(skills.First.SecsToEnhancePerFeeder, skills.Last.SecsToEnhancePerFeeder, skills.Last.SecsToEnhancePerFeederExponent) / 60 * Minute;
            var price = skills.Curve(skills.First.EnhanceCostPerFeeder, skills.Last.EnhanceCostPerFeeder, skills.Last.EnhanceCostExponent);
            if (Math.Max(now, eater.FreeAt) + takes - start > mayTake || price > oil) break;
            oil -= price;
            fed += (long)price;
            eater.FreeAt = Math.Max(now, eater.FreeAt) + takes;
            eater.Experience += Feeding.Experience(skills, feeder.Skills, lab, 0);
            roster.Remove(feeder);
        }
    }

    static void Evolve()
    {
        foreach (var zindle in Promising())
        {
            // Passes over those that are busy, below the level, without a next form, or in need of
            // a chamber above the hall's level less one.
            if (!zindle.IsFree || !Evolving.HasLevel(zindle.Skills) || Evolving.Next(content, zindle.Kind) is not { } grown || Evolving.ChamberLevel(content, zindle.Kind) > Hall - 1) continue;
            // Without a second of its kind, tries to make one from two of the younger form.
            if (!roster.Exists(other => other != zindle && other.Kind == zindle.Kind) && Younger(zindle.Kind) is { } younger) Join(younger, zindle.Kind, new(zindle.Kind) { FreeAt = now + 1 });
            if (!Join(zindle.Kind, grown, new(grown) { FreeAt = now + zindle.Kind.MinutesToEvolve * Minute }, zindle)) continue;
            Console.WriteLine($"    {grown.DisplayName} evolves, day {now:0.0}");
            return;
        }
    }

    /// <summary>Two of a kind and a professor become one of the next form.</summary>
    static bool Join(MonsterProto kind, MonsterProto grown, Owned result, Owned? first = null)
    {
        // The roster changes only when all three are found, so a failed call costs nothing. A
        // given first makes sure that this very Zindle is used up.
        first ??= roster.Find(zindle => zindle.Kind == kind);
        var second = roster.Find(zindle => zindle != first && zindle.Kind == kind);
        var professor = roster.Find(zindle => zindle.Kind.MonsterId == kind.EvolutionCatalystMonsterId);
        if (first is null || second is null || professor is null) return false;
        roster.RemoveAll(zindle => zindle == first || zindle == second || zindle == professor);
        roster.Add(result);
        known.Add(grown.MonsterId);
        return true;
    }
}
