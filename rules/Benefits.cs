using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>
/// What research brings. Some of it is for one element, one stage of evolution or one resource alone; what is still being researched
/// counts as the level before.
/// </summary>
public readonly record struct Benefits(IGameData Data, IReadOnlyList<UserResearchProto> Research)
{
    /// <summary>The sum of all shares: 0.2 is a fifth more.</summary>
    public float Share(ResearchType type, Element element = Element.NoElement, int evolution = 0, ResourceType resource = ResourceType.NoResource)
    {
        var sum = 0f;
        for (var i = 0; i < Research.Count; i++)
            if (Held(Research[i]) is { } level && Applies(level, type, element, evolution, resource)) sum += Value(level, "PERCENTAGE") ?? 0;
        return sum;
    }

    public float Share(ResearchType type, ResourceType resource) => Share(type, Element.NoElement, 0, resource);

    public float Share(ResearchType type, MonsterProto kind) => Share(type, kind.MonsterElement, kind.EvolutionLevel);

    /// <summary>The sum of all whole amounts.</summary>
    public int Amount(ResearchType type, Element element = Element.NoElement, int evolution = 0)
    {
        var sum = 0;
        for (var i = 0; i < Research.Count; i++)
            if (Held(Research[i]) is { } level && Applies(level, type, element, evolution, ResourceType.NoResource)) sum += (int)(Value(level, "AMOUNT_INCREASE") ?? 0);
        return sum;
    }

    /// <summary>The factor of a time or a price: a share of 1 (twice as good) makes it half.</summary>
    public float Reduced(ResearchType type, ResourceType resource = ResourceType.NoResource) => Reduced(Share(type, resource));

    public float Reduced(ResearchType type, MonsterProto kind) => Reduced(Share(type, kind));

    public static float Reduced(float share) => 1 - share / (share + 1);

    /// <summary>The level that counts; none while the first one is being researched.</summary>
    public ResearchProto? Held(UserResearchProto record)
    {
        var research = Data.Find<ResearchProto>(record.ResearchId);
        if (record.Complete) return research;
        return research is { PredId: > 0 } ? Data.Find<ResearchProto>(research.PredId) : null;
    }

    static bool Applies(ResearchProto level, ResearchType type, Element element, int evolution, ResourceType resource) =>
        level.ResearchType == type && Applies(level, element, evolution, resource);

    /// <summary>Whether a level is for this element, stage and resource.</summary>
    public static bool Applies(ResearchProto level, Element element, int evolution, ResourceType resource) =>
        level.Level > 0 && Fits(level, "ELEMENT", (int)element) && Fits(level, "EVO_TIER", evolution) && Fits(level, "RESOURCE_TYPE", (int)resource);

    static bool Fits(ResearchProto level, string property, int wanted) => Value(level, property) is not { } value || (int)value == wanted;

    // Asked in every frame, so it goes by index: an enumerator would be made anew each time.
    static float? Value(ResearchProto level, string property)
    {
        for (var i = 0; i < level.Properties.Count; i++)
            if (level.Properties[i].Name == property) return level.Properties[i].ResearchValue;
        return null;
    }
}
