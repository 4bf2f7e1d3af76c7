/*
 * Checks the state that TQWhiteboard keeps about the player and the session, and how it writes
 * times and numbers. Server messages change this state piece by piece: a new player or clan shows
 * in the short reference localMup, and a pushed player replaces the old one except for a league
 * that it lacks. A new startup clears what belonged to the last session, while the tutorial
 * constants stay.
 */
using Com.Sorvik.Proto;
using HelpConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ClanHelpConstants;
using StartupStatus = Com.Sorvik.Proto.StartupResponseProto.Types.StartupStatus;

namespace Brindlecove.Tests.Core;

public class WhiteboardTests : GameFixture
{
    [Fact]
    public void The_short_reference_follows_the_player()
    {
        TQWhiteboard.localUser = new FullUserProto { UserUuid = "me", Name = "Ada", AvatarMonsterId = 4 };
        Assert.Null(TQWhiteboard.localMup!.Clan);
        // The clan comes in apart from the player, and localMup has to bring both together.
        TQWhiteboard.FullClanUpdate(new FullClanProto { ClanUuid = "squad", Tag = "SQ" });
        var mup = TQWhiteboard.localMup!;
        Assert.Equal(("me", "Ada", 4, "SQ"), (mup.UserUuid, mup.Name, mup.AvatarMonsterId, mup.Clan!.Tag));
        // Null means that the player has no clan any more, so the reference must lose it too.
        TQWhiteboard.MinimumClanUpdate(null);
        Assert.Null(TQWhiteboard.localMup.Clan);
    }

    [Fact]
    public void A_pushed_player_without_a_league_keeps_the_league()
    {
        TQWhiteboard.localUser = new FullUserProto { PvpLeagueInfo = new() { LeagueId = 3 } };
        // The name shows that the player was replaced; the league 3 has to be carried over from
        // the old one.
        TQWhiteboard.UpdateUser(new FullUserProto { Name = "new" }, 0);
        Assert.Equal(("new", 3), (TQWhiteboard.localUser.Name, TQWhiteboard.localUser.PvpLeagueInfo.LeagueId));
        TQWhiteboard.UpdateUser(new FullUserProto { PvpLeagueInfo = new() { LeagueId = 4 } }, 0);
        Assert.Equal(4, TQWhiteboard.localUser.PvpLeagueInfo.LeagueId);
    }

    [Fact]
    public void A_new_start_replaces_what_the_last_one_left()
    {
        // These are added after the startup of the fixture, so it takes the Start below to read
        // them. Of two entries for the same help type the later one counts.
        Constants.ClanHelpConstants.Add(new HelpConstants { HelpType = GameActionType.Heal, AmountRemovedPerHelp = 1 });
        Constants.ClanHelpConstants.Add(new HelpConstants { HelpType = GameActionType.Heal, AmountRemovedPerHelp = 2 });
        var tutorial = new StartupResponseProto.Types.TutorialConstants();
        Start(new()
        {
            StartupStatus = StartupStatus.TutorialNotFinished,
            TutorialConstants = tutorial,
            CompletedTasks = { new UserTaskCompletedProto { TaskId = 1 } },
            StaticDataStuffProto = new() { StructureItemPrices = { new ItemGemPriceProto { ItemId = 1 } } },
        });
        TQWhiteboard.SetBattleEndValues("won", false);
        // The same key a second time has to replace the value and not fail.
        TQWhiteboard.SetBattleEndValues("won", true);
        // Scene and loading flag get values that differ from those after a start, or the reset
        // would not show.
        TQWhiteboard.currSceneType = SceneType.PUZZLE;
        TQWhiteboard.isLoadingTask = true;
        Assert.Equal(2, TQWhiteboard.healClanHelpConstant!.AmountRemovedPerHelp);
        Assert.Equal(true, TQWhiteboard.BattleEndValues["won"]);

        Start(new() { StartupStatus = StartupStatus.UserInDb, TutorialConstants = new() });
        // This start is not one with an unfinished tutorial, so its own TutorialConstants are
        // passed over and the very same earlier object stays.
        Assert.Same(tutorial, TQWhiteboard.tutorialConstants);
        Assert.Equal(SceneType.CITY, TQWhiteboard.currSceneType);
        Assert.False(TQWhiteboard.isLoadingTask);
        Assert.Empty(TQWhiteboard.BattleEndValues);
        Assert.Empty(TQWhiteboard.UserTasksCompletedList);
        // The fixture fills in an empty bundle for this start, so the price of the first one has
        // to be gone.
        Assert.Empty(TQWhiteboard.staticItemPricesDictionary);
    }

    /// <summary>
    /// 90,061 seconds are a day, an hour, a minute and a second; without days the hours run on to
    /// 25. Minutes and seconds of zero leave their place empty, and a negative time reads as zero.
    /// </summary>
    [Theory]
    [InlineData(90_061, true, "1d:1:1:1")]
    [InlineData(3_600, true, "0d:1::")]
    [InlineData(90_061, false, "0d:25:1:1")]
    [InlineData(-1, true, "00:00:00")]
    public void Times_read(int seconds, bool withDays, string expected) =>
        Assert.Equal(expected, TQWhiteboard.convertTimeToString(seconds, withDays));

    /// <summary>
    /// The rest is cut off, not rounded: 1,999,999 stays at 1M.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1_000, "1K")]
    [InlineData(1_999_999, "1M")]
    [InlineData(2_000_000_000, "2B")]
    public void Numbers_read(int number, string expected) => Assert.Equal(expected, TQWhiteboard.shortenNumber(number));
}
