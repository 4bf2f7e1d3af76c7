using Com.Sorvik.Proto;
using PackageType = Com.Sorvik.Proto.InAppPurchasePackageProto.Types.InAppPurchasePackageType;

namespace Brindlecove;

// What is on sale. The lists by kind are made on first use and serve the whole run of the program.
public static partial class TQWhiteboard
{
    static List<string>? productIds;
    static Dictionary<string, InAppPurchasePackageProto>? gemPacks, salePacks;

    public static List<SalesPackageProto> SalesPackageList { get; set; } = [];
    public static List<InAppPurchasePackageProto> IAPPackageList { get; set; } = [];

    /// <summary>The store's product ids; none before the first start-up.</summary>
    public static List<string>? InAppProductList => productIds ??= constants is null ? null : ProductIds();

    public static Dictionary<string, InAppPurchasePackageProto> GemPackList => gemPacks ??= PackagesOf(PackageType.Gems);

    public static Dictionary<string, InAppPurchasePackageProto> SalePackDictionary => salePacks ??= PackagesOf(PackageType.Sale);

    static List<string> ProductIds()
    {
        var ids = constants!.InAppPurchasePackages.Select(package => package.IapPackageId).ToList();
        foreach (var id in ids) TQUtil.Log($"[TQWhiteBoard] Adding Iap Package : #### {id}");
        return ids;
    }

    static Dictionary<string, InAppPurchasePackageProto> PackagesOf(PackageType type)
    {
        var packages = new Dictionary<string, InAppPurchasePackageProto>();
        foreach (var package in constants!.InAppPurchasePackages)
            if (package.IapPackageType == type) packages[package.IapPackageId] = package;
        return packages;
    }
}
