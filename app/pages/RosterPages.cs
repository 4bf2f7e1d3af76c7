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

    sealed class Opener(GoonScreenMode mode) : Component
    {
        protected override void OnStart() => TQGoonScreen.Open(mode);
    }
}
