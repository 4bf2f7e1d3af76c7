/*
 * Maps the codes of the protocol to protobuf message types and back. Readers is the one table: the
 * two parse methods look a code up there, take the request or the reply side and let Read turn the
 * bytes into a message of that type. CodeOf goes the other way through a dictionary from type to
 * code, which Codes builds once by walking the same table, so that there is no second list to keep
 * in step. The caller has to know which way a message travelled, since the code alone does not
 * tell a request from a reply.
 */
using Google.Protobuf;

namespace Com.Sorvik.Proto;

/// <summary>
/// Which message travels under each code of the envelope. A request and its reply share the number; 101 to 111 are what the server
/// sends unasked. Codes without a message on one side have none there.
/// </summary>
public static class MessageCodes
{
    /// <summary>
    /// The common shape of the closed forms of Read. It returns the bare IMessage so that parsers
    /// of different types fit in one table, while the object handed back keeps its own type, by
    /// which CodeOf can find it. Codes reads the message type from the method that the delegate
    /// points to, so an entry has to be Read with its type argument itself: a lambda around it
    /// would parse just as well, but its method would have no generic argument to read.
    /// </summary>
    delegate IMessage Reader(ByteString bytes);

    /// <summary>
    /// Built when CodeOf first asks, so parsing alone does not pay for it. Lazy lets one thread run
    /// Codes while others wait, and afterwards the dictionary is only read. An exception from Codes
    /// is kept and thrown again at later calls, so a mistake in the table stops CodeOf for good,
    /// while the parse methods go on working.
    /// </summary>
    static readonly Lazy<Dictionary<Type, int>> codes = new(Codes);

    /// <summary>What the client asks; none for a code that carries nothing.</summary>
    /// <exception cref="UnreadableMessageException"/>
    public static IMessage? ParseRequest(int code, ByteString bytes) => Readers(code).Request?.Invoke(bytes);

    /// <summary>What the server answers or pushes; none for a code that carries nothing.</summary>
    /// <exception cref="UnreadableMessageException"/>
    public static IMessage? ParseReply(int code, ByteString bytes) => Readers(code).Reply?.Invoke(bytes);

    /// <summary>The code under which a message travels.</summary>
    public static int CodeOf(IMessage message) => codes.Value.TryGetValue(message.GetType(), out var code) ? code
        : throw new ArgumentException($"{message.GetType().Name} travels under no code", nameof(message));

    /// <summary>
    /// Turns the table around: the message type becomes the key and its code the value. Code 1
    /// gives two entries, StartupRequestProto and StartupResponseProto, both with the value 1; code
    /// 102 gives only ReferralCodeUsedResponseProto, as its request side is null. Types may share a
    /// code, but a type has just one.
    /// </summary>
    static Dictionary<Type, int> Codes()
    {
        // This local hides the field of the same name, which must not be asked while Codes runs:
        // Lazy throws when its own factory enters it again.
        var codes = new Dictionary<Type, int>();
        // This enum member is the highest code looked at. An entry with a greater number could
        // still be parsed, but CodeOf would not find its type, so the bound has to move along when
        // the table grows at its end. Numbers in the gaps, such as 33, 34 or 42, come back with
        // two nulls and add nothing.
        for (var code = 1; code <= (int)EventProtocolRequest.CInGameMessageShown; code++)
        {
            // The readers are only inspected here and not invoked, so no bytes are needed and no
            // message is made.
            var (request, reply) = Readers(code);
            // The delegate's method is the closed form of Read, whose single generic argument is
            // the message type: under 101 that is LogoutRequestProto. Add throws on a key that is
            // there already, where the indexer would let the later code win. A type may therefore
            // stand in the table only once, and a copied entry whose types were left unchanged
            // makes the building fail.
            if (request is not null) codes.Add(request.Method.GetGenericArguments()[0], code);
            // Replies go into the same dictionary as requests, so a type that is a reply under one
            // code and a request under another would collide too. CodeOf does not ask for the
            // side: it finds a pushed message as it finds a request.
            if (reply is not null) codes.Add(reply.Method.GetGenericArguments()[0], code);
        }
        return codes;
    }

