/*
 * Exercises group chat, private posts and their refusals by sending protocol requests as connected
 * players and comparing the replies. Say and Write send one message each; what other players hear
 * is read with Take, and what was kept is read from the reply to Start. Every test makes its own
 * players, and the order of sending matters, since the flood limit and the "last post" checks
 * depend on it.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Tests.Server;

public class ChatTests : SquadTest
{
    /// <summary>
    /// Hands back only the status; the spoken text itself arrives as a separate message, which a
    /// test has to Take from each listener.
    /// </summary>
    static async Task<ResponseStatus> Say(RawGame game, string text, ChatScope scope = ChatScope.Global) =>
        (await game.Ask<SendGroupChatResponseProto>(CSendGroupChatEvent, new SendGroupChatRequestProto { Sender = game.Sender, ChatMessage = text, Scope = scope })).Status;

    static Task<PrivateChatPostResponseProto> Write(RawGame game, string to, string text) =>
        game.Ask<PrivateChatPostResponseProto>(CPrivateChatPostEvent, new PrivateChatPostRequestProto { Sender = game.Sender, RecipientUuid = to, Content = text });

    [Fact]
    public async Task Everybody_hears_what_is_said_to_all_and_mates_what_is_said_to_the_squad()
    {
        var (leader, members, _) = await Together(1);
        var stranger = await Play();
        // The list is evaluated left to right, so the squad message goes out before the global one
        // and is the first that leader and mate hear.
        Assert.Equal([Success, FailNotInClan, Success], [await Say(leader, "Tea?", ChatScope.Clan), await Say(stranger, "Tea?", ChatScope.Clan), await Say(leader, "Good morning [ff0000] (g)")]);
        foreach (var game in (RawGame[])[leader, members[0]]) // the author, too: there is no other way to see it
        {
            var heard = await game.Take<ReceivedGroupChatResponseProto>();
            Assert.Equal((ChatScope.Clan, "Tea?", "Tea?", leader.User.Name, "Knitters"), (heard.Scope, heard.ChatMessage, heard.Message.Content, heard.Sender.Name, heard.Sender.Clan.Name));
        }
        // The stranger's first message is the global one, so the squad's talk did not reach them.
        Assert.Equal("Good morning [ff0000] (g)", (await stranger.Take<ReceivedGroupChatResponseProto>()).ChatMessage);

        // Renaming after the message was sent shows that the history gives the sender's present
        // name, not the one at the time of writing.
        await Change(leader, player => player.User.Name = "Renamed");
        var told = await members[0].Start();
        Assert.Equal(("Tea?", "Renamed"), (told.ClanChats.Single().Content, told.ClanChats[0].Sender.Name));
        Assert.Equal("Good morning [ff0000] (g)", told.GlobalChats[^1].Content);
        Assert.Empty((await stranger.Start()).ClanChats);
    }

    [Fact]
    public async Task Private_posts_reach_one_player_and_last()
    {
        var (anna, ben, eve) = (await Play(), await Play(), await Play());
        var sent = await Write(anna, ben.Id, "Hello Ben");
        Assert.Equal((Success, "Hello Ben", anna.Id, ben.Id), (sent.Status, sent.Post.Content, sent.Post.Poster.UserUuid, sent.Post.Recipient.UserUuid));
        // Protobuf messages compare by value, so the recipient must get exactly what the sender
        // got as a reply.
        Assert.Equal(sent, await ben.Take<PrivateChatPostResponseProto>());
        await Write(ben, anna.Id, "Hello Anna");
        Assert.Equal([FailOther, FailNoSuchPlayer], [(await Write(anna, anna.Id, "Me")).Status, (await Write(anna, "nobody", "You")).Status]);

        // The restart proves that posts are stored. Old connections are replaced for those who
        // speak again; of ben only the id is needed.
        await Restart();
        (anna, eve) = (await Connect(anna.Device), await Connect(eve.Device));
        // Two posts were exchanged, but the start reply carries just the newest of that talk; the
        // whole of it, oldest first, is asked for below.
        Assert.Equal(["Hello Anna"], (await anna.Start()).Pcpp.Select(post => post.Content));
        Assert.Empty((await eve.Start()).Pcpp);
        var talk = await anna.Ask<RetrievePrivateChatPostsResponseProto>(CRetrievePrivateChatPostEvent, new RetrievePrivateChatPostsRequestProto { Sender = anna.Sender, OtherUserUuid = ben.Id });
        Assert.Equal((ben.Id, "Hello Ben", "Hello Anna"), (talk.OtherUserUuid, talk.Posts[0].Content, talk.Posts[1].Content));
    }

    [Fact]
    public async Task What_is_no_talk_is_refused()
    {
        var game = await Play();
        Assert.Equal([FailNoContentSent, FailNoContentSent, FailTooLong, FailOther, Success],
            [await Say(game, " "), await Say(game, "a\nb"), await Say(game, new('x', 201)), await Say(game, "x", ChatScope.Private), await Say(game, new('x', 200))]);
        // Counting starts at 1 because the message of 200 characters above was accepted too: 1 +
        // 59 makes 60, and the next one is refused until the clock has moved a minute.
        for (var i = 1; i < 60; i++) Assert.Equal(Success, await Say(game, "flood"));
        Assert.Equal(FailOther, await Say(game, "flood"));
        Options.Clock.Move(TimeSpan.FromMinutes(1));
        Assert.Equal(Success, await Say(game, "sorry"));
        Assert.Equal(Success, (await game.Ask<InGameMessagesResponseProto>(CRetrieveInGameMessages, new InGameMessagesRequestProto { Sender = game.Sender })).Status);
    }

    [Fact]
    public async Task The_guide_can_be_written_to_but_is_no_opponent()
    {
        // The guide comes from the content constants and not from Play, yet posts and profile
        // requests must find it like a player.
        var (game, guide) = (await Play(), Content.Constants.AdminChatUserProto);
        Assert.Equal(Success, (await Write(game, guide.UserUuid, "Help!")).Status);
        var profile = await game.Ask<RetrieveUsersForUserIdsResponseProto>(CRetrieveUsersForUserIdsEvent, new RetrieveUsersForUserIdsRequestProto { Sender = game.Sender, RequestedUserUuids = { guide.UserUuid } });
        Assert.Equal(guide.Name, profile.RequestedUsers.Single().Name);
        var ranking = await game.Ask<RetrieveStrengthLeaderBoardResponseProto>(CRetrieveStrengthLeaderBoardEvent, new RetrieveStrengthLeaderBoardRequestProto { Sender = game.Sender, MinRank = 1, MaxRank = 100 });
        Assert.DoesNotContain(ranking.LeaderBoardInfo, row => row.Mup.UserUuid == guide.UserUuid);
    }
}
