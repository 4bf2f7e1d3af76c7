using Com.Sorvik.Proto;

namespace Brindlecove;

// What one Zindle is worth, costs and needs. Everything runs along a curve from the first to the last row of its kind.
public static partial class TQWhiteboard
{
    const float SameElementBonus = 1.5f;
    static readonly Element[] Elements = [Element.Fire, Element.Water, Element.Earth, Element.Light, Element.Dark, Element.Rock];

    /// <summary>The element that this one hits hard.</summary>
    public static Element elementForSuperEffective(Element element) => element switch
    {
        Element.Fire => Element.Earth,
        Element.Earth => Element.Water,
        Element.Water => Element.Fire,
        Element.Light => Element.Dark,
        Element.Dark => Element.Light,
        _ => Element.Rock,
    };

    /// <summary>The element that shrugs this one off.</summary>
    public static Element elementNotVeryEffective(Element element) => element switch
    {
        Element.Fire => Element.Water,
        Element.Earth => Element.Fire,
        Element.Water => Element.Earth,
        Element.Light => Element.Dark,
        Element.Dark => Element.Light,
        _ => Element.Rock,
    };

    public static bool isViziRer(PZMonster zindle) => zindle.monster.MonsterGroup.Contains("ViziRer");

    // Level and experience

    public static int calculateExperienceRequiredForMonster(int monsterId, int level) =>
        TQDataManager.instance.Get<MonsterProto>(monsterId) is { } monster ? ExperienceFor(monster, level) : 0;

    /// <summary>The level that so much experience makes, with the way to the next one as its fraction.</summary>
    public static float calculateLevelForMonster(int monsterId, float experience)
    {
        if (TQDataManager.instance.Get<MonsterProto>(monsterId) is not { } monster) return 1;
        if (monster.LvlInfo is not [.., { CurLvlRequiredExp: > 0 } last]) return Math.Min(monster.MaxLevel, 1);
        var share = TQMath.Pow(experience / last.CurLvlRequiredExp, 1 / last.ExpLvlExponent);
        var level = (int)(share * (last.ExpLvlDivisor - 1) + 1);
        var start = ExperienceFor(monster, level);
        var length = ExperienceFor(monster, level + 1) - start;
        var progress = length == 0 ? 0 : (experience - start) / length;
        return Math.Min(progress + level, monster.MaxLevel);
    }

    static int ExperienceFor(MonsterProto monster, int level)
    {
        if (monster.LvlInfo is not [.., var last] || last.ExpLvlDivisor <= 1) return 0;
        return (int)MathF.Ceiling(TQMath.Pow((level - 1) / (last.ExpLvlDivisor - 1), last.ExpLvlExponent) * last.CurLvlRequiredExp);
    }

    // Health, speed and attack

    public static int calculateBaseMaxHealthForMonster(PZMonster zindle) => Nearest(new Growth(zindle).Curve(r => r.Hp, r => r.HpExponentBase));

    public static int calculateMaxHealthForMonster(PZMonster zindle) =>
        Nearest((OwnBonus(ResearchType.HpIncrease, zindle) + 1) * calculateBaseMaxHealthForMonster(zindle));

    public static int calculateBaseSpeedForMonster(PZMonster zindle) => Nearest(new Growth(zindle).Line(r => r.Speed));

    public static int calculateNormalSpeedForMonster(PZMonster zindle) => calculateBaseSpeedForMonster(zindle);

    public static int calculateSpeedForMonster(PZMonster zindle) =>
        calculateBaseSpeedForMonster(zindle) + (TQResearchManager.Instance?.AmountBenefitForType(
            ResearchType.SpeedIncrease, zindle.monster.MonsterElement, zindle.monster.EvolutionLevel, zindle.forcedResearchList) ?? 0);

    public static int calculateBaseElementalDamageForMonster(PZMonster zindle, Element element)
    {
        var growth = new Growth(zindle);
        return Nearest(growth.Between(DamageOf(growth.First, element), DamageOf(growth.Last, element), growth.Last.DmgExponentBase));
    }

    public static int calculateBaseTotalDamageForMonster(PZMonster zindle)
    {
        var total = 0;
        foreach (var element in Elements) total += calculateBaseElementalDamageForMonster(zindle, element);
        return total;
    }

    public static int calculateTotalDamageForMonster(PZMonster zindle) =>
        Nearest((OwnBonus(ResearchType.AttackIncrease, zindle) + 1) * calculateBaseTotalDamageForMonster(zindle));

