namespace Brindlecove;

/// <summary>What this build is, and the names by which outside services know it.</summary>
public static class GameConfig
{
    public const int SuperNum = 5, MajorNum = 1, MinorNum = 0, Build = 51;

    public const string APP_NAME = "Brindlecove";
    public const string BundleIdentifier = "com.sorvik.brindlecove";
    public const string AppId = BundleIdentifier, Android_AppId = BundleIdentifier, Talcor_BundleIdentifier = BundleIdentifier;
    public const string IOS_AppId = "brindlecove";

    public const string PushSenderId = "100000000000", Talcor_PushSenderId = PushSenderId;
    public const string AndroidAnalyticsId = "brindlecove-android", IosAnalyticsId = "brindlecove-ios";

    public const string SupportEmail = "support@brindlecove.example";

    // Achievements of the game-services account.
    public const string
        MoneyMakerId = "brindlecove.moneymaker",
        OilTycoonId = "brindlecove.oiltycoon",
        MakeOverId = "brindlecove.makeover",
        ExplorerId = "brindlecove.explorer",
        HalfwayThereId = "brindlecove.halfwaythere";

    /// <summary>Public half of the key with which the store signs receipts.</summary>
    public const string IAPKey =
        "MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8AMIIBCgKCAQEAyEXLFGn6ZmisZsR8QjLCZ2MZ0Q5ktyD13amtY2JL2US+2AJcmJpkUZ" +
        "/s2NEJ86W+qCOwC2bbzfSJkcFJosn9iMJjX+AYiyGvFcFqcUv0c9xWzL8pRt2aVZULQSL6q0z55yu7B/XJGag0luA9dRMEhtxU" +
        "xr6BYGQiTc5j/xYclLF2YIccmalu0qkpNKzVlnp/+e47SNvVELcSDOXD/baNdT0Bap1XrbdtRcAWPodKOOjiq9qWMFEYBSko6Q" +
        "rodD5Ltxgim9FSiSAPF0Ux5B/u3UgCdRT3BVTRESN3Kt4JdA/OP4EUAcbVLLBi2dbd1c+0Zv2KoMvTdOk2LsT9rFfwuQIDAQAB";

    /// <summary>The account at the offerwall, 60 letters and digits, comes from the environment; without one there is no offerwall.</summary>
    public static readonly string OfferwallKey = Environment.GetEnvironmentVariable("BRINDLECOVE_OFFERWALL_KEY") ?? "";

    /// <summary>The app and its events at the install-attribution service.</summary>
    public static class Attribution
    {
        public const string
            App = "3qz34xby3ly2",
            Revenue = "zeuely",
            PveBattle = "jgw6gi",
            PlaceBuilding = "aqkra9",
            UpgradeBuilding = "v9q648",
            PvpBattle = "3y2ehw",
            CakeKidEvent = "8eg2gv",
            Enhance = "8qc6ic",
            RequestHelp = "5bifyh",
            UltimateGrab = "43bi8p",
            CommandUpgrade = "vrnlzn",
            PveBattle25 = "1g27jw";
    }
}
