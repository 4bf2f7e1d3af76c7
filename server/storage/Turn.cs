using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>
/// One request being answered: who asks, what time it is, and what follows. It happens whole, when it is kept, or not at all.
/// </summary>
public sealed class Turn
{
    readonly World world;
    readonly string tag;
    readonly Dictionary<string, (Player Player, Wallet Before)> players = [];
    readonly List<(string Kind, string Name, string Owner)> names = [];
    readonly List<(Connection To, string Tag, IMessage Message)> messages = [];
    List<(Connection To, byte[] Frames)> ready = [];

    internal Turn(World world, Connection? client, string tag)
    {
        (this.world, this.tag, Client) = (world, tag, client);
        Now = world.Options.Clock.Now;
    }

    public long Now { get; }

    public Content Content => world.Content;

    public ServerOptions Options => world.Options;

    internal Connection? Client { get; }

    /// <summary>Who asks.</summary>
    public Player Player => Client?.PlayerId is { } id ? PlayerOf(id) : throw new Refusal(ResponseStatus.FailNotAuthorized);

    public Player PlayerOf(string id)
    {
        if (players.TryGetValue(id, out var known)) return known.Player;
        var player = new Player(world.RecordsOf(id));
        players.Add(id, (player, Wallet.Of(player.User)));
        return player;
    }

    /// <summary>Who is known under a name of this kind, such as a device, or nobody.</summary>
    public Player? Find(string kind, string name) => name.Length > 0 && world.Find(kind, name) is { } id ? PlayerOf(id) : null;

    /// <summary>Makes a player known under a name.</summary>
    public void Name(string kind, string name, Player player)
    {
        if (name.Length > 0) names.Add((kind, name, player.Id));
    }

    /// <summary>Sends another answer after the request's own.</summary>
    public void Answer(IMessage message) => messages.Add((Client!, tag, message));

    internal void AnswerFirst(IMessage message) => messages.Insert(0, (Client!, tag, message));

    /// <summary>Tells a player something unasked, if they play.</summary>
    public void Push(string playerId, IMessage message)
    {
        if (world.Online.GetValueOrDefault(playerId) is { } connection) Push(connection, message);
    }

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
            // Games ignore this from their own device, and would play on for nobody.
            if (other.Device.Equals(device, StringComparison.OrdinalIgnoreCase)) other.Break();
            else Push(other, new ForceLogoutResponseProto { PreviousLoginTime = player.User.LastLoginTime, Udid = "another" });
            other.PlayerId = null;
        }
        if (Client!.PlayerId is { } before) world.Online.Remove(before);
        (Client.PlayerId, Client.Device) = (player.Id, device);
        world.Online[player.Id] = Client;
        player.User.LastLoginTime = Now;
        players[player.Id] = (player, Wallet.Of(player.User)); // the answer tells it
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
        foreach (var (player, before) in players.Values)
            if (Wallet.Of(player.User) != before && world.Online.GetValueOrDefault(player.Id) is { } connection) PushUser(connection, player);
        world.Keep(names);
    }

    /// <summary>Takes all of it back.</summary>
    internal void Forget()
    {
        players.Clear();
        names.Clear();
        messages.Clear();
        world.Forget();
    }

    /// <summary>Writes the messages down while they are true.</summary>
    internal void Finish()
    {
        if (messages.Count > 0) ready = [.. messages.GroupBy(message => message.To, (to, all) => (to, Frames.Write(all)))];
    }

    internal void Send()
    {
        foreach (var (to, frames) in ready) to.Send(frames);
    }

    void PushUser(Connection to, Player player) =>
        Push(to, new UpdateClientUserResponseProto { Sender = player.User, TimeOfUserUpdate = Now });

    // A push that follows from a request carries its tag.
    void Push(Connection to, IMessage message) => messages.Add((to, to == Client ? tag : "", message));
}
