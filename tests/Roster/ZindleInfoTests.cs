/*
 * Plays the hero screens through the UI robot against a running game and server. The tests open a
 * popup, tap by label or picture name and wait for the picture or text that shows the outcome.
 * Where a choice has to last, Restart comes before the records are read.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Roster;

public class ZindleInfoTests : TownGame
{
    /// <summary>
    /// Looked up anew on each use, so after Restart it finds the hero in the present list, not an
    /// object from before. First throws if no Plip is owned.
    /// </summary>
    static PZMonster Plip => TQMonsterManager.instance!.userMonsters.First(zindle => zindle.monster.DisplayName == "Plip");

    [Fact]
    public void Another_face_can_be_picked_on_the_players_own_profile()
    {
        // Differs from the present avatar, so the last assertion cannot hold without a change.
        var other = TQMonsterManager.instance!.userMonsters.First(zindle => zindle.monster.MonsterId != TQWhiteboard.localUser!.AvatarMonsterId).monster;
        TQProfilePopup.Open(TQWhiteboard.localUser!.UserUuid);
        Robot.Tap("Change Avatar");
        Robot.Tap($"BattleItems/{other.DisplayName}");
        Robot.WaitUntilGone("SELECT AN AVATAR");
        Restart();
        Assert.Equal(other.MonsterId, TQWhiteboard.localUser.AvatarMonsterId);
    }

    [Fact]
    public void Only_the_first_lock_asks_but_every_new_face_does()
    {
        TQGoonInfoPopup.Open(Plip);
        Robot.Tap("Lock");
        Robot.Wait("Lock Hero?");
        Robot.Tap("greenmenuoption");
        Robot.Wait("lockedactive");
        // From here the lock goes off and on again with no question answered in between.
        Robot.Tap("ZindleInfo/Lock");
        Robot.Wait("lockedinactive");
        Robot.Tap("ZindleInfo/Lock");
        Robot.Wait("lockedactive");
        Robot.Tap("Avatar");
        Robot.Wait("Would you like to make Plip your avatar?");
        Robot.Tap("Yup!");
        Robot.Wait("avataractive");
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("ZindleInfo");
        Robot.Wait("Strength/plipCard");
        Restart();
        Assert.True(Plip.restricted);
        Assert.Equal(Plip.monster.MonsterId, TQWhiteboard.localUser!.AvatarMonsterId);
    }

    [Fact]
    public void A_refused_face_is_not_kept()
    {
        // Has to be set before the tap, because the refusal is the server's answer to that
        // request.
        Server.Faults.Refuse(EventProtocolRequest.CSetAvatarMonsterEvent);
        TQGoonInfoPopup.Open(Plip);
        Robot.Tap("Avatar");
        Robot.Tap("Yup!");
        Robot.Wait("This Hero could not become your avatar.");
        Robot.Wait("avatarinactive");
    }
}
