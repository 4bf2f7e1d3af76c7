using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using Talcor;
using Talcor.Analytics;
using Talcor.Analytics.Providers;

namespace Brindlecove.Tests.Analytics;

/// <summary>What the statistics hear of a game with the real server.</summary>
public class ReportTests : TownGame
{
    readonly Statistics heard = new();

    public ReportTests() => (Platform.Analytics, Platform.SecondAnalytics, Platform.Publisher) = (heard, heard, heard);

    [Fact]
    public void A_session_is_told_from_its_first_start_to_the_closed_window()
    {
        Assert.Equal(["newPlayer", "install", "clientDevice"], heard.Names.Distinct().Take(3));
        Assert.True(heard.Names.IndexOf("sessionStart") > heard.Names.IndexOf("clientDevice"));
        Assert.Equal((1, 1), (heard.Names.Count(name => name == "startDLC"), heard.Names.Count(name => name == "endDLC")));
        Assert.Equal(TQWhiteboard.localMup!.UserUuid, heard.UserId);
        Assert.Equal(heard.UserId, heard.Player!.UserId);
        heard.Events.Clear();
        Reopen();
        Assert.Equal(["sessionEnd", "clientDevice", "sessionStart"], heard.Names.Where(name => name is not "attribution").Distinct().Take(3));
        Assert.Equal(2, heard.Events.First(told => told.Name == "sessionEnd").Properties["numBuilders"]);
        Assert.Equal("close", heard.Sessions.Skip(1).First());
        Assert.Equal(1, Preferences.GetInt("sess_cnt_key"));
        // A reload is no session of its own.
        heard.Events.Clear();
        Restart();
        Assert.DoesNotContain("sessionStart", heard.Names);
    }

    [Fact]
    public void A_grab_is_told_with_what_the_player_has_then()
    {
        TQGachaScreen.Instance.Open(TQDataManager.instance.Get<BoosterPackProto>(1));
        Robot.Tap("DAILY SPIN!");
        Robot.Wait(() => heard.Published.Exists(told => told.Kind == "purchase"), "the report");
        var got = heard.Published.Find(told => told.Kind == "purchase")!.Transactions.Single();
        var zindle = TQDataManager.instance.GetList<MonsterProto>().Find(kind => kind.DisplayName == got.Name);
        var item = TQDataManager.instance.GetList<ItemProto>().Find(kind => kind.Name == got.Name);
        Assert.Equal(zindle is not null ? TQMonsterManager.instance!.MonsterCountbyId(zindle.MonsterId) : TQItemManager.instance!.GetUserItemCount(item!.ItemId), got.Balance);
    }

    [Fact]
    public void A_service_that_fails_disturbs_nobody()
    {
        heard.Fails = true;
        TQAnalyticsManager.instance!.LogPlaceBuilding("Residence", 1, 100, 0, 0);
        TQSolvaneManager.instance!.RecordCashCollected(5);
        Expect("out of order");
        heard.Fails = false;
    }
}
