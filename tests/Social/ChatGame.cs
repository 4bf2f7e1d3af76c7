/*
 * Scripts the server's side of the chat for the tests that derive from it. Handlers on peer answer
 * group posts, private posts and requests for a conversation; the helpers build messages, gifts
 * and battles, and Say and Write push messages as if others had sent them. The handlers read
 * verdict and talks when a request arrives, so a test can change either between two steps. A test
 * may also register its own handler for a request to decide when and how it is answered.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Social;

/// <summary>Somebody who talks, with a scripted server that sends on what they say.</summary>
public abstract class ChatGame : SquadGame
{
    /// <summary>
    /// Taken once per test, so that ages given in minutes count from one moment. Written and Gift
    /// take the game's clock instead.
    /// </summary>
    protected readonly long now = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
    protected readonly MinimumUserProto maple = new() { UserUuid = "maple", Name = "Maple Mo", AvatarMonsterId = 5 }, otis = new() { UserUuid = "otis", Name = "Otis Oats", AvatarMonsterId = 9 };

    /// <summary>What the server says to whatever is said.</summary>
    protected ResponseStatus verdict = ResponseStatus.Success;

    /// <summary>What was said in each conversation before.</summary>
    protected readonly Dictionary<string, List<GroupChatMessageProto>> talks = [];

    /// <summary>
    /// Shared by Post and Written, so group and private posts never get the same id within a test.
    /// </summary>
    int posts;

    protected ChatGame()
    {
        reply.Sender.Level = 10;
        peer.On<SendGroupChatRequestProto>((request, asked) =>
        {
            // The answer goes first, then the post comes back as a push with the player as its
            // sender. A refused post is not sent on.
            request.Answer(new SendGroupChatResponseProto { Status = verdict });
            if (verdict == ResponseStatus.Success) Say(me, asked.ChatMessage, asked.Scope);
        });
        // A private post is not pushed back: the response itself carries it. Any recipient other
        // than "maple" gets Otis's name.
        peer.On<PrivateChatPostRequestProto>(asked => verdict != ResponseStatus.Success ? new PrivateChatPostResponseProto { Status = verdict }
            : Written(me, new() { UserUuid = asked.RecipientUuid, Name = asked.RecipientUuid == "maple" ? maple.Name : otis.Name }, asked.Content));
        // Somebody without an entry in talks gets a successful answer with no posts, not a
        // failure.
        peer.On<RetrievePrivateChatPostsRequestProto>(asked => new RetrievePrivateChatPostsResponseProto
        {
            Status = ResponseStatus.Success, OtherUserUuid = asked.OtherUserUuid, Posts = { talks.GetValueOrDefault(asked.OtherUserUuid) ?? [] },
        });
    }

    protected static TQChatManager Chat => TQChatManager.instance!;

    /// <summary>Somebody speaks to all, or to the squad.</summary>
    protected void Say(MinimumUserProto who, string text, ChatScope scope = ChatScope.Global) =>
        peer.Push(104, new ReceivedGroupChatResponseProto { Sender = who, Scope = scope, Message = Post(who, text), ChatMessage = text });

    /// <summary>Somebody writes to the player.</summary>
    protected void Write(MinimumUserProto who, string text) => peer.Push(40, Written(who, me, text));

    /// <summary>
    /// An age of 60 minutes gives a time 3,600,000 milliseconds before now; the long factor keeps
    /// larger ages from overflowing.
    /// </summary>
    protected GroupChatMessageProto Post(MinimumUserProto who, string text, int minutesAgo = 0) =>
        new() { ChatUuid = $"post {posts++}", Sender = who, Content = text, TimeOfChat = now - minutesAgo * 60_000L };

    /// <summary>
    /// Serves both as the answer to the player's own post and, through Write, as the push for
    /// somebody else's.
    /// </summary>
    protected PrivateChatPostResponseProto Written(MinimumUserProto who, MinimumUserProto to, string text) => new()
    {
        Status = ResponseStatus.Success, Sender = who,
        Post = new() { PrivateChatPostUuid = $"post {posts++}", Poster = who, Recipient = to, Content = text, TimeOfPost = TQUtil.timeNowMillis },
    };

    /// <summary>A gift that can be collected for another day.</summary>
    protected UserGiftProto Gift(MinimumUserProto from, string id = "gift") => new()
    {
        UgUuid = id, ReceiverUserUuid = me.UserUuid, GifterUser = from, TimeReceived = TQUtil.timeNowMillis, Gift = new() { GiftId = 1, Name = "Squad Parcel", HoursUntilExpiration = 24, ImageName = "parcel.png" },
        Reward = new() { Typ = RewardProto.Types.RewardType.Cash, Amt = 500 },
    };

    /// <summary>Somebody has beaten the player's town.</summary>
    protected PvpHistoryProto Defeat(MinimumUserProto by, int minutesAgo = 10) => new()
    {
        Attacker = new() { UserUuid = by.UserUuid, Name = by.Name, AvatarMonsterId = by.AvatarMonsterId, TotalStrength = 900 }, Defender = new() { UserUuid = me.UserUuid, Name = me.Name }, AttackerWon = true,
        BattleEndTime = now - minutesAgo * 60_000L, CashStolenFromStorage = 1250, OilStolenFromGenerators = 820, DefenderBefore = new() { LeagueId = 2, Rank = 40 }, DefenderAfter = new() { LeagueId = 2, Rank = 43 },
    };

    protected static void OpenChat(TQValues.ChatMode mode = TQValues.ChatMode.GLOBAL)
    {
        Chat.chatPopup.Init(mode);
        Robot.Run(0.5f);
    }

    /// <summary>
    /// The tap gives the field the focus, without which neither the text nor Enter would reach it.
    /// </summary>
    protected static void Type(string text)
    {
        Robot.Tap("Chat/Message");
        Robot.Type(text);
        Robot.Press(Key.Enter);
    }
}