    /// <summary>
    /// The constraints make the compiler refuse an entry that is no protobuf message or cannot be
    /// created without arguments. Span shows the bytes of the ByteString without copying them.
    /// Nothing is caught here, so what SafeParser throws passes through ParseRequest or ParseReply
    /// to their caller. For a side without a reader this is not called at all, and the bytes stay
    /// unread.
    /// </summary>
    static IMessage Read<T>(ByteString bytes) where T : class, IMessage<T>, new() => SafeParser.Parse<T>(bytes.Span);

    /// <summary>
    /// The request stands first. Both sides have the same delegate type, so a swapped pair would
    /// compile and read the bytes as the wrong message. A shared number need not mean question and
    /// answer: 101 holds LogoutRequestProto beside UpdateClientUserResponseProto, while
    /// reconnecting asks under 505 and is answered under 504. A number that is not listed, be it
    /// zero, negative or in a gap, gets two nulls instead of an exception. The parse methods then
    /// return null as for an empty side, and Codes can walk across the gaps.
    /// </summary>
    static (Reader? Request, Reader? Reply) Readers(int code) => code switch
    {
        1 => (Read<StartupRequestProto>, Read<StartupResponseProto>),
        2 => (Read<InAppPurchaseRequestProto>, Read<InAppPurchaseResponseProto>),
        3 => (Read<PurchaseNormStructureRequestProto>, Read<PurchaseNormStructureResponseProto>),
        4 => (Read<MoveOrRotateNormStructureRequestProto>, Read<MoveOrRotateNormStructureResponseProto>),
        5 => (Read<SetFacebookIdRequestProto>, Read<SetFacebookIdResponseProto>),
        6 => (Read<UpgradeNormStructureRequestProto>, Read<UpgradeNormStructureResponseProto>),
        7 => (Read<RetrieveCurrencyFromNormStructureRequestProto>, Read<RetrieveCurrencyFromNormStructureResponseProto>),
        8 => (Read<FinishNormStructWaittimeWithDiamondsRequestProto>, Read<FinishNormStructWaittimeWithDiamondsResponseProto>),
        9 => (Read<NormStructWaitCompleteRequestProto>, Read<NormStructWaitCompleteResponseProto>),
        10 => (Read<LoadPlayerCityRequestProto>, Read<LoadPlayerCityResponseProto>),
        11 => (Read<ExchangeGemsForResourcesRequestProto>, Read<ExchangeGemsForResourcesResponseProto>),
        12 => (Read<QuestAcceptRequestProto>, Read<QuestAcceptResponseProto>),
        13 => (Read<QuestProgressRequestProto>, Read<QuestProgressResponseProto>),
        14 => (Read<QuestRedeemRequestProto>, Read<QuestRedeemResponseProto>),
        15 => (Read<PurchaseCityExpansionRequestProto>, Read<PurchaseCityExpansionResponseProto>),
        16 => (Read<ExpansionWaitCompleteRequestProto>, Read<ExpansionWaitCompleteResponseProto>),
        17 => (Read<LevelUpRequestProto>, Read<LevelUpResponseProto>),
        18 => (Read<EnableAPNSRequestProto>, Read<EnableAPNSResponseProto>),
        19 => (Read<UserCreateRequestProto>, Read<UserCreateResponseProto>),
        20 => (Read<LoadCityRequestProto>, Read<LoadCityResponseProto>),
        21 => (Read<RetrieveUsersForUserIdsRequestProto>, Read<RetrieveUsersForUserIdsResponseProto>),
        22 => (Read<EarnFreeDiamondsRequestProto>, Read<EarnFreeDiamondsResponseProto>),
        23 => (Read<SendGroupChatRequestProto>, Read<SendGroupChatResponseProto>),
        24 => (Read<CreateClanRequestProto>, Read<CreateClanResponseProto>),
        25 => (Read<LeaveClanRequestProto>, Read<LeaveClanResponseProto>),
        26 => (Read<RequestJoinClanRequestProto>, Read<RequestJoinClanResponseProto>),
        27 => (Read<RetractRequestJoinClanRequestProto>, Read<RetractRequestJoinClanResponseProto>),
        28 => (Read<ApproveOrRejectRequestToJoinClanRequestProto>, Read<ApproveOrRejectRequestToJoinClanResponseProto>),
        29 => (Read<TransferClanOwnershipRequestProto>, Read<TransferClanOwnershipResponseProto>),
        30 => (Read<RetrieveClanInfoRequestProto>, Read<RetrieveClanInfoResponseProto>),
        31 => (Read<ChangeClanSettingsRequestProto>, Read<ChangeClanSettingsResponseProto>),
        32 => (Read<BootPlayerFromClanRequestProto>, Read<BootPlayerFromClanResponseProto>),
        35 => (Read<SubmitMonsterEnhancementRequestProto>, Read<SubmitMonsterEnhancementResponseProto>),
        36 => (Read<EvolveMonsterRequestProto>, Read<EvolveMonsterResponseProto>),
        37 => (Read<PurchaseBoosterPackRequestProto>, Read<PurchaseBoosterPackResponseProto>),
        38 => (Read<EvolutionFinishedRequestProto>, Read<EvolutionFinishedResponseProto>),
        39 => (Read<AchievementProgressRequestProto>, Read<AchievementProgressResponseProto>),
        40 => (Read<PrivateChatPostRequestProto>, Read<PrivateChatPostResponseProto>),
        41 => (Read<RetrievePrivateChatPostsRequestProto>, Read<RetrievePrivateChatPostsResponseProto>),
        43 => (Read<BeginDungeonRequestProto>, Read<BeginDungeonResponseProto>),
        44 => (Read<EndDungeonRequestProto>, Read<EndDungeonResponseProto>),
        45 => (Read<ReviveInDungeonRequestProto>, Read<ReviveInDungeonResponseProto>),
        46 => (Read<QueueUpRequestProto>, Read<QueueUpResponseProto>),
        47 => (Read<UpdateMonsterHealthRequestProto>, Read<UpdateMonsterHealthResponseProto>),
        48 => (Read<HealMonsterRequestProto>, Read<HealMonsterResponseProto>),
        49 => (Read<AchievementRedeemRequestProto>, Read<AchievementRedeemResponseProto>),
        50 => (Read<AddMonsterToBattleTeamRequestProto>, Read<AddMonsterToBattleTeamResponseProto>),
        51 => (Read<RemoveMonsterFromBattleTeamRequestProto>, Read<RemoveMonsterFromBattleTeamResponseProto>),
        52 => (Read<IncreaseMonsterInventorySlotRequestProto>, Read<IncreaseMonsterInventorySlotResponseProto>),
        53 => (Read<EnhancementWaitTimeCompleteRequestProto>, Read<EnhancementWaitTimeCompleteResponseProto>),
        54 => (Read<CombineUserMonsterPiecesRequestProto>, Read<CombineUserMonsterPiecesResponseProto>),
        55 => (Read<SellUserMonsterRequestProto>, Read<SellUserMonsterResponseProto>),
        56 => (Read<InviteFbFriendsForSlotsRequestProto>, Read<InviteFbFriendsForSlotsResponseProto>),
        57 => (Read<AcceptAndRejectFbInviteForSlotsRequestProto>, Read<AcceptAndRejectFbInviteForSlotsResponseProto>),
        59 => (Read<UpdateUserCurrencyRequestProto>, Read<UpdateUserCurrencyResponseProto>),
        60 => (Read<BeginPvpBattleRequestProto>, Read<BeginPvpBattleResponseProto>),
        61 => (Read<EndPvpBattleRequestProto>, Read<EndPvpBattleResponseProto>),
        62 => (Read<BeginClanRaidRequestProto>, Read<BeginClanRaidResponseProto>),
        63 => (Read<AttackClanRaidMonsterRequestProto>, Read<AttackClanRaidMonsterResponseProto>),
        64 => (Read<RecordClanRaidStatsRequestProto>, Read<RecordClanRaidStatsResponseProto>),
        65 => (Read<PromoteDemoteClanMemberRequestProto>, Read<PromoteDemoteClanMemberResponseProto>),
        66 => (Read<SetGameCenterIdRequestProto>, Read<SetGameCenterIdResponseProto>),
        67 => (Read<SpawnObstacleRequestProto>, Read<SpawnObstacleResponseProto>),
        68 => (Read<BeginObstacleRemovalRequestProto>, Read<BeginObstacleRemovalResponseProto>),
        69 => (Read<ObstacleRemovalCompleteRequestProto>, Read<ObstacleRemovalCompleteResponseProto>),
        70 => (Read<SpawnMiniJobRequestProto>, Read<SpawnMiniJobResponseProto>),
        71 => (Read<BeginMiniJobRequestProto>, Read<BeginMiniJobResponseProto>),
        72 => (Read<CompleteMiniJobRequestProto>, Read<CompleteMiniJobResponseProto>),
        73 => (Read<RedeemMiniJobRequestProto>, Read<RedeemMiniJobResponseProto>),
        74 => (Read<SetAvatarMonsterRequestProto>, Read<SetAvatarMonsterResponseProto>),
        75 => (Read<RestrictUserMonsterRequestProto>, Read<RestrictUserMonsterResponseProto>),
        76 => (Read<UnrestrictUserMonsterRequestProto>, Read<UnrestrictUserMonsterResponseProto>),
        77 => (Read<EnhanceMonsterRequestProto>, Read<EnhanceMonsterResponseProto>),
        78 => (Read<TradeItemForBoosterRequestProto>, Read<TradeItemForBoosterResponseProto>),
        79 => (Read<SolicitClanHelpRequestProto>, Read<SolicitClanHelpResponseProto>),
        80 => (Read<GiveClanHelpRequestProto>, Read<GiveClanHelpResponseProto>),
        81 => (Read<EndClanHelpRequestProto>, Read<EndClanHelpResponseProto>),
        82 => (Read<InviteToClanRequestProto>, Read<InviteToClanResponseProto>),
        83 => (Read<AcceptOrRejectClanInviteRequestProto>, Read<AcceptOrRejectClanInviteResponseProto>),
        84 => (Read<CollectMonsterEnhancementRequestProto>, Read<CollectMonsterEnhancementResponseProto>),
        85 => (Read<TradeItemForSpeedUpsRequestProto>, Read<TradeItemForSpeedUpsResponseProto>),
        86 => (Read<RemoveUserItemUsedRequestProto>, Read<RemoveUserItemUsedResponseProto>),
        87 => (Read<TradeItemForResourcesRequestProto>, Read<TradeItemForResourcesResponseProto>),
        88 => (Read<RedeemSecretGiftRequestProto>, Read<RedeemSecretGiftResponseProto>),
        89 => (Read<SetDefendingMsgRequestProto>, Read<SetDefendingMsgResponseProto>),
        90 => (Read<BeginClanAvengingRequestProto>, Read<BeginClanAvengingResponseProto>),
        91 => (Read<EndClanAvengingRequestProto>, Read<EndClanAvengingResponseProto>),
        92 => (Read<AvengeClanMateRequestProto>, Read<AvengeClanMateResponseProto>),
        93 => (Read<UpdateClientTaskStateRequestProto>, Read<UpdateClientTaskStateResponseProto>),
        94 => (Read<SolicitTeamDonationRequestProto>, Read<SolicitTeamDonationResponseProto>),
        95 => (Read<FulfillTeamDonationSolicitationRequestProto>, Read<FulfillTeamDonationSolicitationResponseProto>),
        96 => (Read<VoidTeamDonationSolicitationRequestProto>, Read<VoidTeamDonationSolicitationResponseProto>),
        97 => (Read<RetrieveUserMonsterTeamRequestProto>, Read<RetrieveUserMonsterTeamResponseProto>),
        98 => (Read<DestroyMoneyTreeStructureRequestProto>, Read<DestroyMoneyTreeStructureResponseProto>),
        101 => (Read<LogoutRequestProto>, Read<UpdateClientUserResponseProto>),
        102 => (null, Read<ReferralCodeUsedResponseProto>),
        103 => (null, Read<PurgeClientStaticDataResponseProto>),
        104 => (null, Read<ReceivedGroupChatResponseProto>),
        105 => (null, Read<SendAdminMessageResponseProto>),
        106 => (null, Read<GeneralNotificationResponseProto>),
        107 => (null, Read<ReceivedRareBoosterPurchaseResponseProto>),
        108 => (null, Read<AwardClanRaidStageRewardResponseProto>),
        109 => (null, Read<ForceLogoutResponseProto>),
        110 => (null, Read<RetrieveClanDataResponseProto>),
        111 => (null, Read<ReceivedGiftResponseProto>),
        200 => (Read<DevRequestProto>, Read<DevResponseProto>),
        201 => (Read<PerformResearchRequestProto>, Read<PerformResearchResponseProto>),
        202 => (Read<FinishPerformingResearchRequestProto>, Read<FinishPerformingResearchResponseProto>),
        203 => (Read<CustomizePvpBoardObstacleRequestProto>, Read<CustomizePvpBoardObstacleResponseProto>),
        204 => (Read<CreateBattleItemRequestProto>, Read<CreateBattleItemResponseProto>),
        205 => (Read<DiscardBattleItemRequestProto>, Read<DiscardBattleItemResponseProto>),
        206 => (Read<CompleteBattleItemRequestProto>, Read<CompleteBattleItemResponseProto>),
        207 => (Read<RedeemMiniEventRewardRequestProto>, Read<RedeemMiniEventRewardResponseProto>),
        208 => (Read<RetrieveMiniEventRequestProto>, Read<RetrieveMiniEventResponseProto>),
        209 => (Read<UpdateMiniEventRequestProto>, Read<UpdateMiniEventResponseProto>),
        210 => (Read<TranslateSelectMessagesRequestProto>, Read<TranslateSelectMessagesResponseProto>),
        211 => (Read<UpdateUserStrengthRequestProto>, Read<UpdateUserStrengthResponseProto>),
        212 => (Read<RefreshMiniJobRequestProto>, Read<RefreshMiniJobResponseProto>),
        213 => (Read<SetTangoIdRequestProto>, Read<SetTangoIdResponseProto>),
        214 => (Read<SendTangoGiftRequestProto>, Read<SendTangoGiftResponseProto>),
        215 => (Read<DeleteGiftRequestProto>, Read<DeleteGiftResponseProto>),
        216 => (Read<CollectGiftRequestProto>, Read<CollectGiftResponseProto>),
        217 => (Read<RetrieveBattleReplayRequestProto>, Read<RetrieveBattleReplayResponseProto>),
        300 => (Read<FetchTournamentRequestProto>, Read<FetchTournamentResponseProto>),
        301 => (Read<JoinTournamentRequestProto>, Read<JoinTournamentResponseProto>),
        302 => (Read<LeaveTournamentRequestProto>, null),
        303 => (Read<FetchTournamentLeaderboardRequestProto>, Read<FetchTournamentLeaderboardResponseProto>),
        304 => (Read<CheckTournamentRewardRequestProto>, Read<CheckTournamentRewardResponseProto>),
        305 => (Read<ClaimTournamentRewardRequestProto>, Read<ClaimTournamentRewardResponseProto>),
        503 => (Read<RetrieveStrengthLeaderBoardRequestProto>, Read<RetrieveStrengthLeaderBoardResponseProto>),
        504 => (null, Read<ReconnectResponseProto>),
        505 => (Read<ReconnectRequestProto>, null),
        601 => (Read<SetUserNameRequestProto>, Read<SetUserNameResponseProto>),
        602 => (Read<LoginBonusRequestProto>, Read<LoginBonusResponseProto>),
        603 => (Read<InGameMessagesRequestProto>, Read<InGameMessagesResponseProto>),
        604 => (Read<SetIDFARequestProto>, Read<SetIDFAResponseProto>),
        605 => (Read<InGameMessageConvertionRequest>, Read<InGameMessageConvertionResponse>),
        606 => (Read<InGameMessageShownRequest>, Read<InGameMessageShownResponse>),
        _ => default,
    };
}
