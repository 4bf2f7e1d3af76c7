using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>
/// What neighbours do by themselves. Whoever plays is visited every few seconds, and whoever starts the game finds what would have happened meanwhile;
/// where nobody looks nothing happens. Everything is due at a time that follows from the records, so it is the same however often it is asked.
/// They ask for it like players: same checks, same news for the others.
/// </summary>
static class Neighbourhood
{
    static readonly TimeSpan talkEvery = TimeSpan.FromMinutes(5);
    const long Minute = 60_000;

    public static void Visit(Turn turn, Player player)
    {
        SmallTalk.GoOn(turn, turn.Everybody, ChatScope.Global, turn.Content.Own.Rivals.Players, talkEvery);
        SmallTalk.AnswerAll(turn, player);
        foreach (var id in player.Get<Applications>().Squads.ToList()) Admit(turn, player, id);
        if (Squad.Of(turn, player) is not { } squad) return;
        if (turn.IsStartup) squad.SetRight();
        new Mates(turn, squad, player).LiveOn();
    }

    /// <summary>Before a player enters a squad: they find it as if somebody had looked all the time.</summary>
    public static void Prepare(Turn turn, Squad squad, Player player)
    {
        if (!player.User.IsFake) new Mates(turn, squad, player).LiveOn();
    }

    // Whoever leads a squad looks at the door every minute.
    static void Admit(Turn turn, Player player, string squadId)
    {
        if (Squad.Find(turn, squadId) is not { } squad || squad.Find(player.Id) is not { } application || squad.Leader is not { } leader || !leader.IsNeighbour(turn)) return;
        turn.Let(leader.UserUuid, application.RequestTime + Minute,
            () => Squads.Answer(turn, new() { RequesterUuid = player.Id, Accept = !squad.IsFull }));
    }

    extension(Turn turn)
    {
        /// <summary>Lets a neighbour ask for something once it is due; whether it was and was granted. A game that starts finds it done at its time.</summary>
        public bool Let(string neighbour, long due, Action ask) => due <= turn.Now && turn.As(turn.PlayerOf(neighbour), turn.IsStartup ? due : turn.Now, ask);
    }

    extension(FullUserClanProto entry)
    {
        public bool IsNeighbour(Turn turn) => turn.Content.Rivals.ContainsKey(entry.UserUuid);
    }
}
