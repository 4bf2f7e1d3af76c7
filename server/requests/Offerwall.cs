/*
 * Pays out waiting gem rewards by the tokens that the game names, and answers with those still
 * waiting.
 */
using System.Globalization;
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Gems that the player has earned elsewhere wait here until they are claimed, each once.</summary>
static class Offerwall
{
    public static EarnFreeDiamondsResponseProto Claim(Turn turn, EarnFreeDiamondsRequestProto request)
    {
        var (waiting, rewards) = (turn.Player.Presents.UnclaimedRewards, new Rewards(turn));
        foreach (var token in request.UnclaimedRewards.Select(static claimed => claimed.Token).Distinct())
        {
            // An unknown or already claimed token is passed over, so asking again pays nothing
            // more.
            if (waiting.FirstOrDefault(reward => reward.Token == token) is not { } earned) continue;
            waiting.Remove(earned);
            // Only plain digits count: "25" grants 25 gems, while "-5" or "1,000" grants none.
            if (int.TryParse(earned.Tag, NumberStyles.None, CultureInfo.InvariantCulture, out var gems)) rewards.GrantResource(ResourceType.Gems, gems);
        }
        return new() { Status = ResponseStatus.Success, FreeDiamondsType = request.FreeDiamondsType, UnclaimedRewards = { waiting }, Rewards = rewards.Granted };
    }
}
