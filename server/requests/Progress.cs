using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>A player's level and strength.</summary>
static class Progress
{
    public static LevelUpResponseProto LevelUp(Turn turn, LevelUpRequestProto request)
    {
        var user = turn.Player.User;
        var next = turn.Content.Data.Slip.FirstOrDefault(level => level.Level == user.Level + 1);
        Refusal.If(next is null || user.Level >= turn.Content.Constants.MaxLevelForUser, ResponseStatus.FailAtMaxLevelAlready);
        Refusal.If(request.NextLevel != next!.Level || user.Experience < next.RequiredExperience, ResponseStatus.FailNotComplete);
        user.Level = next.Level;
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>The server counts for itself; the game only says that there is something to count.</summary>
    public static UpdateUserStrengthResponseProto Strength(Turn turn, UpdateUserStrengthRequestProto request)
    {
        turn.Player.User.TotalStrength = Strengths.Of(turn.Records);
        return new() { Status = ResponseStatus.Success };
    }
}
