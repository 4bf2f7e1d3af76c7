/*
 * Describes reminders read from a JSON resource and finds them by id or type. ItemConverter wraps
 * a document in a LocalNotifcationConfigItem, whose properties look up their values by key when
 * asked.
 */
using Talcor.Core;
using Document = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

/// <summary>Reminders that need no timer of the game, to be written down in "jsons/localnotifications". There are none so far.</summary>
public sealed class LocalNotifcationConfig : BaseConfig<LocalNotifcationConfig, LocalNotifcationConfigItem>
{
    public override string ResourceName => "jsons/localnotifications";
    public override string RootKey => "localnotifications";

    /// <summary>
    /// An empty list stands in for missing Items, so both searches below give null instead of
    /// failing. Among duplicates, the first match wins.
    /// </summary>
    public static List<LocalNotifcationConfigItem> AllConfigItems => Instance.Items ?? [];

    public static LocalNotifcationConfigItem? GetConfigItemById(int id) => AllConfigItems.Find(item => item.Id == id);
    public static LocalNotifcationConfigItem? GetConfigItemByType(string type) => AllConfigItems.Find(item => item.Type == type);

    protected override LocalNotifcationConfigItem ItemConverter(Document doc) => new(doc);
}

/// <summary>What reminders can be about.</summary>
public static class LocalNotifcationCongifItemTypes
{
    public const string Eat = "eat", Clean = "clean", Sleep = "sleep", Energy = "energy", Mysterybox = "mysterybox", Basic = "basic";
}

/// <summary>One reminder, in several wordings.</summary>
public sealed class LocalNotifcationConfigItem(Document doc) : BaseModel(doc)
{
    /// <summary>
    /// Hides the inherited Id: through a variable of type BaseModel, the base's own member is read
    /// instead.
    /// </summary>
    public new int Id => GetInt("Id");
    public string? Type => GetString("tp");
    public List<string> TextOptions => GetStringList("tx");
    public int TimeInSeconds => GetInt("tm");
    public float Percentage => GetFloat("pc");

    /// <summary>
    /// Needs at least one text, as no index fits an empty list. With three texts the index must be
    /// 0, 1 or 2, so the upper bound of Range has to be exclusive.
    /// </summary>
    public string RandomTextOption => TextOptions[Engine.Chance.Range(0, TextOptions.Count)];
}
