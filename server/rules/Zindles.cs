using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>A player's Zindles, and who of them is free for something else.</summary>
static class Zindles
{
    extension(Player player)
    {
        public FullUserMonsterProto? FindZindle(string id) => player.Roster.UsersMonsters.FirstOrDefault(zindle => zindle.UserMonsterUuid == id);

        public FullUserMonsterProto Zindle(string id) => player.FindZindle(id) ?? throw new Refusal(ResponseStatus.FailMonsterNonexistent);

        public bool IsBusy(string id) =>
            Busy.Is(id, player.Care.MonstersHealing, player.Care.Enhancements, player.Care.Evolution, player.MiniJobs.UserMiniJobProtos);

        /// <summary>One that is whole and has nothing else to do.</summary>
        public FullUserMonsterProto FreeZindle(string id)
        {
            var zindle = player.Zindle(id);
            Refusal.If(!zindle.IsComplete || player.IsBusy(id), ResponseStatus.FailNotComplete);
            return zindle;
        }
    }

    /// <summary>What it can do at its level.</summary>
    public static Zindle Skills(this Turn turn, FullUserMonsterProto zindle) => new(turn.Content.Monsters[zindle.MonsterId], zindle);
}
