/*
 * Stands in for the analytics service and the publisher at once and keeps all it is told in lists
 * for the tests to read, unless Fails makes it throw.
 */
using BKWAnalytics;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove.Tests.Analytics;

/// <summary>Keeps what it is told.</summary>
sealed class Statistics : IAnalyticsService, IPublisherService
{
    public readonly List<(string Name, Parameters User, Parameters Properties)> Events = [];
    public readonly List<Event> Published = [];
    public readonly List<string> Sessions = [];
    public User? Player;
    public string? UserId;

    /// <summary>The service is broken.</summary>
    public bool Fails;

    /// <summary>
    /// The latest facts given about the player. LogEvent stores this same dictionary with each
    /// event, so they must be set before it.
    /// </summary>
    Parameters user = [];

    public string[] Names => [.. Events.Select(told => told.Name)];

    public void SetUserId(string id) => UserId = id;

    public void SetUserProperties(Parameters properties) => user = properties;

    public void LogEvent(string name, Parameters properties)
    {
        // Throws before anything is added, so a failed event leaves no trace.
        if (Fails) throw new InvalidOperationException("out of order");
        Events.Add((name, user, properties));
    }

    public void GameLaunch() => Sessions.Add("launch");

    public void GameClose() => Sessions.Add("close");

    public void Record(Event told)
    {
        if (Fails) throw new InvalidOperationException("out of order");
        Published.Add(told);
    }

    public void Record(User user) => Player = user;
}
