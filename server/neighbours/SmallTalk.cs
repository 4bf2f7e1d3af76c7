using Com.Sorvik.Proto;
using Occasion = Brindlecove.Server.RivalLine.Types.Occasion;

namespace Brindlecove.Server;

/// <summary>What neighbours say: to nobody in particular now and then, and to whoever has come, helped or written to them.</summary>
static class SmallTalk
{
    const int MostAnswers = 4, AboutFights = 6, AsQuietAtNight = 5;
    const long Second = 1000, Hour = 3_600_000, LongestSilence = 3 * Hour;

    // Each chat goes through the lines in an order of its own. No number of lines has these as a factor, so that all are said before one comes again.
    static readonly int[] steps = [1009, 1013, 1019, 1021, 1031, 1033, 1039, 1049];

    /// <summary>Says what is due in a chat, the earliest first. After a long silence only the last hours are made up for.</summary>
    /// <param name="since">Before that nobody was there.</param>
    public static void GoOn(Turn turn, Owner place, ChatScope scope, IReadOnlyList<RivalPlayer> speakers, TimeSpan pause, long since = 0)
    {
        if (speakers.Count == 0) return;
        var (talk, now) = (place.Get<Chatter>(), turn.Now);
        if (talk.Next < now - LongestSilence || talk.Next > now + Hour * AsQuietAtNight) talk.Next = Math.Max(since, now - LongestSilence);
        while (true)
        {
            if (talk.Later.MinBy(remark => remark.Time) is { } remark && remark.Time <= Math.Min(now, talk.Next))
            {
                talk.Later.Remove(remark);
                turn.As(turn.PlayerOf(remark.Speaker), remark.Time, () => Chat.Say(turn, new() { Scope = scope, ChatMessage = remark.Text }));
            }
            else if (talk.Next <= now) Begin(turn, place.Id, talk, speakers, pause);
            else return;
        }
    }

    /// <summary>Mates greet somebody who has just joined.</summary>
    public static void Greet(Turn turn, Squad squad, Player player)
    {
        var (lot, mates) = (Lots.Of(player.Id, turn.Now), squad.Members.Where(entry => entry.IsNeighbour(turn)).ToList());
        if (player.User.IsFake || lot.Any(mates) is not { } mate) return;
        squad.Chat.Get<Chatter>().Later.Add(new Remark { Speaker = mate.UserUuid, Time = turn.Now + lot.Next(15, 45) * Second, Text = Line(turn, Occasion.Greeting, lot.Next(), player.User.Name) });
    }

    /// <summary>One of those whom somebody has helped says so, every other time.</summary>
    public static void Thank(Turn turn, Squad squad, Player helper, IEnumerable<ClanHelpProto> helps)
    {
        var (lot, helped) = (Lots.Of(helper.Id, turn.Now), helps.Where(help => turn.Content.Rivals.ContainsKey(help.Mup.UserUuid)).ToList());
        if (helper.User.IsFake || lot.Next(2) == 0 || lot.Any(helped) is not { } help) return;
        squad.Chat.Get<Chatter>().Later.Add(new Remark { Speaker = help.Mup.UserUuid, Time = turn.Now + lot.Next(10, 60) * Second, Text = Line(turn, Occasion.Thanks, lot.Next(), helper.User.Name) });
    }

    /// <summary>Who is written to answers within a minute, a few times in an hour. To whatever comes meanwhile it is the same answer.</summary>
    public static void Answer(Turn turn, Player neighbour, Player player)
    {
        var later = player.Get<Chatter>().Later;
        if (!neighbour.User.IsFake || player.User.IsFake || later.Any(remark => remark.Speaker == neighbour.Id)) return;
        var said = turn.Talk(neighbour.Id, player.Id).Newest<Post>(50).Count(post => post.Sender == neighbour.Id && post.Time > turn.Now - Hour);
        if (said >= MostAnswers) return;
        var lot = Lots.Of(neighbour.Id, turn.Now);
        var occasion = neighbour.User.IsAdmin ? Occasion.Tip : said == MostAnswers - 1 ? Occasion.Goodbye : Occasion.Answer;
        // The first one by lot, then the next ones.
        later.Add(new Remark { Speaker = neighbour.Id, Time = turn.Now + lot.Next(8, 50) * Second, Text = Line(turn, occasion, Lots.Of(neighbour.Id + player.Id).Next(1000) + said, player.User.Name) });
    }

    public static void AnswerAll(Turn turn, Player player)
    {
        var later = player.Get<Chatter>().Later;
        foreach (var remark in later.Where(remark => remark.Time <= turn.Now).OrderBy(remark => remark.Time).ToList())
        {
            later.Remove(remark);
            turn.As(turn.PlayerOf(remark.Speaker), remark.Time, () => Chat.Write(turn, new() { RecipientUuid = player.Id, Content = remark.Text }));
        }
    }

    /// <summary>One of the lines for an occasion.</summary>
    public static string Line(Turn turn, Occasion occasion, int number, string about = "") =>
        turn.Content.Lines[occasion].ToList() is { Count: > 0 } lines ? lines[number % lines.Count].Text.Replace("{name}", about) : "";

    static void Begin(Turn turn, string place, Chatter talk, IReadOnlyList<RivalPlayer> speakers, TimeSpan pause)
    {
        var lot = Lots.Of(place, talk.Next);
        var (speaker, other) = (speakers[lot.Next(speakers.Count)], lot.Any(turn.Content.Own.Rivals.Players)!);
        // All know one another by their fights.
        var isFight = lot.Next(AboutFights) == 0 && other != speaker;
        var lines = turn.Content.Lines[isFight ? other.Strength < speaker.Strength ? Occasion.Won : Occasion.Lost : Occasion.Talk].ToList();
        var order = Lots.Of(place);
        var line = lines[(int)((order.Next(1000) + (long)talk.Said * order.Any(steps)) % lines.Count)];
        talk.Said++;
        talk.Later.Add(new Remark { Speaker = speaker.UserUuid, Time = talk.Next, Text = line.Text.Replace("{name}", other.Name) });
        if (line.Reply.Length > 0 && speakers.Where(one => one != speaker).ToList() is { Count: > 0 } others)
            talk.Later.Add(new Remark { Speaker = lot.Any(others)!.UserUuid, Time = talk.Next + lot.Next(15, 60) * Second, Text = line.Reply });
        var isNight = DateTimeOffset.FromUnixTimeMilliseconds(talk.Next).LocalDateTime.Hour is < 7 or > 22;
        talk.Next += lot.Between(pause * 0.4, pause * 1.6) * (isNight ? AsQuietAtNight : 1);
    }
}
