/*
 * Tests the popup that asks for a player's name, in a town started against the scripted peer. The
 * constructor opens the popup and collects the red error banners, and Enter types a name and
 * confirms it. Banners together with the peer's requests tell a name refused in the game itself
 * from one refused by the server.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Connection;

public class NameTests : PeerTest
{
    readonly List<string> banners = [];

    public NameTests()
    {
        StartInTown();
        TQActionManager.Popup.DisplayRedError += banners.Add;
        TQCreateUserPopup.Make().Open();
    }

    static void Enter(string name)
    {
        Robot.Tap("Name");
        Robot.Type(name);
        Robot.Tap("Done");
    }

    /// <summary>
    /// Three blanks reach the minimum length of 3 and still count as empty; the third name has 17
    /// characters, above the maximum of 15.
    /// </summary>
    [Theory]
    [InlineData("   ", "Your name cannot be empty")]
    [InlineData("Al", "Your name must be at least 3 characters")]
    [InlineData("Bartholomew the X", "Your name must be less than 15 characters")]
    [InlineData("Bull-SHIT", "Please refrain from using vulgar language within this game!")]
    public void Some_names_are_refused_at_once(string name, string banner)
    {
        Enter(name);
        Assert.Equal([banner], banners);
        Assert.Empty(peer.Requests.OfType<SetUserNameRequestProto>());
    }

    [Theory]
    [InlineData(ResponseStatus.FailNameTaken, "Sorry, This name is already in use.")]
    [InlineData(ResponseStatus.FailNoContentSent, "Your name cannot be empty")]
    [InlineData(ResponseStatus.FailNotValidLanguage, "Please refrain from using vulgar language within this game!")]
    public void What_the_server_refuses_has_a_reason(ResponseStatus status, string banner)
    {
        peer.On<SetUserNameRequestProto>(_ => new SetUserNameResponseProto { Status = status });
        // With its blanks the name has 4 characters, so it passes the game's own check and reaches
        // the peer.
        Enter(" Al ");
        Robot.Wait(() => banners.Count > 0, "the refusal");
        Assert.Equal([banner], banners);
    }

    [Fact]
    public void The_name_goes_out_with_what_was_built_and_brings_the_player_anew()
    {
        TQBuildingManager.buildingsBuiltInTutorial.Add(new() { combinedProto = TQDataManager.instance.Get<TQFullBuildingProto>(1), groundPos = new(3.7f, -2.5f) });
        var status = ResponseStatus.FailNameTaken;
        // The lambda reads the captured variable at each request, so setting status below changes
        // the next answer.
        peer.On<SetUserNameRequestProto>(_ => new SetUserNameResponseProto { Status = status });
        Enter(" Al ");
        Robot.Wait(() => banners.Count > 0, "the refusal");

        status = ResponseStatus.Success;
        reply.Sender.Name = " Al ";
        Robot.Tap("Done");
        Robot.WaitUntilGone("Done");
        Robot.Wait(() => TQWhiteboard.localMup!.Name == " Al ", "the new state");
        var asked = peer.Requests.OfType<SetUserNameRequestProto>().Last();
        Assert.Equal(" Al ", asked.Username);
        // 3.7 becomes 3 and -2.5 becomes -2: coordinates are cut toward zero, where flooring would
        // give -3.
        Assert.Equal(new TutorialStructProto { StructId = 1, Coordinate = new() { X = 3, Y = -2 } }, Assert.Single(asked.StructsJustBuilt));
        TQBuildingManager.buildingsBuiltInTutorial.Clear();
    }
}
