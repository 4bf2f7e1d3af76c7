using Engine;

namespace Brindlecove;

/// <summary>What play money buys: the offers, and gems below them. It is filled anew whenever it appears.</summary>
public sealed class TQShopManager : Component
{
    readonly ScrollView saleScrollView = new() { Name = "Offers", Movement = Movement.Horizontal, Left = 4, Right = 4, Top = 6, Height = TQSalesPackCard.High + 16, Margin = 8 };
    readonly ScrollView gemScrollView = new() { Name = "Gems", Movement = Movement.Horizontal, Left = 4, Right = 4, Bottom = 4, Height = TQGemsIAPCard.High + 4, Margin = 2 };
    readonly Stack salesPackGrid = new() { Gap = 12, Pivot = Pivots.TopLeft }, gemPackGrid = new() { Gap = 12, Pivot = Pivots.TopLeft };
    readonly Dictionary<string, TQSalesPackCard> salesPackList = [];
    readonly List<TQGemsIAPCard> gemsPackList = [];

    public static Widget Make()
    {
        var shop = new TQShopManager();
        shop.saleScrollView.Children.Add(shop.salesPackGrid);
        shop.gemScrollView.Children.Add(shop.gemPackGrid);
        return new Widget { Name = "Funds", Inset = 16, Components = { shop }, Children = { shop.saleScrollView, shop.gemScrollView } };
    }

    public void Init()
    {
        // Others read this list, too.
        TQWhiteboard.SalesPackageList.Sort(static (one, other) => (other.Priority, other.Price).CompareTo((one.Priority, one.Price)));
        foreach (var offer in TQWhiteboard.SalesPackageList)
        {
            var card = TQPoolManager.instance.Get<TQSalesPackCard>(TQSalesPackCard.Template, salesPackGrid.Node);
            card.InitSalesPackCardWithProto(offer);
            salesPackList[offer.Uuid] = card;
        }
        foreach (var package in TQWhiteboard.GemPackList.Values)
        {
            var card = TQPoolManager.instance.Get<TQGemsIAPCard>(TQGemsIAPCard.Template, gemPackGrid.Node);
            card.Init(package);
            gemsPackList.Add(card);
        }
    }

    public void Reset()
    {
        foreach (var card in salesPackList.Values)
        {
            card.Reset();
            card.Pool();
        }
        foreach (var card in gemsPackList) card.Pool();
        salesPackList.Clear();
        gemsPackList.Clear();
    }

    protected override void OnEnable() => Init();

    protected override void OnDisable() => Reset();
}
