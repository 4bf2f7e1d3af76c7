using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What a player's research brings.</summary>
static class Benefits
{
    extension(Turn turn)
    {
        /// <summary>The sum of all shares that research of a type adds for a resource: 0.2 is a fifth more.</summary>
        public float Bonus(Player player, ResearchType type, ResourceType resource = ResourceType.NoResource)
        {
            var sum = 0f;
            foreach (var research in turn.Held(player, type, resource)) sum += research.Value("PERCENTAGE") ?? 0;
            return sum;
        }

        /// <summary>The same as the factor of a time or a price: 1 (twice as good) makes it half.</summary>
        public float Reduced(Player player, ResearchType type, ResourceType resource = ResourceType.NoResource)
        {
            var bonus = turn.Bonus(player, type, resource);
            return 1 - bonus / (bonus + 1);
        }

        /// <summary>The whole amounts that research of a type adds.</summary>
        public int Extra(Player player, ResearchType type) =>
            turn.Held(player, type, ResourceType.NoResource).Sum(research => (int)(research.Value("AMOUNT_INCREASE") ?? 0));

        /// <summary>The level that counts: while it is being researched, the one before.</summary>
        public ResearchProto? Held(UserResearchProto record)
        {
            var research = turn.Content.Research.GetValueOrDefault(record.ResearchId);
            return record.Complete || research is null ? research : turn.Content.Research.GetValueOrDefault(research.PredId);
        }

        IEnumerable<ResearchProto> Held(Player player, ResearchType type, ResourceType resource) =>
            from record in player.Belongings.UserResearchs
            let research = turn.Held(record)
            where research is { Level: > 0 } && research.ResearchType == type
                && research.Fits("ELEMENT", (int)Element.NoElement) && research.Fits("EVO_TIER", 0) && research.Fits("RESOURCE_TYPE", (int)resource)
            select research;
    }

    extension(ResearchProto research)
    {
        bool Fits(string property, int wanted) => research.Value(property) is not { } value || (int)value == wanted;

        float? Value(string property) => research.Properties.FirstOrDefault(entry => entry.Name == property)?.ResearchValue;
    }
}
