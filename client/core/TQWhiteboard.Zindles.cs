using Com.Sorvik.Proto;

namespace Brindlecove;

// What one Zindle can do, is worth, costs and needs.
public static partial class TQWhiteboard
{
    /// <summary>The element that this one hits hard.</summary>
    public static Element elementForSuperEffective(Element element) => Elements.Beaten(element);

    /// <summary>The element that shrugs this one off.</summary>
    public static Element elementNotVeryEffective(Element element) => Elements.Unmoved(element);

    public static bool isViziRer(PZMonster zindle) => EventGoals.IsCake(zindle.monster);

    // Level and experience

    public static int calculateExperienceRequiredForMonster(int monsterId, int level) =>
        TQDataManager.instance.Get<MonsterProto>(monsterId) is { } monster ? Experience.For(monster, level) : 0;

    /// <summary>The level that so much experience makes, with the way to the next one as its fraction.</summary>
    public static float calculateLevelForMonster(int monsterId, float experience) =>
        TQDataManager.instance.Get<MonsterProto>(monsterId) is { } monster ? Experience.Level(monster, experience) : 1;

    // Health, speed and attack

    public static int calculateBaseMaxHealthForMonster(PZMonster zindle) => zindle.growth.BaseHealth;

    public static int calculateMaxHealthForMonster(PZMonster zindle) => zindle.growth.Health(ResearchOf(zindle));

    public static int calculateBaseSpeedForMonster(PZMonster zindle) => zindle.growth.BaseSpeed;

    public static int calculateNormalSpeedForMonster(PZMonster zindle) => zindle.growth.BaseSpeed;

    public static int calculateSpeedForMonster(PZMonster zindle) => zindle.growth.Speed(ResearchOf(zindle));

    public static int calculateBaseElementalDamageForMonster(PZMonster zindle, Element element) => zindle.growth.BaseAttack(element);

    public static int calculateBaseTotalDamageForMonster(PZMonster zindle) => zindle.growth.BaseAttack();

    public static int calculateTotalDamageForMonster(PZMonster zindle) => zindle.growth.Attack(ResearchOf(zindle));

    /// <summary>One element's share of the total attack. The six shares are whole and add up to the total.</summary>
    public static int calculateElementalDamageForMonster(PZMonster zindle, Element element) => zindle.growth.Attack(ResearchOf(zindle), element);

    // In a battle with another player a Zindle fights with its own player's research.
    static Benefits ResearchOf(PZMonster zindle) =>
        zindle.forcedResearchList is { } theirs ? new(TQDataManager.instance, theirs) : records.Benefits;

    // Worth

    public static int calculateStrengthForMonster(PZMonster zindle) => zindle.isComplete ? zindle.growth.Strength : 0;

    public static int calculateTeamCost(PZMonster zindle) => Nearest(zindle.growth.Line(zindle.baseLevelInfo.TeamCost, zindle.maxLevelInfo.TeamCost));

    public static int calculateFeederExp(PZMonster zindle) => Nearest(zindle.growth.Line(zindle.baseLevelInfo.FeederExp, zindle.maxLevelInfo.FeederExp));

    // Healing

    public static int calculateCostToHealMonster(PZMonster zindle) => Healing.Price(records, zindle.growth, zindle.currHP);

    public static long calculateBaseSecondsToHealMoster(PZMonster zindle) => Healing.Seconds(records, zindle.growth, zindle.currHP);

    public static long calculateBaseMilliSecondsToHealMoster(PZMonster zindle) => calculateBaseSecondsToHealMoster(zindle) * 1000;

    /// <summary>Gems to get the whole battle team back on its feet: for the cash, and for the time one hospital would take.</summary>
    public static int calculateGemCostToHealTeamDuringBattle(IReadOnlyList<PZMonster> team) =>
        Reviving.Gems(records, [.. team.Select(zindle => (zindle.growth, zindle.currHP))]);

    // Enhancement

    /// <summary>Oil for each feeder; the feeder makes no difference.</summary>
    public static int calculateOilCostForNewMonsterWithEnhancement(PZMonster zindle, PZMonster? feeder) => Feeding.Price(records, zindle.growth);

    public static int calculateTotalOilCostForEnhancement(PZMonster zindle) =>
        Feeders.Sum(feeder => calculateOilCostForNewMonsterWithEnhancement(zindle, feeder));

    /// <summary>Seconds for each feeder; the feeder makes no difference.</summary>
    public static int calculateSecondsForEnhancement(PZMonster zindle, PZMonster? feeder) => Feeding.Seconds(records, zindle.growth);

    public static int calculateUserMonsterExperienceIncrease(PZMonster zindle, PZMonster feeder, LabProto? lab, float bonus) =>
        Feeding.Experience(zindle.growth, feeder.growth, lab, bonus);

    public static int calculateExperienceIncrease(PZMonster zindle, PZMonster feeder) => calculateUserMonsterExperienceIncrease(
        zindle, feeder, TQEnhancementManager.instance?.currLab, records.Benefits.Share(ResearchType.XpBonus, zindle.monster));

    /// <summary>What all feeders of the running enhancement give.</summary>
    public static int calculateExperienceIncrease(PZMonster zindle) => ExperienceOf(zindle, Feeders);

    public static int calculateExperienceIncrease(UserEnhancementProto enhancement) =>
        Owned(enhancement.BaseMonster) is { } zindle ? ExperienceOf(zindle, enhancement.Feeders.Select(Owned).OfType<PZMonster>()) : 0;

    static int ExperienceOf(PZMonster zindle, IEnumerable<PZMonster> feeders) =>
        Nearest(feeders.Aggregate(0f, (sum, feeder) => sum + calculateExperienceIncrease(zindle, feeder)));

    static IReadOnlyList<PZMonster> Feeders => TQEnhancementManager.instance?.feeders ?? [];

    static PZMonster? Owned(UserEnhancementItemProto? item) =>
        item is null ? null : TQMonsterManager.instance?.GetMonsterByMonsterUUID(item.UserMonsterUuid);

    /// <summary>Halves go to the even neighbour.</summary>
    static int Nearest(float value) => (int)MathF.Round(value);
}
