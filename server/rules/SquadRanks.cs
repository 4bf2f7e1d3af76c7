using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.UserClanStatus;

namespace Brindlecove.Server;

/// <summary>Who may do what to whom in a squad. Higher ranks have lower numbers.</summary>
static class SquadRanks
{
    extension(UserClanStatus rank)
    {
        /// <summary>Changes the squad's settings and answers those who want to join.</summary>
        public bool Leads => rank is Leader or JuniorLeader;

        public bool MayBoot(UserClanStatus other) => rank switch
        {
            Leader => other is JuniorLeader or Captain or Member,
            JuniorLeader => other is Captain or Member,
            _ => false,
        };

        public bool MayRank(UserClanStatus other, UserClanStatus next) => next is JuniorLeader or Captain or Member && rank.MayBoot(other) && rank.MayBoot(next);
    }
}
