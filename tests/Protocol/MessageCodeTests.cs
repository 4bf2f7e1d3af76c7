/*
 * Holds the table between message codes and protobuf types to the names of the codes, in both
 * directions. Every code is parsed with an empty body, the type that comes back is compared with a
 * name built from the code, and CodeOf must lead from the message to the same number. Irregular
 * lists the codes that break the naming rule, with null for those that carry no message.
 */
using System.Text.RegularExpressions;
using Com.Sorvik.Proto;
using Google.Protobuf;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.EventProtocolResponse;

namespace Brindlecove.Tests.Protocol;

/// <summary>
/// A code added to either enum is tested without further work here. It needs an entry in Irregular
/// only if its message is named otherwise or does not exist.
/// </summary>
public class MessageCodeTests
{
    // Codes whose message is not named like the code, or that have none.
    static readonly Dictionary<Enum, string?> Irregular = new()
    {
        [CPickLockBoxEvent] = null, [SPickLockBoxEvent] = null,
        [CRetrieveTournamentRankingsEvent] = null, [SRetrieveTournamentRankingsEvent] = null,
        [CRedeemUserLockBoxItemsEvent] = null, [SRedeemUserLockBoxItemsEvent] = null,
        [SLeaveTournamentEvent] = null,
        [CPurchaseItemsWithGemsEvent] = null, [SPurchaseItemsWithGemsEvent] = null,
        [CRetrievePrivateChatPostEvent] = "RetrievePrivateChatPostsRequestProto", [SRetrievePrivateChatPostEvent] = "RetrievePrivateChatPostsResponseProto",
        [CFetchTournamentsEvent] = "FetchTournamentRequestProto", [SFetchTournamentsEvent] = "FetchTournamentResponseProto",
        [CCheckTournamentRewardsEvent] = "CheckTournamentRewardRequestProto", [SCheckTournamentRewardsEvent] = "CheckTournamentRewardResponseProto",
        [CClaimTournamentRewardsEvent] = "ClaimTournamentRewardRequestProto", [SClaimTournamentRewardsEvent] = "ClaimTournamentRewardResponseProto",
        [CClaimLoginBonusEvent] = "LoginBonusRequestProto", [SClaimLoginBonusEvent] = "LoginBonusResponseProto",
        [CRetrieveInGameMessages] = "InGameMessagesRequestProto", [SRetrieveInGameMessages] = "InGameMessagesResponseProto",
        [CInGameMessageConversion] = "InGameMessageConvertionRequest", [SInGameMessageConversion] = "InGameMessageConvertionResponse",
        [CInGameMessageShown] = "InGameMessageShownRequest", [SInGameMessageShown] = "InGameMessageShownResponse",
        [SPurgeStaticDataEvent] = "PurgeClientStaticDataResponseProto",
    };

    [Fact]
    public void Every_code_carries_the_message_of_its_name()
    {
        // GetValues sorts by unsigned number, so Skip(1) leaves out the smallest value of each
        // enum.
        Assert.All(Enum.GetValues<EventProtocolRequest>().Skip(1), code => Check(code, (int)code, "RequestProto", MessageCodes.ParseRequest));
        Assert.All(Enum.GetValues<EventProtocolResponse>().Skip(1), code => Check(code, (int)code, "ResponseProto", MessageCodes.ParseReply));
    }

    static void Check(Enum code, int number, string ending, Func<int, ByteString, IMessage?> parse)
    {
        // Empty bytes are a valid protobuf message with no field set, so the code alone decides
        // what comes back.
        var message = parse(number, ByteString.Empty);
        // Without an entry the first letter and a final "Event" are cut and the ending is added:
        // CSetFacebookIdEvent gives SetFacebookIdRequestProto. An entry of null is found as well
        // and stays null, so it expects no message and does not fall back to the rule.
        var name = Irregular.TryGetValue(code, out var other) ? other : Regex.Replace(code.ToString()[1..], "Event$", "") + ending;
        // Case is ignored, so a code and its message may differ in capitals.
        Assert.Equal(name, message?.GetType().Name, ignoreCase: true);
        if (message is not null) Assert.Equal(number, MessageCodes.CodeOf(message));
    }

    /// <summary>
    /// A number without a message is no error when reading: both parsers answer null, also for
    /// negative numbers and the largest int.
    /// </summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(0)]
    [InlineData(58)]
    [InlineData(112)]
    [InlineData(607)]
    [InlineData(int.MaxValue)]
    public void Other_numbers_carry_nothing(int code)
    {
        Assert.Null(MessageCodes.ParseRequest(code, ByteString.Empty));
        Assert.Null(MessageCodes.ParseReply(code, ByteString.Empty));
    }

    /// <summary>
    /// Sending is stricter than reading: a message type without a code throws and does not yield
    /// some number.
    /// </summary>
    [Fact]
    public void A_message_without_a_code_cannot_be_sent() =>
        Assert.Throws<ArgumentException>(() => MessageCodes.CodeOf(new HeartbeatRequestProto()));
}
