using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>
/// Battles of the campaign and of the weekly events. The game fights them, but all that they bring is decided here when they begin.
/// </summary>
static class Dungeons
{
    /// <summary>A new battle takes the place of one that was never ended.</summary>
    public static BeginDungeonResponseProto Begin(Turn turn, BeginDungeonRequestProto request)
    {
        var player = turn.Player;
        var task = turn.Content.Find<FullTaskProto>(request.TaskId) ?? throw new Refusal(ResponseStatus.FailDoesntExist);
        Refusal.If(!player.Roster.UsersMonsters.Any(zindle => zindle is { TeamSlotNum: > 0, IsComplete: true, CurrentHealth: > 0 } && !player.IsBusy(zindle.UserMonsterUuid)), ResponseStatus.FailOther);
        if (turn.Content.IsWeekly(task.TaskId)) Enter(turn, request);
        else Refusal.If(request.IsEvent || task.PrerequisiteTaskId > 0 && player.Completed(task.PrerequisiteTaskId) is null, ResponseStatus.FailNotEnabled);

        var (run, luck) = (player.Get<Run>(), player.User.Experience);
        // An event that was left and given back brings no other luck.
        if (turn.Content.IsWeekly(task.TaskId)) run.Luck[task.TaskId] = luck = run.Luck.GetValueOrDefault(task.TaskId, luck);
        run.Stages.Clear();
        run.Stages.Add(Stages(turn, task.TaskId, luck));
        run.Task = new() { UserUuid = player.Id, UserTaskUuid = $"{Guid.NewGuid()}", TaskId = task.TaskId, CurTaskStageId = run.Stages[0].StageId };
        run.StartTime = turn.Now;
        run.Team.Clear();
        run.Team.Add(player.Roster.UsersMonsters.Where(zindle => zindle.TeamSlotNum > 0).Select(zindle => zindle.UserMonsterUuid));
        return new() { Status = ResponseStatus.Success, TaskId = task.TaskId, UserTaskUuid = run.Task.UserTaskUuid, Tsp = { run.Stages } };
    }

