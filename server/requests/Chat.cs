using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Server;

/// <summary>What players say: to all, to their squad, or to one another. Who they are is told as the server knows it today.</summary>
static class Chat
{
    const int Shown = 100, MostAMinute = 60, MostPartners = 50;

    /// <summary>Whoever says something sees it when it comes back with everybody else's.</summary>
    public static SendGroupChatResponseProto Say(Turn turn, SendGroupChatRequestProto request)
    {
        var (player, squad) = (turn.Player, request.Scope == ChatScope.Clan ? Squad.Of(turn, turn.Player) ?? throw new Refusal(FailNotInClan) : null);
        Refusal.If(request.Scope is not (ChatScope.Global or ChatScope.Clan), FailOther);
        var post = Write(turn, request.ChatMessage);
        (squad?.Chat ?? turn.Everybody).Add(post);
        var push = new ReceivedGroupChatResponseProto { Sender = player.Short, Scope = request.Scope, Message = turn.Message(post), ChatMessage = post.Text };
        if (squad is null) turn.PushToAll(push);
        else squad.Tell(push);
        return new() { Status = Success, Sender = player.Short };
    }

    public static PrivateChatPostResponseProto Write(Turn turn, PrivateChatPostRequestProto request)
    {
        var (player, other) = (turn.Player, turn.PlayerOf(request.RecipientUuid));
        Refusal.If(other == player, FailOther);
        var post = Write(turn, request.Content);
        turn.Talk(player.Id, other.Id).Add(post);
        Remember(player, other);
        Remember(other, player);
        var reply = new PrivateChatPostResponseProto { Status = Success, Sender = player.Short, Post = turn.PrivatePost(post, other) };
        turn.Push(other.Id, reply);
        SmallTalk.Answer(turn, other, player);
        return reply;
    }

    /// <summary>The newest posts of a conversation, of both.</summary>
    public static RetrievePrivateChatPostsResponseProto Show(Turn turn, RetrievePrivateChatPostsRequestProto request)
    {
        var other = turn.PlayerOf(request.OtherUserUuid);
        return new() { Status = Success, OtherUserUuid = other.Id, Posts = { turn.Messages(turn.Talk(turn.Player.Id, other.Id)) } };
    }

    /// <summary>What the start-up tells: all that was said lately, and the last word of each conversation.</summary>
    public static void Tell(Turn turn, Player player, StartupResponseProto reply)
    {
        reply.GlobalChats.Add(turn.Messages(turn.Everybody));
        if (Squad.Of(turn, player) is { } squad) reply.ClanChats.Add(turn.Messages(squad.Chat));
        foreach (var other in player.Get<Talks>().Partners.Select(turn.FindPlayer).OfType<Player>())
            if (turn.Talk(player.Id, other.Id).Newest<Post>(1) is [var last]) reply.Pcpp.Add(turn.PrivatePost(last, last.Sender == player.Id ? other : player));
    }

    // Nobody types as fast as a flood.
    static Post Write(Turn turn, string text)
    {
        Refusal.If(text.Length > turn.Content.Constants.MaxLengthOfChatString, FailTooLong);
        Refusal.If(!Names.CanBeRead(text), FailNoContentSent);
        Refusal.If(!turn.Player.MayStill(turn, "post", MostAMinute, Limits.Minute), FailOther);
        return new() { Id = $"{Guid.NewGuid()}", Sender = turn.Player.Id, Time = turn.Now, Text = text };
    }

    // The last one written to comes last.
    static void Remember(Player player, Player other)
    {
        var partners = player.Get<Talks>().Partners;
        partners.Remove(other.Id);
        partners.Add(other.Id);
        if (partners.Count > MostPartners) partners.RemoveAt(0);
    }

    extension(Turn turn)
    {
        /// <summary>Where all players talk.</summary>
        public Owner Everybody => turn.Owner("chat", "everybody");

        /// <summary>Where two players talk.</summary>
        public Owner Talk(string one, string other) => turn.Owner("talk", string.CompareOrdinal(one, other) < 0 ? $"{one} {other}" : $"{other} {one}");

        /// <summary>The newest posts there, the oldest of them first.</summary>
        public IEnumerable<GroupChatMessageProto> Messages(Owner place) => place.Newest<Post>(Shown).Reverse().Where(post => turn.FindPlayer(post.Sender) is not null).Select(turn.Message);

        // A clock that was set back leaves posts in the future; nothing would come after them.
        long TimeOf(Post post) => Math.Min(post.Time, turn.Now);

        GroupChatMessageProto Message(Post post) => new() { ChatUuid = post.Id, Sender = turn.PlayerOf(post.Sender).Short, TimeOfChat = turn.TimeOf(post), Content = post.Text };

        PrivateChatPostProto PrivatePost(Post post, Player recipient) => new()
        {
            PrivateChatPostUuid = post.Id, Poster = turn.PlayerOf(post.Sender).Short, Recipient = recipient.Short, TimeOfPost = turn.TimeOf(post), Content = post.Text,
        };
    }
}
