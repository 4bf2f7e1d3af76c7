using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>
/// One request being answered: who asks, what time it is, and what follows. It happens whole, when it is kept, or not at all.
/// </summary>
public sealed class Turn
{
    internal const int LongestId = 100;

    readonly World world;
    readonly string tag;
    readonly Dictionary<string, (Player Player, Wallet Wallet, Standing Standing)> players = [];
    readonly List<Action<Store>> changes = [];
    readonly HashSet<string> told = [];
    readonly long now;
    readonly List<(Connection To, string Tag, IMessage Message)> messages = [];
    List<(Connection To, byte[] Frames)> ready = [];
    (Player Player, long Time)? acting;

    internal Turn(World world, Connection? client, string tag)
    {
        (this.world, this.tag, Client) = (world, tag, client);
        now = world.Options.Clock.Now;
    }

    public long Now => acting?.Time ?? now;

    public Content Content => world.Content;

    public ServerOptions Options => world.Options;

    /// <summary>All that is drawn by lot. Tests may seed it.</summary>
    public Random Chance => world.Options.Chance;

    internal Connection? Client { get; }

    /// <summary>The answer tells whoever asks all there is, so that nothing is told besides.</summary>
    internal bool IsStartup { get; set; }

    /// <summary>Who asks.</summary>
    public Player Player => acting?.Player ?? (Client?.PlayerId is { } id ? PlayerOf(id) : throw new Refusal(ResponseStatus.FailNotAuthorized));

    /// <summary>
    /// Lets somebody ask whom nobody plays, as if they had done so at that time. Whether it was granted. What is asked must check all before it
    /// changes anything: only a whole turn can be taken back.
    /// </summary>
    internal bool As(Player player, long time, Action ask)
    {
        var before = acting;
        acting = (player, time);
        try
        {
            ask();
            return true;
        }
        catch (Refusal)
        {
            return false;
        }
        finally
        {
            acting = before;
        }
    }

    /// <summary>Refuses when there is no such player.</summary>
    public Player PlayerOf(string id) => FindPlayer(id) ?? throw new Refusal(ResponseStatus.FailNoSuchPlayer);

    public Player? FindPlayer(string id)
    {
        if (players.TryGetValue(id, out var known)) return known.Player;
        // What is looked for is remembered, be it there or not.
        if (id.Length > LongestId) return null;
        var player = new Player(world.RecordsOf(id));
        if (player.User.UserUuid.Length == 0) return null;
        players.Add(id, (player, Wallet.Of(player.User), Standing.Of(player.User)));
        return player;
    }

    public Player NewPlayer(string id)
    {
        var player = new Player(world.RecordsOf(id));
        player.User.UserUuid = id;
        players.Add(id, (player, default, default));
        return player;
    }

    /// <summary>Something else than a player that things are kept for, such as a squad.</summary>
    public Owner Owner(string kind, string id) => new(world.RecordsOf($"{kind}/{id}"));

    /// <summary>Who is known under a name of this kind, such as a device, or nobody.</summary>
    public Player? Find(string kind, string name) => name.Length > 0 && world.Store.Find(kind, name) is { } id ? FindPlayer(id) : null;

    /// <summary>Makes a player known under a name.</summary>
    public void Name(string kind, string name, Player player)
    {
        if (name.Length > 0) changes.Add(store => store.Name(kind, name, player.Id));
    }

    /// <summary>Changes names and rankings of others than players when the turn is kept.</summary>
    internal void Change(Action<Store> change) => changes.Add(change);

    /// <summary>Names and rankings as they were before this turn.</summary>
    internal Store Store => world.Store;

    /// <summary>Who stands where, as it was before this turn. Players are placed by themselves when they get better or worse.</summary>
    internal Rankings Rankings => new(Store);

    /// <summary>Sends another answer after the request's own.</summary>
    public void Answer(IMessage message) => messages.Add((Client!, tag, message));

    internal void AnswerFirst(IMessage message) => messages.Insert(0, (Client!, tag, message));

    /// <summary>Tells a player something unasked, if they play.</summary>
    public void Push(string playerId, IMessage message)
    {
        if (world.Online.GetValueOrDefault(playerId) is { } connection && (connection != Client || !IsStartup)) Push(connection, message);
    }

