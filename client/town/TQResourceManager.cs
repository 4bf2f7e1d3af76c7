/*
 * Holds the player's amounts and their limits in static dictionaries keyed by resource.
 * UpdateUserClientHandler passes the server's figures to Init, which overwrites all four amounts.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The player's wallet.</summary>
[Pending("amounts, spending, collecting")]
public sealed class TQResourceManager : Component
{
    public static TQResourceManager? instance;

    /// <summary>
    /// All four keys exist from the start, so reading an amount before Init gives 0 instead of
    /// throwing.
    /// </summary>
    public static readonly Dictionary<ResourceType, int> resources = new()
    {
        [ResourceType.Cash] = 0,
        [ResourceType.Oil] = 0,
        [ResourceType.Gems] = 0,
        [ResourceType.GachaCredits] = 0,
    };

    /// <summary>
    /// Gems and gacha credits have no practical limit; Init does not compare amounts with these.
    /// </summary>
    public static readonly Dictionary<ResourceType, int> maxes = new()
    {
        [ResourceType.Cash] = 0,
        [ResourceType.Oil] = 0,
        [ResourceType.GachaCredits] = int.MaxValue,
        [ResourceType.Gems] = int.MaxValue,
    };

    [Pending("level and experience")]
    public void Init(int level, int experience, int cash, int oil, int gems, int gachaCredits) =>
        (resources[ResourceType.Cash], resources[ResourceType.Oil], resources[ResourceType.Gems], resources[ResourceType.GachaCredits]) = (cash, oil, gems, gachaCredits);

    /// <summary>Takes over what the server says the player owns.</summary>
    [Pending("telling who shows the amounts; the check of the stores")]
    public void UpdateUserClientHandler(FullUserProto user, bool byPassCheck) => Init(user.Level, user.Experience, user.Cash, user.Oil, user.Gems, user.GachaCredits);

    /// <summary>
    /// Reports failure and leaves resources untouched.
    /// </summary>
    public bool Spend(ResourceType resource, int amount) => false;

    public void Collect(ResourceType resource, int amount) { }

    protected override void OnCreate() => instance = this;
}