    /// <summary>The game saves the battle when it is closed. Only the game can read that.</summary>
    public static UpdateClientTaskStateResponseProto Save(Turn turn, UpdateClientTaskStateRequestProto request)
    {
        // A battle that is lost must not come back.
        var task = turn.Player.Get<Run>().Task ?? throw new Refusal(ResponseStatus.FailDoesntExist);
        task.ClientState = request.TaskState;
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>An event whose battle was never seen can be entered once more.</summary>
    public static void GiveBack(Turn turn, Player player)
    {
        var run = player.Get<Run>();
        if (run.Task is not { ClientState.Length: 0 } || !turn.Content.IsWeekly(run.Task.TaskId)) return;
        foreach (var entry in player.Campaign.UserEvents)
            if (entry.CoolDownStartTime == run.StartTime) entry.CoolDownStartTime = 0;
        run.Task = null;
    }

    /// <summary>What the start-up tells of a battle that can go on.</summary>
    public static void Tell(Player player, StartupResponseProto reply)
    {
        if (player.Get<Run>() is not { Task.ClientState.Length: > 0 } run) return;
        reply.CurTask = run.Task;
        reply.CurTaskStages.Add(run.Stages);
    }

    /// <summary>
    /// The whole team gets well: the one that has begun the battle, since a closed battle goes on with it whoever is in the team by then. A Zindle
    /// that was lent is none of the player's.
    /// </summary>
    public static ReviveInDungeonResponseProto Revive(Turn turn, ReviveInDungeonRequestProto request)
    {
        var (player, run) = (turn.Player, CurrentRun(turn, request.UserTaskUuid));
        Refusal.If(turn.Content.IsWeekly(run.Task.TaskId), ResponseStatus.FailNotEnabled);
        var names = request.ReviveMe.Select(zindle => zindle.UserMonsterUuid).ToHashSet();
        var team = player.Roster.UsersMonsters.Where(zindle => names.Contains(zindle.UserMonsterUuid)).ToList();
        Refusal.If(team.Count == 0 || team.Exists(zindle => !run.Team.Contains(zindle.UserMonsterUuid)), ResponseStatus.FailOther);
        var price = Reviving.Gems(turn.Records, [.. team.Select(zindle => (turn.Skills(zindle), zindle.CurrentHealth))]);
        Refusal.If(request.GemsSpent < price, ResponseStatus.FailInsufficientGems);
        player.Spend(ResourceType.Gems, price);
        foreach (var zindle in team) zindle.CurrentHealth = turn.Skills(zindle).Health(turn.Records.Benefits);
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Asked again, the end of a battle is what it was.</summary>
    public static EndDungeonResponseProto End(Turn turn, EndDungeonRequestProto request)
    {
        var kept = turn.Player.Get<Run>();
        if (request.UserTaskUuid.Length > 0 && kept.EndedUuid == request.UserTaskUuid) return kept.End;
        var run = CurrentRun(turn, request.UserTaskUuid);
        var reply = new EndDungeonResponseProto { Status = ResponseStatus.Success, TaskId = run.Task.TaskId, UserWon = request.UserWon };
        if (request.UserWon)
        {
            Refusal.If(run.Task.CurTaskStageId != run.Stages[^1].StageId, ResponseStatus.FailNotComplete);
            Refusal.If(turn.Options.IsTooSoon(turn.Now - run.StartTime, run.Stages.Count), ResponseStatus.FailNotComplete);
            Win(turn, run, request.DroplessTsfuUuids, reply);
            new Deeds(turn).WonLevel(run);
        }
        Achievements.CountBattle(turn, turn.Player, run.StartTime);
        (run.EndedUuid, run.End, run.Task) = (run.Task.UserTaskUuid, reply.Clone(), null);
        run.Luck.Remove(reply.TaskId);
        run.Stages.Clear();
        return reply;
    }

    /// <summary>The player fights an enemy of the battle: the same as before, or the next one.</summary>
    public static void Reach(Turn turn, string userTaskUuid, int stageId)
    {
        var run = CurrentRun(turn, userTaskUuid);
        var (reached, next) = (Place(run.Task.CurTaskStageId), Place(stageId));
        Refusal.If(next < 0 || next > reached + 1, ResponseStatus.FailOther);
        if (next > reached) run.Task.CurTaskStageId = stageId;

        int Place(int id) => run.Stages.ToList().FindIndex(stage => stage.StageId == id);
    }

    static Run CurrentRun(Turn turn, string userTaskUuid)
    {
        var run = turn.Player.Get<Run>();
        Refusal.If(run.Task is null || run.Task.UserTaskUuid != userTaskUuid, ResponseStatus.FailDoesntExist);
        return run;
    }

    // Whoever does not want to rest pays. The game's clock may be a little off at the ends of the day.
    static void Enter(Turn turn, BeginDungeonRequestProto request)
    {
        // Several days can have the same task.
        var weekly = turn.Content.Data.PersistentEvents.FirstOrDefault(weekly => weekly.EventId == request.PersistentEventId && weekly.TaskId == request.TaskId);
        if (weekly is null || !request.IsEvent) throw new Refusal(ResponseStatus.FailOther);
        Refusal.If(!new[] { 0, -Timers.Grace, Timers.Grace }.Any(off => WeeklyEvents.IsLive(weekly, turn.Now + off)), ResponseStatus.FailExpired);
        var entries = turn.Player.Campaign.UserEvents;
        var entry = entries.FirstOrDefault(entry => entry.EventId == weekly.EventId);
        var price = WeeklyEvents.Price(turn.Content, WeeklyEvents.Rest(weekly, entry, turn.Now + Timers.Grace));
        Refusal.If(request.GemsSpent < price, ResponseStatus.FailInsufficientGems);
        turn.Player.Spend(ResourceType.Gems, price);
        if (entry is null) entries.Add(entry = new() { UserUuid = turn.Player.Id, EventId = weekly.EventId });
        entry.CoolDownStartTime = turn.Now;
    }

    // What each enemy leaves is settled now. Until the first win some of it is certain. The end can tell of one item only, and a
    // certain one comes first.
    static List<TaskStageProto> Stages(Turn turn, int taskId, int luck)
    {
        var isFirst = turn.Player.Completed(taskId) is null;
        // However often the level is asked for, it leaves the same until something was won.
        var chance = new Random((int)(turn.Player.User.CreateTime ^ luck * 7919L ^ taskId));
        var kinds = turn.Content.Own.TaskStages.Where(stage => stage.TaskId == taskId).ToList();
        var stages = kinds.ConvertAll(static kind => kind.Stage.Clone());
        var enemies = stages.ConvertAll(static stage => stage.StageMonsters[0]);
        var places = Enumerable.Range(0, kinds.Count).ToList();
        var withItem = places.FindIndex(at => IsCertain(at) && enemies[at].ItemId > 0);
        if (withItem < 0) withItem = places.FindIndex(at => enemies[at].ItemId > 0 && chance.NextSingle() < kinds[at].ItemChance);
        var item = withItem < 0 ? 0 : enemies[withItem].ItemId;
        foreach (var at in places)
        {
            (enemies[at].TsfuUuid, enemies[at].ItemId) = ($"{Guid.NewGuid()}", 0);
            enemies[at].PuzzlePieceDropped = enemies[at].PuzzlePieceMonsterId > 0 && (IsCertain(at) || chance.NextSingle() < kinds[at].PieceChance);
        }
        if (item == 0) return stages;
        // A crate holds one thing. So the item is with somebody who leaves no Zindle, at best with whom it belongs to.
        var carrier = places.OrderBy(at => IsCertain(at) ? 2 : enemies[at].PuzzlePieceDropped ? 1 : 0).ThenBy(at => at == withItem ? 0 : 1).First();
        enemies[carrier].ItemId = item;
        enemies[carrier].PuzzlePieceDropped &= IsCertain(carrier);
        return stages;

        bool IsCertain(int at) => kinds[at].FirstWin && isFirst;
    }

    // The first win of a level pays what the map says, all others what the enemies carry. Who blows himself up carries nothing home.
    static void Win(Turn turn, Run run, IReadOnlyCollection<string> dropless, EndDungeonResponseProto reply)
    {
        var (player, taskId) = (turn.Player, run.Task.TaskId);
        var beaten = run.Stages.Select(stage => stage.StageMonsters[0])
            .Where(enemy => !(dropless.Contains(enemy.TsfuUuid) && turn.Content.Find<SkillProto>(enemy.DefensiveSkillId)?.Type == SkillType.CakeDrop)).ToList();
        var (completed, level) = (player.Completed(taskId), turn.Content.Find<TaskMapElementProto>(taskId));
        var (cash, oil) = completed is null && level is not null ? (level.CashReward, level.OilReward) : (beaten.Sum(enemy => enemy.CashReward), beaten.Sum(enemy => enemy.OilReward));
        if (completed is null)
        {
            player.Campaign.CompletedTasks.Add(completed = new() { UserId = player.Id, TaskId = taskId });
            player.User.TasksCompleted++;
            if (level is not null && IsLastOfSection(turn, level)) reply.TaskMapSectionName = level.SectionName;
        }
        // What does not fit waits for the next win.
        (cash, oil) = (cash + completed.UnclaimedCash, oil + completed.UnclaimedOil);
        var rewards = new Rewards(turn);
        completed.UnclaimedCash = cash - rewards.GrantResource(ResourceType.Cash, cash);
        completed.UnclaimedOil = oil - rewards.GrantResource(ResourceType.Oil, oil);
        reply.Utcp = completed;

        player.User.Experience += beaten.Sum(enemy => enemy.ExpReward);
        foreach (var enemy in beaten.Where(enemy => enemy.PuzzlePieceDropped)) rewards.GrantPieces(enemy.PuzzlePieceMonsterId, 1);
        reply.UpdatedOrNew.Add(rewards.Granted.UpdatedOrNewMonsters);
        if (beaten.Find(enemy => enemy.ItemId > 0) is { } carrier) reply.UserItem = rewards.GrantItem(carrier.ItemId, 1);
    }

    static bool IsLastOfSection(Turn turn, TaskMapElementProto level) =>
        turn.Content.Data.AllTaskMapElements.Where(other => other.SectionName == level.SectionName).Max(other => other.MapElementId) == level.MapElementId;

    extension(Player player)
    {
        /// <summary>What is kept of a task that the player has won.</summary>
        UserTaskCompletedProto? Completed(int taskId) => player.Campaign.CompletedTasks.FirstOrDefault(task => task.TaskId == taskId);
    }

    extension(Content content)
    {
        /// <summary>Whether a task is played in weekly events only.</summary>
        bool IsWeekly(int taskId) => content.Data.PersistentEvents.Any(weekly => weekly.TaskId == taskId);
    }
}
