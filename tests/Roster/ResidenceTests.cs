/*
 * Checks that bonus slots in the residence are granted once, whether they are bought with gems or
 * come from friends' invites. Residence and Hired read the building as the client has it now, and
 * a Restart() replaces that with what the server has kept. The tests disturb the purchase with a
 * slow server, a refusal, or invites that were accepted before the game started.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Roster;

/// <summary>More room in the new player's residence of level 1, with the real server. Its first level is free, or takes one friend.</summary>
public class ResidenceTests : TownGame
{
    /// <summary>
    /// Searched for at each use, because a Restart() builds the town anew and an old reference
    /// would no longer belong to it.
    /// </summary>
    static TQBuilding Residence => Find("Residence");

    static int Hired => Residence.userStructProto!.FbInviteStructLvl;

    /// <summary>
    /// Stops at the page with the offers, with nothing bought yet. It needs the town in view, since
    /// it starts by selecting the building there.
    /// </summary>
    static void OpenHirePage()
    {
        Town.SetSelectedBuilding(Residence);
        Robot.Tap("TaskBar/Bonus Slots");
        Robot.Tap("Pillow Fluffer");
        Robot.Wait("Earn 2 Residence Slots");
    }

    [Fact]
    public void Gems_make_room_once_however_often_they_are_offered()
    {
        var room = TQWhiteboard.maxInventorySlots;
        // The slow answer keeps the first purchase open while the second tap arrives.
        Server.Faults.Delay = TimeSpan.FromMilliseconds(200);
        OpenHirePage();
        Robot.Tap("HireWithGems");
        // Taps a point on the screen and not a name, so the second tap lands whether or not the
        // button can still be found.
        Robot.Tap(new System.Numerics.Vector2(722, 512));
        Robot.Wait("You have hired a Pillow Fluffer.");
        // One level and 2 slots, although there were two taps. The same line after the Restart()
        // asks this of the server's state.
        Assert.Equal((1, room + 2), (Hired, TQWhiteboard.maxInventorySlots));
        Robot.Press(Key.Escape);
        Robot.Wait("Requires a level 2 residence");
        Server.Faults.Delay = default;
        Restart();
        Assert.Equal((1, room + 2), (Hired, TQWhiteboard.maxInventorySlots));
    }

    [Fact]
    public void A_refusal_takes_the_room_back()
    {
        Server.Faults.Refuse(EventProtocolRequest.CIncreaseMonsterInventorySlotEvent);
        OpenHirePage();
        Robot.Tap("HireWithGems");
        Robot.Wait("The bonus slots could not be added. Try again!");
        Assert.Equal(0, Hired);
        // The refusal was for one request, so the same button must work again without the page
        // being reopened.
        Robot.Tap("HireWithGems");
        Robot.Wait("You have hired a Pillow Fluffer.");
        Assert.Equal(1, Hired);
    }

    [Fact]
    public async Task A_friend_who_agreed_while_the_player_was_away_counts_once()
    {
        var (me, residence) = (TQWhiteboard.localUser!.UserUuid, Residence.structUUID);
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            player.User.FacebookId = "me";
            player.Town.OwnerNormStructs.Single(building => building.UserStructUuid == residence).StructId = 701;
            // Both friends have accepted, but for different levels: "one" for level 1 and "two"
            // for level 2.
            foreach (var (friend, level) in (ReadOnlySpan<(string, int)>)[("one", 1), ("two", 2)])
                player.Roster.InvitesFromMeForSlots.Add(new UserFacebookInviteForSlotProto
                {
                    InviteUuid = friend, Inviter = new() { FacebookId = "me", MinUserProto = new() { UserUuid = me } }, RecipientFacebookId = friend, TimeOfInvite = 1, TimeAccepted = 2, UserStructUuid = residence, StructFbLvl = level,
                });
        });
        // Accepted invites are loaded at every start, so a second or third start would show it if
        // they were counted again.
        for (var i = 0; i < 3; i++)
        {
            Restart();
            Robot.Run(1);
            // The second level needs two friends, and only one has agreed.
            Assert.Equal((1, 2), (Hired, TQResidenceManager.GetAcceptedInvites().Count));
        }
    }
}
