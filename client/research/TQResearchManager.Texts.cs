/*
 * Turns research ranks into the words, percentages and bar shares that the player reads.
 * Percentage kinds store a PERCENTAGE that already includes the earlier ranks, while the kinds
 * named by IsAmount store in AMOUNT_INCREASE what that rank alone adds; the text and bar methods
 * branch on this. Kinds missing from the words table get empty text. Methods that speak of what
 * the player holds first turn their argument into the held rank, the others describe the very rank
 * they are given. A last group picks the research that touches one kind of Zindle.
 */
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.ResearchType;

namespace Brindlecove;

// What research brings, in words and bars.
public sealed partial class TQResearchManager
{
    /// <summary>What a kind of research is good for, and how its gain is worded.</summary>
    static readonly Dictionary<ResearchType, (string Benefit, string Suffix)> words = new()
    {
        [HpIncrease] = ("HP", "Increase"),
        [AttackIncrease] = ("Attack", "Increase"),
        [SpeedIncrease] = ("Speed", ""),
        [HealingCost] = ("Cash Discount", "Boost"),
        [HealingSpeed] = ("Healing Speed", "Boost"),
        [EnhanceCost] = ("Oil Discount", "Boost"),
        [DecreaseEnhanceTime] = ("Enhance Speed", "Boost"),
        [XpBonus] = ("Enhance Xp", "Increase"),
        [IncreaseHospitalQueue] = ("Bonus Slots", ""),
        [IncreaseEnhanceQueue] = ("Bonus Slots", ""),
        [NumberOfHospitals] = ("Bonus Hospitals", ""),
        [IncreaseConstructionSpeed] = ("Builder Speed", "Boost"),
        [ItemProductionSpeed] = ("Creation Speed", "Boost"),
        [ItemProductionCost] = ("Cost Discount", "Boost"),
        [ResourceProduction] = ("Production", "Boost"),
        [ResourceStorage] = (" Storage", "Increase"),
        [UnlockItem] = ("Unlocks", ""),
        [UnlockObstacle] = ("Unlocks", ""),
        [ResourceGeneratorStorage] = (" Storage", "Increase"),
    };

    /// <summary>
    /// A property that the rank lacks reads as 0, so callers can't tell it from a stored zero. With
    /// two of the same name the first one counts.
    /// </summary>
    public static float GetFloatField(string property, ResearchProto research) => research.Properties.FirstOrDefault(entry => entry.Name == property)?.ResearchValue ?? 0;

    /// <summary>
    /// The cast drops the fraction instead of rounding: 2.9 becomes 2.
    /// </summary>
    public static int GetIntField(string property, ResearchProto research) => (int)GetFloatField(property, research);

    public string GetBenefitName(ResearchProto research) => words.TryGetValue(research.ResearchType, out var word) ? word.Benefit : "";

    public string GetSuffix(ResearchProto research) => words.TryGetValue(research.ResearchType, out var word) ? word.Suffix : "";

    public static string GetTitleForResearchDomain(ResearchDomain domain) => domain switch
    {
        ResearchDomain.Healing => "Healing Research",
        ResearchDomain.Enhancing => "Enhancing Research",
        ResearchDomain.Battle => "Battle Research",
        ResearchDomain.Resources => "Resources Research",
        ResearchDomain.Items => "Items Research",
        ResearchDomain.TrapsAndObstacles => "Obstacles Research",
        _ => "",
    };

    /// <summary>The strength that the next rank of the line adds.</summary>
    public int GetStrengthDifference(ResearchProto research)
    {
        // The argument's own strength plays no part: the difference runs from the held rank to its
        // successor, so 30 held and 45 next give 15.
        var held = GetCurrentResearchForResearchProto(research);
        return GetSuccessor(held).Strength - held.Strength;
    }

    /// <summary>How much of the line's whole gain the player has with this rank, and would have after the next one.</summary>
    public float[] GetProgressBarFor(ResearchProto research)
    {
        // An unlock has no gain to divide, so both parts of the bar are full.
        if (research.ResearchType is UnlockItem or UnlockObstacle) return [1, 1];
        var whole = Gain(GetMaxLevelResearch(research));
        // A line without gain would otherwise divide zero by zero and give NaN. Percentages of 5,
        // 10 and 20 give rank two [0.5, 1]; amounts of 1, 1 and 2 are summed first, to 2 of 4 and
        // 4 of 4, which gives the same.
        return whole == 0 ? [0, 0] : [Gain(research) / whole, Gain(GetSuccessor(research)) / whole];

        // Amounts are told rank by rank, shares all together.
        float Gain(ResearchProto rank) => !IsAmount(rank) ? Percent(rank)
            : ResearchListForResearchName(rank.Name).Where(other => other.Level <= rank.Level).Sum(static other => GetIntField("AMOUNT_INCREASE", other));
    }

    /// <summary>What one rank adds to the one before: "+5%".</summary>
    public string GetImprovementByLevel(ResearchProto rank) => rank.ResearchType switch
    {
        _ when !words.ContainsKey(rank.ResearchType) => "",
        UnlockItem or UnlockObstacle => $"Unlock {NameOfUnlocked(rank)}",
        _ when IsAmount(rank) => $"+{GetIntField("AMOUNT_INCREASE", rank)}",
        _ when rank.Level <= 1 => $"+{Percent(rank):G7}%",
        _ => $"+{Percent(rank) - (GetPredeccessor(rank) is { } before ? Percent(before) : 0):0.#}%",
    };

