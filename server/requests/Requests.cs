/*
 * Routes a request by its number to the method that grants it, and turns a refusal or a failure
 * into a reply of the type that belongs to that number. Answer looks the number up in the table,
 * runs what it finds, hands the reply to the turn and calls Keep. A method in the table refuses by
 * throwing a Refusal, from whatever depth, and Refuse then calls Forget, so that nothing half done
 * remains. On wraps each method when the table is built, adding the cast to its own request type
 * and the check of who is asking.
 */
using Com.Sorvik.Proto;
using Google.Protobuf;
using Microsoft.Data.Sqlite;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Server;

/// <summary>Who answers what. A new request is a line here and a method in a file of its own, or of its family.</summary>
static class Requests
{
    /// <summary>
    /// The wrappers give every method one shape, so that one dictionary can hold methods with
    /// different request and reply types. It is filled once, when the class is first used, and only
    /// read afterwards. A number entered twice would raise no error: with this form of initializer
    /// the later line replaces the earlier one. The requests answered by a lambda here change
    /// nothing and report success. A method may return null, and then no reply is queued for it.
    /// </summary>
    static readonly Dictionary<int, Func<Turn, IMessage, IMessage?>> table = new()
    {
        [(int)CStartupEvent] = On<StartupRequestProto>(Startup.Answer),
        [(int)CPurchaseNormStructureEvent] = On<PurchaseNormStructureRequestProto>(Buildings.Purchase),
        [(int)CMoveOrRotateNormStructureEvent] = On<MoveOrRotateNormStructureRequestProto>(Buildings.Move),
        [(int)CUpgradeNormStructureEvent] = On<UpgradeNormStructureRequestProto>(Buildings.Upgrade),
        [(int)CRetrieveCurrencyFromNormStructureEvent] = On<RetrieveCurrencyFromNormStructureRequestProto>(Money.Collect),
        [(int)CFinishNormStructWaittimeWithDiamondsEvent] = On<FinishNormStructWaittimeWithDiamondsRequestProto>(Buildings.FinishNow),
        [(int)CNormStructWaitCompleteEvent] = On<NormStructWaitCompleteRequestProto>(Buildings.FinishWaiting),
        [(int)CLoadPlayerCityEvent] = On<LoadPlayerCityRequestProto>(Buildings.Load),
        [(int)CInAppPurchaseEvent] = On<InAppPurchaseRequestProto>(Sales.Buy),
        [(int)CExchangeGemsForResourcesEvent] = On<ExchangeGemsForResourcesRequestProto>(Money.Exchange),
        [(int)CLevelUpEvent] = On<LevelUpRequestProto>(Progress.LevelUp),
        [(int)CEnableApnsEvent] = On<EnableAPNSRequestProto>((_, _) => new EnableAPNSResponseProto { Status = ResponseStatus.Success }),
        [(int)CUserCreateEvent] = On<UserCreateRequestProto>(Accounts.Create),
        [(int)CUpdateUserCurrencyEvent] = On<UpdateUserCurrencyRequestProto>(Money.Spend),
        [(int)CSpawnObstacleEvent] = On<SpawnObstacleRequestProto>(Obstacles.Spawn),
        [(int)CBeginObstacleRemovalEvent] = On<BeginObstacleRemovalRequestProto>(Obstacles.BeginRemoval),
        [(int)CObstacleRemovalCompleteEvent] = On<ObstacleRemovalCompleteRequestProto>(Obstacles.FinishRemoval),
        [(int)CLogoutEvent] = On<LogoutRequestProto>(Accounts.LogOut),
        [(int)CUpdateUserStrengthEvent] = On<UpdateUserStrengthRequestProto>(Progress.Strength),
        [(int)CSpawnMiniJobEvent] = On<SpawnMiniJobRequestProto>(MiniJobs.Spawn),
        [(int)CBeginMiniJobEvent] = On<BeginMiniJobRequestProto>(MiniJobs.Begin),
        [(int)CCompleteMiniJobEvent] = On<CompleteMiniJobRequestProto>(MiniJobs.Complete),
        [(int)CRedeemMiniJobEvent] = On<RedeemMiniJobRequestProto>(MiniJobs.Redeem),
        [(int)CRefreshMiniJobEvent] = On<RefreshMiniJobRequestProto>(MiniJobs.Refresh),
        [(int)CPerformResearchEvent] = On<PerformResearchRequestProto>(Research.Begin),
        [(int)CFinishPerformingResearchEvent] = On<FinishPerformingResearchRequestProto>(Research.Finish),
        [(int)CSubmitMonsterEnhancementEvent] = On<SubmitMonsterEnhancementRequestProto>(Laboratory.Begin),
        [(int)CEnhancementWaitTimeCompleteEvent] = On<EnhancementWaitTimeCompleteRequestProto>(Laboratory.Complete),
        [(int)CCollectMonsterEnhancementEvent] = On<CollectMonsterEnhancementRequestProto>(Laboratory.Collect),
        [(int)CEvolveMonsterEvent] = On<EvolveMonsterRequestProto>(EvoChamber.Begin),
        [(int)CEvolutionFinishedEvent] = On<EvolutionFinishedRequestProto>(EvoChamber.Finish),
        [(int)CHealMonsterEvent] = On<HealMonsterRequestProto>(Hospitals.Heal),
        [(int)CTradeItemForSpeedUpsEvent] = On<TradeItemForSpeedUpsRequestProto>(Items.SpeedUp),
        [(int)CRemoveUserItemUsedEvent] = On<RemoveUserItemUsedRequestProto>(Items.Forget),
        [(int)CTradeItemForResourcesEvent] = On<TradeItemForResourcesRequestProto>(Items.Trade),
        [(int)CPurchaseBoosterPackEvent] = On<PurchaseBoosterPackRequestProto>(Claw.Grab),
        [(int)CTradeItemForBoosterEvent] = On<TradeItemForBoosterRequestProto>(Claw.GrabWithTicket),
        [(int)CRedeemSecretGiftEvent] = On<RedeemSecretGiftRequestProto>(Gifts.Collect),
        [(int)CCreateBattleItemEvent] = On<CreateBattleItemRequestProto>(Factory.Change),
        [(int)CCompleteBattleItemEvent] = On<CompleteBattleItemRequestProto>(Factory.Finish),
        [(int)CDiscardBattleItemEvent] = On<DiscardBattleItemRequestProto>(Factory.TakeAway),
        [(int)CAddMonsterToBattleTeamEvent] = On<AddMonsterToBattleTeamRequestProto>(Roster.AddToTeam),
        [(int)CRemoveMonsterFromBattleTeamEvent] = On<RemoveMonsterFromBattleTeamRequestProto>(Roster.RemoveFromTeam),
        [(int)CCombineUserMonsterPiecesEvent] = On<CombineUserMonsterPiecesRequestProto>(Roster.Combine),
        [(int)CSellUserMonsterEvent] = On<SellUserMonsterRequestProto>(Roster.Sell),
        [(int)CRestrictUserMonsterEvent] = On<RestrictUserMonsterRequestProto>(Roster.Lock),
        [(int)CUnrestrictUserMonsterEvent] = On<UnrestrictUserMonsterRequestProto>(Roster.Unlock),
        [(int)CSetAvatarMonsterEvent] = On<SetAvatarMonsterRequestProto>(Roster.SetAvatar),
        [(int)CUpdateMonsterHealthEvent] = On<UpdateMonsterHealthRequestProto>(Roster.SetHealth),
        [(int)CBeginDungeonEvent] = On<BeginDungeonRequestProto>(Dungeons.Begin),
        [(int)CUpdateClientTaskStateEvent] = On<UpdateClientTaskStateRequestProto>(Dungeons.Save),
        [(int)CReviveInDungeonEvent] = On<ReviveInDungeonRequestProto>(Dungeons.Revive),
        [(int)CEndDungeonEvent] = On<EndDungeonRequestProto>(Dungeons.End),
        [(int)CQueueUpEvent] = On<QueueUpRequestProto>(Duels.Search),
        [(int)CBeginPvpBattleEvent] = On<BeginPvpBattleRequestProto>(Duels.Begin),
        [(int)CEndPvpBattleEvent] = On<EndPvpBattleRequestProto>(Duels.End),
        [(int)CRetrieveUserMonsterTeamEvent] = On<RetrieveUserMonsterTeamRequestProto>(Duels.Fetch),
        [(int)CAvengeClanMateEvent] = On<AvengeClanMateRequestProto>(Avenging.Answer),
        [(int)CSetDefendingMsgEvent] = On<SetDefendingMsgRequestProto>(Duels.SetMessage),
        [(int)CCustomizePvpBoardObstacleEvent] = On<CustomizePvpBoardObstacleRequestProto>(DefenceBoards.Change),
        [(int)CRetrieveUsersForUserIdsEvent] = On<RetrieveUsersForUserIdsRequestProto>(Profiles.Show),
        [(int)CRetrieveStrengthLeaderBoardEvent] = On<RetrieveStrengthLeaderBoardRequestProto>(Profiles.Rank),
        [(int)CCreateClanEvent] = On<CreateClanRequestProto>(Squads.Found),
        [(int)CLeaveClanEvent] = On<LeaveClanRequestProto>(Squads.Leave),
        [(int)CRequestJoinClanEvent] = On<RequestJoinClanRequestProto>(Squads.Join),
        [(int)CRetractRequestJoinClanEvent] = On<RetractRequestJoinClanRequestProto>(Squads.Withdraw),
        [(int)CApproveOrRejectRequestToJoinClanEvent] = On<ApproveOrRejectRequestToJoinClanRequestProto>(Squads.Answer),
        [(int)CTransferClanOwnership] = On<TransferClanOwnershipRequestProto>(Squads.HandOver),
        [(int)CRetrieveClanInfoEvent] = On<RetrieveClanInfoRequestProto>(Squads.Show),
        [(int)CChangeClanSettingsEvent] = On<ChangeClanSettingsRequestProto>(Squads.Change),
        [(int)CBootPlayerFromClanEvent] = On<BootPlayerFromClanRequestProto>(Squads.Boot),
        [(int)CPromoteDemoteClanMemberEvent] = On<PromoteDemoteClanMemberRequestProto>(Squads.Rank),
        [(int)CSendGroupChatEvent] = On<SendGroupChatRequestProto>(Chat.Say),
        [(int)CPrivateChatPostEvent] = On<PrivateChatPostRequestProto>(Chat.Write),
        [(int)CRetrievePrivateChatPostEvent] = On<RetrievePrivateChatPostsRequestProto>(Chat.Show),
        [(int)CRetrieveInGameMessages] = On<InGameMessagesRequestProto>((_, _) => new InGameMessagesResponseProto { Status = ResponseStatus.Success }),
        [(int)CBeginClanAvengingEvent] = On<BeginClanAvengingRequestProto>(Avenging.Call),
        [(int)CEndClanAvengingEvent] = On<EndClanAvengingRequestProto>(Avenging.End),
        [(int)CCollectGiftEvent] = On<CollectGiftRequestProto>(Presents.Collect),
        [(int)CDeleteGiftEvent] = On<DeleteGiftRequestProto>(Presents.Delete),
        [(int)CSolicitClanHelpEvent] = On<SolicitClanHelpRequestProto>(SquadHelp.Ask),
        [(int)CGiveClanHelpEvent] = On<GiveClanHelpRequestProto>(SquadHelp.Give),
        [(int)CEndClanHelpEvent] = On<EndClanHelpRequestProto>(SquadHelp.End),
        [(int)CSolicitTeamDonationEvent] = On<SolicitTeamDonationRequestProto>(SquadLoans.Ask),
        [(int)CFulfillTeamDonationSolicitationEvent] = On<FulfillTeamDonationSolicitationRequestProto>(SquadLoans.Lend),
        [(int)CVoidTeamDonationSolicitationEvent] = On<VoidTeamDonationSolicitationRequestProto>(SquadLoans.End),
        [(int)CIncreaseMonsterInventorySlotEvent] = On<IncreaseMonsterInventorySlotRequestProto>(Slots.Increase),
        [(int)CInviteFbFriendsForSlotsEvent] = On<InviteFbFriendsForSlotsRequestProto>(Slots.Invite),
        [(int)CAcceptAndRejectFbInviteForSlotsEvent] = On<AcceptAndRejectFbInviteForSlotsRequestProto>(Slots.Answer),
        [(int)CQuestAcceptEvent] = On<QuestAcceptRequestProto>(Quests.Accept),
        [(int)CQuestProgressEvent] = On<QuestProgressRequestProto>(Quests.Progress),
        [(int)CQuestRedeemEvent] = On<QuestRedeemRequestProto>(Quests.Redeem),
        [(int)CAchievementProgressEvent] = On<AchievementProgressRequestProto>(Achievements.Progress),
        [(int)CAchievementRedeemEvent] = On<AchievementRedeemRequestProto>(Achievements.Redeem),
        [(int)CRetrieveMiniEventEvent] = On<RetrieveMiniEventRequestProto>(MiniEvents.Retrieve),
        [(int)CUpdateMiniEventEvent] = On<UpdateMiniEventRequestProto>(MiniEvents.Update),
        [(int)CRedeemMiniEventRewardEvent] = On<RedeemMiniEventRewardRequestProto>(MiniEvents.Redeem),
        [(int)CFetchTournamentsEvent] = On<FetchTournamentRequestProto>(SquadWars.Fetch),
        [(int)CJoinTournamentEvent] = On<JoinTournamentRequestProto>(SquadWars.Join),
        [(int)CFetchTournamentLeaderboardEvent] = On<FetchTournamentLeaderboardRequestProto>(SquadWars.Rank),
        [(int)CCheckTournamentRewardsEvent] = On<CheckTournamentRewardRequestProto>(SquadWars.Check),
        [(int)CClaimTournamentRewardsEvent] = On<ClaimTournamentRewardRequestProto>(SquadWars.Claim),
        [(int)CClaimLoginBonusEvent] = On<LoginBonusRequestProto>(Calendar.Claim),
        [(int)CSetFacebookIdEvent] = On<SetFacebookIdRequestProto>(Accounts.SetFacebookId),
        [(int)CEarnFreeDiamondsEvent] = On<EarnFreeDiamondsRequestProto>(Offerwall.Claim),
        [(int)CSetTangoIdEvent] = On<SetTangoIdRequestProto>((_, _) => new SetTangoIdResponseProto { Status = ResponseStatus.Success }),
        [(int)CSetUserNameEvent] = On<SetUserNameRequestProto>(Accounts.SetName),
    };

