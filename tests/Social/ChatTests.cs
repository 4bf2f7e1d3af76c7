/*
 * Plays the chat through taps and typing against the scripted server of ChatGame, and checks the
 * screen as well as the lists in TQChatManager. What exists before the game starts goes into
 * reply, then StartInTown is called, and later events are pushed through peer. Where the moment of
 * an answer matters, a handler stores it as a delegate and the test calls it later. Days and
 * minutes are not waited for: the tests move TQDate.delta forward.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using ChatMode = Brindlecove.TQValues.ChatMode;

namespace Brindlecove.Tests.Social;

public sealed class ChatTests : ChatGame
{
    /// <summary>
    /// Texts that may upset drawing or parsing: bracketed codes, symbols in parentheses,
    /// private-use characters, joined emoji and a flag, right-to-left script, a very wide word, a
    /// lone space and unpaired brackets.
    /// </summary>
    static readonly string[] odd = ["[ff0000]", "(g) (c)", "\ue0f0\ue000", "😀👨‍👩‍👧🇧🇷", "مرحبا يا أصدقائي", new string('W', 200), " ", "[", "]]"];

    /// <summary>
    /// Reads the text field inside the chat popup, so the popup must have been opened before.
    /// </summary>
    static string Typed => TQPopupManager.instance.popups.chatPopup!.Get<TQChatPopup>()!.Node.Find("Message")!.Get<InputField>()!.Value;

    [Fact]
    public void What_is_said_is_seen_by_everybody_once_it_comes_back()
    {
        StartInTown();
        OpenChat();
        Robot.Wait("Global chat is empty, say something!");
        Type("Tea?");
        Robot.Wait("GLOBAL Chat/Tea?");
        Say(maple, "Soup.");
        Robot.Wait("GLOBAL Chat/Soup.");
        Assert.False(Robot.Sees("Global chat is empty, say something!"));
        // What is typed as "| |" arrives as "| ", on the screen and in the list alike.
        Type("| |");
        Robot.Wait("GLOBAL Chat/| ");
        Assert.Equal(["Tea?", "Soup.", "| "], Chat.globalChat.ConvertAll(static chat => chat.Message));
        Robot.Press(Key.Escape);
        Assert.True(Robot.Sees("Chat/Message"), "the first Escape only leaves the field");
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("Chat/Message");
        // With the popup closed, the strip in the town shows what was said.
        Assert.True(Robot.Sees("Chat Strip/Soup."));
    }

    [Fact]
    public void A_refused_post_can_be_said_again_but_not_elsewhere()
    {
        JoinBefore(UserClanStatus.Member);
        StartInTown();
        OpenChat();
        // Covers the simple case: the answer comes while the same chat is open, so the text
        // returns to the field and nothing enters the list.
        verdict = ResponseStatus.FailTooLong;
        Type("Hello");
        Robot.Wait(TQChatManager.NotSent);
        Robot.Wait(() => Typed == "Hello", "the text to come back");
        Assert.Empty(Chat.globalChat);

        // Takes the place of the handler from ChatGame and holds the answer back, so that the tab
        // can be changed while the request is under way.
        peer.On<SendGroupChatRequestProto>((request, _) => refuse = () => request.Answer(new SendGroupChatResponseProto { Status = ResponseStatus.FailOther }));
        Robot.Press(Key.Enter);
        Robot.Wait(() => refuse is not null, "the request");
        Robot.Tap("Squad Tab");
        refuse!();
        Robot.Run(0.5f);
        // The refusal belongs to the global chat. Putting "Hello" back now would place it in the
        // squad's field, where Enter would send it to the wrong people.
        Assert.Equal("", Typed);
        // Nor is what was begun in one chat said in another.
        Robot.Tap("Chat/Message");
        Robot.Type("Dear squad");
        // Tapping the tab that is already open must not clear what was begun there; changing to
        // another one does.
        Robot.Tap("Squad Tab");
        Assert.Equal("Dear squad", Typed);
        Robot.Tap("Global Tab");
        Assert.Equal("", Typed);
    }

    /// <summary>
    /// Null until the second request has reached the handler, which is what the test waits for
    /// before it changes the tab.
    /// </summary>
    Action? refuse;

    [Fact]
    public void A_thousand_posts_need_few_bubbles_and_nobody_who_reads_old_ones_is_disturbed()
    {
        // Post i is 1000 - i minutes old, so "999" is the newest. Every third is the player's own
        // and every seventh runs over several lines, which gives the grid bubbles of uneven height
        // to place.
        reply.GlobalChats.Add(Enumerable.Range(0, 1000).Select(i => Post(i % 3 == 0 ? me : maple, i % 7 == 0 ? $"{i} {new string('m', 40)} and so on and so on, for as long as it takes to fill some lines" : $"{i}", 1000 - i)));
        StartInTown();
        OpenChat();
        var list = Robot.Wait("GLOBAL Chat").Get<TQChatGrid>()!;
        Assert.True(Robot.Sees("GLOBAL Chat/999"));
        foreach (var (width, height) in ((int, int)[])[(720, 1280), (1136, 640)])
        {
            Screen.Resize(width, height);
            Robot.Run(0.2f);
            Assert.True(Robot.Sees("GLOBAL Chat/999"), $"the newest post stays in sight at {width} x {height}");
        }
        for (var i = 0; i < 40; i++)
        {
            Robot.Wheel(new(600, 400), 3);
            Robot.Run(0.2f);
            // Of 1000 posts, 40 at most may have a node at any moment of the scrolling. A grid
            // that kept those it had passed would soon exceed that.
            Assert.InRange(list.Node.Children.Count, 8, 40);
        }
        Robot.Run(1);
        // The range of posts on display is remembered as the reader's place. The check below makes
        // sure that it lies away from both ends, where staying put would prove little.
        var (read, last) = (list.displayedStartIndex, list.displayedEndIndex);
        Assert.InRange(last, 10, 950);
        Say(maple, "News!");
        Robot.Wait(() => Chat.globalChat.Count == 1001, "the post");
        Robot.Run(1);
        // The new post is added at the end, so the reader's indices must not move at all.
        Assert.Equal((read, last), (list.displayedStartIndex, list.displayedEndIndex));
        // Nor when the topmost one goes, as whoever was just helped does.
        var top = list.Node.Children.Select(static node => node.Get<TQChatBubble>()!).Where(bubble => bubble.chatObject is not null && bubble.Place.Y <= list.View.Top).MaxBy(static bubble => bubble.Place.Y)!;
        // The bubble chosen is the lowest one that starts at or above the top of the view. Its
        // post is taken straight out of the list, so ReloadChat has to tell the grid.
        Chat.globalChat.Remove(top.chatObject!);
        Chat.ReloadChat();
        // Taking a post out from above shifts the later indices by one and bubbles differ in
        // height, so a difference of 10 is allowed. A jump to either end would be far larger.
        Assert.InRange(list.displayedEndIndex, last - 10, last + 10);

        // Whoever says something wants to see it.
        Type("Mine!");
        Robot.Wait("GLOBAL Chat/Mine!");
        Robot.Run(1);
        // Pulls the list 200 upwards although its end is already in view; it must settle with the
        // newest post in sight.
        Robot.Drag(new System.Numerics.Vector2(600, 300), new(600, 100));
        Robot.Run(2);
        Assert.True(Robot.Sees("GLOBAL Chat/Mine!"), "the end of the list stays at its foot");
        // Hands 23 posts to the manager directly, with no run of the game in between, so the list
        // has a long way to move at once.
        foreach (var text in (string[])["Yours!", "And mine!", .. Enumerable.Repeat("And his!", 20), "And theirs!"]) Chat.ReceiveGroupChatMessage(new() { Sender = maple, Scope = ChatScope.Global, Message = Post(maple, text) });
        Robot.Run(1);
        // The list follows what comes while it still moves.
        Robot.Tap("GLOBAL Chat/And theirs!");
        Robot.Wait("Bubble Options");
    }

    [Fact]
    public void A_bubble_makes_room_for_the_time_that_passes()
    {
        StartInTown();
        OpenChat();
        Say(otis, "Hm");
        var bubble = Robot.Wait("GLOBAL Chat/Hm").Get<Widget>()!;
        var before = bubble.Width;
        // Counted in seconds: 65 is just over a minute, hence "1 minute ago" below.
        TQDate.delta += 65;
        Robot.Run(11);
        Assert.True(Robot.Sees("1 minute ago"));
        // The text is only "Hm", so the growth comes from the longer time, and the bubble must
        // widen without a new post or a reload.
        Assert.True(bubble.Width > before + 30);
    }

    [Fact]
    public void The_first_posts_of_a_new_squad_are_seen_and_whoever_leaves_it_sees_none()
    {
        JoinBefore(UserClanStatus.Member);
        StartInTown();
        OpenChat(ChatMode.CLAN);
        Robot.Wait("Squad chat is empty, say something!");
        Say(maple, "First!", ChatScope.Clan);
        Say(otis, "Second!", 0); // the wire leaves out what is usual
        Robot.Wait("CLAN Chat/First!");
        Robot.Wait("CLAN Chat/Second!");
        // The squad's chat is open when the posts arrive, so they count as read at once.
        Assert.All(Chat.clanChat, static chat => Assert.True(chat.IsRead));
        Assert.True(Robot.Sees("Odd Socks"));

        // The player is the one removed here. The open chat must react by itself, losing both its
        // posts and its text field.
        peer.Push(32, new BootPlayerFromClanResponseProto { Status = ResponseStatus.Success, Sender = maple, PlayerToBoot = me });
        Robot.Wait("Join a squad to chat with them!");
        Assert.False(Robot.Sees("Chat/Message"));
        Robot.Tap("closebutton");
        Robot.Drag("Chat Strip", "Hatch");
        Robot.Wait("Chat Strip/Join a squad to chat with them.");
    }

    [Fact]
    public void A_conversation_keeps_what_comes_while_it_is_open_and_that_is_read()
    {
        // Goes out when the conversation is asked for, whereas Otis's post below is there from the
        // start.
        talks["maple"] = [Post(maple, "Long ago", 60)];
        reply.Pcpp.Add(new PrivateChatPostProto { Poster = otis, Recipient = me, Content = "Hey", TimeOfPost = now - 60_000 });
        StartInTown();
        Chat.GoToPrivateChat(maple);
        Robot.Wait("PRIVATE Chat/Long ago");
        var early = Written(maple, me, "Are you there?");
        early.Post.TimeOfPost += 5_000; // the server's clock is ahead
        peer.Push(40, early);
        Robot.Wait("PRIVATE Chat/Are you there?");
        // Being read must not depend on comparing the post's time with the player's clock, or a
        // post dated five seconds ahead would stay unread in an open conversation.
        Assert.DoesNotContain(Chat.AllUnreadPrivateChats, static chat => chat.OtherUserId == "maple");
        Type("I am.");
        Robot.Wait("PRIVATE Chat/I am.");
        // A gift joins the conversation with its giver and must not push out the posts already
        // there.
        peer.Push(111, new ReceivedGiftResponseProto { UserGifts = { Gift(maple) } });
        Robot.Wait("PRIVATE Chat/Squad Parcel");
        Assert.True(Robot.Sees("PRIVATE Chat/I am."));
        Write(otis, "Me, too");
        // Matches exactly one entry. Otis's earlier "Hey" is unread, too, but the list holds one
        // entry for a conversation, with its latest text.
        Robot.Wait(() => Chat.AllUnreadPrivateChats is [{ Message: "Me, too" }], "the other one's post");
        Robot.Tap("Back");
        Robot.Run(0.5f);
        Assert.True(Robot.Sees("Me, too"));
        Assert.Equal("otis", Assert.Single(Chat.AllUnreadPrivateChats).OtherUserId);
        Write(otis, "And now?");
        Robot.Wait("And now?");
        // The list of conversations is open and shows the post itself, so no banner is wanted on
        // top.
        Assert.False(Robot.Sees("Private Chat Notification/And now?"));
        Robot.Tap("All Messages");
        Robot.Tap("Otis Oats");
        Robot.Run(0.5f);
        Assert.Empty(Chat.AllUnreadPrivateChats);
    }

    [Fact]
    public void Only_the_last_conversation_asked_for_is_shown_and_one_that_fails_is_told()
    {
        var answers = new List<Action>();
        // Collects the answers in the order of the requests, so the test can send Maple's after
        // Otis has been asked for. Any other id than "maple" fails.
        peer.On<RetrievePrivateChatPostsRequestProto>((request, asked) => answers.Add(() => request.Answer(new RetrievePrivateChatPostsResponseProto
        {
            Status = asked.OtherUserUuid == "maple" ? ResponseStatus.Success : ResponseStatus.FailOther, OtherUserUuid = asked.OtherUserUuid, Posts = { Post(maple, "For Maple's eyes") },
        })));
        StartInTown();
        Chat.GoToPrivateChat(maple);
        Chat.GoToPrivateChat(otis);
        Robot.Wait(() => answers.Count == 2, "both requests");
        // Maple's answer is a success but comes too late: Otis was asked for last, and her posts
        // must not appear in his conversation.
        answers[0]();
        Robot.Run(0.5f);
        Assert.False(Robot.Sees("For Maple's eyes"));
        answers[1]();
        Robot.Wait("Your messages could not be loaded.");
    }

    [Fact]
    public void Whoever_is_muted_is_not_heard_for_a_day()
    {
        StartInTown();
        OpenChat();
        Say(maple, "Blah");
        Robot.Tap("GLOBAL Chat/Maple Mo");
        Robot.Run(0.3f);
        Robot.Tap("Bubble Options/Mute");
        Robot.Wait("Mute Maple Mo");
        Robot.Run(0.3f);
        Robot.Tap("GenericPopup/Mute");
        Robot.Run(0.5f);
        Say(maple, "Blah blah");
        Write(maple, "Blah!");
        // Sent after the two muted messages, so once it is seen they have had their turn. The
        // count of 2 is then "Blah" from before the muting and "Peace".
        Say(otis, "Peace");
        Robot.Wait("GLOBAL Chat/Peace");
        Assert.Equal(2, Chat.globalChat.Count);
        Assert.False(Chat.hasPrivateChats);

        // What is said to them is seen all the same.
        Chat.GoToPrivateChat(maple);
        Robot.Run(0.5f);
        Type("Sorry");
        Robot.Wait("PRIVATE Chat/Sorry");
        // Muting ends after a day, so "Well?" is the third global post. "Sorry" was private and
        // does not count here.
        TQDate.delta += TQUtil.SECS_PER_DAY;
        Say(maple, "Well?");
        Robot.Wait(() => Chat.globalChat.Count == 3, "the next day");
    }

    [Fact]
    public void Options_go_with_their_bubble()
    {
        StartInTown();
        OpenChat();
        Say(maple, "One");
        Robot.Tap("GLOBAL Chat/Maple Mo");
        Robot.Run(0.3f);
        var options = TQChatBubbleOptions.instance!;
        Assert.Equal("maple", options.bubble!.sender.UserUuid);
        // Reloading may give the bubble to another post, so the options must let go of it at once;
        // the window itself has two frames to vanish.
        Chat.ReloadChat();
        Assert.Null(options.bubble);
        Robot.Frames(2);
        Assert.False(Robot.Sees("Bubble Options"));

        // A tap on nothing closes them, too.
        Robot.Tap("GLOBAL Chat/Maple Mo");
        Robot.Wait("Bubble Options");
        // A point beside the bubbles, so the tap reaches no other button.
        Robot.Tap(new System.Numerics.Vector2(800, 480));
        Robot.WaitUntilGone("Bubble Options");
    }

    [Fact]
    public void A_gift_is_the_players_when_the_server_agrees()
    {
        reply.UserGifts.Add(Gift(maple));
        // Each entry answers one request with a status chosen later. The length of the list also
        // shows how many requests were made.
        var answers = new List<Action<ResponseStatus>>();
        peer.On<CollectGiftRequestProto>((request, _) => answers.Add(status => request.Answer(new CollectGiftResponseProto { Status = status, Reward = new() { UpdatedUserItems = { new UserItemProto { ItemId = 1, Quantity = 3 } } } })));
        StartInTown();
        Chat.GoToPrivateChat(maple);
        Robot.Tap("Collect");
        Robot.Wait(() => answers.Count == 1, "the request");
        // Asks again while the first request is unanswered. This must not send another, or the
        // count of 2 at the end would be exceeded.
        Chat.CollectGift(Chat.myGifts[0]);
        answers[0](ResponseStatus.FailOther);
        Robot.Wait("Server failed to redeem clan gift(s).");
        // A failed attempt leaves the gift open, so Collect can be tapped a second time.
        Assert.False(Chat.myGifts[0].IsRedeemed);
        Robot.Tap("Collect");
        Robot.Wait(() => answers.Count == 2, "the second try");
        answers[1](ResponseStatus.Success);
        Robot.Wait("Awesome!");
        Robot.Wait("GenericPopup/500 Cash");
        // The 500 cash named in the popup come from the gift, the 3 items from the server's
        // answer. Both the mark and the items depend on that answer.
        Assert.Equal((true, 3), (Chat.myGifts[0].IsRedeemed, TQItemManager.instance!.GetUserItemCount(1)));

        // Adds a gift that can still expire, together with one whose receiver is somebody else.
        peer.Push(111, new ReceivedGiftResponseProto { UserGifts = { Gift(maple, "late"), new UserGiftProto { ReceiverUserUuid = "somebody else" } } });
        Robot.Wait("Collect");
        // The gift lasts 24 hours, so one day ends it and its button has to go without a tap.
        TQDate.delta += TQUtil.SECS_PER_DAY;
        Robot.WaitUntilGone("Collect");
        // Called directly, as the button is gone. The manager must turn it down without asking the
        // server, so the requests stay at 2.
        Chat.CollectGift(Chat.myGifts[1]);
        Robot.Wait("Trying to collect expired gifts.");
        Assert.Equal(2, answers.Count);
    }

    [Fact]
    public void An_invite_to_help_goes_when_the_server_agrees()
    {
        // Matches RecipientFacebookId of the invite below, which is how the invite is addressed to
        // this player.
        reply.Sender.FacebookId = "my face";
        reply.InvitesToMeForSlots.Add(new UserFacebookInviteForSlotProto
        {
            InviteUuid = "invite", Inviter = new() { MinUserProto = maple, FacebookId = "maple's face" }, RecipientFacebookId = "my face", TimeOfInvite = now, UserStructUuid = "residence", StructFbLvl = 1,
        });
        // Reads verdict at each request. The handler for private posts reads it, too, so one
        // change decides both the invite and the words sent with it.
        peer.On<AcceptAndRejectFbInviteForSlotsRequestProto>(_ => new AcceptAndRejectFbInviteForSlotsResponseProto { Status = verdict });
        StartInTown();
        Chat.GoToPrivateChat(maple);
        verdict = ResponseStatus.FailOther;
        Robot.Tap("PRIVATE Chat/Help");
        Robot.Wait(() => TQSwapableErrorPopup.IsBusy, "the refusal");
        Robot.Wait("PRIVATE Chat/Help");
        // The friendly words must not go out ahead of the server's consent, or Maple would be
        // promised help that was refused.
        Assert.DoesNotContain(Chat.AllPrivateChats, static chat => chat.Message.StartsWith("Happy to help!"));
        verdict = ResponseStatus.Success;
        Robot.Tap("PRIVATE Chat/Help");
        Robot.Wait(() => Chat.AllPrivateChats.Exists(static chat => chat.Message.StartsWith("Happy to help!")), "the words that go with it");
        Robot.WaitUntilGone("PRIVATE Chat/Help");
    }

    [Fact]
    public void A_call_for_revenge_that_is_refused_was_never_made_and_one_that_is_over_goes()
    {
        JoinBefore(UserClanStatus.Member);
        reply.RecentNBattles.Add([Defeat(maple), Defeat(otis, minutesAgo: 3)]);
        // Read when a request arrives: false gives a failure without a call, true gives a success
        // with a call named "call".
        var agreed = false;
        peer.On<BeginClanAvengingRequestProto>(asked => new BeginClanAvengingResponseProto
        {
            Status = agreed ? ResponseStatus.Success : ResponseStatus.FailOther,
            ClanAvengings = { agreed ? [new PvpClanAvengeProto { ClanAvengeUuid = "call", Attacker = maple, Defender = me, AvengeRequestTime = asked.ClientTime, DefenderClanUuid = "socks" }] : (PvpClanAvengeProto[])[] },
        });
        peer.On<EndClanAvengingRequestProto>(asked => new EndClanAvengingResponseProto { Status = ResponseStatus.Success, ClanAvengeUuids = { asked.ClanAvengeUuids } });
        StartInTown();
        var battle = Chat.battleHistory[0];
        battle.AvengeClicked();
        // The call is listed before any answer has come. This has to be checked at once, since the
        // refusal takes it away again.
        Assert.Single(Chat.clanAvenging);
        Robot.Wait("Server failed to begin clan avenge.");
        Assert.Empty(Chat.clanAvenging);
        // Undoing the call must also free the battle, which is used for the second attempt below.
        Assert.False(battle.ClanAvenged);

        agreed = true;
        battle.AvengeClicked();
        // Waits for the id and not just for an entry, because a call is listed before the server
        // has named it.
        Robot.Wait(() => Chat.clanAvenging is [{ clanAvengeUuid: "call" }], "the server's name for it");
        Assert.True(battle.ClanAvenged);
        // While one call is valid, another battle cannot start a second.
        Chat.battleHistory[1].AvengeClicked();
        Robot.Wait("You already have a valid clan avenge request. Try again later.");
        OpenChat(ChatMode.CLAN);
        Robot.Wait("I have been attacked by Maple Mo. Please avenge me!");
        Assert.False(Robot.Sees("Attack!"), "nobody avenges themselves");
        // A day ends the call, which must leave the open chat by itself, and the time left to
        // avenge the other battle is used up, too.
        TQDate.delta += TQUtil.SECS_PER_DAY;
        Robot.WaitUntilGone("I have been attacked by Maple Mo. Please avenge me!");
        Assert.False(TQChatBattleHistoryCell.TimeToAvenge(Chat.battleHistory[1]) > 0);
    }

    [Fact]
    public void News_comes_as_one_banner_but_not_the_players_own_words()
    {
        StartInTown();
        Robot.Run(1);
        // Sent without opening the chat, so a missing banner is owed to the sender being the
        // player and not to an open conversation.
        Chat.SendPrivateChatMessage("Well fought", me, "maple");
        Robot.Wait(() => Chat.hasPrivateChats, "the post");
        Robot.Run(0.5f);
        Assert.False(Robot.Sees("Private Chat Notification"));
        Assert.Equal("Bramble", TQChatManager.instance!.AllPrivateChats[0].Sender.Name);
        verdict = ResponseStatus.FailOther;
        Chat.SendPrivateChatMessage("Not sent", me, "maple");
        Robot.Wait(TQChatManager.NotSent);

        // Builds a private post from a stranger whose id and name are the same.
        TQChatObject From(string name) => new(new PrivateChatPostProto { Poster = new() { UserUuid = name, Name = name }, Recipient = me, Content = $"Hi from {name}", TimeOfPost = now });
        // Three senders make one banner: two are named and the rest are counted, so Ann, Bob and
        // Cid become "Ann, Bob, and 1 other".
        Chat.AddPrivateMessageNotification([From("Ann"), From("Bob"), From("Cid")]);
        Robot.Wait("You have new messages from Ann, Bob, and 1 other.");
        Robot.Wait("3 New Messages");
        Robot.WaitUntilGone("3 New Messages");
        // Sets the scene by hand, with no real battle, so that the next message arrives as it
        // would during one.
        TQWhiteboard.currSceneType = SceneType.PUZZLE;
        Write(otis, "Psst");
        // The two are the conversations with Maple and Otis. The three strangers were handed to
        // the banner alone and add none.
        Robot.Wait(() => Chat.AllPrivateChats.Count == 2, "the message");
        Robot.Run(0.5f);
        Assert.False(Robot.Sees("Private Chat Notification"), "nobody is called away from a battle");
        TQWhiteboard.currSceneType = SceneType.CITY;
        // Announces the return to the town, after which the banner held back during the battle
        // appears.
        TQActionManager.Scene.OnCity?.Invoke();
        Robot.Wait("Private Chat Notification/Psst");
        Robot.Run(0.5f);
        // The strip marks unread news and keeps the mark until the conversation has been opened
        // through the banner.
        Assert.True(Robot.Sees("Chat Strip/newchatline"));
        Robot.Tap("Private Chat Notification/Psst");
        Robot.Wait("Chat/Otis Oats");
        Robot.Wait(() => Chat.AllUnreadPrivateChats.Count == 0, "it to be read");
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("Chat/Otis Oats");
        Robot.WaitUntilGone("Chat Strip/newchatline");

        // Gifts are summed up, too: two of them give one banner, and tapping it opens the
        // conversation with the giver of the first.
        Chat.AddPrivateMessageNotification([new(Gift(maple)), new(Gift(otis, "another"))]);
        Robot.Tap("Sent you 2 gifts!");
        Robot.Wait("Chat/Maple Mo");
    }

    [Fact]
    public void News_stays_news_when_the_player_speaks_after_it()
    {
        JoinBefore(UserClanStatus.Member);
        StartInTown();
        Say(maple, "Soup?", ChatScope.Clan);
        Robot.Wait("Chat Strip/newchatline");
        // Comes after Maple's unread post. Looking at the latest post alone would find the
        // player's own words and drop the mark too early.
        Say(me, "Later.", ChatScope.Clan);
        Robot.Wait(() => Chat.clanChat.Count == 2, "the answer");
        Robot.Run(0.2f);
        Assert.True(Robot.Sees("Chat Strip/newchatline"));
    }

    [Fact]
    public void Whatever_players_write_is_only_text()
    {
        JoinBefore(UserClanStatus.Member);
        // Turns each odd text into a player who bears it as name, clan tag and clan name, with its
        // index as id.
        var people = odd.Select((name, i) => new MinimumUserProto { UserUuid = $"{i}", Name = name, AvatarMonsterId = 5, Clan = new() { Tag = name, Name = name } }).ToArray();
        foreach (var who in people)
        {
            // Gives every such player one entry of each kind: global, squad and private posts, a
            // gift, a call for revenge and a request for a donated team.
            reply.GlobalChats.Add(Post(who, who.Name));
            reply.ClanChats.Add(Post(who, who.Name));
            reply.Pcpp.Add(new PrivateChatPostProto { Poster = who, Recipient = me, Content = who.Name, TimeOfPost = now });
            reply.UserGifts.Add(Gift(who, who.UserUuid));
            reply.ClanData.ClanAvengings.Add(new PvpClanAvengeProto { ClanAvengeUuid = who.UserUuid, Attacker = who, Defender = who, AvengeRequestTime = now });
            reply.ClanData.ClanDonationSolicitations.Add(new ClanMemberTeamDonationProto { DonationUuid = who.UserUuid, ClanUuid = "socks", Solicitor = who, Msg = who.Name, TimeOfSolicitation = now });
        }
        StartInTown();
        // Opens every chat mode and scrolls far, so that entries outside the first view are drawn
        // as well. There is no Assert: the test passes if nothing throws.
        foreach (var mode in Enum.GetValues<ChatMode>())
        {
            OpenChat(mode);
            Robot.Wheel(new(600, 400), 10);
            Robot.Run(0.5f);
        }
        foreach (var who in people)
        {
            Chat.GoToPrivateChat(who);
            Robot.Run(0.3f);
            // Takes the same names and texts through the banner and the muting, then closes the
            // top popup so that the next round does not pile up on it.
            Chat.AddPrivateMessageNotification([new(Post(who, who.Name))]);
            Chat.MutePlayer(who);
            Robot.Run(0.3f);
            TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
        }
    }
}