    /// <summary>Tells everybody who plays.</summary>
    internal void PushToAll(IMessage message) => Push(world.Online.Keys, message);

    /// <summary>Tells many the same.</summary>
    public void Push(IEnumerable<string> playerIds, IMessage message)
    {
        foreach (var id in playerIds) Push(id, message);
    }

    /// <summary>Tells a player, if they play, what has become of them. What they can spend is told by itself.</summary>
    public void Tell(Player player) => told.Add(player.Id);

    /// <summary>Tells whoever asked what their wallet holds.</summary>
    internal void PushUser()
    {
        if (Client?.PlayerId is not null) PushUser(Client, Player);
    }

    /// <summary>From now on this connection speaks for the player. Another device that did is told so.</summary>
    internal void LogIn(Player player, string device)
    {
        if (world.Online.TryGetValue(player.Id, out var other) && other != Client)
        {
            // Games ignore a logout from their own device, and would play on for nobody: there only the newest connection counts.
            if (other.Device.Equals(device, StringComparison.OrdinalIgnoreCase))
            {
                var older = other.Number < Client!.Number ? other : Client;
                older.Break();
                Refusal.If(older == Client, ResponseStatus.FailOther);
            }
            else Push(other, new ForceLogoutResponseProto { PreviousLoginTime = player.User.LastLoginTime, Udid = "another" });
            other.PlayerId = null;
        }
        if (Client!.PlayerId is { } before) world.Online.Remove(before);
        (Client.PlayerId, Client.Device) = (player.Id, device);
        world.Online[player.Id] = Client;
        player.User.LastLoginTime = Now;
        // The answer tells it.
        players[player.Id] = players[player.Id] with { Wallet = Wallet.Of(player.User) };
        told.Remove(player.Id);
    }

    internal void LogOut()
    {
        if (Client?.PlayerId is not { } id) return;
        Player.User.LastLogoutTime = Now;
        world.Online.Remove(id);
        Client.PlayerId = null;
    }

    /// <summary>Makes all of it last. Whoever has more or less to spend now is told.</summary>
    internal void Keep()
    {
        foreach (var (player, wallet, standing) in players.Values)
        {
            if ((told.Contains(player.Id) || Wallet.Of(player.User) != wallet) && world.Online.GetValueOrDefault(player.Id) is { } connection) PushUser(connection, player);
            var now = Standing.Of(player.User);
            if (now == standing) continue;
            foreach (var (kind, value) in now.Ranks) changes.Add(store => store.Rank(kind, player.Id, value));
        }
        world.Keep(changes);
    }

    /// <summary>Takes all of it back.</summary>
    internal void Forget()
    {
        players.Clear();
        changes.Clear();
        told.Clear();
        messages.Clear();
        world.Forget();
    }

    /// <summary>Writes the messages down while they are true.</summary>
    internal void Finish()
    {
        if (messages.Count == 0) return;
        // What many are told is written once.
        var written = new Dictionary<IMessage, ByteString>(ReferenceEqualityComparer.Instance);
        foreach (var (_, _, message) in messages)
            if (!written.ContainsKey(message)) written.Add(message, world.Content.Write(message));
        var same = new Dictionary<IMessage, byte[]>(ReferenceEqualityComparer.Instance);
        ready = [.. messages.GroupBy(message => message.To, (to, all) =>
        {
            List<(Connection, string Tag, IMessage Message)> list = [.. all];
            if (list is not [(_, "", var only)]) return (to, Frames.Write(list.Select(one => (one.Tag, one.Message, written[one.Message]))));
            if (!same.TryGetValue(only, out var frames)) same.Add(only, frames = Frames.Write([("", only, written[only])]));
            return (to, frames);
        })];
    }

    internal void Send()
    {
        foreach (var (to, frames) in ready) to.Send(frames);
    }

    void PushUser(Connection to, Player player) =>
        Push(to, new UpdateClientUserResponseProto { Sender = player.User, TimeOfUserUpdate = Now });

    // What a player can spend after a request carries its tag. Anything else would be taken for the reply.
    void Push(Connection to, IMessage message) => messages.Add((to, to == Client && message is UpdateClientUserResponseProto ? tag : "", message));
}
