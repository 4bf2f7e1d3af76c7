using Engine;

namespace Brindlecove;

/// <summary>
/// Fills widgets, sprites and animators with art, asked for by bundle and name. Bundles that ship with the game are there at once;
/// others come from the server, and until they do nothing waits for them.
/// </summary>
public sealed partial class TQSpriteUtil : Component
{
    public static TQSpriteUtil? instance;

    /// <summary>The ribbon of each league.</summary>
    public static readonly IReadOnlyDictionary<string, string> ribbonsForLeague = new Dictionary<string, string>
    {
        ["bronze"] = "bronzegoldribbon",
        ["gold"] = "bronzegoldribbon",
        ["champion"] = "championribbon",
        ["diamond"] = "diamondribbon",
        ["silver"] = "silverplatinumribbon",
        ["platinum"] = "silverplatinumribbon",
    };

    public readonly AssetBundles loader = new();

    /// <summary>Bundles of the server that are fetched as soon as it can be done.</summary>
    public List<string> priorityBundles = [];

    /// <summary>Bundles that ship with the game, besides those of the Zindles.</summary>
    public List<string> internalBundleNames =
    [
        .. """
            AtlasMap PersistentEvent SkillIcon TaskMaps clanicon itemicons mapbossimages researchdomains researchtreeicons
            1scene bakeryScene bayScene castleScene craterScene heightsScene laundryScene lecturehallScene meadowScene quarryScene woodsScene
            darkgrbackground earthgrbackground firegrbackground lightgrbackground rockgrbackground watergrbackground
            bakeup builderbuffet clawfestival dollarvalue firedrill grabbag hammerweekend highroller lunchmoney royalpicnic
            squadreward1 squadreward2 squadreward3 starterbuilder thewholeshop tugofwar
            ViziRer1T1 ViziRer2T1 ViziRer3T1 ViziRer4T1 ViziRer5T1 Scientist1T1 Scientist2T1 Scientist3T1 Scientist4T1 Scientist5T1
            """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries),
    ];

    readonly HashSet<string> internalBundles = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Whether the server can be asked. The list of its bundles comes with the first one that is wanted.</summary>
    public bool isAssetManifestDownloaded { get; private set; }

    /// <summary>Whether a bundle is there already.</summary>
    public bool HasBundle(string bundle) => IsInternal(bundle) || loader.IsLoaded(bundle.ToLowerInvariant());

    /// <summary>Fetches a bundle of the server; tells whether this picture of it came.</summary>
    public void DownloadAssetBundle(string? bundle, string asset, Action<bool> callback)
    {
        if (!string.IsNullOrEmpty(bundle)) Run(DownloadAssetBundleRoutine(bundle, asset, callback));
    }

    public IEnumerator<Wait> DownloadAssetBundleRoutine(string bundle, string asset, Action<bool> callback) =>
        Download(bundle, asset, art => callback(art is not null));

    public void ClearAssetCache() => loader.Clear();

    protected override void OnCreate()
    {
        instance = this;
        BuildInternalBundleList();
    }

    protected override void OnStart() => Run(Initialize());

    void BuildInternalBundleList() => internalBundles.UnionWith(internalBundleNames);

    IEnumerator<Wait> Initialize()
    {
        yield return Wait.Until(TQUtil.IsInternetAccessible);
        TQAnalyticsManager.instance?.LogDownload(true);
        isAssetManifestDownloaded = true;
        loader.BaseAddress = BaseAddress();
        foreach (var bundle in priorityBundles) loader.Load(bundle.ToLowerInvariant());
        TQAnalyticsManager.instance?.LogDownload(false);
    }

    // A Zindle is a bundle of its own.
    bool IsInternal(string bundle) => internalBundles.Contains(bundle) || bundle.Length > 0 && Art.Has($"{bundle}Card");

    IEnumerator<Wait> Download(string bundle, string asset, Action<Art?> callback)
    {
        yield return Wait.Until(() => isAssetManifestDownloaded);
        // The server may have been found only since then.
        loader.BaseAddress = BaseAddress();
        var loading = loader.LoadPicture(bundle.ToLowerInvariant(), asset);
        yield return Wait.Until(() => loading.IsCompleted);
        callback(loading.IsCompletedSuccessfully ? loading.Result : null);
    }

    // The game server has the bundles too, unless a text among the resources names another place.
    static Uri? BaseAddress()
    {
        var text = Resources.Text("AssetBundleServerURL")?.Trim();
        if (string.IsNullOrEmpty(text))
        {
            if (!UWSNetworkManager.SERVER_URL.IsCompletedSuccessfully) return null;
            var server = UWSNetworkManager.SERVER_URL.Result;
            text = $"{(server.Scheme == "wss" ? "https" : "http")}://{server.Authority}/bundles/";
        }
        return Uri.TryCreate(text + "Android/", UriKind.Absolute, out var address) && address.Scheme is "http" or "https" ? address : null;
    }
}
