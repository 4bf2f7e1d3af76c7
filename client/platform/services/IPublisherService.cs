namespace Brindlecove;

/// <summary>The publisher's own counting, which receives finished records.</summary>
public interface IPublisherService
{
    void ConfigureDevice(BKWAnalytics.Device device) { }
    void GameLaunch() { }
    void GameClose() { }
    void FlushCache() { }
    void Shutdown() { }
    BKWAnalytics.User? CurrentUser => null;
    void Record(BKWAnalytics.Event told) { }
    void Record(BKWAnalytics.User user) { }
}