    /// <summary>One element's share of the total attack. The six shares are whole and add up to the total.</summary>
    public static int calculateElementalDamageForMonster(PZMonster zindle, Element element)
    {
        Span<double> shares = stackalloc double[(int)Element.Rock + 1];
        var factor = OwnBonus(ResearchType.AttackIncrease, zindle) + 1;
        var floors = 0f;
        foreach (var part in Elements)
        {
            shares[(int)part] = (double)calculateBaseElementalDamageForMonster(zindle, part) * factor;
            floors += MathF.Floor((float)shares[(int)part]);
        }
        var lost = Nearest(calculateTotalDamageForMonster(zindle) - floors);
        if (lost > 0) HandOut(lost, shares, zindle.monster.MonsterElement);
        return element is >= Element.Fire and <= Element.Rock ? (int)MathF.Floor((float)shares[(int)element]) : 0;
    }

    // The points lost to rounding go round the first five elements of the order; the sixth never gets one.
    static void HandOut(int points, Span<double> shares, Element own)
    {
        Span<Element> order = stackalloc Element[Elements.Length];
        for (var i = 0; i < order.Length; i++)
        {
            var at = i;
            for (; at > 0 && ComesFirst(Elements[i], order[at - 1], shares, own); at--) order[at] = order[at - 1];
            order[at] = Elements[i];
        }
        for (var i = 0; i < points; i++) shares[(int)order[i % (order.Length - 1)]]++;
    }

    static bool ComesFirst(Element a, Element b, ReadOnlySpan<double> shares, Element own)
    {
        var (partA, partB) = (Fraction(shares[(int)a]), Fraction(shares[(int)b]));
        if (Math.Abs(partA - partB) > TIMER_EPSILON) return partA > partB;
        if (a == own || b == own) return a == own;
        var weak = elementNotVeryEffective(own);
        if (a == weak || b == weak) return b == weak;
        if (a == Element.Rock || b == Element.Rock || Distance(a, own) == Distance(b, own)) return a < b;
        return Distance(a, own) < Distance(b, own);
    }

    static double Fraction(double share) => share - Math.Floor(share);

    static int Distance(Element element, Element own) => Math.Min((own - element + 6) % 5, (element - own + 6) % 5);

    static int DamageOf(MonsterLevelInfoProto row, Element element) => element switch
    {
        Element.Fire => row.FireDmg,
        Element.Earth => row.GrassDmg,
        Element.Water => row.WaterDmg,
        Element.Light => row.LightningDmg,
        Element.Dark => row.DarknessDmg,
        Element.Rock => row.RockDmg,
        _ => 0,
    };

    // Worth

    public static int calculateStrengthForMonster(PZMonster zindle) =>
        zindle.isComplete ? Nearest(new Growth(zindle).Curve(r => r.Strength, r => r.StrengthExponent)) : 0;

    public static int calculateTeamCost(PZMonster zindle) => Nearest(new Growth(zindle).Line(r => r.TeamCost));

    public static int calculateFeederExp(PZMonster zindle) => Nearest(new Growth(zindle).Line(r => r.FeederExp));

    // Healing. A Zindle that misses no health costs nothing and takes no time.

    public static int calculateCostToHealMonster(PZMonster zindle)
    {
        var missing = MissingHealth(zindle);
        if (missing == 0) return 0;
        var cost = new Growth(zindle).Curve(r => r.CostToFullyHeal, r => r.CostToFullyHealExponent);
        return Nearest(Math.Max(cost * missing * Reduced(ResearchType.HealingCost, zindle), 1));
    }

    public static long calculateBaseSecondsToHealMoster(PZMonster zindle)
    {
        var missing = MissingHealth(zindle);
        if (missing == 0) return 0;
        var seconds = new Growth(zindle).Curve(r => r.SecsToFullyHeal, r => r.SecsToFullyHealExponent);
        return (long)Math.Max(seconds * missing * Reduced(ResearchType.HealingSpeed, zindle), 1);
    }

    public static long calculateBaseMilliSecondsToHealMoster(PZMonster zindle) => calculateBaseSecondsToHealMoster(zindle) * 1000;

    /// <summary>Gems to get the whole battle team back on its feet: for the cash, and for the time one hospital would take.</summary>
    public static int calculateGemCostToHealTeamDuringBattle(IReadOnlyList<PZMonster> team)
    {
        var cash = team.Sum(calculateCostToHealMonster);
        if (cash == 0) return 0;
        var gems = calculateGemConversionForResourceType(ResourceType.Cash, cash)
            + calculateGemConversionForTimeLeft((int)(MillisecondsToHeal(team) / 1000), false);
        return (int)(constants!.ContinueBattleGemCostMultiplier * gems);
    }

    static long MillisecondsToHeal(IReadOnlyList<PZMonster> team)
    {
        var queue = team.Select(zindle => new UserMonsterHealingItem { queueTime = new TQDate(), userMonsterUuid = zindle.monsterUUID }).ToList();
        var simulator = new HospitalQueueSimulator().initWithHospitals(null, queue);
        simulator.hospitals.Add(new HospitalSim { secsToFullHealMultiplier = 1, userStructUuid = "1" });
        simulator.simulate();
        return simulator.healingItems.Max(item => item.endTime?.timeIntervalSinceNow) ?? 0;
    }

