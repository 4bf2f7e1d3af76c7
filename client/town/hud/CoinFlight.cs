/*
 * Lets coins fly along a curve from a point of the screen to a wallet icon. Launch fills a fixed
 * array, Update moves the time of each coin on, and Paint draws it where that time puts it. All
 * three share the rule that the first count entries are the coins under way.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What is collected in town flies out of the building and into the wallet at the top.</summary>
public sealed class CoinFlight : Widget, IUpdate
{
    const int Most = 96;
    const float Seconds = 0.75f, Apart = 0.03f, Spread = 70;

    struct Coin
    {
        public Art Art;
        public Vector2 From, By;
        public WalletPlace To;
        /// <summary>
        /// Share of the flight that is done, not seconds; below 0 the coin still waits unseen.
        /// </summary>
        public float Time;
    }

    public static CoinFlight? instance;

    readonly Coin[] coins = new Coin[Most];
    readonly WalletPlace[] places;
    int count;

    public CoinFlight(params WalletPlace[] places)
    {
        this.places = places;
        Inset = 0;
        Touchable = false;
    }

    /// <param name="from">The place on the screen, in pixels.</param>
    public void Launch(ResourceType resource, Vector2 from, int number)
    {
        // A resource without a place in the wallet launches nothing, and coins beyond the room in
        // the array are dropped.
        if (Array.Find(places, place => place.Resource == resource) is not { } to) return;
        var art = Art.Find(resource switch { ResourceType.Cash => "raincoin", ResourceType.Oil => "oilsmall", _ => "gemicon" });
        var start = Ui.FromPixels(from);
        for (var i = 0; i < number && count < Most; i++)
        {
            var way = new Vector2(Chance.Range(-Spread, Spread), Chance.Range(0, Spread));
            // The third coin starts at -0.06, which at 0.75 seconds a flight delays it by 0.045
            // seconds.
            coins[count++] = new Coin { Art = art, From = start, By = start + way * 2, To = to, Time = -i * Apart };
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        instance = this;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (instance == this) instance = null;
        count = 0;
    }

    void IUpdate.Update()
    {
        if (count == 0) return;
        // Backwards, because the last coin fills the gap of one that arrived, and it has then
        // already had its step.
        for (var i = count - 1; i >= 0; i--)
        {
            coins[i].Time += Time.Delta / Seconds;
            if (coins[i].Time < 1) continue;
            Arrive(coins[i].To.Icon.Node);
            coins[i] = coins[--count];
        }
        LookChanged();
    }

    static void Arrive(Node icon)
    {
        icon.Scale = new Vector3(1.25f, 1.25f, 1);
        icon.ScaleTo(1, 0.2f);
    }

    // First out and up, then faster and faster to the wallet.
    protected override void Paint(Painter painter, in Box box, Color tint)
    {
        foreach (ref readonly var coin in coins.AsSpan(0, count))
        {
            if (coin.Time < 0) continue;
            var share = Ease.InQuad(coin.Time);
            var to = new Vector2(coin.To.Icon.Node.WorldPosition.X, coin.To.Icon.Node.WorldPosition.Y);
            // Halfway along the curve, the place is a quarter From, half By and a quarter icon, so
            // By bends the way without being reached.
            var place = Vector2.Lerp(Vector2.Lerp(coin.From, coin.By, share), Vector2.Lerp(coin.By, to, share), share);
            painter.Draw(coin.Art, Box.Around(place with { Y = -place.Y }, new Vector2(30, 30)), tint);
        }
    }
}
