/*
 * Draws flying coins itself from one fixed array, without a node for each. Launch appends coins,
 * Update ages them and removes those that have arrived, and Paint draws the ones under way. They
 * share the array and its count, of which only the first count entries are live.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What comes in flies from where it was into the wallet at the top: <c>CoinFlight.Instance.Launch(ResourceType.Cash, place, 8)</c></summary>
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
        /// A share of the flight, not seconds: below 0 the coin still waits, at 1 it has arrived.
        /// </summary>
        public float Time;
    }

    readonly Coin[] coins = new Coin[Most];
    int count;

    public CoinFlight()
    {
        Inset = 0;
        Touchable = false;
    }

    public static CoinFlight Instance => UiRoot.Instance.Coins;

    /// <param name="start">A place in the interface: the middle of a button, or <c>Ui.FromPixels</c>.</param>
    public void Launch(ResourceType resource, Vector2 start, int number)
    {
        if (WalletPlace.Shown(resource) is not { } to) return;
        var art = Art.Find(resource switch { ResourceType.Cash => "raincoin", ResourceType.Oil => "oilsmall", ResourceType.GachaCredits => "grabchip", _ => "gemicon" });
        // When the array is full, the rest of the number is dropped.
        for (var i = 0; i < number && count < Most; i++)
        {
            var way = new Vector2(Chance.Range(-Spread, Spread), Chance.Range(0, Spread));
            // Each coin starts 0.03 further below zero: the eighth has -0.21 and waits 0.21 *
            // 0.75, about 0.16 seconds.
            coins[count++] = new Coin { Art = art, From = start, By = start + way * 2, To = to, Time = -i * Apart };
        }
    }

    /// <summary>From where something stands.</summary>
    public void LaunchFrom(Widget start, ResourceType resource, int number = 8) => Launch(resource, new Vector2(start.Node.WorldPosition.X, start.Node.WorldPosition.Y), number);

    void IUpdate.Update()
    {
        if (count == 0) return;
        // Backwards, because the last coin fills the gap: it has already been aged in this frame
        // and is not aged twice.
        for (var i = count - 1; i >= 0; i--)
        {
            coins[i].Time += Time.Delta / Seconds;
            if (coins[i].Time < 1) continue;
            Flight.Hop(coins[i].To.Icon.Node);
            coins[i] = coins[--count];
        }
        LookChanged();
    }

    // First out and up, then faster and faster to the wallet.
    protected override void Paint(Painter painter, in Box box, Color tint)
    {
        foreach (ref readonly var coin in coins.AsSpan(0, count))
        {
            if (coin.Time < 0) continue;
            var share = Ease.InQuad(coin.Time);
            var to = new Vector2(coin.To.Icon.Node.WorldPosition.X, coin.To.Icon.Node.WorldPosition.Y);
            // A quadratic curve from From to the icon, bent towards By. The icon's position is
            // read at each paint, so the path follows a wallet that moves.
            var place = Vector2.Lerp(Vector2.Lerp(coin.From, coin.By, share), Vector2.Lerp(coin.By, to, share), share);
            painter.Draw(coin.Art, Box.Around(place with { Y = -place.Y }, new Vector2(30, 30)), tint);
        }
    }
}
