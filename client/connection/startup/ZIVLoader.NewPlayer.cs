/*
 * Registers a player whom the server does not know, and refreshes the state of one who is already
 * playing. ContinueStartupAfterUpdateCheck runs AutoRegisterPlayer when the status is UserNotInDb,
 * and goes on only if TQWhiteboard.localUser is set afterwards. QuickStartupRequest asks and
 * applies as the full start does, but with the short request and without the bar or the town
 * scene. Both are routines, so other code runs at each of their yields.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Players whom the server does not know yet.
public sealed partial class ZIVLoader
{
    /// <summary>Registers a player whom the server does not know. The name comes later, in the tutorial.</summary>
    static IEnumerator<Wait> AutoRegisterPlayer()
    {
        TQUIManager.instance!.dontShowStartupPopups = true;
        var start = TQWhiteboard.tutorialConstants!;
        // The wallet gets the same three amounts that the request below reports, so that game and
        // server begin with equal numbers.
        var wallet = TQResourceManager.resources;
        (wallet[ResourceType.Cash], wallet[ResourceType.Oil], wallet[ResourceType.Gems]) = (start.CashInit, start.OilInit, start.GemsInit);
        TQResourceManager.TellAll();
        yield return network.Ask(new UserCreateRequestProto
        {
            Udid = network.udid,
            Name = "UNREGISTERED",
            FacebookId = TQFacebookManager.accountOfPlayer,
            Cash = start.CashInit,
            Oil = start.OilInit,
            Gems = start.GemsInit,
            Platform = "ANDROID",
        }, out Answer<UserCreateResponseProto> answer);

        // No reply, or a status other than Success, ends here before a user is loaded. The caller
        // then finds no localUser and stops too, and Update offers to reconnect.
        if (answer.Reply is not { Status: ResponseStatus.Success } reply) yield break;
        TQAnalyticsManager.instance?.LogUserCreated();
        TQUtil.LoadLocalUser(reply.Sender);
        if (reply.Sender is { } player) TQSolvaneManager.instance?.RecordUserLoggedIn(player.UserUuid, player.FacebookId);
        TQAnalyticsManager.instance?.LogNewUserCreate();
    }

    /// <summary>Fetches the player's state anew and puts it in force while the game goes on, once the player has a name.</summary>
    internal static IEnumerator<Wait> QuickStartupRequest()
    {
        // The request needs the hash of the stored data, and Complete needs the reply, hence this
        // order: read, ask, complete.
        var reading = StaticDataCache.Read();
        yield return Wait.Until(() => reading.IsCompleted);
        var tag = network.SendStartupRequest(ShortStartupRequest(reading.Result.Hash));
        StartupResponseProto? reply = null;
        yield return Wait.Until(() => (reply = network.GetResponse<StartupResponseProto>(tag)) is not null);
        var completing = reading.Result.Complete(reply!);
        yield return Wait.Until(() => completing.IsCompleted);
        // Throws here if completing failed, before anything of the reply is put in force.
        completing.GetAwaiter().GetResult();

        TQDate.SetServerTime(reply!.ServerTimeMillis);
        TQWhiteboard.Init(reply);
        yield return Wait.For(StartUp(reply));
        if (reply.Sender is { } user) TQResourceManager.instance!.Init(user.Level, user.Experience, user.Cash, user.Oil, user.Gems, user.GachaCredits);
        TQTutorialManager.instance?.OnStartupReceived(tag);
        TQActionManager.UI.OnStrengthRecalculate?.Invoke();
    }
}
