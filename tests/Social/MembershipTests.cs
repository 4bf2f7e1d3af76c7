/*
 * Takes the player through applying, joining, promotion, leaving, being booted and paying for a
 * squad, while other players act on the same server over raw connections. The tests drive the
 * game's window with the Robot and let the others send their requests with Ask. A Take on such a
 * connection shows what the other side was told. BuildHouse and Other from SquadTown prepare the
 * town and the players; Found and FoundOwn create the squads.
 */
using Brindlecove.App;
using Brindlecove.Tests.Server;
using Com.Sorvik.Proto;
using Engine;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.UserClanStatus;

namespace Brindlecove.Tests.Social;

/// <summary>Into a squad, up its ranks and out again, with others who play at the same time.</summary>
public class MembershipTests : SquadTown
{
    static UserClanStatus Rank => TQClanManager.CurrentClanStatus;

    [Fact]
    public async Task Who_applies_can_take_it_back_is_refused_by_one_and_taken_by_another()
    {
        await BuildHouse();
        await using var knitters = await Other();
        await using var bakers = await Other();
        await Found(knitters, "Knitters", byRequest: true);
        await Found(bakers, "Bakers", byRequest: true);
        Robot.Tap("Squad");
        // Asking, taking back and asking again leaves one open request at each squad. The wait for
        // Cancel makes sure that the last request was answered before the next squad is searched.
        foreach (var squad in (string[])["Knitters", "Bakers"])
        {
            Search(squad);
            Robot.Tap($"{squad}/Request");
            Robot.Tap($"{squad}/Cancel");
            Robot.Tap($"{squad}/Request");
            Robot.Wait($"{squad}/Cancel");
        }
        // The refusal comes first, so it must leave the request to the Bakers in force.
        await Answer(knitters, accept: false);
        await Answer(bakers, accept: true);
        Robot.Wait("TQClanDetailScreen/Bakers");
        Robot.Wait("MY SQUAD");
        // The icon 4 is the one that Found gives. User, whiteboard and rank are separate places in
        // the game, and all three must have followed the leader's answer.
        Assert.Equal((4, "Bakers", Member), (TQWhiteboard.localUser!.Clan.ClanIconId, TQWhiteboard.localMup!.Clan.Name, Rank));
        Restart();
        Assert.Equal(("Bakers", Member), (TQWhiteboard.localMup!.Clan.Name, Rank));
    }

    [Fact]
    public async Task Ranks_change_in_both_games_until_the_player_is_booted()
    {
        await BuildHouse();
        FoundOwn();
        Robot.Wait("TQClanDetailScreen/Edit");
        Assert.Equal(Leader, Rank);
        // Alone, the leader may end it.
        Robot.Tap("TQClanDetailScreen/Leave");
        Robot.Wait("Delete?");
        Robot.Tap("Cancel");
        await using var mate = await Other("Purl");
        await Join(mate);
        // Whoever comes is seen at once, and may lead before the player leaves.
        Robot.Wait("Purl");
        Robot.Tap("TQClanDetailScreen/Leave");
        // With Purl in the squad, the same button that offered to delete it a moment ago now asks
        // for a new leader first.
        Robot.Wait("You must transfer ownership before leaving this squad.");
        Robot.Tap("Ok");
        Robot.Run(0.5f);
        Robot.Tap("Purl/Options");
        Robot.Tap("Purl/Promote to Captain");
        // Read from the mate's connection, which proves that the server passed the new rank on and
        // the game did not just show it.
        Assert.Equal(Captain, (await mate.Take<PromoteDemoteClanMemberResponseProto>()).UserClanStatus);
        Robot.Tap("Purl/Options");
        Robot.Tap("Purl/Transfer Leadership");
        Robot.Tap("Transfer");
        Robot.Wait("Purl/Squad Leader");
        // Handing over the lead leaves the player as JuniorLeader, not as plain Member. The next
        // step needs this, as it takes that rank away.
        Assert.Equal(JuniorLeader, Rank);

        await mate.Ask<PromoteDemoteClanMemberResponseProto>(CPromoteDemoteClanMemberEvent, new PromoteDemoteClanMemberRequestProto { Sender = mate.Sender, VictimUuid = Me, UserClanStatus = Member });
        // The Edit button goes without any action by the player, as a sign that the change of rank
        // arrived. After that the options must be missing too.
        Robot.WaitUntilGone("TQClanDetailScreen/Edit");
        Assert.False(Robot.Sees("Purl/Options"));
        await mate.Ask<BootPlayerFromClanResponseProto>(CBootPlayerFromClanEvent, new BootPlayerFromClanRequestProto { Sender = mate.Sender, PlayerToBootUuid = Me });
        Robot.Wait("CREATE SQUAD");
        Assert.Equal(("", null), (TQClanManager.userClanUuid, TQWhiteboard.localUser!.Clan));
        // The one who was left behind can be joined again.
        Search("Knitters");
        Robot.Tap("Knitters/Join");
        Robot.Wait("TQClanDetailScreen/Leave");
        // Purl now leads the Knitters, which need no request, so Join leads straight in and at the
        // lowest rank.
        Assert.Equal(Member, Rank);
    }

