using System.Reflection;
using Talcor.Analytics.Providers;

namespace Talcor.Analytics;

public static partial class AnalyticsManager
{
    /// <summary>An event: what is told of the player with it, who receives it, and the path that raises it.</summary>
    public sealed record Event(string Name, string[] Parameters, string[] Providers, string SubscribedMessage);

    /// <summary>Every event, in the order in which they hear of a report.</summary>
    public static readonly OrderedDictionary<string, Event> EVENTS;

    static OrderedDictionary<string, Event> Table()
    {
        // The later events name the player's language elsewhere.
        string[] later = [.. Values.Keys], earlier = [.. later.Where(static name => name != "userLang")];
        earlier = [.. earlier.TakeWhile(static name => name != "attrAdGroup"), "userLang", .. earlier.SkipWhile(static name => name != "attrAdGroup")];

        var table = new OrderedDictionary<string, Event>();
        var messages = typeof(EventSubscribeMessages).GetFields().OrderBy(static constant => constant.MetadataToken);
        foreach (var message in messages)
        {
            var isLater = table.Count >= 96;
            string[] providers = table.Count switch
            {
                < 2 => [ProviderTypes.Amplitude, ProviderTypes.DeltaDNA],
                < 98 => [ProviderTypes.Amplitude],
                _ => [ProviderTypes.DeltaDNA, ProviderTypes.Amplitude],
            };
            table.Add(message.Name, new(message.Name, isLater ? later : earlier, providers, (string)message.GetRawConstantValue()!));
        }
        return table;
    }
}