    /// <summary>Answers a request, or refuses it as told.</summary>
    public static void Answer(Turn turn, int code, IMessage request, ResponseStatus? refusal)
    {
        // Three ways lead out. A granted request ends with Keep, a Refusal goes back with its own
        // status, and another failure goes back as FailOther. A SqliteException passes both
        // catches: Refuse does not run for it, and the caller of Answer has to deal with it.
        try
        {
            // A refusal decided by the caller takes the same way as one thrown by a method, so the
            // client gets the same kind of reply. It comes before the lookup, so the method is not
            // run at all.
            if (refusal is { } status) throw new Refusal(status);
            // GetValueOrDefault gives null for a number that is not in the table, and the request
            // is then refused rather than failing with a missing key.
            var answer = table.GetValueOrDefault(code) ?? throw new Refusal(ResponseStatus.FailMethodNotSupported);
            // Keep comes last and is reached only if the method returned without throwing. A
            // method may therefore change the player step by step and still refuse later on, as
            // Combine does when the second of two Zindles is not ready.
            if (answer(turn, request) is { } reply) turn.AnswerFirst(reply);
            turn.Keep();
        }
        catch (Refusal refused)
        {
            Refuse(turn, code, refused.Status);
        }
        catch (Exception error) when (error is not SqliteException)
        {
            // The log gets the request's type and the whole exception with its stack trace, while
            // the client learns no more than FailOther. Failed casts and missing dictionary keys
            // inside a method end here too.
            turn.Options.Log($"{request.GetType().Name} failed: {error}");
            Refuse(turn, code, ResponseStatus.FailOther);
        }
    }

