using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What players learn of one another. Wallets, devices and social accounts are nobody else's business.</summary>
static class Strangers
{
    extension(Player player)
    {
        /// <summary>The player as others see them.</summary>
        public FullUserProto Public => new()
        {
            UserUuid = player.Id, Name = player.User.Name, Clan = player.User.Clan?.Clone(), AvatarMonsterId = player.User.AvatarMonsterId,
            PvpLeagueInfo = player.League.Clone(), TotalStrength = player.User.TotalStrength, PvpDefendingMessage = player.User.PvpDefendingMessage,
        };

        /// <summary>The same in short.</summary>
        public MinimumUserProto Short => new()
        {
            UserUuid = player.Id, Name = player.User.Name, Clan = player.User.Clan?.Clone(), AvatarMonsterId = player.User.AvatarMonsterId, Strength = player.User.TotalStrength,
        };

        public UserPvpLeagueProto League => player.User.PvpLeagueInfo ??= new() { UserUuid = player.Id };

        /// <summary>Who stands for the player, beaten or not; the best of all when the team is empty.</summary>
        public List<FullUserMonsterProto> Team
        {
            get
            {
                var whole = player.Roster.UsersMonsters.Where(zindle => zindle.IsComplete).ToList();
                var team = whole.Where(zindle => zindle.TeamSlotNum > 0).OrderBy(zindle => zindle.TeamSlotNum).ToList();
                return team.Count > 0 ? team : [.. whole.OrderByDescending(zindle => zindle.CurrentLvl).Take(3)];
            }
        }
    }
}
