/*
 * Evolution takes two requests. Begin checks two Zindles and a catalyst, takes the oil and notes
 * all three with the start time in player.Care.Evolution. Finish charges gems for the time that is
 * left, takes the three out of the roster and grants the next form. The slot links the two: while
 * it is filled another Begin is refused, and once it is empty Finish only looks up what it granted
 * last.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Two of a kind and a professor become one of the next form, one evolution at a time.</summary>
static class EvoChamber
{
    public static EvolveMonsterResponseProto Begin(Turn turn, EvolveMonsterRequestProto request)
    {
        var player = turn.Player;
        Refusal.If(player.Care.Evolution is not null, ResponseStatus.FailAlreadyStarted);
        Refusal.If(request.Evolution is not { UserMonsterUuids.Count: 2 }, ResponseStatus.FailOther);
        var (first, partner) = (player.FreeZindle(request.Evolution!.UserMonsterUuids[0]), player.FreeZindle(request.Evolution.UserMonsterUuids[1]));
        var (professor, zindle) = (player.FreeZindle(request.Evolution.CatalystUserMonsterUuid), turn.Skills(first));
        Refusal.If(Evolving.Next(turn.Content, zindle.Kind) is null || !Evolving.Fit(first, partner, professor, zindle.Kind) || !Evolving.HasLevel(zindle)
            || !Evolving.HasProfessors(turn.Records, zindle.Kind), ResponseStatus.FailOther);
        Refusal.If(!Evolving.HasChamber(turn.Records, zindle.Kind), ResponseStatus.FailNotEnabled);
        // Paid after the checks and before the slot is filled, so a refusal up to here leaves no
        // evolution running. The callback prices missing oil in gems.
        player.Pay(ResourceType.Oil, Evolving.Price(zindle.Kind), request.GemsSpent, missing => GemPrices.ForResource(turn.Content.Constants, ResourceType.Oil, missing));
        player.Care.Evolution = new()
        {
            UserMonsterUuids = { first.UserMonsterUuid, partner.UserMonsterUuid }, CatalystUserMonsterUuid = professor.UserMonsterUuid, StartTime = turn.Now,
        };
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Asked again because no answer came, it names the same Zindle as before.</summary>
    public static EvolutionFinishedResponseProto Finish(Turn turn, EvolutionFinishedRequestProto request)
    {
        var (player, last) = (turn.Player, turn.Player.Get<EvolutionFinishedResponseProto>());
        if (player.Care.Evolution is not { } running)
            return new() { Status = ResponseStatus.Success, EvolvedMonster = player.FindZindle(last.EvolvedMonster?.UserMonsterUuid ?? "") ?? throw new Refusal(ResponseStatus.FailDoesntExist) };
        // The first Zindle gives its uuid to the timer and its kind to the duration and the
        // result. Its skills are read here because its roster entry is gone by the time the deed
        // is counted.
        var (owner, first) = (running.UserMonsterUuids[0], turn.Skills(player.Zindle(running.UserMonsterUuids[0])));
        var kind = first.Kind;
        var left = Timers.Left(turn, player, GameActionType.Evolve, owner, running.StartTime, Evolving.Milliseconds(kind));
        Refusal.If(request.GemsSpent < GemPrices.ForTime(turn.Content.Constants, left, canBeFree: true), ResponseStatus.FailInsufficientGems);
        player.Spend(ResourceType.Gems, request.GemsSpent);
        foreach (var uuid in (string[])[.. running.UserMonsterUuids, running.CatalystUserMonsterUuid]) player.Roster.UsersMonsters.Remove(player.Zindle(uuid));
        Running.Ended(turn, player, GameActionType.Evolve, owner);
        player.Care.Evolution = null;
        // Kept in the player's stored answer, where a repeated Finish finds the uuid once the slot
        // is empty.
        last.EvolvedMonster = new Rewards(turn).GrantWhole(kind.EvolutionMonsterId);
        new Deeds(turn).Evolved(first, turn.Skills(last.EvolvedMonster));
        return new() { Status = ResponseStatus.Success, EvolvedMonster = last.EvolvedMonster };
    }
}