    static float MissingHealth(PZMonster zindle)
    {
        var full = calculateMaxHealthForMonster(zindle);
        return full > zindle.currHP ? (float)(full - zindle.currHP) / full : 0;
    }

    // Enhancement

    /// <summary>Oil for each feeder; the feeder makes no difference.</summary>
    public static int calculateOilCostForNewMonsterWithEnhancement(PZMonster zindle, PZMonster? feeder)
    {
        var cost = new Growth(zindle).Curve(r => r.EnhanceCostPerFeeder, r => r.EnhanceCostExponent);
        return Math.Max(Nearest(cost * Reduced(ResearchType.EnhanceCost, zindle)), 1);
    }

    public static int calculateTotalOilCostForEnhancement(PZMonster zindle) =>
        Feeders.Sum(feeder => calculateOilCostForNewMonsterWithEnhancement(zindle, feeder));

    /// <summary>Seconds for each feeder; the feeder makes no difference.</summary>
    public static int calculateSecondsForEnhancement(PZMonster zindle, PZMonster? feeder)
    {
        var seconds = new Growth(zindle).Curve(r => r.SecsToEnhancePerFeeder, r => r.SecsToEnhancePerFeederExponent);
        return Math.Max(Nearest(Math.Max(1, seconds) * Reduced(ResearchType.DecreaseEnhanceTime, zindle)), 1);
    }

    public static int calculateUserMonsterExperienceIncrease(PZMonster zindle, PZMonster feeder, LabProto? lab, float bonus)
    {
        var points = lab is null or { PointsMultiplier: 0 } ? 1 : lab.PointsMultiplier;
        var same = feeder.monster.MonsterElement == zindle.monster.MonsterElement ? SameElementBonus : 1;
        return Math.Max(Nearest((bonus + 1) * (same * (points * feeder.feederXP))), 1);
    }

    public static int calculateExperienceIncrease(PZMonster zindle, PZMonster feeder) => calculateUserMonsterExperienceIncrease(
        zindle, feeder, TQEnhancementManager.instance?.currLab, Bonus(ResearchType.XpBonus, zindle));

    /// <summary>What all feeders of the running enhancement give.</summary>
    public static int calculateExperienceIncrease(PZMonster zindle) => ExperienceOf(zindle, Feeders);

    public static int calculateExperienceIncrease(UserEnhancementProto enhancement) =>
        Owned(enhancement.BaseMonster) is { } zindle ? ExperienceOf(zindle, enhancement.Feeders.Select(Owned).OfType<PZMonster>()) : 0;

    static int ExperienceOf(PZMonster zindle, IEnumerable<PZMonster> feeders) =>
        Nearest(feeders.Aggregate(0f, (sum, feeder) => sum + calculateExperienceIncrease(zindle, feeder)));

    static IReadOnlyList<PZMonster> Feeders => TQEnhancementManager.instance?.feeders ?? [];

    static PZMonster? Owned(UserEnhancementItemProto? item) =>
        item is null ? null : TQMonsterManager.instance?.GetMonsterByMonsterUUID(item.UserMonsterUuid);

    // Research

    static float Bonus(ResearchType type, PZMonster zindle, List<UserResearchProto>? records = null) =>
        TQResearchManager.Instance?.PercentageBenifitForType(type, zindle.monster.MonsterElement, zindle.monster.EvolutionLevel, records) ?? 0;

    // In a battle with another player a Zindle fights with its own player's research.
    static float OwnBonus(ResearchType type, PZMonster zindle) => Bonus(type, zindle, zindle.forcedResearchList);

    static float Reduced(ResearchType type, PZMonster zindle) => convertToOverallPercentFromPercentDecrease(Bonus(type, zindle));

    /// <summary>Halves go to the even neighbour.</summary>
    static int Nearest(float value) => (int)MathF.Round(value);

    /// <summary>Where a Zindle stands between the first and the last row of its kind.</summary>
    readonly struct Growth(PZMonster zindle)
    {
        public readonly MonsterLevelInfoProto First = zindle.monster.LvlInfo[0], Last = zindle.monster.LvlInfo[^1];
        readonly float reached = TQMath.Reached(zindle.level, zindle.monster.LvlInfo[^1].Lvl);

        public float Line(Func<MonsterLevelInfoProto, int> value) => value(First) + reached * (value(Last) - value(First));

        public float Curve(Func<MonsterLevelInfoProto, float> value, Func<MonsterLevelInfoProto, float> exponent) =>
            Between(value(First), value(Last), exponent(Last));

        public float Between(float first, float last, float exponent) => first + (last - first) * TQMath.Pow(reached, exponent);
    }
}
