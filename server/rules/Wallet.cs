/*
 * Reads and changes the four balances on a player's user record. Earn and Spend read through Held,
 * which refuses any other resource type, and write through Set. Pay checks only the gems offered
 * and leaves the other checks to Spend.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What a player can spend.</summary>
readonly record struct Wallet(int Cash, int Oil, int Gems, int GachaCredits)
{
    public static Wallet Of(FullUserProto user) => new(user.Cash, user.Oil, user.Gems, user.GachaCredits);
}

/// <summary>Earning and spending. Whoever has too little is refused.</summary>
static class Spending
{
    extension(Player player)
    {
        public int Held(ResourceType type) => type switch
        {
            ResourceType.Cash => player.User.Cash,
            ResourceType.Oil => player.User.Oil,
            ResourceType.Gems => player.User.Gems,
            ResourceType.GachaCredits => player.User.GachaCredits,
            _ => throw new Refusal(ResponseStatus.FailOther),
        };

        // The sum is made as a long, so that a balance stops at int.MaxValue instead of wrapping
        // to a negative one.
        public void Earn(ResourceType type, int amount) => player.Set(type, (int)Math.Min((long)player.Held(type) + amount, int.MaxValue));

        public void Spend(ResourceType type, int amount)
        {
            // A negative amount would pass the next check and raise the balance.
            Refusal.If(amount < 0, ResponseStatus.FailOther);
            Refusal.If(player.Held(type) < amount, type switch
            {
                ResourceType.Cash => ResponseStatus.FailInsufficientCash,
                ResourceType.Oil => ResponseStatus.FailInsufficientOil,
                ResourceType.Gems => ResponseStatus.FailInsufficientGems,
                _ => ResponseStatus.FailInsufficientGachaCredits,
            });
            player.Set(type, player.Held(type) - amount);
        }

        /// <summary>Pays a price in its resource or, when gems are offered, with all that is left of it and the gems for the rest.</summary>
        public void Pay(ResourceType type, int price, int gems, Func<int, int> gemsFor)
        {
            // With 70 held, a price of 100 and gems offered, 70 is paid and the gems must reach
            // gemsFor(30). Without gems the full 100 is asked, and Spend refuses with the
            // resource's own status.
            var paid = gems == 0 ? price : Math.Min(price, player.Held(type));
            Refusal.If(gems < 0 || paid < price && gems < gemsFor(price - paid), ResponseStatus.FailInsufficientFunds);
            player.Spend(ResourceType.Gems, gems);
            player.Spend(type, paid);
        }

        // Other types would be passed over in silence, but both callers ask Held first, which
        // refuses them.
        void Set(ResourceType type, int amount)
        {
            switch (type)
            {
                case ResourceType.Cash: player.User.Cash = amount; break;
                case ResourceType.Oil: player.User.Oil = amount; break;
                case ResourceType.Gems: player.User.Gems = amount; break;
                case ResourceType.GachaCredits: player.User.GachaCredits = amount; break;
            }
        }
    }
}