    /// <summary>What a rank brings in all: "+15%".</summary>
    public string GetBenefitString(ResearchProto rank) => rank.ResearchType switch
    {
        _ when !words.ContainsKey(rank.ResearchType) => "",
        UnlockItem or UnlockObstacle => NameOfUnlocked(rank),
        _ when IsAmount(rank) => $"+{GetIntField("AMOUNT_INCREASE", rank)}",
        _ => $"+{Percent(rank):G7}%",
    };

    /// <summary>What the player has of a line, and what the next rank adds.</summary>
    public string GetImprovementString(ResearchProto research)
    {
        var held = GetCurrentResearchForResearchProto(research);
        var next = GetSuccessor(held);
        if (research.ResearchType is UnlockItem or UnlockObstacle) return NameOfUnlocked(next);
        // Speed is also an amount, so it must be asked for before IsAmount, or its own wording
        // would not be reached.
        if (research.ResearchType == SpeedIncrease) return $"+{GetIntField("AMOUNT_INCREASE", next)} Bonus Speed";
        if (IsAmount(research)) return $"+{GetIntField("AMOUNT_INCREASE", next)}";
        if (!words.ContainsKey(research.ResearchType)) return "";
        // Percentage kinds alone come this far, and these have a suffix in the table, so no text
        // ends in a loose space.
        var (has, suffix) = (Percent(held), GetSuffix(research));
        // Nothing held shows just the next rank, a finished line just its total, and the rest
        // both: 10% held with 15% next reads "10% +5% Boost".
        return has == 0 ? $"+{Percent(next):G7}% {suffix}"
            : held.Level == GetMaxLevel(held) ? $"{has:G7}% {suffix}"
            : $"{has:G7}% {GetImprovementByLevel(next)} {suffix}";
    }

    public string AttributedStringWithResearchBenefit(ResearchProto rank) => $"{GetBenefitName(rank)} : {GetBenefitString(rank)}";

    /// <summary>The name, and in green the rank that the player holds.</summary>
    public string AttributedStringWithResearch(ResearchProto research)
    {
        var rank = GetCurrentResearchForResearchProto(research).Level;
        return $"{TQColors.researchAttributeGrey}{research.Name}{(rank >= 1 ? TQColors.researchAttributeGreen : TQColors.researchAttributeGrey)} R{rank}";
    }

    /// <summary>A value, and in green what research adds to it: 120 (100 + 20).</summary>
    public string AttributedStringWithResearchChange(int total, int baseValue)
    {
        var (grey, green) = (TQColors.researchAttributeGrey, TQColors.researchAttributeGreen);
        // Equal values show the total alone. Otherwise the colour goes back to grey for the
        // closing bracket, so that just the added part is green.
        return total == baseValue ? $"{grey}{total}" : $"{grey}{total} ({baseValue}{green} + {total - baseValue}{grey})";
    }

    // The Zindles' share

    /// <summary>The player's research that a Zindle of this kind has something of.</summary>
    public List<UserResearchProto> AllUserResearchesForElement(Element element, int evolutionTier) =>
    [
        .. from record in AllUserResearchList
           where TQWhiteboard.records.Benefits.Held(record) is { Level: > 0 } held && IsForZindle(held, element, evolutionTier)
           let research = TQWhiteboard.GetResearchById(record.ResearchId)
           orderby research.ResearchType, research.Tier
           select record,
    ];

    /// <summary>The first rank of each line that such a Zindle could have something of.</summary>
    public List<ResearchProto> AllResearchProtosForElement(Element element, int evolutionTier) =>
        [.. TQDataManager.instance.GetAll<ResearchProto>().Values.Where(rank => rank.PredId == 0 && IsForZindle(rank, element, evolutionTier)).OrderBy(rank => rank.ResearchType).ThenBy(rank => rank.Tier)];

    /// <summary>
    /// The range compares the numeric values of the enum, so it depends on their order in the proto
    /// definition: a kind numbered between HpIncrease and XpBonus is let through to
    /// Benefits.Applies.
    /// </summary>
    static bool IsForZindle(ResearchProto rank, Element element, int evolutionTier) =>
        rank.ResearchType is >= HpIncrease and <= XpBonus && Benefits.Applies(rank, element, evolutionTier, ResourceType.NoResource);

    /// <summary>
    /// Stored as a fraction: 0.05 becomes 5. Level 0 gives 0 without a look at the property, so a
    /// line not yet begun has no gain.
    /// </summary>
    static float Percent(ResearchProto rank) => rank.Level == 0 ? 0 : GetFloatField("PERCENTAGE", rank) * 100;

    /// <summary>
    /// Call it for unlock kinds only, since whatever is not UnlockItem is looked up as an obstacle.
    /// An id that is not found gives an empty name.
    /// </summary>
    static string NameOfUnlocked(ResearchProto rank) => rank.ResearchType == UnlockItem
        ? TQDataManager.instance.Get<BattleItemProto>(GetIntField("STATIC_DATA_ID", rank))?.Name ?? ""
        : TQDataManager.instance.Get<PvpBoardObstacleProto>(GetIntField("STATIC_DATA_ID", rank))?.Name ?? "";

    /// <summary>
    /// A kind listed here is read from AMOUNT_INCREASE, summed over the ranks for the bar and shown
    /// without a percent sign; a kind left out, unlocks aside, is read from PERCENTAGE. A new kind
    /// needs the right side here and an entry in the words table.
    /// </summary>
    static bool IsAmount(ResearchProto research) => research.ResearchType is SpeedIncrease or IncreaseHospitalQueue or IncreaseEnhanceQueue or NumberOfHospitals;
}
