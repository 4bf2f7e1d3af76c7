using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>
/// One war between the squads: first they fight, then its rewards are claimed. Players bring what they earn in events. Neighbours have a share in what
/// their squad makes by itself, which follows from the squad and the time, and never falls.
/// </summary>
sealed class War
{
    const int Kept = 3, Compared = 200;

    readonly Turn turn;
    readonly Period round;
    readonly Tournament kind;
    List<string>? ahead;

    War(Turn turn, Period round) => (this.turn, this.round, kind) = (turn, round, turn.Content.Own.Tournaments[round.Place]);

    public int Id => round.Id;

    public string Title => kind.Tournament_.Title;

    public long FightEnd => round.End - CoolDown(kind);

    public bool IsFought => turn.Now < FightEnd;

    /// <summary>The one of today, if there are any.</summary>
    public static War? Now(Turn turn) => At(turn, turn.Now);

    /// <summary>The one before it, which is remembered, too.</summary>
    public static War? Last(Turn turn) => Now(turn) is { } now ? At(turn, now.round.Start - 1) : null;

    public static War? Find(Turn turn, int id) => Now(turn) is { } now && id == now.Id ? now : Last(turn) is { } last && last.Id == id ? last : null;

    /// <summary>Those before it that the player has fought in and has no reward of, the oldest first.</summary>
    public static List<War> Missed(Turn turn, Player player)
    {
        var (missed, had) = (new List<War>(), player.Get<Spoils>().TournamentId);
        var fought = Squad.Of(turn, player)?.Wars.Where(war => war.TournamentId > had && war.Points.GetValueOrDefault(player.Id) > 0).Select(war => war.TournamentId).ToHashSet() ?? [];
        for (var war = Last(turn); war is not null && fought.Count > 0 && war.Id >= fought.Min(); war = At(turn, war.round.Start - 1))
            if (fought.Remove(war.Id)) missed.Insert(0, war);
        return missed;
    }

    public TournamentRecordProto Record(Player player) => new(kind.Tournament_)
    {
        TournamentId = Id, EndTime = round.End, CoolDown = CoolDown(kind), HasJoined = Squad.Of(turn, player) is { } squad && Of(squad).Joined.Contains(player.Id),
    };

    /// <summary>What is kept of it for a squad.</summary>
    public SquadWar Of(Squad squad)
    {
        if (Known(squad) is { } known) return known;
        var wars = squad.Wars;
        while (wars.Count >= Kept) wars.RemoveAt(0);
        wars.Add(new SquadWar { TournamentId = Id });
        return wars[^1];
    }

    /// <summary>What a member has done for the squad.</summary>
    public int PointsOf(Squad squad, string member) => turn.Content.Rivals.ContainsKey(member) ? Shares(squad).GetValueOrDefault(member) : Of(squad).Points.GetValueOrDefault(member);

    /// <summary>Whoever has left has still done their part.</summary>
    public long Score(Squad squad) => (Known(squad)?.Points.Values.Sum(static points => (long)points) ?? 0) + Shares(squad).Values.Sum();

    /// <summary>All squads, the best one first.</summary>
    public List<LimitedLeaderboardClanProto> Ranking(Squad? own)
    {
        var squads = turn.Rankings.Best(Squad.ByStrength, 0, Compared).Select(ranked => ranked.Id).ToHashSet();
        if (own is not null) squads.Add(own.Id);
        return [.. squads.Select(id => Squad.Find(turn, id)).OfType<Squad>().Where(squad => squad.Size > 0)
            .Select(squad => new LimitedLeaderboardClanProto { LatestScore = Score(squad), ClanInfo = squad.Short })
            .OrderByDescending(line => line.LatestScore).ThenBy(line => line.ClanInfo.ClanUuid, StringComparer.Ordinal)
            .Select((line, place) => new LimitedLeaderboardClanProto(line) { Rank = place + 1 })];
    }

    /// <summary>What waits for a player whose squad has fought: nothing for whoever has not taken part, or has it already.</summary>
    public TournamentAvailableRewardProto? RewardFor(Player player)
    {
        if (IsFought || player.Get<Spoils>().TournamentId == Id || Squad.Of(turn, player) is not { } squad || Of(squad).Points.GetValueOrDefault(player.Id) == 0) return null;
        var rank = Ranking(squad).Find(line => line.ClanInfo.ClanUuid == squad.Id)!.Rank;
        return kind.Tournament_.RewardTiers.FirstOrDefault(tier => tier.MinRank <= rank && rank <= tier.MaxRank) is { } tier
            ? new() { TournamentId = Id, FinalRank = rank, Reward = { tier.Reward } }
            : null;
    }

    // Whoever only looks at an old one must not push out a newer one.
    SquadWar? Known(Squad squad) => squad.Wars.FirstOrDefault(war => war.TournamentId == Id);

    static War? At(Turn turn, long time) => turn.Content.Own.Tournaments is { Count: > 0 } all
        ? new(turn, Period.At(time, all.Select(kind => TimeSpan.FromDays(kind.Days) + TimeSpan.FromHours(kind.CoolDownHours)))) : null;

    static long CoolDown(Tournament kind) => kind.CoolDownHours * 3_600_000L;

    // Some neighbours are more eager than others.
    Dictionary<string, int> Shares(Squad squad)
    {
        var eager = squad.Members.Select(entry => entry.UserUuid).Where(turn.Content.Rivals.ContainsKey).ToDictionary(id => id, id => 1 + Lots.Of(id, Id).Next(5));
        var each = Made(squad) / Math.Max(1, eager.Values.Sum());
        return eager.ToDictionary(one => one.Key, one => (int)(each * one.Value));
    }

    // Each time two of the neighbours' squads are ahead, and all others so close together that somebody who plays daily brings theirs to the third place.
    double Made(Squad squad)
    {
        ahead ??= [.. turn.Content.Own.Rivals.Clans.Select(clan => clan.ClanUuid).OrderBy(id => Lots.Of(id, Id).Next()).Take(2)];
        var end = Lots.Of(squad.Id, Id).Next(2000, 2300) + ahead.IndexOf(squad.Id) switch { 0 => 1300, 1 => 700, _ => 0 };
        return end * Progress(Math.Clamp((turn.Now - round.Start) / (double)(FightEnd - round.Start), 0, 1));
    }

    // Nights are quiet.
    double Progress(double fought) => fought - 0.9 * Math.Sin(2 * Math.PI * kind.Days * fought) / (2 * Math.PI * kind.Days);
}
