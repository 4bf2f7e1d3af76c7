using Brindlecove;

namespace BKWAnalytics;

/// <summary>A player, with the names by which other services know them.</summary>
public sealed class User(string userId)
{
    readonly List<KeyValuePair<string, string>> ids = [];

    public string UserId => userId;
    public IReadOnlyList<KeyValuePair<string, string>> Ids => ids;

    public User addId(string idSystem, string userIdInformation)
    {
        ids.Add(new(idSystem, userIdInformation));
        return this;
    }

    public string getUserId() => userId;

    public void record() => Platform.Publisher.Record(this);
}
