using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>
/// Hospitals heal injured Zindles, each its own queue one after another. A queue's records say how far everybody was at a moment; from there
/// <see cref="HealingPlan"/> knows the rest.
/// </summary>
static class Hospitals
{
    /// <summary>Brings Zindles and takes them away again, or sends home who is well.</summary>
    public static HealMonsterResponseProto Heal(Turn turn, HealMonsterRequestProto request)
    {
        if (request.Umchp.Count > 0) SendHome(turn, [.. request.Umchp.Select(told => told.UserMonsterUuid)], request.GemsForSpeedup);
        else
        {
            TakeAway(turn, request.UmhDelete);
            Bring(turn, request.UmhNew, request.GemCostForHealing);
        }
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>
    /// Notes how far everybody in a hospital is. To be called before anything changes that the plan goes by, such as the hospital's level or the
    /// number of friends who help: so it changes nothing of the time that is over.
    /// </summary>
    /// <param name="ahead">Milliseconds that all of them are moved ahead.</param>
    public static void Note(Turn turn, Player player, string hospital, long ahead = 0)
    {
        foreach (var (entry, patient) in Plan(turn, player, hospital, turn.Now + ahead)) (entry.HealthProgress, entry.QueuedTimeMillis) = (patient.Healed, turn.Now);
    }

    /// <summary>The same for all hospitals: a research ends.</summary>
    public static void NoteAll(Turn turn, Player player)
    {
        foreach (var hospital in player.Care.MonstersHealing.Select(entry => entry.UserHospitalStructUuid).Distinct()) Note(turn, player, hospital);
    }

    /// <summary>An item is used on one of a queue, and helps them all.</summary>
    public static void MoveAhead(Turn turn, Player player, string zindle, long milliseconds)
    {
        if (Find(player, zindle) is { } entry) Note(turn, player, entry.UserHospitalStructUuid, milliseconds);
    }

    // Asked again because no answer came: whoever lies there already has been paid for, and whoever has gone has been paid back.
    static void Bring(Turn turn, IEnumerable<UserMonsterHealingProto> wishes, int gems)
    {
        var (player, price) = (turn.Player, 0);
        foreach (var wish in wishes.OrderBy(wish => wish.Priority))
        {
            var hospital = wish.UserHospitalStructUuid;
            if (Find(player, wish.UserMonsterUuid)?.UserHospitalStructUuid == hospital) continue;
            var zindle = player.FreeZindle(wish.UserMonsterUuid);
            Refusal.If(zindle.CurrentHealth >= FullHealth(turn, zindle), ResponseStatus.FailOther);
            var queue = Queue(player, hospital);
            Refusal.If(Working(turn, player, hospital) is not { } level || queue.Count >= Healing.Places(turn.Records, level), ResponseStatus.FailNotEnabled);
            price += Price(turn, zindle);
            player.Care.MonstersHealing.Add(new UserMonsterHealingProto
            {
                UserUuid = player.Id, UserMonsterUuid = wish.UserMonsterUuid, UserHospitalStructUuid = hospital, QueuedTimeMillis = turn.Now, Priority = queue.Count == 0 ? 1 : queue[^1].Priority + 1,
            });
        }
        if (price > 0) player.Pay(ResourceType.Cash, price, gems, missing => GemPrices.ForResource(turn.Content.Constants, ResourceType.Cash, missing));
    }

    static void TakeAway(Turn turn, IEnumerable<UserMonsterHealingProto> wishes)
    {
        var player = turn.Player;
        foreach (var wish in wishes)
        {
            if (Find(player, wish.UserMonsterUuid) is not { } entry || entry.UserHospitalStructUuid != wish.UserHospitalStructUuid) continue;
            Leave(turn, entry);
            player.Earn(ResourceType.Cash, Storages.Fitting(turn.Records, ResourceType.Cash, player.Held(ResourceType.Cash), Price(turn, player.Zindle(entry.UserMonsterUuid))));
        }
    }

    // Whoever is due leaves for nothing. To have the others out as well costs what the time of their whole hospital is worth.
    static void SendHome(Turn turn, HashSet<string> named, int gems)
    {
        var (player, price) = (turn.Player, 0);
        var leaving = player.Care.MonstersHealing.Where(entry => named.Contains(entry.UserMonsterUuid)).ToList();
        foreach (var hospital in leaving.Select(entry => entry.UserHospitalStructUuid).Distinct())
        {
            var plan = Plan(turn, player, hospital);
            Refusal.If(plan.Exists(one => one.Patient.End is null), ResponseStatus.FailNotComplete);
            if (plan.TrueForAll(one => !named.Contains(one.Patient.Zindle) || one.Patient.End <= turn.Now + Timers.Grace)) continue;
            price += GemPrices.ForTime(turn.Content.Constants, plan.Max(one => one.Patient.End!.Value) - turn.Now - Timers.Grace, canBeFree: true);
        }
        Refusal.If(gems < price, ResponseStatus.FailInsufficientGems);
        if (price > 0) player.Spend(ResourceType.Gems, gems);
        foreach (var entry in leaving)
        {
            Leave(turn, entry);
            var zindle = player.Zindle(entry.UserMonsterUuid);
            zindle.CurrentHealth = FullHealth(turn, zindle);
        }
        new Deeds(turn).Healed(leaving.Count);
    }

    static void Leave(Turn turn, UserMonsterHealingProto entry)
    {
        Note(turn, turn.Player, entry.UserHospitalStructUuid);
        turn.Player.Care.MonstersHealing.Remove(entry);
        Running.Ended(turn, turn.Player, GameActionType.Heal, entry.UserMonsterUuid);
    }

    static List<(UserMonsterHealingProto Entry, Patient Patient)> Plan(Turn turn, Player player, string hospital, long? until = null)
    {
        var records = turn.RecordsOf(player);
        var plan = Queue(player, hospital).ConvertAll(entry =>
        {
            var zindle = player.Zindle(entry.UserMonsterUuid);
            return (entry, Patient.Of(records, turn.Skills(zindle), zindle.CurrentHealth, entry));
        });
        HealingPlan.Run([.. plan.Select(one => one.Item2)], [Working(turn, player, hospital)?.SecsToFullyHealMultiplier ?? 0], until);
        return plan;
    }

    static UserMonsterHealingProto? Find(Player player, string zindle) => player.Care.MonstersHealing.FirstOrDefault(entry => entry.UserMonsterUuid == zindle);

    static List<UserMonsterHealingProto> Queue(Player player, string hospital) =>
        [.. player.Care.MonstersHealing.Where(entry => entry.UserHospitalStructUuid == hospital).OrderBy(entry => entry.Priority)];

    /// <summary>The level at which a hospital heals; none before it first stands.</summary>
    static HospitalProto? Working(Turn turn, Player player, string hospital) =>
        player.Town.OwnerNormStructs.FirstOrDefault(building => building.UserStructUuid == hospital) is { } building
            ? turn.RecordsOf(player).WorkingLevel(building)?.Kind as HospitalProto : null;

    static int FullHealth(Turn turn, FullUserMonsterProto zindle) => turn.Skills(zindle).Health(turn.Records.Benefits);

    static int Price(Turn turn, FullUserMonsterProto zindle) => Healing.Price(turn.Records, turn.Skills(zindle), zindle.CurrentHealth);
}
