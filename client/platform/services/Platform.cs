namespace Brindlecove;

/// <summary>
/// What the game asks of the device and of services outside. A computer has none of them: here stands <see cref="Nothing"/>, which takes
/// every call and says that there is nothing behind it. Tests and pages put others in its place.
/// </summary>
public static partial class Platform
{
    static Platform() => Reset();

    public static IDeviceService Device { get; set; } = null!;
    public static IAnalyticsService Analytics { get; set; } = null!;
    public static IAnalyticsService SecondAnalytics { get; set; } = null!;
    public static IPublisherService Publisher { get; set; } = null!;
    public static IAttributionService Attribution { get; set; } = null!;
    public static IPushService Push { get; set; } = null!;
    public static IPushRegistration PushRegistration { get; set; } = null!;
    public static IReminderService Reminders { get; set; } = null!;
    public static ISocialNetwork Social { get; set; } = null!;
    public static IGamesService Games { get; set; } = null!;
    public static IOfferwall Offerwall { get; set; } = null!;
    public static ISupportDesk Support { get; set; } = null!;
    public static IPermissionService Permissions { get; set; } = null!;

    /// <summary>An address that tells the country of whoever asks, as { "country": "SE" }; without one nobody is asked.</summary>
    public static string CountryAddress { get; set; } = "";

    /// <summary>Pages of the game's maker; without an address nothing opens.</summary>
    public static string PrivacyAddress { get; set; } = "";
    public static string TermsAddress { get; set; } = "";

    /// <summary>Everything is as on a computer again.</summary>
    public static void Reset()
    {
        var nothing = new Nothing();
        Analytics = SecondAnalytics = nothing;
        (Device, Publisher, Attribution, Social) = (nothing, nothing, nothing, nothing);
        (Push, PushRegistration, Reminders) = (nothing, nothing, nothing);
        (Games, Offerwall, Support, Permissions) = (nothing, nothing, nothing, nothing);
        CountryAddress = PrivacyAddress = TermsAddress = "";
        Patience = 60;
    }

    /// <summary>What each interface says by itself.</summary>
    sealed class Nothing : IDeviceService, IAnalyticsService, IPublisherService, IAttributionService, IPushService, IPushRegistration, IReminderService,
        ISocialNetwork, IGamesService, IOfferwall, ISupportDesk, IPermissionService;
}
