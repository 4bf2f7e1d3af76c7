using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The wheel of a claw machine: a strip of prizes without an end. It turns for five seconds, slows down, and stops on what the server has
/// drawn. While nothing is won the player can turn it by hand.
/// </summary>
public sealed partial class TQGachaSpinner : Sprite
{
    public const float minSpinTime = 5;

    const int Slots = 9;

    /// <summary>Units a second at which it starts. One prize slows it down to half of that; many at once make it twice as fast.</summary>
    const float speed = 1500;

    /// <summary>The next thing that comes in at its end.</summary>
    public static int currentIndex;

    public readonly List<TQGachaItem> items = [];

    readonly ScrollView strip = new() { Movement = Movement.Horizontal, RestrictWithinPanel = false, Pivot = Pivots.Center, Left = 15, Right = 15, Top = 12, Bottom = 14 };
    readonly CenterOnChild spinnerCenter = new() { SpringStrength = 12 };
    readonly TQTickerBehavior tickerScript = new() { CanPlaySound = false };

    public TQGachaSpinner() : base("grabwheel")
    {
        for (var i = 0; i < Slots; i++)
        {
            var item = new TQGachaItem { Place = new((i - Slots / 2) * TQGachaItem.Wide, 0) };
            item.looper.xLimit = Slots * TQGachaItem.Wide / 2;
            items.Add(item);
            strip.Children.Add(item);
        }
        lastToLoop = items[^1];
        strip.Components.Add(spinnerCenter);
        strip.OnStoppedMoving = spinnerCenter.Recenter;
        Children.Add(strip);
        Children.Add(new Sprite("grabpointer") { Pivot = new(0.5f, 0.8f), Top = -38, Height = 52, Touchable = false, Components = { new Contact { Radius = 48 }, tickerScript } });
    }

    public BoosterPackProto? boosterPack { get; private set; }

    /// <summary>The place that came in last, and is still out of sight: what was won is written there.</summary>
    public TQGachaItem lastToLoop { get; set; }

    /// <summary>The wheel turns.</summary>
    public bool spinning { get; private set; }

    /// <summary>What was won last has been shown, so that the next go can begin.</summary>
    public bool revealed { get; private set; } = true;

    public void Init(BoosterPackProto pack)
    {
        boosterPack = pack;
        ResetSpinner();
        for (var i = 0; i < items.Count; i++)
        {
            items[i].Init(this, pack);
            if (pack.DisplayItems.Count > 0) items[i].Setup(pack.DisplayItems[i % pack.DisplayItems.Count]);
        }
    }

    public void ResetSpinner()
    {
        foreach (var item in items) item.setAsReward = false;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // It comes to rest first, without a sound.
        tickerScript.CanPlaySound = false;
        After(1, () => tickerScript.CanPlaySound = true);
    }

    /// <summary>Turns for some seconds, whoever is waiting for what.</summary>
    IEnumerator<Wait> SpinForTime(float seconds, bool isMultiSpin)
    {
        TQSoundManager.instance?.Loop(TQSoundManager.gachaSpinner);
        spinning = true;
        strip.StopMoving();
        for (var time = 0f; time < seconds; time += Time.Delta)
        {
            var now = speed * (1 + (isMultiSpin ? time : -time / 2) / seconds);
            // The first moment is a push, no leap.
            strip.MoveBy(new(-now * Math.Min(1, time * 4 + 0.1f) * Time.Delta, 0));
            yield return Wait.Frame;
        }
        spinning = false;
    }

    /// <summary>Runs out, slower and slower, until this stands in the middle.</summary>
    IEnumerator<Wait> Settle(TQGachaItem prize)
    {
        var way = -(prize.Node.Place.X + strip.Node.Place.X);
        var (seconds, done) = (MathF.Abs(way) / (speed / 2) * 3, 0f);
        for (var time = 0f; time < seconds;)
        {
            time = Math.Min(seconds, time + Time.Delta);
            var now = way * Ease.OutCubic(time / seconds);
            strip.MoveBy(new(now - done, 0));
            done = now;
            yield return Wait.Frame;
        }
    }
}
