/*
 * Drives the Zindle screen through team, sale, lock, healing and combination, and compares what
 * the client shows with what the server keeps. Open() adds three Zindles on the server, restarts
 * the game and opens a page; Change() and Kept() write and read the server's player. The client
 * often shows a change before the server has answered, so tests wait for the answer, and refusals
 * check that the change is undone. Ids are kept across restarts in place of objects, because a
 * restart loads new ones.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;

namespace Brindlecove.Tests;

/// <summary>The Zindle screen in the real game: a new player with Pipper and Plip in the team, and three more at home.</summary>
public class RosterScreenTests : TownGame
{
    static TQMonsterManager Roster => TQMonsterManager.instance!;

    static PZMonster Zindle(string uuid) => Roster.GetMonsterByMonsterUUID(uuid)!;

    static IEnumerable<string?> Team => Roster.userTeam.Select(zindle => zindle?.monster.DisplayName);

    /// <summary>
    /// Blocks until the server has made the change, so the next line can count on it. The client
    /// learns nothing of it before the next load.
    /// </summary>
    void Change(Action<Player> change) => Server.Do(turn => change(turn.PlayerOf(TQWhiteboard.localUser!.UserUuid))).Wait();

    /// <summary>What the server keeps of a Zindle; none once it is sold.</summary>
    FullUserMonsterProto? Kept(string uuid)
    {
        // Cloned inside the server's turn, so the caller holds a still picture that later turns
        // cannot alter.
        FullUserMonsterProto? kept = null;
        Change(player => kept = player.Roster.UsersMonsters.FirstOrDefault(zindle => zindle.UserMonsterUuid == uuid)?.Clone());
        return kept;
    }

    void Open(string page)
    {
        foreach (var (uuid, kind, level) in new[] { ("sprig", 13, 1), ("strong", 3, 50), ("spare", 4, 1) })
            Change(player => player.Roster.UsersMonsters.Add(new FullUserMonsterProto
            {
                UserMonsterUuid = uuid, UserUuid = player.Id, MonsterId = kind, CurrentLvl = level, CurrentHealth = 99_999, IsComplete = true,
            }));
        // The three were added on the server alone, and the page would not show them without a new
        // load.
        Restart();
        TQGoonScreen.Open(Enum.Parse<GoonScreenMode>(page));
    }

    static string Title => TQGoonScreen.instance!.Node.GetBelow<TQFunctionalTopIcon>()!.Text;

    static string NameOf(string uuid) => Zindle(uuid).monster.ShorterName;

    [Theory]
    [InlineData("TEAM")]
    [InlineData("SELECT_RESEARCH")]
    public void Escape_leads_back_to_the_map_from_which_it_was_opened(string page)
    {
        // The map is opened first so that it lies below the page, and Escape must uncover it
        // again.
        Robot.Tap("Battle");
        Robot.Wait("AttackMap");
        TQGoonScreen.Open(Enum.Parse<GoonScreenMode>(page));
        Robot.Run(1);
        Robot.Press(global::Engine.Key.Escape);
        Robot.Run(1);
        Assert.Equal("AttackMap", TQPopupManager.instance.top?.Node.Name);
    }

    [Fact]
    public void A_tap_brings_a_zindle_into_the_team_and_the_minus_home_again()
    {
        Open("TEAM");
        // Two members take 20 of 45. Sprig brings this to 30 below, so it costs 10.
        Assert.Equal("Team (20/45 POWER)", Title);
        // Strong, at level 50, does not join: the tap shows its details, and the third slot stays
        // empty.
        Robot.Tap(NameOf("strong"));
        Robot.Wait("ZindleInfo");
        Robot.Press(global::Engine.Key.Escape);
        Robot.WaitUntilGone("ZindleInfo");
        Assert.Null(Roster.userTeam[2]);

        Robot.Tap(NameOf("sprig"));
        // The server counts slots from 1 and userTeam from 0, so slot 3 there is index 2 here.
        Robot.Wait(() => Kept("sprig")!.TeamSlotNum == 3, "the server to agree");
        Assert.Same(Zindle("sprig"), Roster.userTeam[2]);
        Assert.Equal("Team (30/45 POWER)", Title);

        Robot.Tap("Slot 1/redsmallbutton");
        Robot.Wait(() => Roster.userTeam[0] is null, "Pipper to leave");
        Robot.Wait("Slot 1/Tap to Add");
        Restart();
        // The empty place stays where it was: nobody moves up, not even after a load.
        Assert.Equal([null, "Plip", Zindle("sprig").monster.DisplayName], Team);

        TQGoonScreen.Open(GoonScreenMode.TEAM);
        Robot.Tap("Slot 1/Add");
        // It does not matter who is chosen, but the server must have the same one in slot 1.
        Robot.Wait(() => Roster.userTeam[0] is { } chosen && Kept(chosen.monsterUUID)!.TeamSlotNum == 1, "somebody to join");
    }

    /// <summary>The game starts anew from what the server knows, rather than play on with another team.</summary>
    [Theory]
    [InlineData(EventProtocolRequest.CAddMonsterToBattleTeamEvent)]
    [InlineData(EventProtocolRequest.CRemoveMonsterFromBattleTeamEvent)]
    public void A_refused_change_of_the_team_does_not_look_like_one(EventProtocolRequest change)
    {
        Open("TEAM");
        // Team is worked out each time it is read, so without ToList() the old team would change
        // along with the new one.
        var team = Team.ToList();
        Server.Faults.Refuse(change);
        if (change == EventProtocolRequest.CAddMonsterToBattleTeamEvent) Roster.AddToTeam(Zindle("sprig"));
        else Roster.RemoveFromTeam(Roster.userTeam[0]!);
        // The change shows at once, before the answer, so there is something to take back.
        Assert.NotEqual(team, Team);
        Robot.Tap("Reconnect");
        Robot.Wait("LoadingScreen");
        WaitForTown();
        Assert.Equal(team, Team);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_member_who_is_beaten_or_busy_makes_room(int health)
    {
        // Health 0 is the beaten member, and health 1 with a healing item is the busy one.
        Open("TEAM");
        // Sprig fills the third slot. With a full team, Spare can get in only by taking somebody's
        // place.
        Robot.Tap(NameOf("sprig"));
        var idle = Roster.userTeam[0]!;
        idle.currHP = health;
        if (health > 0) idle.healingItem = new() { priority = 1 };
        Robot.Run(0.5f);
        Robot.Tap(NameOf("spare"));
        Robot.Wait(() => Roster.userTeam[0] == Zindle("spare"), "its place to be taken");
        // Slot 0 means at home, and the list of those at home must show the member again.
        Assert.Equal(0, idle.teamSlot);
        Assert.Contains(idle, TQTeamScreen.instance!.Node.GetBelow<TQMobsterGrid>()!.legitMonsters);
    }

    [Fact]
    public void What_an_evolution_lacks_leaves_no_red_on_the_next_page()
    {
        Open("PICK_EVOLVE");
        Robot.Run(1);
        Robot.Press(global::Engine.Key.Escape);
        Robot.Run(1);
        TQGoonScreen.Open(GoonScreenMode.TEAM);
        Robot.Run(1);
        // Cards may be used again from page to page, so the text colour must be back to the plain
        // style on each of them.
        Assert.All(TQGoonScreen.instance!.Node.GetBelow<TQMobsterGrid>()!.Cards, static card => Assert.Equal(Styles.Small.Color, card.Big.BottomText.Color));
    }

    [Fact]
    public void Zindles_are_sold_when_the_server_agrees_and_stay_in_the_queue_when_it_does_not()
    {
        Open("SELL");
        Robot.Tap(NameOf("sprig"));
        Robot.Tap(NameOf("strong"));
        Robot.Wait($"{Zindle("sprig").sellValue + Zindle("strong").sellValue}");
        Robot.Run(0.5f);
        Server.Faults.Refuse(EventProtocolRequest.CSellUserMonsterEvent);
        Sell();
        Robot.Wait("These Heroes could not be sold. Please try again.");
        // Nothing is lost by the refusal: both stay chosen, and all five, two in the team and
        // three at home, are still there.
        Assert.Equal(2, TQSellScreen.instance!.currSells.Count);
        Assert.Equal(5, Roster.userMonsters.Count);

        Sell();
        Robot.Wait(() => Title.StartsWith("Sell Heroes(3/"), "fewer to live here");
        Assert.Null(Kept("sprig"));
        Assert.Null(Roster.GetMonsterByMonsterUUID("strong"));
        Robot.Wait("Tap the Heroes you want to sell");

        // They bring more than fits into the vault.
        static void Sell()
        {
            // A sale takes three steps, as the warning about the full vault has to be confirmed.
            // Both attempts go through it.
            Robot.Tap("Sell");
            Robot.Wait("Cash vaults lack storage capacity");
            Robot.Tap("greenmenuoption");
        }
    }

    [Fact]
    public void A_lock_is_seen_where_the_player_is()
    {
        Open("SELL");
        // Set from code while the page is open, so the page has to follow by itself.
        Zindle("sprig").restricted = true;
        Robot.Wait("TQSellScreen/Locked");
        Zindle("sprig").restricted = false;
        Robot.WaitUntilGone("TQSellScreen/Locked");
        Robot.Tap(NameOf("sprig"));
        // Once unlocked it can be chosen again, and it is the one entry in the queue.
        Assert.Equal(Zindle("sprig"), Assert.Single(TQSellScreen.instance!.currSells).monster);
    }

    [Fact]
    public void A_refused_lock_and_a_refused_combination_are_taken_back()
    {
        Open("TEAM");
        Server.Faults.Refuse(EventProtocolRequest.CRestrictUserMonsterEvent);
        // Setting the property also asks the server, whose refusal turns it back to false.
        Zindle("sprig").restricted = true;
        Robot.Wait("This Hero could not be locked.");
        Assert.False(Zindle("sprig").restricted);

        // The server knows of no such Zindle, so it cannot put it together.
        Roster.UpdateOrAdd(new() { UserMonsterUuid = "made up", MonsterId = 1, NumPieces = 1, CurrentLvl = 1 });
        // Waits for both halves of the undoing: the Zindle is incomplete again, and its id is no
        // longer waiting to be finished.
        Robot.Wait(() => Zindle("made up") is { isComplete: false } && TQMonsterManager.monsterIdsToFinishCombining.Count == 0, "it to come apart again");
        Robot.Wait("Pipper could not be put together yet.");
        Robot.Run(1);
        // Checked once more after a while, to see that the refused request was not queued again.
        Assert.Empty(TQMonsterManager.monsterIdsToFinishCombining);
    }

    [Fact]
    public void Whoever_arrives_or_is_put_together_takes_their_place_while_the_player_looks_on()
    {
        Open("TEAM");
        var cards = TQTeamScreen.instance!.Node.GetBelow<TQMobsterGrid>()!;
        // The combination starts now, so one that takes five minutes soon reads 4M 59S.
        Roster.UpdateOrAddAll([new() { UserMonsterUuid = "new", MonsterId = 2, NumPieces = 2, CurrentLvl = 1, CurrentHealth = 99, CombineStartTime = TQUtil.timeNowMillis }]);
        Robot.Frames(2);
        Assert.Equal("new", cards.legitMonsters[^1].monsterUUID);
        Robot.Wait("Completes in: 4M 59S");
        Roster.RemoveMonster("spare");
        Robot.Frames(2);
        // The list is up to date after two frames, without reopening the page: Spare is gone and
        // the rest keep their order.
        Assert.Equal(["strong", "sprig", "new"], cards.legitMonsters.Select(zindle => zindle.monsterUUID));
    }

    [Fact]
    public void A_heal_that_ends_is_seen_where_the_player_is()
    {
        var me = TQWhiteboard.localUser!.UserUuid;
        var patient = Roster.userTeam[0]!.monsterUUID;
        Change(player =>
        {
            // The patient is hurt on the server and queued in a hospital, which is any building
            // with an id from 400 to 499. Both are needed, as low health alone would not end by
            // itself.
            player.Roster.UsersMonsters.First(zindle => zindle.UserMonsterUuid == patient).CurrentHealth = 1;
            player.Care.MonstersHealing.Add(new UserMonsterHealingProto
            {
                UserUuid = me, UserMonsterUuid = patient, UserHospitalStructUuid = player.Town.OwnerNormStructs.First(building => building.StructId is >= 400 and < 500).UserStructUuid, QueuedTimeMillis = TQUtil.timeNowMillis, Priority = 1,
            });
        });
        Open("TEAM");
        // A member in healing leaves its slot shown as open, and does not walk about the town.
        Robot.Wait("Slot 1/Slot Open");
        Assert.False(Strolls());
        Pass(TimeSpan.FromHours(1));
        Robot.Wait($"{Zindle(patient).monster.DisplayName} has finished healing!");
        Robot.Run(0.5f);
        Assert.False(Robot.Sees("Slot Open"));
        Assert.False(TQTeamScreen.instance!.Node.GetBelow<TQMobsterGrid>()!.FindCard(Zindle(patient))!.IsDark);
        Assert.True(Strolls());

        // The unit may be missing or merely hidden; either counts as not strolling.
        bool Strolls() => Town.playerUnits.TryGetValue(patient, out var unit) && unit.Node.Active;
    }

    [Fact]
    public void Who_leaves_the_team_for_good_leaves_its_icons()
    {
        var gone = Roster.userTeam[0]!;
        Robot.Wait($"TeamIcons/{gone.monster.DisplayName}");
        Roster.SellRequest([gone]);
        // One of the three slots was empty before, so a second empty icon appears when the sold
        // member goes.
        Robot.Wait("TeamIcons/Slot Empty#2");
        Assert.False(Robot.Sees($"TeamIcons/{gone.monster.DisplayName}"));
    }
}
