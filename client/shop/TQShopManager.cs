using Engine;

namespace Brindlecove;

/// <summary>What play money buys: the offers, and gems below them. It is filled anew whenever it appears.</summary>
public sealed class TQShopManager : Component
{
    readonly ScrollView saleScrollView = new() { Name = "Offers", Movement = Movement.Horizontal, Left = 0, Right = 0, Top = 6, Height = TQSalesPackCard.High + 20, Margin = 10 };
    readonly ScrollView gemScrollView = new() { Name = "Gems", Movement = Movement.Horizontal, Left = 0, Right = 0, Bottom = -6, Height = TQGemsIAPCard.High + 20, Margin = 10 };
    readonly Stack salesPackGrid = new() { Gap = 12, Pivot = Pivots.TopLeft }, gemPackGrid = new() { Gap = 10, Pivot = Pivots.TopLeft };
    readonly Dictionary<string, TQSalesPackCard> salesPackList = [];
    readonly List<TQGemsIAPCard> gemsPackList = [];

    public static Widget Make()
    {
        var shop = new TQShopManager();
        shop.saleScrollView.Children.Add(shop.salesPackGrid);
        shop.gemScrollView.Children.Add(shop.gemPackGrid);
        return new Widget { Name = "Funds", Left = 10, Right = 10, Top = 16, Bottom = 16, Components = { shop }, Children = { shop.saleScrollView, shop.gemScrollView } };
    }

    // All gems are seen at once where there is room for them. Without offers over them they are larger, and stand in the middle.
    void Fit()
    {
        const float Narrowest = 138, Widest = 300, Largest = 1.4f;
        var (count, room) = (Math.Max(1, gemsPackList.Count), gemScrollView.Width - 2 * gemScrollView.Margin);
        var isAlone = salesPackList.Count == 0;
        var scale = isAlone ? Math.Clamp(room / (count * (Narrowest + gemPackGrid.Gap)), 1, Largest) : 1;
        foreach (var card in gemsPackList) card.Width = Math.Clamp((room / scale - (count - 1) * gemPackGrid.Gap) / count, Narrowest, Widest);
        gemPackGrid.Scale = scale;
        gemScrollView.Height = TQGemsIAPCard.High * scale + 20;
        gemScrollView.Bottom = isAlone ? (Node.Get<Widget>()!.Height - gemScrollView.Height) / 2 : -6;
        gemScrollView.ResetPosition();
        // None is cut by a hair at the edge: a little smaller, and the next one is seen to follow.
        var seen = room / (TQSalesPackCard.Wide + salesPackGrid.Gap);
        var whole = MathF.Ceiling(seen);
        salesPackGrid.Scale = whole - seen < 0.1f ? seen / (whole + 0.1f) : 1;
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

    protected override void Listen() => Hear(ref Screen.Resized, Fit);

    protected override void OnEnable()
    {
        Init();
        Fit();
    }

    protected override void OnDisable() => Reset();
}
