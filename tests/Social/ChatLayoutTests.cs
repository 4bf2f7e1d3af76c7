/*
 * Opens two chat pages by name, waits for the named part, and checks that part with LayoutCheck
 * once it has run.
 */
using Brindlecove.App;

namespace Brindlecove.Tests.Social;

public class ChatLayoutTests : GameTest
{
    [Theory, InlineData("ChatSquad", "Chat"), InlineData("ChatPrivate", "TQPrivateChatList")]
    public void Screens_hold_from_narrow_to_wide(string page, string part)
    {
        Show(Pages.Make(page));
        var seen = Robot.Wait(part);
        Robot.Run(1);
        LayoutCheck.FitsEveryScreen(seen);
    }
}
