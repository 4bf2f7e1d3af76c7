/*
 * Builds events and users for the publisher and passes the calls that concern the whole session
 * straight on to Platform.Publisher. The event methods only create an Event, to which the caller
 * may add more before calling its record(). The device is described separately by configureDevice,
 * which can fill gaps from the machine itself.
 */
using System.Runtime.InteropServices;
using Brindlecove;

namespace BKWAnalytics;

/// <summary>The device as the publisher knows it.</summary>
public sealed record Device(string? Id, string? Model, string? Version, string? VendorId, string? AdId, bool AdTrackingEnabled);

/// <summary>Begins the publisher's events; each is sent when it is recorded.</summary>
public sealed class Solvane
{
    /// <summary>
    /// Here the caller chooses the kind, while the named events below take theirs from the method's
    /// name; renaming one of those methods changes the kind that is sent.
    /// </summary>
    public Event newEvent(string name, string instance) => new(name, instance);
    public Event missionStart(string missionId) => new(nameof(missionStart), missionId);
    public Event missionEnd(string missionId) => new(nameof(missionEnd), missionId);
    public Event ftueStep(string stepName) => new(nameof(ftueStep), stepName);
    public Event tutorialComplete(string tutorialName) => new(nameof(tutorialComplete), tutorialName);
    public Event collectEarnings(string gameTrigger) => new(nameof(collectEarnings), gameTrigger);
    public Event purchase(string purchaseName) => new(nameof(purchase), purchaseName);
    /// <summary>
    /// The arguments land in About by position, here sku at 0 and amount at 1, so their order is
    /// part of the event.
    /// </summary>
    public Event purchaseIap(string sku, int amount) => new(nameof(purchaseIap), sku, amount);
    public Event advertisementReward(string offerType, string adName) => new(nameof(advertisementReward), offerType, adName);
    public Event tapjoyReward(string offerType, int amount) => new(nameof(tapjoyReward), offerType, amount);
    public Event supersonicReward(string offerType, int amount) => new(nameof(supersonicReward), offerType, amount);
    public Event userLevelUp(int newLevel, int prevLevel) => new(nameof(userLevelUp), newLevel, prevLevel);
    public Event campaignProgression(string campaignName, int newLevel) => new(nameof(campaignProgression), campaignName, newLevel);
    public Event uiView(string viewName) => new(nameof(uiView), viewName);
    public Event uiClick(string viewName, string buttonName) => new(nameof(uiClick), viewName, buttonName);

    public Event progression(string progressionName, string targetName, int currentProgress, int maxProgress, int delta) =>
        new(nameof(progression), progressionName, targetName, currentProgress, maxProgress, delta);

    /// <summary>
    /// Only builds the user; it reaches the publisher when its own record() is called.
    /// </summary>
    public User newUser(string userId) => new(userId);

    /// <summary>Whom the service knows last; none before somebody was recorded.</summary>
    public User? getCurrentUser() => Platform.Publisher.CurrentUser;

    public void gameLaunch() => Platform.Publisher.GameLaunch();
    public void gameClose() => Platform.Publisher.GameClose();

    /// <summary>Sends what still waits.</summary>
    public void flushCache() => Platform.Publisher.FlushCache();
    public void shutdown() => Platform.Publisher.Shutdown();

    /// <param name="skipDeviceInfo">What is missing stays so; otherwise the machine itself says what it is.</param>
    public void configureDevice(string? deviceId, string? deviceModel, string? deviceVersion, string? deviceVendorId, string? deviceAdId, bool adTrackingEnabled, bool skipDeviceInfo)
    {
        // The machine's values are passed as functions so that they are read only when needed. The
        // advertising id has no such substitute and goes on as given, even when null.
        Platform.Publisher.ConfigureDevice(new(Or(deviceId, static () => Engine.Device.Id), Or(deviceModel, static () => $"{RuntimeInformation.OSArchitecture}"),
            Or(deviceVersion, static () => RuntimeInformation.OSDescription), Or(deviceVendorId, static () => "Android"), deviceAdId, adTrackingEnabled));

        // Null and empty both count as missing. With skipDeviceInfo false, an empty model becomes
        // the processor architecture, such as "X64"; with it true, the empty text is kept.
        string? Or(string? given, Func<string> own) => skipDeviceInfo || given is { Length: > 0 } ? given : own();
    }
}
