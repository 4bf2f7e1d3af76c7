/*
 * Holds back the scripted peer's answers and releases them in a chosen order to check that the
 * squad window matches each answer to its question. The handlers store the answer as an action,
 * and the test calls it when the window is in the state it wants.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Social;

/// <summary>Answers that come late, in another order, or not as hoped.</summary>
public class SquadWindowTests : SquadGame
{
    [Fact]
    public void Of_two_squads_opened_quickly_only_the_last_one_is_shown()
    {
        Action? late = null;
        StartInTown();
        // Takes the place of the handler from the constructor. Just the answer for nap is kept
        // back; others go to Find at once.
        peer.On<RetrieveClanInfoRequestProto>((request, asked) =>
        {
            if (asked.ClanUuid == "nap") late = () => request.Answer(new RetrieveClanInfoResponseProto { Status = ResponseStatus.Success, ClanInfo = { Squad("nap", "Captain Nap", 17, true) } });
            else request.Answer(Find(asked));
        });
        var window = TQClanPopup.Instance;
        window.ShowClanDetails("nap");
        Robot.Wait(() => late is not null, "the first question");
        window.ShowClanDetails(squad.Clan.ClanUuid);
        Robot.Wait("Maple Mo");
        // The old answer arrives after the second squad is on the screen. It must be ignored, not
        // drawn over Odd Socks.
        late!();
        Robot.Run(0.5f);
        Assert.True(Robot.Sees("TQClanDetailScreen/Odd Socks") && Robot.Sees("Maple Mo"));
    }

    [Fact]
    public void Each_of_two_buttons_waits_for_its_own_answer()
    {
        var answers = new Dictionary<string, Action>();
        peer.On<RequestJoinClanRequestProto>((request, asked) => answers[asked.ClanUuid] = () => request.Answer(new RequestJoinClanResponseProto { Status = ResponseStatus.SuccessRequest, Sender = me, ClanUuid = asked.ClanUuid }));
        StartInTown();
        TQClanPopup.Instance.Open();
        Robot.Tap("Captain Nap/Request");
        Robot.Tap("Mild Peril/Request");
        Robot.Wait(() => answers.Count == 2, "both requests");
        // Answered in reverse order: Mild Peril changes to Cancel while Captain Nap, tapped first,
        // must go on spinning.
        answers["peril"]();
        Robot.Wait("Mild Peril/Cancel");
        Assert.True(Robot.Sees("Captain Nap/Spinner"));
        answers["nap"]();
        Robot.Wait("Captain Nap/Cancel");
    }
}
