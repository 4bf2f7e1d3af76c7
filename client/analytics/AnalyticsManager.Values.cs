/*
 * Supplies the values that describe the player, which PopulateParameterValues adds to a report
 * wherever the report has not set them itself. GetParameterValue finds a function by name in one
 * ordered table and runs it at that moment, so balances and levels are those of the time of the
 * event. The static constructor takes the keys of this table, in their order, as the parameter
 * lists in EVENTS, so a new entry here also goes out with the events. The helpers below the table
 * turn a missing player, manager or stored setting into a default.
 */
using System.Globalization;
using Brindlecove;
using Com.Sorvik.Proto;
using Engine;
using Keys = Brindlecove.StringConstants.StoredSettingKeys;

namespace Talcor.Analytics;

public static partial class AnalyticsManager
{
    /// <summary>What is told of the player with every event. Each is asked for anew, also before there is a player.</summary>
    static readonly OrderedDictionary<string, Func<object>> Values = new()
    {
        ["appVersion"] = static () => Etcetera.GetBundleVersionCode().ToString(CultureInfo.InvariantCulture),
        ["cashBalance"] = static () => User?.Cash ?? 0,
        ["cashMaxStorage"] = static () => TQWhiteboard.localMupWithResources.MaxCash,
        ["configVersion"] = static () => "v1.0",
        ["cumulativeIAPs"] = static () => User?.NumBeginnerSalesPurchased ?? 0,
        ["cumulativeUSDSpent"] = static () => (float)(User?.SalesValue ?? 0),
        ["deviceName"] = static () => "",
        ["userCountry"] = static () => TQAnalyticsManager.countryCode is { Length: > 0 } country ? country : "IN",
        ["gender"] = static () => (TQFacebookManager.instance?.gender ?? "MALE").ToUpperInvariant(),
        ["userStartDate"] = static () => StartDate.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture),
        ["gemBalance"] = static () => User?.Gems ?? 0,
        ["userLang"] = static () => "",
        ["oilBalance"] = static () => User?.Oil ?? 0,
        ["oilMaxStorage"] = static () => TQWhiteboard.localMupWithResources.MaxOil,
        ["operatingSystemVersion"] = static () => "",
        ["platform"] = static () => "",
        ["serverEnvironment"] = static () => "prod",
        ["squadName"] = static () => InSquad ? User!.Clan?.Name ?? "" : "NOSQUAD",
        ["squadSize"] = static () => InSquad ? TQAnalyticsManager.instance?.currentClan?.ClanSize ?? 0 : 0,
        ["strengthStatBalance"] = static () => TQWhiteboard.localMup?.Strength ?? 0L,
        ["tokenCashBalanceValue"] = static () => Tokens(ItemType.ItemCash),
        ["tokenGrabBalance"] = static () => Tokens(ItemType.ItemGachaCredit) + (User?.GachaCredits ?? 0),
        ["tokenOilBalanceValue"] = static () => Tokens(ItemType.ItemOil),
        ["tokenSpeedUpBuildingBalance"] = static () => SpeedUps(GameActionType.UpgradeStruct),
        ["tokenSpeedUpFusionBalance"] = static () => SpeedUps(GameActionType.EnhanceTime),
        ["tokenSpeedUpResearchBalance"] = static () => SpeedUps(GameActionType.PerformingResearch),
        ["tokenSpeedUpUniversalBalance"] = static () => SpeedUps(GameActionType.NoHelp),
        ["userLevel"] = static () => User?.Level ?? 0,
        ["userXP"] = static () => User?.Experience ?? 0,
        ["sessionLength"] = static () => TQAnalyticsManager.sessionLength,
        ["playerID"] = static () => User?.UserUuid ?? "",
        ["playerName"] = static () => User?.Name ?? "",
        ["countOfBuildings"] = static () => User is null ? 0 : TQBuildingManager.UserStructsList.Count,
        ["attrAdGroup"] = static () => Attribution(Keys.ATTR_MODULE),
        ["attrCampaign"] = static () => Attribution(Keys.ATTR_CAMPAIGN),
        ["attrCreative"] = static () => Attribution(Keys.ATTR_CAMPAIGN_ID),
        ["attrNetwork"] = static () => Attribution(Keys.ATTR_NETWORK),
        ["campaignLevel"] = static () => Preferences.GetInt(Keys.PVE_CAMPAIGN),
    };

    static FullUserProto? User => TQWhiteboard.localUser;

    /// <summary>
    /// The clan is looked for in localMup, but squadName then reads its name from User, and the
    /// check on User is what lets that entry write User! without a null. If localMup has a clan and
    /// User.Clan is null, the name is empty text and not "NOSQUAD".
    /// </summary>
    static bool InSquad => User is not null && TQWhiteboard.localMup?.Clan is not null;

    /// <summary>
    /// CreateTime is divided by 1000 before the conversion, so 1500000000000 goes in as 1500000000.
    /// Without a player, or with a time of zero or less, the answer is the present moment and so
    /// differs from one event to the next.
    /// </summary>
    static DateTime StartDate => User is { CreateTime: > 0 } user ? Util.FromUnixTimestamp(user.CreateTime / 1000) : DateTime.Now;

    /// <summary>"NA" for a name that is not known.</summary>
    public static object GetParameterValue(string parameterName) => Values.TryGetValue(parameterName, out var value) ? value() : "NA";

    /// <summary>
    /// Zero while there is no item manager. The entry tokenGrabBalance adds the player's own
    /// GachaCredits to this sum.
    /// </summary>
    static float Tokens(ItemType type) => TQItemManager.instance?.GetTotalTokenResourceForItemType(type) ?? 0;

    static float SpeedUps(GameActionType action) => TQItemManager.instance?.GetTotalTokenResourceForSpeedUp(action) ?? 0;

    /// <summary>
    /// Stored text that is null or empty counts as not known and gives the same "NA" as an unknown
    /// parameter name.
    /// </summary>
    static string Attribution(string key) => Preferences.GetString(key) is { Length: > 0 } known ? known : "NA";
}
