using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>A player's Zindles, and who of them is free for something else.</summary>
static class Zindles
{
    extension(Player player)
    {
        public FullUserMonsterProto Zindle(string id) =>
            player.Belongings.UsersMonsters.FirstOrDefault(zindle => zindle.UserMonsterUuid == id) ?? throw new Refusal(ResponseStatus.FailMonsterNonexistent);

        /// <summary>One that is complete and neither healed, fed, evolved nor away on a job.</summary>
        public FullUserMonsterProto FreeZindle(string id)
        {
            var (zindle, all) = (player.Zindle(id), player.Belongings);
            Refusal.If(!zindle.IsComplete, ResponseStatus.FailNotComplete);
            Refusal.If(all.MonstersHealing.Any(patient => patient.UserMonsterUuid == id), ResponseStatus.FailMonsterAlreadyInHealing);
            Refusal.If(all.Enhancements is { } feeding && (feeding.BaseMonster?.UserMonsterUuid == id || feeding.Feeders.Any(feeder => feeder.UserMonsterUuid == id)),
                ResponseStatus.FailMonsterInEnhancing);
            Refusal.If(all.Evolution is { } evolution && (evolution.CatalystUserMonsterUuid == id || evolution.UserMonsterUuids.Contains(id)), ResponseStatus.FailMonsterInEvolution);
            Refusal.If(all.UserMiniJobProtos.Any(job => job.UserMonsterUuids.Contains(id)), ResponseStatus.FailOther);
            return zindle;
        }
    }
}
