using Com.Sorvik.Proto;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Server;

/// <summary>Who answers what. A new request is a line here and a method in a file of its own, or of its family.</summary>
static class Requests
{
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
        [(int)CSetUserNameEvent] = On<SetUserNameRequestProto>(Accounts.SetName),
    };

    // Games give these back to the player themselves when they are refused; another correction would give it back twice.
    static readonly HashSet<int> refunded = [(int)CUpgradeNormStructureEvent];

    /// <summary>Answers a request, or refuses it as told.</summary>
    public static void Answer(Turn turn, int code, IMessage request, ResponseStatus? refusal)
    {
        try
        {
            if (refusal is { } status) throw new Refusal(status);
            CheckSender(turn, request);
            var answer = table.GetValueOrDefault(code) ?? throw new Refusal(ResponseStatus.FailMethodNotSupported);
            if (answer(turn, request) is { } reply) turn.AnswerFirst((EventProtocolResponse)code, reply);
            turn.Keep();
        }
        catch (Refusal refused)
        {
            Refuse(turn, code, refused.Status);
        }
        catch (Exception error)
        {
            turn.Options.Log($"{request.Descriptor.Name} failed: {error}");
            Refuse(turn, code, ResponseStatus.FailOther);
        }
    }

    // Whatever the player has spent already, their wallet has to be right again.
    static void Refuse(Turn turn, int code, ResponseStatus status)
    {
        turn.Forget();
        if (code == (int)CLogoutEvent || MessageCodes.ParseReply(code, ByteString.Empty) is not { } reply) return;
        // Some replies have outcomes of their own. There too 1 is the only success, and 2 is none.
        var field = reply.Descriptor.FindFieldByName("status");
        field?.Accessor.SetValue(reply, field.EnumType.Name == nameof(ResponseStatus) ? (int)status : (int)ResponseStatus.FailOther);
        turn.AnswerFirst((EventProtocolResponse)code, reply);
        if (!refunded.Contains(code)) turn.PushUser();
    }

    // Nobody can ask in the name of somebody else.
    static void CheckSender(Turn turn, IMessage request)
    {
        var field = request.Descriptor.FindFieldByNumber(1);
        if (field is not { FieldType: FieldType.Message }) return;
        var sender = field.Accessor.GetValue(request) switch
        {
            MinimumUserProto user => user.UserUuid,
            MinimumUserProtoWithMaxResources user => user.MinUserProto?.UserUuid,
            MinimumUserProtoWithFacebookId user => user.MinUserProto?.UserUuid,
            _ => null,
        };
        Refusal.If(sender != turn.Player.Id, ResponseStatus.FailNotAuthorized);
    }

    static Func<Turn, IMessage, IMessage?> On<T>(Func<Turn, T, IMessage?> answer) => (turn, request) => answer(turn, (T)request);
}
