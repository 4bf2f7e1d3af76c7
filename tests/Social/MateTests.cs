/*
 * Plays through help, gifts, loans and revenge among squad mates whom the server itself provides,
 * without a second connection. Each test starts with JoinSquad, which makes the player strong,
 * adds the house and joins a squad from the shipped content. Time is then moved with Pass, or the
 * state is changed inside a server turn, and a restart brings the game up to date before the Robot
 * uses the chat. Several tests look at the outcome in the server's data as well as in the game.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Social;

/// <summary>Help and revenge from their call to their end, with the server that the game ships with.</summary>
public sealed class MateTests : TownGame
{
    /// <summary>
    /// Static, so the content is loaded once and shared by the tests of this class. They use it to
    /// look up squads, rivals and gifts.
    /// </summary>
    static readonly Content Content = Content.Load(ServerOptions.ShippedContent);

    /// <summary>
    /// Set by JoinSquad and used in the server turns, so a test has to call JoinSquad before it
    /// reads this.
    /// </summary>
    string me = "";

    /// <summary>
    /// xUnit builds a new instance for each test, so each one starts from the same seed, whichever
    /// ran before.
    /// </summary>
    public MateTests() => Chance.Seed(7);

    async Task JoinSquad()
    {
        me = TQWhiteboard.localUser!.UserUuid;
        // A squad that takes members without a request, as the wait below expects to be in at
        // once, with no leader to approve.
        var squad = Content.Own.Rivals.Clans.First(clan => !clan.RequestToJoinRequired).ClanUuid;
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            player.User.Level = 10;
            // A team that nobody beats.
            foreach (var zindle in player.Roster.UsersMonsters) (zindle.CurrentLvl, zindle.CurrentHealth) = (15, turn.Content.Monsters[zindle.MonsterId].LvlInfo[^1].Hp);
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = "house", StructId = 1100, IsComplete = true, Coordinates = new() { X = 3, Y = 3 } });
        });
        // Level, team and house were changed on the server alone. The game has to load them before
        // it asks to join.
        Restart();
        UWSNetworkManager.Instance.SendRequest(new RequestJoinClanRequestProto { Sender = TQWhiteboard.localMup, ClanUuid = squad }, EventProtocolRequest.CRequestJoinClanEvent);
        Robot.Wait(() => TQClanManager.instance!.isInClan, "the squad");
    }

    [Fact]
    public async Task Mates_are_helped_from_the_chat()
    {
        await JoinSquad();
        // The mates need time to call for help. The check after the restart makes sure that there
        // is something to tap.
        Pass(TimeSpan.FromHours(15));
        Restart();
        Assert.NotEmpty(TQClanManager.clanHelpUtil!.GetAllHelpableClanHelps());
        TQChatManager.instance!.GoToClanChat();
        Robot.Run(1);
        Robot.Tap("Help All");
        Robot.WaitUntilGone("Help All");
        AwaitAnswers();
        var helped = 0;
        // The game's list could be emptied without the server having heard of it, so the helper is
        // looked for in the server's data too.
        await Server.Do(turn => helped = Squad.Of(turn, turn.PlayerOf(me))!.Data.ClanHelpings.Count(help => help.HelperUuids.Contains(me)));
        Assert.True(helped > 0);
        Assert.Empty(TQClanManager.clanHelpUtil!.GetAllHelpableClanHelps());
    }

    [Fact]
    public async Task A_mates_gift_fills_what_room_there_is()
    {
        await JoinSquad();
        // The limit is read from the game here, since the server turn below needs it to leave room
        // for exactly 1 cash.
        var (mate, full) = ("", TQResourceManager.maxes[ResourceType.Cash]);
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            player.User.Cash = full - 1;
            var giver = turn.PlayerOf(Squad.Of(turn, player)!.Members.First(member => member.UserUuid != me).UserUuid);
            mate = giver.User.Name;
            Presents.Send(turn, giver, Content.Own.GiftRewards[0].GiftId);
            // The gift just sent is the last in the list. Its content is replaced by 500 cash, so
            // that the popup's text and the sum are known: of the 500 only 1 fits, and full - 1
            // becomes full.
            player.Presents.UserGifts[^1].Reward = new() { Typ = RewardProto.Types.RewardType.Cash, Amt = 500 };
        });
        Restart();
        TQChatManager.instance!.GoToClanChat();
        Robot.Run(1);
        Robot.Tap("Chat/Message");
        Robot.Type("Who was that?");
        Robot.Press(Key.Enter);
        Robot.Wait("CLAN Chat/Who was that?");
        Robot.Tap("Private Tab");
        Robot.Run(0.5f);
        Robot.Tap($"Chat/{mate}");
        Robot.Tap("Collect");
        Robot.Wait("GenericPopup/500 Cash");
        AwaitAnswers();
        Assert.Equal(full, Cash);
    }

    [Fact]
    public async Task A_mate_is_lent_a_Zindle()
    {
        await JoinSquad();
        Pass(TimeSpan.FromHours(15));
        Restart();
        TQChatManager.instance!.GoToClanChat();
        Robot.Run(1);
        ScrollTo("Donate");
        Robot.Tap("Donate");
        Robot.Tap("BattleItems/Plip");
        // JoinSquad gave the player's Zindles the health of their last level, so one at 0 shows
        // that the loan went through.
        Robot.Wait(() => TQMonsterManager.instance!.userMonsters.Exists(static zindle => zindle.currHP == 0), "the mate to have it");
    }

    /// <summary>Back to where the middle of the chat has it.</summary>
    static void ScrollTo(string name)
    {
        // Stops when the widget is in sight with its top edge above 120, or after 60 turns of the
        // wheel. Sees comes first, so Wait is asked only for something that is there. Running out
        // of turns is not reported here; the caller's next Tap has to find the widget.
        for (var i = 0; i < 60 && !(Robot.Sees(name) && Robot.Wait(name).Get<Widget>()!.ToScreen(default).Y < 120); i++)
        {
            Robot.Wheel(new(600, 300), 1);
            Robot.Run(0.5f);
        }
    }

    [Fact]
    public async Task Mates_avenge_a_lost_town()
    {
        await JoinSquad();
        await Server.Do(turn =>
        {
            // The rival is one whose Clan is 0 in the content. It attacks and wins, which puts a
            // lost defense into the player's log.
            var (player, rival) = (turn.PlayerOf(me), turn.PlayerOf(Content.Own.Rivals.Players.First(rival => rival.Clan == 0).UserUuid));
            turn.Settle(rival, turn.Offer(player, rival), won: true, turn.Now, (0, 0));
        });
        Restart();
        var chat = TQChatManager.instance!;
        chat.GoToDefensiveLog();
        Robot.Run(1);
        Robot.Tap("Your Defense Lost");
        Robot.Tap("Avenge!");
        Robot.Wait("Avenged");
        // The entry may be in the list before it has an id. A filled id shows that the server has
        // answered.
        Robot.Wait(() => chat.clanAvenging.Exists(static call => call.IsMine && call.clanAvengeUuid.Length > 0), "the squad to hear of it");
        // One hour passes in steps of a minute with a server beat after each, so the mates get
        // many chances to act instead of one after a long jump.
        for (var i = 0; i < 60; i++)
        {
            Pass(TimeSpan.FromMinutes(1));
            await Server.Beat();
        }
        Robot.Wait(() => chat.AllPrivateChats.Exists(static post => post.Message.Contains("avenge")), "what came of it");
    }

    [Fact]
    public async Task A_mate_is_avenged_once()
    {
        await JoinSquad();
        // Whether a mate calls for revenge depends on what happens in the squad, so 15 hours are
        // added until there is a call that the player can still attack for.
        while (!TQChatManager.instance!.clanAvenging.Exists(static call => call.IsValid && call.CanAttack))
        {
            Pass(TimeSpan.FromHours(15));
            Restart();
        }
        var chat = TQChatManager.instance;
        chat.GoToClanChat();
        Robot.Run(1);
        ScrollTo("Attack!");
        Robot.Tap("Attack!");
        Robot.Wait("Opponent/Attack!");
        // Kept while the opponent is on the screen, because the checks after the fight need the
        // defender and the call.
        var call = TQWhiteboard.clanAvenging!;
        Robot.Run(1);
        Robot.Tap("Opponent/Attack!");
        Fight(until: "Hooray!", gems: 2000);
        Robot.Run(1);
        Robot.Tap("Hooray!");
        WaitForTown();
        AwaitAnswers();
        var written = "";
        await Server.Do(turn => written = turn.Talk(me, call.defender.UserUuid).Newest<Post>(1)[0].Text);
        Assert.StartsWith("I have successfully avenged you", written);
        // Looked up again by IsEqual, so the check reads the entry now in the list and not the one
        // kept from before the fight.
        Assert.False(chat.clanAvenging.Find(call.IsEqual)!.CanAttack);
    }
}
