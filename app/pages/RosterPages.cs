using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>The screen for all that is done with Zindles, for players with few, many and very many of them.</summary>
static class RosterPages
{
    [Page("Team", GoonScreenMode.TEAM, 40)]
    [Page("TeamOfTwo", GoonScreenMode.TEAM, 2)]
    [Page("TeamOf500", GoonScreenMode.TEAM, 500)]
    [Page("Sell", GoonScreenMode.SELL, 40)]
    [Page("Heal", GoonScreenMode.HEAL, 40)]
    static Node Make(GoonScreenMode mode, int zindles)
    {
        SamplePlayer.Make(zindles);
        // What is asked of the server stays unsent.
        if (UWSNetworkManager.Instance is null) Game.Root.Add(new UWSNetworkManager { Enabled = false });
        return new Node("Roster") { Components = { new Opener(mode) } };
    }

    /// <summary>Squad mates may lend one more; the first time one is asked, the second time one is there.</summary>
    [Page("TeamInSquad", false)]
    [Page("TeamWithGuest", true)]
    static Node InSquad(bool hasGuest)
    {
        var page = Make(GoonScreenMode.TEAM, 40);
        TQWhiteboard.localMup!.Clan = new() { ClanUuid = "squad", Name = "Crumb Club" };
        var guest = new UserMonsterSnapshotProto { MonsterForUserUuid = "guest", MonsterId = 6, CurrentLvl = 20, User = new() { Name = "Mabel" } };
        if (hasGuest) TQClanManager.instance!.teamDonations.Add(new() { Solicitor = TQWhiteboard.localMup, IsFulfilled = true, Donations = { guest } });
        return page;
    }

    /// <summary>The player has drawn a face; the second time a lock is in the hand.</summary>
    [Page("DefenceBoard", false), Page("DefenceBoardDrag", true)]
    static Node Defence(bool isDragging)
    {
        const string face = "........." + "........." + "..2...21." + "........." + "....4...." + ".1.....1." + "..1...1.." + "...111..." + ".........";
        var startup = SamplePlayer.Startup();
        startup.UserPvpBoardObstacles.Add(face.Select((kind, i) => (kind, i)).Where(one => one.kind != '.')
            .Select(one => new UserPvpBoardObstacleProto { UserPvpBoardObstacleId = one.i + 1, ObstacleId = one.kind - '0', PosX = one.i % 9, PosY = one.i / 9 }));
        SampleTown.Make(startup, [.. SamplePlayer.Buildings.Except([1201]), 1204]);
        if (UWSNetworkManager.Instance is null) Game.Root.Add(new UWSNetworkManager { Enabled = false });
        var page = new Node("Roster") { Components = { new Opener(GoonScreenMode.BOARD_BUILDER) } };
        if (isDragging) page.Components.Add(new Dragger());
        return page;
    }

    sealed class Dragger : Component
    {
        protected override void OnStart() =>
            After(0.3f, static () => ((TQBoardBuilderScreen)TQGoonScreen.instance!.currentScreenComponent!).PickUp(TQDataManager.instance.Get<PvpBoardObstacleProto>(2)!).Place = new(-90, 40));
    }

    sealed class Opener(GoonScreenMode mode) : Component
    {
        protected override void OnStart() => TQGoonScreen.Open(mode);
    }
}