    // Whatever the player has spent already, their wallet has to be right again.
    static void Refuse(Turn turn, int code, ResponseStatus status)
    {
        // Forget has to come before the player's data is pushed below, or the client would be
        // shown changes that did not happen.
        turn.Forget();
        // Parsing no bytes at all gives a reply of the right type with its fields unset, into
        // which only the status is written. It is set by reflection because the reply types share
        // no interface for it. A Refusal with FailExpired goes out as FailExpired where Status is
        // a ResponseStatus; where it is another enum, the number of FailOther is used instead. A
        // logout, or a number without a reply type, ends here with neither a reply nor a push.
        if (code == (int)CLogoutEvent || MessageCodes.ParseReply(code, ByteString.Empty) is not { } reply) return;
        // Some replies have outcomes of their own. There too 1 is the only success, and 2 is none.
        if (reply.GetType().GetProperty("Status") is { } outcome)
            outcome.SetValue(reply, Enum.ToObject(outcome.PropertyType, outcome.PropertyType == typeof(ResponseStatus) ? status : ResponseStatus.FailOther));
        turn.AnswerFirst(reply);
        turn.PushUser();
    }

    // Nobody can ask in the name of somebody else.
    static Func<Turn, IMessage, IMessage?> On<T>(Func<Turn, T, IMessage?> answer)
    {
        // The getter is looked up once for each request type, while the table is built, and bound
        // as a delegate, so that no request pays for reflection. Sender is preferred, and Attacker
        // is tried only where there is no Sender. With neither property the delegate is null and
        // the check below is left out.
        var sender = (typeof(T).GetProperty("Sender") ?? typeof(T).GetProperty("Attacker"))?.GetMethod!.CreateDelegate<Func<T, object?>>();
        return (turn, message) =>
        {
            // A message of another type than the table expects throws here, and Answer reports it
            // as FailOther.
            var request = (T)message;
            // This runs before the method, which may therefore take turn.Player as the one who
            // asks. A request type that has a sender field, but came with the field unset, gives a
            // null id and is refused as well.
            Refusal.If(sender is not null && IdOf(sender(request)) != turn.Player.Id, ResponseStatus.FailNotAuthorized);
            return answer(turn, request);
        };
    }

    /// <summary>
    /// The id lies directly in the first type and one level deeper in the other two, where a
    /// missing inner user gives null. A request whose sender has yet another type needs a case
    /// here, since null matches no player's id and On would refuse it every time.
    /// </summary>
    static string? IdOf(object? sender) => sender switch
    {
        MinimumUserProto user => user.UserUuid,
        MinimumUserProtoWithMaxResources user => user.MinUserProto?.UserUuid,
        MinimumUserProtoWithFacebookId user => user.MinUserProto?.UserUuid,
        _ => null,
    };
}
