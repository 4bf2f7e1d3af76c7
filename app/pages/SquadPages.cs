/*
 * Builds a town whose player leads a squad, and opens the popups of squad life over it. Make fills
 * a start-up message with the squad, the membership and the open requests for help, and passes it
 * to SampleTown, which hands it to the managers. The three pages go through Open, which makes that
 * town before it runs the action that shows the popup.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>What needs no server of a player's life in a squad: requests for help, and Zindles to lend.</summary>
static class SquadPages
{
    const string Squad = "socks";

    [Page("SquadHelp")]
    static Node Help() => Open(static () => TQClanPopup.Instance.Open());

    [Page("LendHero")]
    static Node Lend() => Open(static () => ItemSelectionPopup.Instance.InitWithDonation(new() { DonationUuid = "wish", PowerAvailability = 45, Solicitor = Mate("Otis Oats", 9) }));

    [Page("RequestHero")]
    static Node Request() => Open(static () => new TQDonateRequestPopup().InitWithMessage("Requests a Hero"));

    /// <summary>The town of somebody who has been in a squad for some time.</summary>
    public static Node Make()
    {
        var startup = SamplePlayer.Startup();
        var me = new MinimumUserProto { UserUuid = "me", Name = "Pickle", AvatarMonsterId = 3 };
        startup.Sender.Clan = new() { ClanUuid = Squad, Name = "Odd Socks", Tag = "SOCKS", Description = "No pairs allowed. Left feet only.", ClanIconId = 14 };
        startup.UserClanInfo.Add(new FullUserClanProto { UserUuid = "me", ClanUuid = Squad, Status = UserClanStatus.Leader });
        // The first two requests are the player's own, the others come from squad mates, so both
        // kinds are in the list.
        startup.ClanData = new()
        {
            ClanHelpings =
            {
                Help(me, GameActionType.PerformingResearch, 1102, "research 1102", 3), Help(me, GameActionType.Heal, 14, "Snoopire", 1),
                Help(Mate("Maple Mo", 5), GameActionType.Evolve, 12, "a", 7), Help(Mate("Otis Oats", 9), GameActionType.PerformingResearch, 1012, "b", 4),
                Help(Mate("Bramblina", 12), GameActionType.MiniJob, 5, "c", 9), Help(Mate("Sir Naps", 18), GameActionType.CreateBattleItem, 1, "d", 2),
                Help(Mate("Toffeepaws", 14), GameActionType.Heal, 14, "e", 5), Help(Mate("Toffeepaws", 14), GameActionType.Heal, 21, "f", 5), Help(Mate("Rhubarb Rob", 21), GameActionType.UpgradeStruct, 702, "g", 0),
            },
        };
        return SampleTown.Make(startup, SamplePlayer.Buildings);
    }

    /// <summary>
    /// Takes an action rather than a popup, so that the popup's Instance is not touched until the
    /// town and its managers are there.
    /// </summary>
    static Node Open(Action open)
    {
        var town = Make();
        open();
        return town;
    }

    /// <summary>
    /// The name doubles as the id, so the two requests of Toffeepaws belong to one user.
    /// </summary>
    static MinimumUserProto Mate(string name, int avatar) => new() { UserUuid = name, Name = name, AvatarMonsterId = avatar };

    /// <summary>
    /// The number of helpers also sets the age of the request: 3 helpers make three ids, "mate 0"
    /// to "mate 2", and a request three minutes old; 0 makes a new one without helpers. Keep it at
    /// or below the 11 of MaxHelpers.
    /// </summary>
    static ClanHelpProto Help(MinimumUserProto who, GameActionType action, int staticDataId, string uuid, int helpers) => new()
    {
        ClanHelpUuid = uuid, ClanUuid = Squad, Mup = who, HelpType = action, StaticDataId = staticDataId, UserDataUuid = uuid, MaxHelpers = 11, Open = true, TimeRequested = TQUtil.timeNowMillis - helpers * 60_000,
        HelperUuids = { Enumerable.Range(0, helpers).Select(static helper => $"mate {helper}") },
    };
}
