using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>A player's Zindles, and who of them is free for something else.</summary>
static class Zindles
{
    extension(Player player)
    {
        public FullUserMonsterProto Zindle(string id) =>
            player.Roster.UsersMonsters.FirstOrDefault(zindle => zindle.UserMonsterUuid == id) ?? throw new Refusal(ResponseStatus.FailMonsterNonexistent);

        public bool IsBusy(string id) =>
            Busy.Is(id, player.Care.MonstersHealing, player.Care.Enhancements, player.Care.Evolution, player.MiniJobs.UserMiniJobProtos);

        /// <summary>One that is complete and neither healed, fed, evolved nor away on a job.</summary>
        public FullUserMonsterProto FreeZindle(string id)
        {
            var (zindle, care) = (player.Zindle(id), player.Care);
            Refusal.If(!zindle.IsComplete, ResponseStatus.FailNotComplete);
            Refusal.If(care.MonstersHealing.Any(patient => patient.UserMonsterUuid == id), ResponseStatus.FailMonsterAlreadyInHealing);
            Refusal.If(care.Enhancements is { } feeding && (feeding.BaseMonster?.UserMonsterUuid == id || feeding.Feeders.Any(feeder => feeder.UserMonsterUuid == id)),
                ResponseStatus.FailMonsterInEnhancing);
            Refusal.If(care.Evolution is { } evolution && (evolution.CatalystUserMonsterUuid == id || evolution.UserMonsterUuids.Contains(id)), ResponseStatus.FailMonsterInEvolution);
            Refusal.If(player.MiniJobs.UserMiniJobProtos.Any(job => job.UserMonsterUuids.Contains(id)), ResponseStatus.FailOther);
            return zindle;
        }
    }
}