    [Fact]
    public async Task The_list_shows_what_the_player_can_do_now()
    {
        await BuildHouse();
        await using var bakers = await Other();
        await using var knitters = await Other();
        await Found(bakers, "Bakers", byRequest: true);
        await Found(knitters, "Knitters");
        Robot.Tap("Squad");
        Robot.Wait("Bakers/Request");
        Robot.Tap("Bakers");
        Robot.Tap("TQClanDetailScreen/Request");
        Robot.Wait("TQClanDetailScreen/Cancel");
        // Back from the details to the list, whose row must know of the request that was made in
        // the other screen.
        Robot.Press(Key.Escape);
        Robot.Wait("Bakers/Cancel");
        Robot.Tap("Knitters/Join");
        Robot.Wait("TQClanDetailScreen/Leave");
        Robot.Tap("BROWSE");
        Robot.Tap("Knitters/Leave");
        // The question about leaving is still open, so the player is a member and the Bakers' row
        // may offer neither button.
        Assert.False(Robot.Sees("Bakers/Cancel") || Robot.Sees("Bakers/Request"));
        Robot.Tap("GenericPopup/Leave");
        // Request and not Cancel: joining the Knitters has ended the earlier request to the
        // Bakers.
        Robot.Wait("Bakers/Request");
        // The squad ends while it is on the screen.
        await knitters.Ask<LeaveClanResponseProto>(CLeaveClanEvent, new LeaveClanRequestProto { Sender = knitters.Sender });
        // The founder was alone again after the player left, so leaving ended the squad. The row
        // is now out of date, and tapping it must remove it and keep the others.
        Robot.Tap("Knitters/Join");
        Robot.WaitUntilGone("Knitters");
        Robot.Wait("Bakers/Request");
    }

    [Fact]
    public async Task Whoever_is_asked_about_is_booted_although_the_rows_have_moved()
    {
        await using var first = await InSquadWith("Ann");
        await using var second = await Other("Ben");
        await using var third = await Other("Cat");
        await Join(second);
        await Join(third);
        Robot.Tap("Squad");
        Robot.Tap("Ben/Options");
        Robot.Tap("Ben/Boot From Squad");
        Robot.Wait("Boot Member?");
        // Ann leaves while the question about Ben is open, which shifts the rows. An answer tied
        // to the row's place would now hit the wrong member.
        await first.Ask<LeaveClanResponseProto>(CLeaveClanEvent, new LeaveClanRequestProto { Sender = first.Sender });
        Robot.WaitUntilGone("Ann");
        Robot.Tap("Boot");
        // Cat is told who was booted, so the name comes from the server and not from the player's
        // own list.
        Assert.Equal("Ben", (await third.Take<BootPlayerFromClanResponseProto>()).PlayerToBoot.Name);
        Robot.Wait("Cat/Options");
    }

    [Fact]
    public async Task Who_has_too_little_cash_pays_the_rest_in_gems_and_gets_all_back_from_a_refusal()
    {
        await using var other = await Other();
        // The name is taken before the player tries it, which makes the server refuse the player's
        // Knitters further down.
        await Found(other, "Knitters");
        await BuildHouse(cash: 700);
        // Noted before anything is paid, as the refusal must restore both sums.
        var (cash, gems) = (Cash, Gems);
        FoundOwn();
        PayRest();
        Robot.Tap("Okay");
        Robot.Wait(() => (Cash, Gems) == (cash, gems), "the money back");
        // All that was typed is still there.
        Robot.Tap("Knitters");
        Robot.Press(Key.A, withControl: true);
        Robot.Type("Purlers");
        Robot.Tap("Knit");
        Robot.Press(Key.A, withControl: true);
        Robot.Type("PURL");
        // The description is not typed again. Name and tag are replaced, since the first squad
        // uses both.
        Robot.Tap("2,000");
        PayRest();
        Robot.Wait("TQClanDetailScreen/Purlers");
        // The price is 2,000 and the player has 700, so 1,300 are missing. All the cash goes and
        // gems cover the rest.
        Assert.Equal(0, Cash);
        Assert.InRange(Gems, 0, gems - 1);

        static void PayRest()
        {
            Robot.Wait("MISSING 1,300 Cash");
            Robot.Run(0.5f);
            Robot.Tap("Gems/MenuButton");
        }
    }

    static async Task Answer(RawGame leader, bool accept)
    {
        // A leader may have got several requests from the same player. Any of them will do,
        // because only the sender's id is read.
        var asked = await leader.Take<RequestJoinClanResponseProto>();
        await leader.Ask<ApproveOrRejectRequestToJoinClanResponseProto>(CApproveOrRejectRequestToJoinClanEvent, new ApproveOrRejectRequestToJoinClanRequestProto
        {
            Sender = leader.Sender, RequesterUuid = asked.Sender.UserUuid, Accept = accept,
        });
    }
}
